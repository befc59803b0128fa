import { type RefObject, useEffect, useEffectEvent } from 'react'
import { Event } from '../../../../base/app/event'
import { playerStore } from '../../../../base/app/stores/playerStore'
import type { PlayerHandle } from '../../../../services/player/engine/playerHandle'

/** Provides the position for the seek bar of audio or a trailer. The seek bar of the video player needs no source. */
export type PositionSource = {
  now(): number
  onChange(listener: (seconds: number) => void): () => void
  /** Emits the position that the viewer seeks to while playback is paused, and `undefined` once it resumes. */
  onSeekPreview?(listener: (seconds: number | undefined) => void): () => void
}

/**
 * Calls `onPosition` several times a second during playback, without re-rendering. During a seek it reports the target,
 * because the engine still emits the old position.
 */
export function usePositionListener(
  playerHandle: RefObject<PlayerHandle | null>,
  onPosition: (seconds: number) => void,
  source?: PositionSource,
): void {
  const notify = useEffectEvent(onPosition)
  // Runs after each render, because the range of the bar may have changed.
  useEffect(() =>
    notify(source?.now() ?? playerStore.getState().seekPosition ?? playerHandle.current?.currentTime ?? 0),
  )
  useEffect(() => {
    if (source) return source.onChange(seconds => notify(seconds))
    const unsubscribers = [
      Event.subscribe('onPlayerTimeUpdate', seconds => playerStore.getState().seekPosition === null && notify(seconds)),
      Event.subscribe('onSeekPositionUpdate', seconds => notify(seconds)),
    ]
    return () => {
      for (const unsubscribe of unsubscribers) unsubscribe()
    }
  }, [source])
}
