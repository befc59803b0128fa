import { type RefObject, useEffect, useEffectEvent } from 'react'
import { Event } from '../../../app/event'
import { playerStore } from '../../../app/stores/playerStore'
import type { PlayerHandle } from '../../service/engine/playerHandle'

/** Of an isolated player, which the bus knows nothing of. */
export type IsolatedPosition = {
  now(): number
  onChange(listener: (seconds: number) => void): () => void
  /** The place that steps have led to while the picture stands still; nothing once it moves again. */
  onSought?(listener: (seconds: number | undefined) => void): () => void
}

/**
 * Tells the position several times a second, without drawing anything. A seek counts as soon as it is decided: the
 * engine's own times, which still tell the old place, are left out until it is carried out.
 */
export function usePositionListener(
  playerHandle: RefObject<PlayerHandle | null>,
  onPosition: (seconds: number) => void,
  own?: IsolatedPosition,
): void {
  const tell = useEffectEvent(onPosition)
  // The bar may span something else after any drawing.
  useEffect(() => tell(own?.now() ?? playerStore.getState().seekPosition ?? playerHandle.current?.currentTime ?? 0))
  useEffect(() => {
    if (own) return own.onChange(seconds => tell(seconds))
    const ends = [
      Event.subscribe(
        'onPlayerTimeUpdate',
        (seconds: number) => playerStore.getState().seekPosition === null && tell(seconds),
      ),
      Event.subscribe('onSeekPositionUpdate', (seconds: number) => tell(seconds)),
    ]
    return () => {
      for (const end of ends) end()
    }
  }, [own])
}
