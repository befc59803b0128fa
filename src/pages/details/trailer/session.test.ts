import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { HIDE_CONTROLS_TIMEOUT_MS } from '../../../base/app/constants'
import { s } from '../../../base/app/layout/sizes'
import type { RemoteEvent } from '../../../kit/focus/moving/remote'
import { suspendAutoHide } from '../../../services/player/controlsAutoHide'
import type { PlayerHandle } from '../../../services/player/engine/playerHandle'
import { createMediaEvents } from '../../../services/player/media/mediaEvents'
import { consumeParentalApproval, markParentalApproved } from '../../../services/player/parentalApproval'
import { claimPreview } from '../../../services/player/previews/exclusivePreview'
import { createTrailerKeys } from './keys'
import { createTrailerSession } from './session'

const setFocus = vi.hoisted(() => vi.fn())
vi.mock('../../../kit/focus/focus', () => ({ getCurrentFocus: () => 'scrubber', setFocus }))
vi.mock('../../../kit/focus/frame', () => ({ afterFrame: (task: () => void) => task() }))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function page() {
  const trailer = createTrailerSession(() => ({ source: 'trailer.mp4', contentType: 'Movie' }))
  const events = createMediaEvents()
  const player = {
    paused: true,
    muted: true,
    currentTime: 0,
    duration: 100,
    play(): void {
      player.paused = false
      events.emit('playing', {})
    },
    pause(): void {
      player.paused = true
      events.emit('pause', {})
    },
    seek: (currentTime: number): unknown => Object.assign(player, { currentTime }),
    addEventListener: events.add,
  }
  trailer.playerHandle.current = player as unknown as PlayerHandle
  trailer.onPlayerReady(trailer.playerHandle.current)
  const keys = createTrailerKeys(trailer)
  return {
    trailer,
    player,
    state: () => (!trailer.store.getState().stream ? 'idle' : player.paused ? 'paused' : 'playing'),
    scrollTo: (y: number) => trailer.onTrailerScroll({ nativeEvent: { contentOffset: { x: 0, y: s(y) } } }),
    key: (eventType: string, ...actions: RemoteEvent['eventKeyAction'][]) => {
      for (const eventKeyAction of actions) keys.onKey({ eventType, eventKeyAction })
    },
  }
}

test('a preview pauses when the page is scrolled by 200 units, and resumes only near the top', () => {
  const { trailer, state, scrollTo } = page()
  trailer.allowPreview(500)
  vi.advanceTimersByTime(499)
  expect(state()).toBe('idle')
  vi.advanceTimersByTime(1)
  const states = [199, 200, 11, 10].map(y => {
    scrollTo(y)
    return state()
  })
  expect(states).toEqual(['playing', 'paused', 'paused', 'playing'])
})

test("a preview whose delay ends on a scrolled page starts at its top, and doesn't start if the page was left", () => {
  const { trailer, state, scrollTo } = page()
  trailer.allowPreview(500)()
  vi.advanceTimersByTime(500)
  expect(state()).toBe('idle')

  trailer.allowPreview(500)
  scrollTo(300)
  vi.advanceTimersByTime(500)
  expect(state()).toBe('idle')
  scrollTo(0)
  expect(state()).toBe('playing')
})

test("a preview doesn't start behind a dialog, but after it", () => {
  const { trailer, state } = page()
  trailer.allowPreview(500)
  trailer.setBehindDialog(true)
  vi.advanceTimersByTime(5000)
  expect(state()).toBe('idle')
  trailer.setBehindDialog(false)
  vi.advanceTimersByTime(500)
  expect(state()).toBe('playing')
  trailer.setBehindDialog(true)
  expect(state()).toBe('playing')
})

test("a parental code that was entered for the trailer doesn't unlock a player after it", () => {
  markParentalApproved('f')
  page().trailer.onPressTrailer()
  expect(consumeParentalApproval('f')).toBe(false)
})

test("a preview stops for another preview, but a full trailer doesn't", () => {
  const { trailer, state } = page()
  trailer.allowPreview(0)
  vi.advanceTimersByTime(0)
  claimPreview(() => {})()
  expect(state()).toBe('idle')
  trailer.onPressTrailer()
  claimPreview(() => {})()
  expect(state()).toBe('playing')
})

test.each([true, false])('after the full trailer, its preview has audio only if it had before (muted: %s)', isMuted => {
  const { trailer, player, state } = page()
  trailer.allowPreview(0)
  vi.advanceTimersByTime(0)
  if (!isMuted) trailer.toggleAudio()
  trailer.onPressTrailer()
  expect(player.muted).toBe(false)
  trailer.stopTrailer()
  expect([state(), player.muted, trailer.store.getState().isMuted]).toEqual(['playing', isMuted, isMuted])
})

test('a full trailer shows its controls when the system pauses it, and resumes in the foreground unless the viewer paused it', () => {
  const { trailer, player, state } = page()
  trailer.onPressTrailer()
  trailer.hideControls()
  player.pause()
  vi.advanceTimersByTime(20_000)
  expect(trailer.store.getState().trailerControlsShown).toBe(true)
  expect(setFocus.mock.calls).toEqual([['play']])
  trailer.onAppState('active')
  expect(state()).toBe('playing')
  vi.advanceTimersByTime(HIDE_CONTROLS_TIMEOUT_MS)
  expect(trailer.store.getState().trailerControlsShown).toBe(false)
  trailer.togglePause()
  trailer.onAppState('active')
  expect(state()).toBe('paused')
  expect(setFocus).toHaveBeenCalledTimes(1)
})

test('a preview resumes in the foreground only if it is visible', () => {
  const { trailer, player, state, scrollTo } = page()
  trailer.allowPreview(0)
  vi.advanceTimersByTime(0)
  player.pause()
  trailer.onAppState('active')
  expect(state()).toBe('playing')
  scrollTo(300)
  trailer.onAppState('active')
  expect(state()).toBe('paused')
})

test('a held arrow key seeks every 100 ms, never beyond the end, and playback resumes a second later', () => {
  const { trailer, player, state, key } = page()
  trailer.onPressTrailer()
  key('right', 'down', 'longPress')
  vi.advanceTimersByTime(300)
  expect(trailer.position.now()).toBe(40)
  player.duration = 55
  vi.advanceTimersByTime(300)
  key('right', 'up')
  vi.advanceTimersByTime(999)
  expect([state(), player.currentTime]).toEqual(['paused', 50])
  vi.advanceTimersByTime(1)
  expect(state()).toBe('playing')
  trailer.forwardRewind(-60)
  expect(trailer.position.now()).toBe(0)
})

test('a key that shows the controls neither seeks nor pauses, and the controls of a paused trailer stay visible', () => {
  const { trailer, state, key } = page()
  const areShown = () => trailer.store.getState().trailerControlsShown
  trailer.onPressTrailer()
  for (const name of ['right', 'select']) {
    trailer.hideControls()
    key(name, 'down', 'longPress')
    vi.advanceTimersByTime(400)
    key(name, 'up')
    expect([areShown(), state(), trailer.position.now()]).toEqual([true, 'playing', 0])
  }
  key('playPause', 'down', 'up')
  vi.advanceTimersByTime(10_000)
  expect([areShown(), state()]).toEqual([true, 'paused'])
  key('playPause', 'down', 'up')
  vi.advanceTimersByTime(HIDE_CONTROLS_TIMEOUT_MS)
  expect([areShown(), state()]).toEqual([false, 'playing'])
})

test("the controls don't hide below a dialog, because the video would take the focus from it", () => {
  const { trailer } = page()
  const areShown = () => trailer.store.getState().trailerControlsShown
  trailer.onPressTrailer()
  trailer.resetControlsTimeout()
  const close = suspendAutoHide()
  vi.advanceTimersByTime(20_000)
  expect(areShown()).toBe(true)
  close()
  vi.advanceTimersByTime(HIDE_CONTROLS_TIMEOUT_MS)
  expect(areShown()).toBe(false)
})
