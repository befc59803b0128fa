import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import type { FirstFocusToken } from '../../../kit/components/Pressable'
import type { RailNeighbours } from '../frame/RailWrapper'

/** Props of a rail that finds its entries itself. */
export type SpecialRailProps = RailNeighbours & {
  styling: RailDescriptor
  /** Index of the rail's row on the page. */
  railIndex?: number
  isLast?: boolean
  initialFocusToken?: FirstFocusToken
  /** Called when a tile gets the focus. */
  onFocus?: (entry: unknown, styling: RailDescriptor) => void
  /** Called when the focus enters the rail. */
  onWrapperFocus?: (railIndex: number) => void
}
