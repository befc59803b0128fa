// What a screen hands to the next one where it is too large for the parameters of a route.
import type { ContentItem } from '../../schemas/contentItem'
import type { GuideStyling } from '../../schemas/descriptor/guide'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import type { EpgProgram } from '../../schemas/epg'
import type { SubItem } from '../../schemas/subItem'

export const RoutingData: {
  /** All items of the rail whose overview opens. */
  overviewData?: readonly (ContentItem | SubItem)[]
  overviewPageStyling?: RailDescriptor
  overviewTitle?: string
  overviewFromMultirail: boolean
  /** From a phone's guide to the list of one channel: the guide's look, and the channel's programmes of the day. */
  programPageData?: { styling: GuideStyling; epg: EpgProgram[] }
} = { overviewFromMultirail: false }
