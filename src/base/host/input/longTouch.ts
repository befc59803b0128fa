/**
 * Starts a timer when a finger touches the page, and calls the listener unless the finger first
 * lifts, strays too far or has its touch cancelled.
 */
const MOVED_PX = 10

/** Calls the listener when a single finger has rested for `afterMs`. */
export function onLongTouch(afterMs: number, listener: () => void): () => void {
  let start: PointerEvent | undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  const cancel = () => clearTimeout(timer)
  const onDown = (event: PointerEvent) => {
    // A second finger ends the wait here and, not being primary, starts no new one.
    cancel()
    start = event
    if (event.pointerType === 'touch' && event.isPrimary) timer = setTimeout(listener, afterMs)
  }
  const onMove = ({ clientX, clientY }: PointerEvent) => {
    // Moving by 6 and 8 pixels is a distance of exactly 10, which still counts as resting.
    if (start && Math.hypot(clientX - start.clientX, clientY - start.clientY) > MOVED_PX) cancel()
  }
  const handlers = { pointerdown: onDown, pointermove: onMove, pointerup: cancel, pointercancel: cancel }
  const names = Object.keys(handlers) as (keyof typeof handlers)[]
  for (const name of names) document.addEventListener(name, handlers[name], true)
  return () => {
    cancel()
    for (const name of names) document.removeEventListener(name, handlers[name], true)
  }
}
