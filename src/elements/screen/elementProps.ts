import type { ElementStyling } from '../../base/schemas/descriptor/elements'
import type { FirstFocusToken } from '../../kit/components/Pressable'
import type { FocusKeys } from '../../kit/focus/nodes'

/** The props that a screen passes to its elements. Multirails only get some of them. */
export type ElementProps = {
  styling: ElementStyling
  /** Index of the element on the page. */
  railIndex: number
  contentId: string
  /** The items that the page has loaded for the element. */
  railData: ElementStyling['data']
  isLast: boolean
  isLinkToHeaderType: boolean
  hasPreferredFocus: boolean
  /**
   * Lets the first cell of a list take the page's first focus. `hasPreferredFocus` would be outdated when the cell
   * renders, because that is later than the list.
   */
  initialFocusToken?: FirstFocusToken
  availableWidth?: number
  nextFocusLeft: string
  railNextFocusUp?: FocusKeys
  /** Called when a tile gets the focus. */
  onFocus: (item: unknown, styling: ElementStyling) => void
  onDataChange: (hasContent: boolean) => void
}
