// Decides for which window sizes of a tablet or phone the layout changes.
type WindowSize = { width: number; height: number }

/** A phone in landscape counts as unfolded if its short edge has grown by at least this. */
const BARS_PX = 120
/** Smaller changes need no new layout. */
const MIN_CHANGE_PX = 24

const shortestEdge = ({ width, height }: WindowSize) => Math.min(width, height)

/** Whether the layout ignores a resize, such as that by an on-screen keyboard. */
export function isTemporaryResize(
  before: WindowSize,
  now: WindowSize,
  device: { isPhone: boolean; isTyping: boolean },
): boolean {
  if (device.isPhone && now.width > now.height) return shortestEdge(now) < shortestEdge(before) + BARS_PX
  return device.isTyping && now.width === before.width && now.height < before.height
}

/** On phones, a change of the height alone needs no new layout. */
export const needsRelayout = (before: WindowSize, now: WindowSize, isPhone: boolean): boolean =>
  Math.abs(now.width - before.width) >= MIN_CHANGE_PX ||
  (!isPhone && Math.abs(now.height - before.height) >= MIN_CHANGE_PX)
