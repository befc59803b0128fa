// The position in a trailer. It stays off the event bus, where another player would take a seek for its own.
import type { RefObject } from 'react'
import { PLAYER_AUTO_RESUME_TIMEOUT_MS } from '../../app/constants'
import { createListeners } from '../../host/listeners'
import type { PlayerHandle } from '../../player/service/engine/playerHandle'

/** Steps come as fast as a key is held; only the last one is carried out. */
const SEEK_DEBOUNCE_MS = 300

export function createTrailerSeeking(player: RefObject<PlayerHandle | null>) {
  const listeners = createListeners<[seconds: number]>()
  let wanted: number | undefined
  let seeking: ReturnType<typeof setTimeout> | undefined
  let resuming: ReturnType<typeof setTimeout> | undefined

  const now = () => wanted ?? player.current?.currentTime ?? 0
  const tell = () => listeners.emit(now())
  const cancelResume = () => clearTimeout(resuming)

  function seekTo(seconds: number): void {
    clearTimeout(seeking)
    wanted = undefined
    player.current?.seek(seconds)
    tell()
  }

  /** The picture rests while the viewer steps. A step beyond the end isn't taken. */
  function forwardRewind(step: number): void {
    const handle = player.current
    if (!handle) return
    handle.pause()
    cancelResume()
    resuming = setTimeout(() => player.current?.play(), PLAYER_AUTO_RESUME_TIMEOUT_MS)
    const target = Math.max(0, now() + step)
    if (target > handle.duration) return
    wanted = target
    clearTimeout(seeking)
    seeking = setTimeout(() => seekTo(target), SEEK_DEBOUNCE_MS)
    tell()
  }

  function cancel(): void {
    cancelResume()
    clearTimeout(seeking)
    wanted = undefined
  }

  return { position: { now, onChange: listeners.add }, tell, seekTo, forwardRewind, cancelResume, cancel }
}
