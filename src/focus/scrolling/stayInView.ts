// What arrives late on a page that scrolls as a whole, such as a header's picture or a row, mustn't misplace the focus.
import { positionInContent } from '../moving/position'
import { FOCUSED_ATTRIBUTE } from '../nodes'
import { revealIn } from './reveal'
import type { SmoothScrollView } from './smoothScroll'

/** The element that was brought into sight last, and how far that scrolled the view. */
export type Revealed = { target: HTMLElement; offset: number }

/** A page that shows its top goes on doing so while it can. */
export const showsAtTop = ({ element, content }: SmoothScrollView, target: HTMLElement): boolean =>
  element.scrollTop === 0 && positionInContent(target, content).top + target.offsetHeight <= element.clientHeight

/** After the content has changed its size. */
export function stayInView(view: SmoothScrollView, revealed: Revealed): Revealed {
  const { target, offset } = revealed
  const { scrollTop } = view.element
  // A viewer who has scrolled away isn't fetched back.
  if (!target.hasAttribute(FOCUSED_ATTRIBUTE) || !target.offsetParent || Math.abs(scrollTop - offset) >= 1)
    return revealed
  if (showsAtTop(view, target)) return revealed
  revealIn(view, target, undefined)
  return { target, offset: view.offset }
}
