// What arrives late on a page that scrolls as a whole, such as a header's picture or a row, mustn't misplace the focus.
import { placeInContent } from '../moving/position'
import { FOCUSED } from '../nodes'
import type { GlidingView } from './glide'
import { revealIn } from './reveal'

/** The element that was brought into sight last, and how far that scrolled the view. */
export type Revealed = { target: HTMLElement; offset: number }

/** A page that shows its top goes on doing so while it can. */
export const showsAtTop = ({ element, content }: GlidingView, target: HTMLElement): boolean =>
  element.scrollTop === 0 && placeInContent(target, content).top + target.offsetHeight <= element.clientHeight

/** After the content has changed its size. */
export function stayInView(view: GlidingView, revealed: Revealed): Revealed {
  const { target, offset } = revealed
  const { scrollTop } = view.element
  // A viewer who has scrolled away isn't fetched back.
  if (!target.hasAttribute(FOCUSED) || !target.offsetParent || Math.abs(scrollTop - offset) >= 1) return revealed
  if (showsAtTop(view, target)) return revealed
  revealIn(view, target, undefined)
  return { target, offset: view.offset }
}
