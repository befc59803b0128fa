// Off televisions a page draws all of its rows at once. The pictures of each are asked for when it comes near the window.
import { type RefObject, useLayoutEffect, useState } from 'react'
import { isTV } from '../../app/device/platform'

/** In windows. Who begins to scroll may go far, and sees no picture come. */
const AHEAD = { atRest: '400% 0px', onceScrolled: '1000% 0px' }

type Waiting = { page: Element | null; listeners: Set<() => void> }

const near = new WeakSet<Element>()
const waiting = new Map<Element, Waiting>()
/** One for each page. */
const observers = new WeakMap<Element, IntersectionObserver>()

/** What the picture scrolls into view with. A row draws its tiles as they come near. */
function rowOf(picture: Element): Element {
  const scroller = picture.closest('.scrolls-x, .scrolls-y')
  return scroller?.classList.contains('scrolls-x') ? scroller : picture
}

function observe(page: Element | null, rootMargin: string): IntersectionObserver {
  const observer = new IntersectionObserver(noteNear, { root: page, rootMargin })
  observers.set(page ?? document.body, observer)
  return observer
}

function observerOf(page: Element | null): IntersectionObserver {
  const known = observers.get(page ?? document.body)
  if (known) return known
  const first = observe(page, AHEAD.atRest)
  const lookFurther = () => {
    first.disconnect()
    const next = observe(page, AHEAD.onceScrolled)
    for (const [row, { page: its }] of waiting) if (its === page) next.observe(row)
  }
  const scroller = page ?? document
  scroller.addEventListener('scroll', lookFurther, { once: true, passive: true })
  return first
}

function noteNear(changes: IntersectionObserverEntry[], observer: IntersectionObserver): void {
  for (const { target, isIntersecting } of changes) {
    if (!isIntersecting) continue
    near.add(target)
    observer.unobserve(target)
    const listeners = waiting.get(target)?.listeners ?? []
    waiting.delete(target)
    for (const tell of listeners) tell()
  }
}

function onNear(picture: Element, tell: () => void): (() => void) | undefined {
  const row = rowOf(picture)
  if (near.has(row)) return void tell()
  const known = waiting.get(row)
  const { page, listeners } = known ?? {
    page: row.parentElement?.closest('.scrolls-y') ?? null,
    listeners: new Set<() => void>(),
  }
  listeners.add(tell)
  if (!known) {
    waiting.set(row, { page, listeners })
    observerOf(page).observe(row)
  }
  return () => {
    listeners.delete(tell)
    if (listeners.size > 0 || waiting.get(row)?.listeners !== listeners) return
    waiting.delete(row)
    observerOf(page).unobserve(row)
  }
}

/** Whether the picture in this box may be asked for. It stays so. */
export function useIsNearViewport(box: RefObject<Element | null>): boolean {
  const [isNear, setNear] = useState(isTV)
  useLayoutEffect(() => {
    if (!isNear && box.current) return onNear(box.current, () => setNear(true))
  }, [isNear, box])
  return isNear
}
