// Reading with the arrows what is taller than its view.
import { positionInContent } from '../moving/position'
import type { Direction } from '../nodes'
import type { ScrollHandle } from './ScrollView'

/**
 * Scrolls half a page on, as long as there is more to read in that direction: of `part`, else of the whole content.
 * Tells whether there was.
 */
export function scrollHalfPage(view: ScrollHandle | null, direction: Direction, part?: HTMLElement | null): boolean {
  const element = view?.element
  if (!element || (direction !== 'up' && direction !== 'down')) return false
  const start = part ? positionInContent(part, element.firstElementChild as HTMLElement).top : 0
  const end = part ? start + part.offsetHeight : element.scrollHeight
  const step = Math.round(element.clientHeight / 2)
  const now = element.scrollTop
  const offset = direction === 'down' ? Math.min(now + step, end - element.clientHeight) : Math.max(now - step, start)
  if (direction === 'down' ? offset - now < 1 : now - offset < 1) return false
  view.scrollToOffset({ offset, animated: true })
  return true
}
