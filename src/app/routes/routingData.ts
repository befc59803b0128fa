// What a screen hands to the next one where it is too large for the parameters of a route.
import type { ContentItem } from '../../schemas/contentItem'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import type { SubItem } from '../../schemas/subItem'

export const RoutingData: {
  /** All items of the rail whose overview opens. */
  overviewData?: readonly (ContentItem | SubItem)[]
  overviewPageStyling?: RailDescriptor
  overviewTitle?: string
  overviewFromMultirail: boolean
} = { overviewFromMultirail: false }
