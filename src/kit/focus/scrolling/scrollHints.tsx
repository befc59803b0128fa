// Hints that define where a page scrolls when an element in one of its sections gets the focus.
import { createContext, type ReactNode, useContext } from 'react'
import { getSize } from '../../../base/host/window/windowSize'

/** In CSS pixels. */
export const DEFAULT_VIEWPORT_OFFSET = 80 * (getSize('screen').width / 960)
/**
 * If nothing else sets the offset, an element that is scrolled into view keeps up to three times this distance from the
 * edge of the view.
 */
export const SCROLL_CLAMP_TRAILING_MARGIN = 8 * (getSize('screen').width / 960)

const SCROLL_TARGET = 'data-scroll-target'
const VIEWPORT_OFFSET = 'data-viewport-offset'
const REVEALED_WHOLE = 'data-scrolls-whole'

export const ViewportOffsetContext = createContext<number | undefined>(undefined)

type ScrollTargetProps = { scrollTarget: number | undefined; children: ReactNode }

/**
 * Sets the offset to which the page scrolls to show a focused element inside, provided that the element is visible
 * there.
 */
export function ScrollTarget({ scrollTarget, children }: ScrollTargetProps) {
  return (
    <div style={{ display: 'contents' }} {...{ [SCROLL_TARGET]: scrollTarget }}>
      {children}
    </div>
  )
}

/** Sets the preferred distance of a focused element inside from the leading edge of the page. */
export function ViewportOffsetScope({ viewportOffset, children }: { viewportOffset: number; children: ReactNode }) {
  return (
    <ViewportOffsetContext value={viewportOffset}>
      <div style={{ display: 'contents' }} {...{ [VIEWPORT_OFFSET]: viewportOffset }}>
        {children}
      </div>
    </ViewportOffsetContext>
  )
}

/** Marks an element that a page scrolls into view as a whole, if it fits. */
export const REVEAL_AS_WHOLE = { 'scrolls-whole': '' }

export const useAmbientViewportOffset = (): number | undefined => useContext(ViewportOffsetContext)

export const scrollTargetAt = (element: Element, container: Element) => nearestHint(element, container, SCROLL_TARGET)
export const viewportOffsetAt = (element: Element, container: Element) =>
  nearestHint(element, container, VIEWPORT_OFFSET)

/**
 * The element around `element` that has `REVEAL_AS_WHOLE`. Undefined if the container is too small to show all of it.
 */
export function findWhollyRevealedAncestor(element: Element, container: Element): HTMLElement | undefined {
  const whole = element.closest<HTMLElement>(`[${REVEALED_WHOLE}]`)
  const isShown = whole && container.contains(whole) && whole.offsetHeight <= container.clientHeight
  return isShown ? whole : undefined
}

// Unlike a `ScrollTarget`, a `ViewportOffsetScope` outside the container counts, too.
function nearestHint(element: Element, container: Element, name: string): number | undefined {
  const holder = element.closest(`[${name}]`)
  if (!holder || (name === SCROLL_TARGET && !container.contains(holder))) return undefined
  return Number(holder.getAttribute(name))
}
