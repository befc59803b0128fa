import { type RefObject, useEffect, useEffectEvent } from 'react'
import { Event } from '../../../../base/app/event'
import { playerStore } from '../../../../base/app/stores/playerStore'
import type { PlayerHandle } from '../../../../services/player/engine/playerHandle'

/** Provides the position for a seek bar outside the video player. */
export type PositionSource = {
  now(): number
  onChange(listener: (seconds: number) => void): () => void
  /** Emits the position to preview, or `undefined` to end the preview. */
  onSeekPreview?(listener: (seconds: number | undefined) => void): () => void
}

/** During a seek in the video player, `onPosition` gets the target: the engine may still emit the old position. */
export function usePositionListener(
  playerHandle: RefObject<PlayerHandle | null>,
  onPosition: (seconds: number) => void,
  source?: PositionSource,
): void {
  const notify = useEffectEvent(onPosition)
  // Runs after each render, as the range of the bar may have changed.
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
