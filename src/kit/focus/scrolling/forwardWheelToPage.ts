// Lets the mouse wheel scroll a page while the pointer is over something that doesn't scroll, such as the page's header
// or a menu.
import { focusLayerAround, isInMenu, isReachable } from '../nodes'

const area = ({ clientWidth, clientHeight }: Element) => clientWidth * clientHeight

export function forwardWheelToPage(event: WheelEvent): void {
  const { target, deltaX, deltaY } = event
  if (!(target instanceof Element) || target.closest('.scrolls-y') || Math.abs(deltaX) > Math.abs(deltaY)) return
  const layer = focusLayerAround(target)?.element
  const views = [...(layer?.querySelectorAll('.scrolls-y') ?? [])].filter(view => isReachable(view) && !isInMenu(view))
  const [largest] = views.sort((one, other) => area(other) - area(one))
  if (!largest) return
  // Passes the event on from a menu, because the wheel can also collapse a hero above the view.
  if (isInMenu(target)) largest.dispatchEvent(new WheelEvent('wheel', event))
  if (!largest.matches('.scrolls-not')) largest.scrollBy(0, deltaY)
}
