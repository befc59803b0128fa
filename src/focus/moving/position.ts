// Where elements stand by layout and scroll offsets. Rectangles as drawn lie while something grows or glides.
import type { Rect } from './nearest'

/** The place of an element in the window. */
export function placeInWindow(element: HTMLElement): Rect {
  const { left, top } = placeInContent(element)
  return { left, top, right: left + element.offsetWidth, bottom: top + element.offsetHeight }
}

/** Where an element stands in the content of a container around it, however far that is scrolled; else in the window. */
export function placeInContent(element: HTMLElement, container?: HTMLElement): { left: number; top: number } {
  let left = 0
  let top = 0
  let at = element
  while (at !== container) {
    left += at.offsetLeft
    top += at.offsetTop
    const outer = at.offsetParent
    if (!(outer instanceof HTMLElement) || outer === container) break
    left += outer.clientLeft - outer.scrollLeft
    top += outer.clientTop - outer.scrollTop
    at = outer
  }
  return { left, top }
}
