// Where elements stand by layout and scroll offsets. Rectangles as drawn lie while something grows or glides.
import type { Rect } from './nearest'

type Place = { left: number; top: number }
/** Where the content of what several elements stand in begins. It holds until something moves. */
export type Origins = Map<HTMLElement, Place>

/** The place of an element in the window. */
export function rectInWindow(element: HTMLElement, origins?: Origins): Rect {
  const { left, top } = positionInContent(element, undefined, origins)
  return { left, top, right: left + element.offsetWidth, bottom: top + element.offsetHeight }
}

/** Where an element stands in the content of a container around it, however far that is scrolled; else in the window. */
export function positionInContent(element: HTMLElement, container?: HTMLElement, origins?: Origins): Place {
  if (element === container) return { left: 0, top: 0 }
  const { offsetLeft: left, offsetTop: top, offsetParent: outer } = element
  if (!(outer instanceof HTMLElement) || outer === container) return { left, top }
  const origin = origins?.get(outer) ?? originOf(outer, container, origins)
  return { left: origin.left + left, top: origin.top + top }
}

function originOf(outer: HTMLElement, container: HTMLElement | undefined, origins: Origins | undefined): Place {
  const place = positionInContent(outer, container, origins)
  const origin = {
    left: place.left + outer.clientLeft - outer.scrollLeft,
    top: place.top + outer.clientTop - outer.scrollTop,
  }
  origins?.set(outer, origin)
  return origin
}
