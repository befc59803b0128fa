// Off televisions a page draws all of its rows at once. The pictures of each are asked for when it comes near the window.
import { type RefObject, useLayoutEffect, useState } from 'react'
import { isTV } from '../../app/device/platform'

/** Two windows ahead: who scrolls on sees no picture come. */
const MARGIN = '200% 0px'

const near = new WeakSet<Element>()
const waiting = new Map<Element, Set<() => void>>()
/** One for each page. */
const observers = new WeakMap<Element, IntersectionObserver>()

/** What the picture scrolls into view with. A row draws its tiles as they come near. */
function rowOf(picture: Element): Element {
  const scroller = picture.closest('.scrolls-x, .scrolls-y')
  return scroller?.classList.contains('scrolls-x') ? scroller : picture
}

function observerOf(row: Element): IntersectionObserver {
  const page = row.parentElement?.closest('.scrolls-y') ?? null
  const key = page ?? document.body
  const observer = observers.get(key) ?? new IntersectionObserver(noteNear, { root: page, rootMargin: MARGIN })
  observers.set(key, observer)
  return observer
}

function noteNear(changes: IntersectionObserverEntry[], observer: IntersectionObserver): void {
  for (const { target, isIntersecting } of changes) {
    if (!isIntersecting) continue
    near.add(target)
    observer.unobserve(target)
    const listeners = waiting.get(target) ?? []
    waiting.delete(target)
    for (const tell of listeners) tell()
  }
}

function onNear(picture: Element, tell: () => void): (() => void) | undefined {
  const row = rowOf(picture)
  if (near.has(row)) return void tell()
  const observer = observerOf(row)
  const listeners = waiting.get(row) ?? new Set()
  waiting.set(row, listeners.add(tell))
  observer.observe(row)
  return () => {
    listeners.delete(tell)
    if (listeners.size > 0 || waiting.get(row) !== listeners) return
    waiting.delete(row)
    observer.unobserve(row)
  }
}

/** Whether the picture in this box may be asked for. It stays so. */
export function useIsNear(box: RefObject<Element | null>): boolean {
  const [isNear, setNear] = useState(isTV)
  useLayoutEffect(() => {
    if (!isNear && box.current) return onNear(box.current, () => setNear(true))
  }, [isNear, box])
  return isNear
}
