import { type PointerEvent, type RefObject, useRef, useState } from 'react'
import { pointerOffsetOnBar } from '../../../base/host/window/pageRotation'
import type { PlayerHandle } from '../../../services/player/engine/playerHandle'

/** A movement by fewer pixels doesn't seek. */
const MIN_DRAG = 6

/** `duration`: in seconds, 0 while it isn't known. */
export type Scrub = { fraction: number; duration: number }

type Drag = { pointerId: number; x: number; y: number; scrub?: Scrub }

/** Seeks when a drag along a bar ends. */
export function useScrubbing(player: RefObject<PlayerHandle | null>, onRelease: (fraction: number) => void) {
  const drag = useRef<Drag>(undefined)
  const [scrub, setScrub] = useState<Scrub>()

  function onPointerDown({ currentTarget, pointerId, clientX: x, clientY: y }: PointerEvent<HTMLElement>): void {
    if (drag.current) return
    drag.current = { pointerId, x, y }
    currentTarget.setPointerCapture(pointerId)
  }
  function onPointerMove(event: PointerEvent<HTMLElement>): void {
    const activeDrag = drag.current
    if (activeDrag?.pointerId !== event.pointerId) return
    if (!activeDrag.scrub && Math.hypot(event.clientX - activeDrag.x, event.clientY - activeDrag.y) < MIN_DRAG) return
    const { x, width } = pointerOffsetOnBar(event)
    const fraction = Math.min(Math.max(x / width, 0), 1)
    activeDrag.scrub = { fraction, duration: player.current?.duration ?? 0 }
    setScrub(activeDrag.scrub)
  }
  function onPointerUp({ pointerId }: PointerEvent<HTMLElement>): void {
    const activeDrag = drag.current
    if (activeDrag?.pointerId !== pointerId) return
    drag.current = undefined
    setScrub(undefined)
    if (!activeDrag.scrub) return
    const { duration = 0 } = player.current ?? {}
    if (duration > 0) player.current?.seek(activeDrag.scrub.fraction * duration)
    onRelease(activeDrag.scrub.fraction)
  }
  return { scrub, handlers: { onPointerDown, onPointerMove, onPointerUp, onPointerCancel: onPointerUp } }
}
