// Recognises drags, by touch or mouse.
import { type PointerEvent, type TouchEvent, useEffect, useRef } from 'react'
import { awakeTimeMs } from '../../../base/app/clocks/deviceClock'
import { measureDragFrom } from '../../../base/host/window/pageRotation'

const PAN_ACTIVATION_PX = 10
/** Movements that are this much older than the last one don't count for the speed at the end of a drag. */
const FLICK_MS = 100
/** A click within this time after a drag is part of the drag, and ignored. */
const CLICK_MS = 50

type Point = { clientX: number; clientY: number }

export type Pan = {
  /** A drag that starts along the other axis is left to the page. */
  axis: 'x' | 'y'
  /** `from`: the element on which the drag began. */
  onStart?: (from: Element) => void
  /** `distance`: in pixels from where the drag began, to the right or downwards. */
  onMove: (distance: number) => void
  /** `speed`: in pixels per millisecond. A cancelled drag ends at distance 0. */
  onEnd?: (distance: number, speed: number) => void
}

/** Unless the view's `touchAction` prevents it, the browser may also scroll along the axis. */
export function usePan(pan: Pan) {
  const latest = useRef(pan)
  latest.current = pan
  const abort = useRef<() => void>(undefined)
  useEffect(() => () => abort.current?.(), [])

  function begin(start: Point, from: Element, source: EventTarget, [moved, ended, cancelled]: string[]): void {
    abort.current?.()
    const distanceTo = measureDragFrom(start)
    let hasPanned = false
    let trail = [{ distance: 0, time: awakeTimeMs() }]

    function onMove(event: Event): void {
      const point = (event as globalThis.TouchEvent).touches?.[0] ?? (event as globalThis.PointerEvent)
      const { x, y } = distanceTo(point)
      const [distance, across] = latest.current.axis === 'x' ? [x, y] : [y, x]
      if (!hasPanned) {
        if (Math.max(Math.abs(x), Math.abs(y)) < PAN_ACTIVATION_PX) return
        if (Math.abs(across) > Math.abs(distance)) {
          stop()
          return
        }
        hasPanned = true
        latest.current.onStart?.(from)
      }
      const time = awakeTimeMs()
      trail = [...trail.filter(step => time - step.time < FLICK_MS), { distance, time }]
      latest.current.onMove(distance)
    }
    function onEnd({ timeStamp }: Event): void {
      stop()
      if (!hasPanned) return
      swallowClick(timeStamp)
      const [first, last] = [trail[0]!, trail.at(-1)!]
      const now = awakeTimeMs()
      const speed = now - last.time < FLICK_MS ? (last.distance - first.distance) / Math.max(1, now - first.time) : 0
      latest.current.onEnd?.(last.distance, speed)
    }
    function onCancel(): void {
      stop()
      if (hasPanned) latest.current.onEnd?.(0, 0)
    }
    const listeners = Object.entries({ [moved!]: onMove, [ended!]: onEnd, [cancelled!]: onCancel })
    function stop(): void {
      abort.current = undefined
      for (const [name, listener] of listeners) source.removeEventListener(name, listener, true)
    }
    for (const [name, listener] of listeners) source.addEventListener(name, listener, { capture: true, passive: true })
    abort.current = onCancel
  }

  return {
    // Touch drags need touch events: pointer events end as soon as the browser tries to scroll.
    onTouchStart({ touches, target }: TouchEvent) {
      if (touches.length > 1) abort.current?.()
      else begin(touches[0]!, target as Element, target, ['touchmove', 'touchend', 'touchcancel'])
    },
    onPointerDown({ pointerType, button, clientX, clientY, target }: PointerEvent) {
      if (pointerType === 'touch' || button !== 0) return
      begin({ clientX, clientY }, target as Element, window, ['pointermove', 'pointerup', 'pointercancel'])
    },
  }
}

// The listener is on the window, because `pointer.ts` handles clicks on the document before any view receives them.
function swallowClick(time: number): void {
  const swallow = (click: Event) => click.timeStamp - time < CLICK_MS && click.stopPropagation()
  window.addEventListener('click', swallow, { capture: true, once: true })
}

type PanDown = { onMove: (down: number) => void; onRelease: (down: number) => void }

/** Like `usePan`, for a view that can only be dragged down, such as a bottom sheet. */
export function usePanDown({ onMove, onRelease }: PanDown) {
  const isScrolling = useRef(false)
  return usePan({
    axis: 'y',
    onStart(from) {
      isScrolling.current = scrollersAround(from).some(view => view.scrollHeight > view.clientHeight)
    },
    onMove: distance => isScrolling.current || onMove(Math.max(0, distance)),
    onEnd: distance => isScrolling.current || onRelease(Math.max(0, distance)),
  })
}

/** Returns the element and its ancestors, but only those with `overflow-y: auto`. The innermost comes first. */
export function scrollersAround(element: Element): Element[] {
  const found: Element[] = []
  for (let current: Element | null = element; current; current = current.parentElement) {
    if (getComputedStyle(current).overflowY === 'auto') found.push(current)
  }
  return found
}
