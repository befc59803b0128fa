// Keeps the focused element of a scrolling page in view when something above it loads late.
import { offsetInContent } from '../moving/elementOffsets'
import { FOCUSED_ATTRIBUTE } from '../nodes'
import { scrollIntoViewOf } from './reveal'
import type { SmoothScrollView } from './smoothScroll'

/** The element that was last revealed, and the offset of the view after that. */
export type RevealedElement = { target: HTMLElement; offset: number }

/** Whether the view is at its top, and the target is visible there. */
export const isVisibleAtTop = ({ element, content }: SmoothScrollView, target: HTMLElement): boolean =>
  element.scrollTop === 0 && offsetInContent(target, content).top + target.offsetHeight <= element.clientHeight

/** Scrolls back to the revealed element after the content has changed its size. */
export function stayInView(view: SmoothScrollView, revealed: RevealedElement): RevealedElement {
  const { target, offset } = revealed
  const { scrollTop } = view.element
  // A viewer who has scrolled away isn't pulled back.
  if (!target.hasAttribute(FOCUSED_ATTRIBUTE) || !target.offsetParent || Math.abs(scrollTop - offset) >= 1)
    return revealed
  if (isVisibleAtTop(view, target)) return revealed
  scrollIntoViewOf(view, target, undefined)
  return { target, offset: view.offset }
}
