import { beforeEach, expect, test, vi } from 'vitest'
import { Navigation, startNavigation } from '../../../app/routes/navigation'
import { performanceStore } from '../../../app/stores/performanceStore'
import { claimPreview, endPreview, mayAutoplay, pauseAutoplay } from './onePreview'

const remote = vi.hoisted(() => ({ press: () => {} }))
vi.mock('../../../host/input/keys', () => ({
  onKey: (press: () => void) => Object.assign(remote, { press }) && (() => {}),
}))

beforeEach(() => startNavigation('Home'))

test.each([
  ['another preview', () => claimPreview(() => {})()],
  ['another page', () => Navigation.navigate('Movies')],
  ['an emergency', () => performanceStore.setState(state => ({ emergencyEpoch: state.emergencyEpoch + 1 }))],
])('%s stops a preview, once', (_, event) => {
  const stop = vi.fn()
  claimPreview(stop)
  event()
  expect(stop).toHaveBeenCalledOnce()
  endPreview()
  expect(stop).toHaveBeenCalledOnce()
})

test('a preview that lets go late leaves the next one its turn', () => {
  const second = vi.fn()
  const releaseFirst = claimPreview(() => {})
  claimPreview(second)
  releaseFirst()
  expect(second).not.toHaveBeenCalled()
  endPreview()
  expect(second).toHaveBeenCalledOnce()
})

test('who has fallen asleep hears no preview until a key is pressed', () => {
  pauseAutoplay()
  expect(mayAutoplay()).toBe(false)
  remote.press()
  expect(mayAutoplay()).toBe(true)
})
