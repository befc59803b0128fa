// Decides for which window sizes of a tablet or phone the layout changes.
type WindowSize = { width: number; height: number }

/** The bars of the system and of a browser are smaller than this. */
const BARS_PX = 120
/** Smaller changes don't cause a re-render. */
const MIN_CHANGE_PX = 24

const shortestEdge = ({ width, height }: WindowSize) => Math.min(width, height)

/**
 * A page keeps its size above a keyboard and while a phone is in landscape. A phone that was unfolded has a much longer
 * short edge, so its new size counts.
 */
export function isTemporaryResize(
  before: WindowSize,
  now: WindowSize,
  device: { isPhone: boolean; isTyping: boolean },
): boolean {
  if (device.isPhone && now.width > now.height) return shortestEdge(now) < shortestEdge(before) + BARS_PX
  return device.isTyping && now.width === before.width && now.height < before.height
}

/** The width of a phone's pages follows the window, but their height doesn't, because they scroll. */
export const needsRelayout = (before: WindowSize, now: WindowSize, isPhone: boolean): boolean =>
  Math.abs(now.width - before.width) >= MIN_CHANGE_PX ||
  (!isPhone && Math.abs(now.height - before.height) >= MIN_CHANGE_PX)
