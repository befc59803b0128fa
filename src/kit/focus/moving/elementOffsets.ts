// Rectangles of elements, computed from layout offsets: `getBoundingClientRect` would include running animations.
import type { Rect } from './nearest'

type Offset = { left: number; top: number }
/** Where the content of each offset parent begins. The cache is valid until an element moves or scrolls. */
export type OriginCache = Map<HTMLElement, Offset>

export function rectInWindow(element: HTMLElement, origins?: OriginCache): Rect {
  const { left, top } = offsetInContent(element, undefined, origins)
  return { left, top, right: left + element.offsetWidth, bottom: top + element.offsetHeight }
}

/**
 * The offset of an element in the content of a container around it, however far that is scrolled. Without a container,
 * its offset in the window.
 */
export function offsetInContent(element: HTMLElement, container?: HTMLElement, origins?: OriginCache): Offset {
  if (element === container) return { left: 0, top: 0 }
  const { offsetLeft: left, offsetTop: top, offsetParent: outer } = element
  if (!(outer instanceof HTMLElement) || outer === container) return { left, top }
  const origin = origins?.get(outer) ?? originOf(outer, container, origins)
  return { left: origin.left + left, top: origin.top + top }
}

function originOf(outer: HTMLElement, container: HTMLElement | undefined, origins: OriginCache | undefined): Offset {
  const offset = offsetInContent(outer, container, origins)
  const origin = {
    left: offset.left + outer.clientLeft - outer.scrollLeft,
    top: offset.top + outer.clientTop - outer.scrollTop,
  }
  origins?.set(outer, origin)
  return origin
}
