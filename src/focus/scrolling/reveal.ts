// Brings an element of a scrolling view into sight: as the page asks, else only as far as needed, with a look at what
// comes next.

import { positionInContent } from '../moving/position'
import { ancestorRevealedAsWhole, SCROLL_CLAMP_TRAILING_MARGIN, scrollTargetAt, viewportOffsetAt } from './scrollHints'
import { type SmoothScrollView, smoothScrollTo } from './smoothScroll'

export function revealIn(
  view: SmoothScrollView,
  focused: HTMLElement,
  repeatGap: number | undefined,
  ownOffset?: number,
): void {
  const whole = view.horizontal ? undefined : ancestorRevealedAsWhole(focused, view.element)
  const element = whole ?? focused
  const place = positionInContent(element, view.content)
  const start = view.horizontal ? place.left : place.top
  const length = view.horizontal ? element.offsetWidth : element.offsetHeight
  const kept = { start, end: start + length }
  const target = view.horizontal ? undefined : scrollTargetAt(element, view.element)
  const offset = ownOffset ?? (view.horizontal || whole ? undefined : viewportOffsetAt(element, view.element))
  let goal: number
  if (target !== undefined) goal = target
  else if (offset !== undefined) goal = start - offset
  else {
    const size = view.horizontal ? view.element.clientWidth : view.element.clientHeight
    const now = view.horizontal ? view.element.scrollLeft : view.element.scrollTop
    const room = Math.max(0, Math.min(length, (size - length) / 2, 3 * SCROLL_CLAMP_TRAILING_MARGIN))
    // Of what is taller than the view, its beginning shows.
    goal = Math.min(start - room, Math.max(kept.end + room - size, now))
  }
  smoothScrollTo(view, Math.max(0, goal), repeatGap, kept)
}
