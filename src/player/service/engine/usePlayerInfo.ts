import { type RefObject, useEffect, useMemo, useState } from 'react'
import { playerStore } from '../../../app/stores/playerStore'
import { onPlayerEvents, type PlayerHandle } from './playerHandle'

/** Follows whichever handle the holder has: whether it is paused, and how long its stream is, in seconds. */
export function usePlayerInfo(holder: RefObject<PlayerHandle | null>) {
  const [isPaused, setPaused] = useState(true)
  const [duration, setDuration] = useState(() => playerStore.getState().duration)

  useEffect(() => {
    let frame = 0
    let stopListening: (() => void) | undefined
    function bind(): void {
      const handle = holder.current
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
        // The holder is emptied before.
        destroy: bind,
      })
    }
    bind()
    return () => {
      cancelAnimationFrame(frame)
      stopListening?.()
    }
  }, [holder])

  const actions = useMemo(
    () => ({
      play: () => holder.current?.play(),
      pause: () => holder.current?.pause(),
      toggle: () => (holder.current?.paused ? holder.current.play() : holder.current?.pause()),
    }),
    [holder],
  )
  return { isPaused, duration, ...actions }
}
