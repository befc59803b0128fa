import { type RefObject, useEffect, useMemo, useState } from 'react'
import { playerStore } from '../../../base/app/stores/playerStore'
import { onPlayerEvents, type PlayerHandle } from './playerHandle'

/** `handleRef` may be empty at first, and may get another handle later. */
export function usePlayerInfo(handleRef: RefObject<PlayerHandle | null>) {
  const [isPaused, setPaused] = useState(true)
  const [duration, setDuration] = useState(() => playerStore.getState().duration)

  useEffect(() => {
    let frame = 0
    let stopListening: (() => void) | undefined
    function bind(): void {
      const handle = handleRef.current
      if (!handle) {
        frame = requestAnimationFrame(bind)
        return
      }
      setPaused(handle.paused)
      if (handle.duration > 0) setDuration(handle.duration)
      stopListening = onPlayerEvents(handle, {
        playing: () => setPaused(false),
        pause: () => setPaused(true),
        sourcechange: () => setDuration(0),
        durationchange: event => setDuration(event.duration),
        // `bind` waits for the next handle, as the ref was cleared before this event.
        destroy: bind,
      })
    }
    bind()
    return () => {
      cancelAnimationFrame(frame)
      stopListening?.()
    }
  }, [handleRef])

  const actions = useMemo(
    () => ({
      play: () => handleRef.current?.play(),
      pause: () => handleRef.current?.pause(),
      toggle: () => (handleRef.current?.paused ? handleRef.current.play() : handleRef.current?.pause()),
    }),
    [handleRef],
  )
  return { isPaused, duration, ...actions }
}
