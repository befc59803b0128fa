import type { FocusToken } from '../components/Pressable'
import type { FocusKeys } from '../focus/nodes'
import type { ElementStyling } from '../schemas/descriptor/elements'

/** What an element is drawn with, whatever its kind. */
export type ElementProps = {
  styling: ElementStyling
  /** The element's place on the page. */
  railIndex: number
  contentId: string
  /** The items that the page has loaded for it. */
  railData: ElementStyling['data']
  isLast: boolean
  isLinkToHeaderType: boolean
  hasPreferredFocus: boolean
  /** The same, for the first cell of a list, which is drawn later than the list. */
  initialFocusToken?: FocusToken
  availableWidth?: number
  nextFocusLeft: string
  railNextFocusUp?: FocusKeys
  /** A tile got the focus. */
  onFocus: (item: unknown, styling: ElementStyling) => void
  onDataChange: (hasContent: boolean) => void
}
