import { type MouseEvent, type PointerEvent, useRef } from 'react'

const PAN_PX = 10

/** Handlers for a view whose slides are pushed aside by a finger or the mouse. A push is no press. */
export function usePan(move: (steps: number) => void) {
  const start = useRef<{ x: number; y: number }>(undefined)
  const hasPanned = useRef(false)
  return {
    onPointerDown({ clientX, clientY }: PointerEvent) {
      start.current = { x: clientX, y: clientY }
      hasPanned.current = false
    },
    onPointerMove({ clientX, clientY, buttons }: PointerEvent) {
      if (!start.current || !buttons) return
      const across = clientX - start.current.x
      if (Math.abs(across) < Math.max(PAN_PX, Math.abs(clientY - start.current.y))) return
      start.current = undefined
      hasPanned.current = true
      move(across < 0 ? 1 : -1)
    },
    onClickCapture(event: MouseEvent) {
      if (hasPanned.current) event.stopPropagation()
    },
  }
}
