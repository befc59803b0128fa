import type { DetailsDescriptor } from '../../../base/schemas/descriptor/details'
import type { ScreenElement } from '../../../base/schemas/descriptor/elements'

export type DetailsPresentationProps = {
  styling: DetailsDescriptor | null
  /** The content elements of the screen's descriptor. */
  contentDescriptor?: readonly ScreenElement[]
  contentId?: string
  seasonId?: string
  episodeId?: string
  /** Set on the preview page of a shared link, on which the title itself can't be played. */
  isFromSocialSharing?: boolean
  /** For the preview page of a shared link: the name of the title's details page, such as "Movie". */
  socialScreenName?: string
  onDataReady?: (isReady: boolean) => void
}
