import { act, type ReactNode, useEffectEvent, useLayoutEffect, useState } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { mount } from '../../../base/app/mount.fixture'
import { Reporting } from '../../../services/diagnostics/reports/Reporting'
import type { PlayerHandle } from '../../../services/player/engine/playerHandle'
import type { PlayerProps } from '../../../services/player/engine/playerProps'
import { createMediaEvents } from '../../../services/player/media/mediaEvents'
import type { Reel, ReelEpisode } from '../../../services/verticals/reel'
import { PlayerOverlay } from './PlayerOverlay'

const events = createMediaEvents()
const handle = {
  muted: true,
  currentTime: 0,
  duration: 20,
  play: vi.fn(),
  pause: vi.fn(),
  setVolume: vi.fn(),
  seek: vi.fn((seconds: number) => {
    handle.currentTime = seconds
  }),
  addEventListener: events.add,
  removeEventListener: events.remove,
}
vi.mock('../../../kit/focus/primitives', () => ({
  StyleSheet: {},
  View: ({ children }: { children: ReactNode }) => children,
}))
vi.mock('../../../services/player/engine/Player', () => ({
  getDefaultPlayerEngine: () => 'theo',
  Player: function FakePlayer({ onReady }: PlayerProps) {
    const notifyReady = useEffectEvent(() => onReady?.(handle as unknown as PlayerHandle))
    useLayoutEffect(() => {
      notifyReady()
      return () => {
        handle.currentTime = 0
      }
    }, [])
    return null
  },
}))

const sendReport = vi.spyOn(Reporting, 'sendReport').mockImplementation(() => {})
const episode = { _id: 'e1', name: 'Monday', streams: { url: 'https://a/b.mp4' } } as ReelEpisode
const reel = { _id: 'r1', _contentType: 'Verticals', name: 'Night Shift' } as Reel
const activeHandle = { current: null as PlayerHandle | null }
const onFailed = vi.fn()

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.clearAllMocks()
  events.clear()
})

/** Scrolls the cell into view, or out of it. */
let setActive: (isActive: boolean) => void

function Cell() {
  const [isActive, set] = useState(false)
  setActive = next => act(() => set(next))
  return (
    <PlayerOverlay
      reel={reel}
      episode={episode}
      startAt={0}
      isActive={isActive}
      isPaused={false}
      activeHandle={activeHandle}
      onEnded={vi.fn()}
      onStopped={vi.fn()}
      onPlaying={vi.fn()}
      onFailed={onFailed}
    />
  )
}

test('the watch time of a reel counts only while it is visible, and is reported when the viewer leaves it', () => {
  const unmount = mount(<Cell />)
  vi.advanceTimersByTime(60_000)
  for (const seconds of [8, 5]) {
    setActive(true)
    expect(activeHandle.current).toBe(handle)
    handle.currentTime = seconds
    vi.advanceTimersByTime(1000 * seconds)
    if (seconds === 8) setActive(false)
    else unmount()
    expect(activeHandle.current).toBeNull()
    expect(sendReport.mock.lastCall).toMatchObject(['watched', { duration: seconds, position: seconds, total: 20 }])
    vi.advanceTimersByTime(60_000)
  }
  expect(sendReport).toHaveBeenCalledTimes(2)
})

test('a playback error is reported only if the reel is visible', () => {
  mount(<Cell />)
  const error = { errorCode: '1002', errorMessage: 'HTTP_ERROR' }
  act(() => events.emit('error', { error }))
  expect(onFailed).toHaveBeenCalledTimes(1)
  expect(sendReport).not.toHaveBeenCalled()
  setActive(true)
  act(() => events.emit('error', { error }))
  expect(sendReport.mock.lastCall).toMatchObject(['error', { error: 'error - 1002 - HTTP_ERROR' }])
})
