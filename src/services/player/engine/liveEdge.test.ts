import { expect, onTestFinished, test, vi } from 'vitest'
import { contentStore } from '../../../base/app/stores/contentStore'
import { playerStore } from '../../../base/app/stores/playerStore'
import { trackLiveEdge } from './liveEdge'
import { mediaCoreSourceOf } from './mediaCoreSource'

const setProgram = (s: number, _id = 'one') =>
  contentStore.getState().setNavigationState('Channels', { item: { _id }, program: { s, e: s + 3600 } })
const edge = () => playerStore.getState().liveEdgeSec

test('the live edge advances while the viewer is behind it, also into the next programme', () => {
  // The clock of this device is days off.
  vi.useFakeTimers({ now: 900_000_000 })
  const tracker = trackLiveEdge()
  onTestFinished(() => {
    tracker.stop()
    vi.useRealTimers()
  })
  setProgram(1000)
  tracker.onSourceChange()
  tracker.update(-6)
  expect(edge()).toBeNull()
  tracker.update(3000)
  tracker.update(2000)
  vi.advanceTimersByTime(10_000)
  expect(edge()).toBe(3010)
  vi.advanceTimersByTime(890_000)
  expect(edge()).toBe(3605)

  setProgram(4600)
  tracker.update(2)
  vi.advanceTimersByTime(1000)
  expect(edge()).toBe(301)
  // Loaded again behind the live edge.
  tracker.onSourceChange()
  tracker.update(100)
  expect(edge()).toBe(301)
  setProgram(4600, 'two')
  tracker.onSourceChange()
  expect(edge()).toBeNull()
})

test('positions on a channel count from its own programme, not from one that is chosen next', () => {
  setProgram(1000)
  const { timeOrigin } = mediaCoreSourceOf({ url: '/a', type: '', contentType: 'Channels' }, undefined, {})
  setProgram(4600)
  expect(timeOrigin?.()).toBe(4600)
  // An earlier programme, chosen for catch-up.
  setProgram(1000)
  expect(timeOrigin?.()).toBe(4600)
  setProgram(5000, 'two')
  expect(timeOrigin?.()).toBe(4600)
})
