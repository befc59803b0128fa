// Decides for which window sizes of a tablet or phone the layout changes.
type WindowSize = { width: number; height: number }

/**
 * A phone in landscape counts as unfolded if its short edge has grown by at least this. The bars of a system or browser
 * take less.
 */
const BARS_PX = 120
/** Smaller changes don't cause a re-render. */
const MIN_CHANGE_PX = 24

const shortestEdge = ({ width, height }: WindowSize) => Math.min(width, height)

/** Whether the layout ignores a resize, because a keyboard covers the page or a phone is held in landscape. */
export function isTemporaryResize(
  before: WindowSize,
  now: WindowSize,
  device: { isPhone: boolean; isTyping: boolean },
): boolean {
  if (device.isPhone && now.width > now.height) return shortestEdge(now) < shortestEdge(before) + BARS_PX
  return device.isTyping && now.width === before.width && now.height < before.height
}

/** Whether the layout has to follow the window's new size. On phones only the width counts, because pages scroll. */
export const needsRelayout = (before: WindowSize, now: WindowSize, isPhone: boolean): boolean =>
  Math.abs(now.width - before.width) >= MIN_CHANGE_PX ||
  (!isPhone && Math.abs(now.height - before.height) >= MIN_CHANGE_PX)
