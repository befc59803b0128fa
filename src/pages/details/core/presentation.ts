import type { DetailsDescriptor } from '../../../base/schemas/descriptor/details'
import type { ScreenElement } from '../../../base/schemas/descriptor/elements'

export type DetailsPresentationProps = {
  styling: DetailsDescriptor | null
  /** The content elements of the screen's descriptor. */
  contentDescriptor?: readonly ScreenElement[]
  contentId?: string
  seasonId?: string
  episodeId?: string
  /** Set on the page of a shared title, on which the title itself can't be played. */
  isFromSocialSharing?: boolean
  /** For the page of a shared title: the route that normally shows the title's details, such as "Movie". */
  socialScreenName?: string
  onDataReady?: (isReady: boolean) => void
}
