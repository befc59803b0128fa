import { offsetInContent } from '../moving/elementOffsets'
import type { Direction } from '../nodes'
import type { ScrollHandle } from './ScrollView'

/**
 * Scrolls by up to half a page in `section`, or else in the whole content. Returns false if there is no more to read in
 * that direction.
 */
export function scrollHalfPage(view: ScrollHandle | null, direction: Direction, section?: HTMLElement | null): boolean {
  const element = view?.element
  if (!element || (direction !== 'up' && direction !== 'down')) return false
  const start = section ? offsetInContent(section, element.firstElementChild as HTMLElement).top : 0
  const end = section ? start + section.offsetHeight : element.scrollHeight
  const step = Math.round(element.clientHeight / 2)
  const now = element.scrollTop
  const offset = direction === 'down' ? Math.min(now + step, end - element.clientHeight) : Math.max(now - step, start)
  if (direction === 'down' ? offset - now < 1 : now - offset < 1) return false
  view.scrollToOffset({ offset, animated: true })
  return true
}
