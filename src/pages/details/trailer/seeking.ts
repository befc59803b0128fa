// Playback position and seeking of a trailer. This module doesn't use the event bus, because another player could react
// to the events.
import type { RefObject } from 'react'
import { PLAYER_AUTO_RESUME_TIMEOUT_MS } from '../../../base/app/constants'
import { createListeners } from '../../../base/host/listeners'
import type { PlayerHandle } from '../../../services/player/engine/playerHandle'

/** The player seeks this long after the last step, so that the rapid steps of a held key become a single seek. */
const SEEK_DEBOUNCE_MS = 300

export function createTrailerSeeking(player: RefObject<PlayerHandle | null>) {
  const listeners = createListeners<[seconds: number]>()
  let pendingPosition: number | undefined
  let seekTimer: ReturnType<typeof setTimeout> | undefined
  let resumeTimer: ReturnType<typeof setTimeout> | undefined

  const now = () => pendingPosition ?? player.current?.currentTime ?? 0
  const notify = () => listeners.emit(now())
  const cancelResume = () => clearTimeout(resumeTimer)

  function seekTo(seconds: number): void {
    clearTimeout(seekTimer)
    pendingPosition = undefined
    player.current?.seek(seconds)
    notify()
  }

  /** Pauses while the viewer seeks. */
  function forwardRewind(step: number): void {
    const handle = player.current
    if (!handle) return
    handle.pause()
    cancelResume()
    resumeTimer = setTimeout(() => player.current?.play(), PLAYER_AUTO_RESUME_TIMEOUT_MS)
    const target = Math.max(0, now() + step)
    if (target > handle.duration) return
    pendingPosition = target
    clearTimeout(seekTimer)
    seekTimer = setTimeout(() => seekTo(target), SEEK_DEBOUNCE_MS)
    notify()
  }

  function cancel(): void {
    cancelResume()
    clearTimeout(seekTimer)
    pendingPosition = undefined
  }

  return { position: { now, onChange: listeners.add }, notify, seekTo, forwardRewind, cancelResume, cancel }
}
