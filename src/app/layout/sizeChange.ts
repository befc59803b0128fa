// Which sizes of a tablet's or phone's window its pages are drawn for.
type WindowSize = { width: number; height: number }

/** The bars of the system and of a browser take less. */
const BARS_PX = 120
/** The least change that is worth drawing a page again. */
const LEAST_PX = 24

const shortestEdge = ({ width, height }: WindowSize) => Math.min(width, height)

/** Above a keyboard, and while a phone is held sideways, a page keeps its size. One that was unfolded has far more room. */
export function isTemporaryResize(
  before: WindowSize,
  now: WindowSize,
  is: { isPhone: boolean; isTyping: boolean },
): boolean {
  if (is.isPhone && now.width > now.height) return shortestEdge(now) < shortestEdge(before) + BARS_PX
  return is.isTyping && now.width === before.width && now.height < before.height
}

/** A phone's pages are as wide as its window, and scroll: another height changes nothing in them. */
export const needsRelayout = (before: WindowSize, now: WindowSize, isPhone: boolean): boolean =>
  Math.abs(now.width - before.width) >= LEAST_PX || (!isPhone && Math.abs(now.height - before.height) >= LEAST_PX)
