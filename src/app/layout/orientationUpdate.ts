// Which changes of a tablet's or phone's window are a new layout, and which only the on-screen keyboard.
import { computeLongestEdge, RESIZE_EPOCH_THRESHOLD_PX } from './sizes'

type WindowSize = { width: number; height: number }

type OrientationUpdate = {
  orientation: 'portrait' | 'landscape'
  isNewLayout: boolean
  isFlipped: boolean
  isKeyboard: boolean
}

const orientationOf = ({ width, height }: WindowSize) => (height > width ? 'portrait' : 'landscape')
const longestEdge = ({ width, height }: WindowSize) => computeLongestEdge(width, height)

export function computeOrientationUpdate(previous: WindowSize | undefined, size: WindowSize): OrientationUpdate {
  const orientation = orientationOf(size)
  if (!previous) return { orientation, isNewLayout: true, isFlipped: false, isKeyboard: false }

  const isChanged = (before: number, now: number) => Math.abs(now - before) >= RESIZE_EPOCH_THRESHOLD_PX
  const isHigher = isChanged(previous.height, size.height) && size.height > previous.height
  const isKeyboard = !isHigher && !isChanged(previous.width, size.width) && isChanged(previous.height, size.height)
  const isFlipped = !isKeyboard && orientation !== orientationOf(previous)
  // Turned above its keyboard, a tablet has its whole height only once that closes.
  const isResized = isHigher || (!isKeyboard && isChanged(longestEdge(previous), longestEdge(size)))
  return { orientation, isNewLayout: isFlipped || isResized, isFlipped, isKeyboard }
}

const shortestEdge = ({ width, height }: WindowSize) => Math.min(width, height)

const isWide = ({ width, height }: WindowSize) => width > 1.25 * height

/**
 * Whether a phone was folded, unfolded or given another share of its screen. One that is turned keeps its scale. The bars
 * of the system may take a little of either edge, and lie along the short one of a phone that is held sideways.
 */
export function isRescaledPhone(previous: WindowSize, size: WindowSize): boolean {
  if (size.width === previous.width) return false
  const change = shortestEdge(size) - shortestEdge(previous)
  if (isWide(size)) return change >= 5 * RESIZE_EPOCH_THRESHOLD_PX
  return Math.abs(change) >= (isWide(previous) ? 5 : 2) * RESIZE_EPOCH_THRESHOLD_PX
}
