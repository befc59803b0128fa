import type { ElementStyling } from '../../base/schemas/descriptor/elements'
import type { FirstFocusToken } from '../../kit/components/Pressable'
import type { FocusKeys } from '../../kit/focus/nodes'

/** The props that a screen passes to its elements. */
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
  /** Lets the first cell of a list take the page's first focus. */
  initialFocusToken?: FirstFocusToken
  availableWidth?: number
  nextFocusLeft: string
  railNextFocusUp?: FocusKeys
  /** Rails call this when one of their tiles gets the focus. */
  onFocus: (item: unknown, styling: ElementStyling) => void
  onDataChange: (hasContent: boolean) => void
}
