// A finger that rests on one spot of the screen.

const MOVED_PX = 10

/** Told when a single finger has rested for that long. Gives what ends that. */
export function onLongTouch(afterMs: number, listener: () => void): () => void {
  let start: PointerEvent | undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  const letGo = () => clearTimeout(timer)
  const hold = (event: PointerEvent) => {
    letGo()
    start = event
    if (event.pointerType === 'touch' && event.isPrimary) timer = setTimeout(listener, afterMs)
  }
  const move = ({ clientX, clientY }: PointerEvent) => {
    if (start && Math.hypot(clientX - start.clientX, clientY - start.clientY) > MOVED_PX) letGo()
  }
  const handlers = { pointerdown: hold, pointermove: move, pointerup: letGo, pointercancel: letGo }
  const names = Object.keys(handlers) as (keyof typeof handlers)[]
  for (const name of names) document.addEventListener(name, handlers[name], true)
  return () => {
    letGo()
    for (const name of names) document.removeEventListener(name, handlers[name], true)
  }
}
