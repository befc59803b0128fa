import { flushSync } from 'react-dom'
import { isTV } from '../../../base/app/device/platform'
import { scrollTracker } from '../../../base/app/routes/scrollTracker'
import { rectOnPage } from '../../../base/host/window/pageRotation'

/**
 * Renders a change above or in an element, and scrolls the page along, so that the lower edge of the element stays
 * where the viewer sees it.
 */
export function keepInPlace(element: HTMLElement | undefined, change: () => void): void {
  const page = element?.closest('.scrolls-y')
  if (!element || !page) {
    change()
    return
  }
  const { scrollTop } = page
  const { bottom } = rectOnPage(element.getBoundingClientRect())
  flushSync(change)
  const moved = rectOnPage(element.getBoundingClientRect()).bottom - bottom
  // Nothing is left to correct if a list has scrolled along during the change.
  if (Math.abs(moved) >= 1) page.scrollTop += moved
  // This scrolling isn't the viewer's, and mustn't hide the menus.
  if (!isTV()) scrollTracker.reportShift(page.scrollTop - scrollTop)
}
