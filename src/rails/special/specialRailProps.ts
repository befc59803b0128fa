import type { FocusToken } from '../../components/Pressable'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import type { RailNeighbours } from '../frame/RailWrapper'

/** What a page gives to a rail that finds its entries itself. */
export type SpecialRailProps = RailNeighbours & {
  styling: RailDescriptor
  /** Its row on the page. */
  railIndex?: number
  isLast?: boolean
  initialFocusToken?: FocusToken
  /** A tile got the focus. */
  onFocus?: (entry: unknown, styling: RailDescriptor) => void
  /** The focus entered the rail. */
  onWrapperFocus?: (railIndex: number) => void
}
