import { type PointerEvent, type RefObject, useRef, useState } from 'react'
import { positionOnBar } from '../../host/window/pageRotation'
import type { PlayerHandle } from '../../player/service/engine/playerHandle'

/** In pixels, whichever way. */
const LEAST_DRAG = 6

/** `duration`: in seconds, 0 while it isn't known. */
export type Scrub = { fraction: number; duration: number }

type Drag = { pointerId: number; x: number; y: number; at?: Scrub }

/** Drags along a bar. The reel plays on meanwhile, and only the place where the finger leaves is looked up. */
export function useScrubbing(player: RefObject<PlayerHandle | null>, onRelease: (fraction: number) => void) {
  const drag = useRef<Drag>(undefined)
  const [scrub, setScrub] = useState<Scrub>()

  function onPointerDown({ currentTarget, pointerId, clientX: x, clientY: y }: PointerEvent<HTMLElement>): void {
    if (drag.current) return
    drag.current = { pointerId, x, y }
    currentTarget.setPointerCapture(pointerId)
  }
  function onPointerMove(event: PointerEvent<HTMLElement>): void {
    const held = drag.current
    if (held?.pointerId !== event.pointerId) return
    if (!held.at && Math.hypot(event.clientX - held.x, event.clientY - held.y) < LEAST_DRAG) return
    const { x, width } = positionOnBar(event)
    const fraction = Math.min(Math.max(x / width, 0), 1)
    held.at = { fraction, duration: player.current?.duration ?? 0 }
    setScrub(held.at)
  }
  function onPointerUp({ pointerId }: PointerEvent<HTMLElement>): void {
    const held = drag.current
    if (held?.pointerId !== pointerId) return
    drag.current = undefined
    setScrub(undefined)
    if (!held.at) return
    const { duration = 0 } = player.current ?? {}
    if (duration > 0) player.current?.seek(held.at.fraction * duration)
    onRelease(held.at.fraction)
  }
  return { scrub, handlers: { onPointerDown, onPointerMove, onPointerUp, onPointerCancel: onPointerUp } }
}
