import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { Navigation, startNavigation } from '../../../base/app/routes/navigation'
import { performanceStore } from '../../../base/app/stores/performanceStore'
import { claimPreview, endPreview, mayAutoplay, pauseAutoplay } from './exclusivePreview'

const remote = vi.hoisted(() => ({ press: () => {} }))
vi.mock('../../../base/host/input/keys', () => ({
  onKey: (press: () => void) => Object.assign(remote, { press }) && (() => {}),
}))

beforeEach(() => startNavigation('Home'))

test.each([
  ['another preview', () => claimPreview(() => {})()],
  ['another page', () => Navigation.navigate('Movies')],
  ['a performance emergency', () => performanceStore.setState(state => ({ emergencyEpoch: state.emergencyEpoch + 1 }))],
])('%s stops a preview, once', (_, event) => {
  const stop = vi.fn()
  claimPreview(stop)
  event()
  expect(stop).toHaveBeenCalledOnce()
  endPreview()
  expect(stop).toHaveBeenCalledOnce()
})

test("the release of an earlier preview doesn't stop the current one", () => {
  const second = vi.fn()
  const releaseFirst = claimPreview(() => {})
  claimPreview(second)
  releaseFirst()
  expect(second).not.toHaveBeenCalled()
  endPreview()
  expect(second).toHaveBeenCalledOnce()
})

test('a preview ends after a long time without a key press, and none starts until the next one', () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const stop = vi.fn()
  claimPreview(stop)
  const { press } = remote
  for (let minute = 0; minute < 60; minute += 1) {
    vi.advanceTimersByTime(60_000)
    press()
  }
  expect(stop).not.toHaveBeenCalled()
  vi.advanceTimersByTime(60 * 60_000)
  expect([stop.mock.calls.length, mayAutoplay()]).toEqual([1, false])
  remote.press()
  expect(mayAutoplay()).toBe(true)
})

test('after the sleep prompt no preview starts until a key is pressed', () => {
  pauseAutoplay()
  expect(mayAutoplay()).toBe(false)
  remote.press()
  expect(mayAutoplay()).toBe(true)
})
