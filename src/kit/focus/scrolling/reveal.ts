// Scrolls a view so that an element in it is visible.

import { offsetInContent } from '../moving/elementOffsets'
import {
  findWhollyRevealedAncestor,
  SCROLL_CLAMP_TRAILING_MARGIN,
  scrollTargetAt,
  viewportOffsetAt,
} from './scrollHints'
import { type SmoothScrollView, smoothScrollTo } from './smoothScroll'

/**
 * Explicit targets and offsets are tried first. Without them, the view moves only as far as the
 * element needs.
 */
export function scrollIntoViewOf(
  view: SmoothScrollView,
  focused: HTMLElement,
  repeatGap: number | undefined,
  viewportOffset?: number,
): void {
  // A fitting marked ancestor replaces the focused element in vertical views, and
  // `viewportOffsetAt` isn't consulted for it.
  const whole = view.horizontal ? undefined : findWhollyRevealedAncestor(focused, view.element)
  const element = whole ?? focused
  const elementOffset = offsetInContent(element, view.content)
  const start = view.horizontal ? elementOffset.left : elementOffset.top
  const length = view.horizontal ? element.offsetWidth : element.offsetHeight
  const extent = { start, end: start + length }
  const hintedTarget = view.horizontal ? undefined : scrollTargetAt(element, view.element)
  const offset = viewportOffset ?? (view.horizontal || whole ? undefined : viewportOffsetAt(element, view.element))
  const size = view.horizontal ? view.element.clientWidth : view.element.clientHeight
  let goal: number
  // A hinted target beats even an explicit `viewportOffset`, but only if the element ends within
  // the view there. With target 0 and size 600, an end at 500 passes and one at 700 doesn't.
  if (hintedTarget !== undefined && extent.end <= hintedTarget + size) goal = hintedTarget
  else if (offset !== undefined) goal = start - offset
  else {
    const now = view.horizontal ? view.element.scrollLeft : view.element.scrollTop
    // The element may be longer than the view, which makes the middle term negative, hence the
    // lower bound of 0.
    const margin = Math.max(0, Math.min(length, (size - length) / 2, 3 * SCROLL_CLAMP_TRAILING_MARGIN))
    // An element that is larger than the view is shown from its beginning.
    goal = Math.min(start - margin, Math.max(extent.end + margin - size, now))
  }
  smoothScrollTo(view, Math.max(0, goal), repeatGap, extent)
}
