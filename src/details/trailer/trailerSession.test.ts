import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { HIDE_CONTROLS_TIMEOUT_MS } from '../../app/constants'
import { s } from '../../app/layout/sizes'
import type { RemoteEvent } from '../../focus/moving/remote'
import { suspendAutoHide } from '../../player/service/controlsAutoHide'
import type { PlayerHandle } from '../../player/service/engine/playerHandle'
import { createMediaEvents } from '../../player/service/media/mediaEvents'
import { consumeParentalApproval, markParentalApproved } from '../../player/service/parentalApproval'
import { claimPreview } from '../../player/service/previews/exclusivePreview'
import { createTrailerKeys } from './trailerKeys'
import { createTrailerSession } from './trailerSession'

const setFocus = vi.hoisted(() => vi.fn())
vi.mock('../../focus/focus', () => ({ getCurrentFocus: () => 'scrubber', setFocus }))
vi.mock('../../focus/frame', () => ({ afterFrame: (task: () => void) => task() }))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function page() {
  const run = createTrailerSession(() => ({ source: 'trailer.mp4', contentType: 'Movie' }))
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
  run.playerHandle.current = player as unknown as PlayerHandle
  run.onPlayerReady(run.playerHandle.current)
  const keys = createTrailerKeys(run)
  return {
    run,
    player,
    state: () => (!run.store.getState().stream ? 'idle' : player.paused ? 'paused' : 'playing'),
    scrollTo: (y: number) => run.onTrailerScroll({ nativeEvent: { contentOffset: { x: 0, y: s(y) } } }),
    key: (eventType: string, ...actions: RemoteEvent['eventKeyAction'][]) => {
      for (const eventKeyAction of actions) keys.onKey({ eventType, eventKeyAction })
    },
  }
}

test('a preview rests from 200 units on, and goes on only near the top', () => {
  const { run, state, scrollTo } = page()
  run.allowPreview(500)
  vi.advanceTimersByTime(499)
  expect(state()).toBe('idle')
  vi.advanceTimersByTime(1)
  const states = [199, 200, 11, 10].map(y => {
    scrollTo(y)
    return state()
  })
  expect(states).toEqual(['playing', 'paused', 'paused', 'playing'])
})

test('a delay that ends on a scrolled page waits for its top; one that is left starts nothing', () => {
  const { run, state, scrollTo } = page()
  run.allowPreview(500)()
  vi.advanceTimersByTime(500)
  expect(state()).toBe('idle')

  run.allowPreview(500)
  scrollTo(300)
  vi.advanceTimersByTime(500)
  expect(state()).toBe('idle')
  scrollTo(0)
  expect(state()).toBe('playing')
})

test('a code that was entered for the trailer opens no player after it', () => {
  markParentalApproved('f')
  page().run.onPressTrailer()
  expect(consumeParentalApproval('f')).toBe(false)
})

test('a preview gives way to another one, and a whole trailer does not', () => {
  const { run, state } = page()
  run.allowPreview(0)
  vi.advanceTimersByTime(0)
  claimPreview(() => {})()
  expect(state()).toBe('idle')
  run.onPressTrailer()
  claimPreview(() => {})()
  expect(state()).toBe('playing')
})

test.each([true, false])('closed, the whole trailer sounds on only if its preview did (muted: %s)', isMuted => {
  const { run, player, state } = page()
  run.allowPreview(0)
  vi.advanceTimersByTime(0)
  if (!isMuted) run.toggleAudio()
  run.onPressTrailer()
  expect(player.muted).toBe(false)
  run.stopTrailer()
  expect([state(), player.muted, run.store.getState().isMuted]).toEqual(['playing', isMuted, isMuted])
})

test('a whole trailer that a call has paused shows its controls and goes on in front; one that the viewer has paused stays', () => {
  const { run, player, state } = page()
  run.onPressTrailer()
  run.hideControls()
  player.pause()
  vi.advanceTimersByTime(20_000)
  expect(run.store.getState().trailerControlsShown).toBe(true)
  expect(setFocus.mock.calls).toEqual([['play']])
  run.onAppState('active')
  expect(state()).toBe('playing')
  vi.advanceTimersByTime(HIDE_CONTROLS_TIMEOUT_MS)
  expect(run.store.getState().trailerControlsShown).toBe(false)
  run.togglePause()
  run.onAppState('active')
  expect(state()).toBe('paused')
  expect(setFocus).toHaveBeenCalledTimes(1)
})

test('back in front, only what was running and in sight goes on', () => {
  const { run, player, state, scrollTo } = page()
  run.allowPreview(0)
  vi.advanceTimersByTime(0)
  player.pause()
  run.onAppState('active')
  expect(state()).toBe('playing')
  scrollTo(300)
  run.onAppState('active')
  expect(state()).toBe('paused')
})

test('a held arrow steps every 100 ms, never beyond the end, and playback resumes a second later', () => {
  const { run, player, state, key } = page()
  run.onPressTrailer()
  key('right', 'down', 'longPress')
  vi.advanceTimersByTime(300)
  expect(run.position.now()).toBe(40)
  player.duration = 55
  vi.advanceTimersByTime(300)
  key('right', 'up')
  vi.advanceTimersByTime(999)
  expect([state(), player.currentTime]).toEqual(['paused', 50])
  vi.advanceTimersByTime(1)
  expect(state()).toBe('playing')
  run.forwardRewind(-60)
  expect(run.position.now()).toBe(0)
})

test('a key that brings the controls back neither seeks nor pauses; those of a paused trailer stay', () => {
  const { run, state, key } = page()
  const areShown = () => run.store.getState().trailerControlsShown
  run.onPressTrailer()
  for (const name of ['right', 'select']) {
    run.hideControls()
    key(name, 'down', 'longPress')
    vi.advanceTimersByTime(400)
    key(name, 'up')
    expect([areShown(), state(), run.position.now()]).toEqual([true, 'playing', 0])
  }
  key('playPause', 'down', 'up')
  vi.advanceTimersByTime(10_000)
  expect([areShown(), state()]).toEqual([true, 'paused'])
  key('playPause', 'down', 'up')
  vi.advanceTimersByTime(HIDE_CONTROLS_TIMEOUT_MS)
  expect([areShown(), state()]).toEqual([false, 'playing'])
})

test('a dialog over the controls keeps them: the picture would take the focus from it', () => {
  const { run } = page()
  const areShown = () => run.store.getState().trailerControlsShown
  run.onPressTrailer()
  run.resetControlsTimeout()
  const close = suspendAutoHide()
  vi.advanceTimersByTime(20_000)
  expect(areShown()).toBe(true)
  close()
  vi.advanceTimersByTime(HIDE_CONTROLS_TIMEOUT_MS)
  expect(areShown()).toBe(false)
})
