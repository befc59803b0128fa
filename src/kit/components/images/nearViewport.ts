// Delays the loading of tile images until their row is near the viewport, except on televisions.
import { type RefObject, useLayoutEffect, useState } from 'react'
import { isTV } from '../../../base/app/device/platform'

/** How far beyond the viewport images load, as a root margin. */
const AHEAD = { atRest: '400% 0px', afterScrolling: '1000% 0px' }

type WaitingRow = { page: Element | null; listeners: Set<() => void> }

const nearRows = new WeakSet<Element>()
const waitingRows = new Map<Element, WaitingRow>()
/** The keys are the vertically scrolling elements around the images, or else the `body`. */
const observers = new WeakMap<Element, IntersectionObserver>()

/** The horizontal list around the image, or else the image itself. */
function rowOf(image: Element): Element {
  const scroller = image.closest('.scrolls-x, .scrolls-y')
  return scroller?.classList.contains('scrolls-x') ? scroller : image
}

function observe(page: Element | null, rootMargin: string): IntersectionObserver {
  const observer = new IntersectionObserver(onIntersection, { root: page, rootMargin })
  observers.set(page ?? document.body, observer)
  return observer
}

function observerOf(page: Element | null): IntersectionObserver {
  const known = observers.get(page ?? document.body)
  if (known) return known
  const first = observe(page, AHEAD.atRest)
  const extendMargin = () => {
    first.disconnect()
    const next = observe(page, AHEAD.afterScrolling)
    for (const [row, { page: rowPage }] of waitingRows) if (rowPage === page) next.observe(row)
  }
  const scroller = page ?? document
  scroller.addEventListener('scroll', extendMargin, { once: true, passive: true })
  return first
}

function onIntersection(changes: IntersectionObserverEntry[], observer: IntersectionObserver): void {
  for (const { target, isIntersecting } of changes) {
    if (!isIntersecting) continue
    nearRows.add(target)
    observer.unobserve(target)
    const listeners = waitingRows.get(target)?.listeners ?? []
    waitingRows.delete(target)
    for (const listener of listeners) listener()
  }
}

function onNear(image: Element, listener: () => void): (() => void) | undefined {
  const row = rowOf(image)
  if (nearRows.has(row)) return void listener()
  const known = waitingRows.get(row)
  const { page, listeners } = known ?? {
    page: row.parentElement?.closest('.scrolls-y') ?? null,
    listeners: new Set<() => void>(),
  }
  listeners.add(listener)
  if (!known) {
    waitingRows.set(row, { page, listeners })
    observerOf(page).observe(row)
  }
  return () => {
    listeners.delete(listener)
    if (listeners.size > 0 || waitingRows.get(row)?.listeners !== listeners) return
    waitingRows.delete(row)
    observerOf(page).unobserve(row)
  }
}

/** Whether the image in this box may load. */
export function useIsNearViewport(box: RefObject<Element | null>): boolean {
  const [isNear, setNear] = useState(isTV)
  useLayoutEffect(() => {
    if (!isNear && box.current) return onNear(box.current, () => setNear(true))
  }, [isNear, box])
  return isNear
}
