import { expect, onTestFinished, test, vi } from 'vitest'
import { contentStore } from '../../../app/stores/contentStore'
import { playerStore } from '../../../app/stores/playerStore'
import { trackLiveEdge } from './liveEdge'
import { mediaCoreSourceOf } from './mediaCoreSource'

const onAir = (s: number, _id = 'one') =>
  contentStore.getState().setNavigationState('Channels', { item: { _id }, program: { s, e: s + 3600 } })
const edge = () => playerStore.getState().liveEdgeSec

test('the broadcast goes on while the viewer is behind it, also into the next programme', () => {
  // The clock of this device is days off.
  vi.useFakeTimers({ now: 900_000_000 })
  const tracker = trackLiveEdge()
  onTestFinished(() => {
    tracker.stop()
    vi.useRealTimers()
  })
  onAir(1000)
  tracker.see(-6)
  expect(edge()).toBeNull()
  tracker.see(3000)
  tracker.see(2000)
  vi.advanceTimersByTime(10_000)
  expect(edge()).toBe(3010)
  vi.advanceTimersByTime(890_000)
  expect(edge()).toBe(3605)

  onAir(4600)
  tracker.see(2)
  vi.advanceTimersByTime(1000)
  expect(edge()).toBe(301)
  tracker.clear()
  expect(edge()).toBeNull()
})

test("a channel's time counts from its own programme, not from what is chosen next", () => {
  onAir(1000)
  const { timeOrigin } = mediaCoreSourceOf({ url: '/a', type: '', contentType: 'Channels' }, undefined, {})
  onAir(4600)
  expect(timeOrigin?.()).toBe(4600)
  // To be caught up on.
  onAir(1000)
  expect(timeOrigin?.()).toBe(4600)
  onAir(5000, 'two')
  expect(timeOrigin?.()).toBe(4600)
})
