// Decides for which window sizes of a tablet or phone the layout changes, and whether a phone is held sideways.
type WindowSize = { width: number; height: number }

/** Only an unfolded phone has a screen that is at least this wide and high. */
export const UNFOLDED_PX = 500
/** Smaller changes need no new layout. */
const MIN_CHANGE_PX = 24

/**
 * Whether this is the window of a phone that is held sideways, so that its pages have to turn. Above an on-screen
 * keyboard and in a split screen, a window may be wider than high, too. An unfolded phone has room for upright pages.
 */
export const isHeldSideways = ({ width, height }: WindowSize, screen: WindowSize): boolean =>
  width >= UNFOLDED_PX && height < UNFOLDED_PX && Math.min(screen.width, screen.height) < UNFOLDED_PX

/** Whether the layout ignores a resize, such as that by an on-screen keyboard. */
export function isTemporaryResize(
  before: WindowSize,
  now: WindowSize,
  device: { isPhone: boolean; isTyping: boolean; screen: WindowSize },
): boolean {
  if (device.isPhone && isHeldSideways(now, device.screen)) return true
  return device.isTyping && now.width === before.width && now.height < before.height
}

/**
 * The width that an upright phone's layout is scaled to: the shorter edge of an unfolded phone, but not that of a window
 * that is only low because of a split screen.
 */
export const phoneLayoutWidth = ({ width, height }: WindowSize): number =>
  Math.min(width, Math.max(height, UNFOLDED_PX))

/** On most phones, a change of the height alone needs no new layout. */
export function needsRelayout(before: WindowSize, now: WindowSize, isPhone: boolean): boolean {
  const relevant = (size: WindowSize) => [size.width, isPhone ? phoneLayoutWidth(size) : size.height]
  return relevant(now).some((length, index) => Math.abs(length - relevant(before)[index]!) >= MIN_CHANGE_PX)
}
