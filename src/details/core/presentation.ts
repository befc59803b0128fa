import type { DetailsDescriptor } from '../../schemas/descriptor/details'
import type { ElementEntries } from '../../schemas/descriptor/elements'

/** What every registered presentation of a details page is drawn with. */
export type DetailsPresentationProps = {
  styling: DetailsDescriptor | null
  /** The screen's own elements, drawn below the title's. */
  contentDescriptor?: ElementEntries
  contentId?: string
  seasonId?: string
  episodeId?: string
  /** With it nothing is fetched: the page shows the item that its type's navigation state holds. */
  menuToShow?: string
  /** A shared title is only shown: it has no progress, no buttons and no episodes. */
  isFromSocialSharing?: boolean
  /** The details screen that the page of a shared title acts as. */
  socialScreenName?: string
  onDataReady?: (isReady: boolean) => void
}
