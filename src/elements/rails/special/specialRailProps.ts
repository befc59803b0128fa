import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import type { FirstFocusToken } from '../../../kit/components/Pressable'
import type { RailNeighbours } from '../frame/RailWrapper'

export type SpecialRailProps = RailNeighbours & {
  styling: RailDescriptor
  railIndex?: number
  isLast?: boolean
  initialFocusToken?: FirstFocusToken
  /** Called when a tile gets the focus. */
  onFocus?: (entry: unknown, styling: RailDescriptor) => void
  /** Called when the focus enters the rail. */
  onWrapperFocus?: (railIndex: number) => void
}
