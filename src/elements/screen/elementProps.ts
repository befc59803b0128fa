import type { ElementStyling } from '../../base/schemas/descriptor/elements'
import type { FirstFocusToken } from '../../kit/components/Pressable'
import type { FocusKeys } from '../../kit/focus/nodes'

export type ElementProps = {
  styling: ElementStyling
  /** Index of the element among the rows of its list. */
  railIndex: number
  contentId: string
  /** The items that the page has loaded for the element. */
  railData: ElementStyling['data']
  isLast: boolean
  isLinkToHeaderType: boolean
  hasPreferredFocus: boolean
  initialFocusToken?: FirstFocusToken
  availableWidth?: number
  nextFocusLeft: string
  railNextFocusUp?: FocusKeys
  /** Rails call this when one of their tiles or buttons gets the focus. */
  onFocus: (item: unknown, styling: ElementStyling) => void
  onDataChange: (hasContent: boolean) => void
}
