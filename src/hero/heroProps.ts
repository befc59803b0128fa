import type { FocusKeys } from '../focus/nodes'
import type { HeroDescriptor } from '../schemas/descriptor/hero'

/** What every presentation of a hero is drawn with. */
export type HeroProps = {
  styling: HeroDescriptor | undefined
  /** The room that the layout has for it. */
  height: number
  /** How much of that the content lies over, at the foot. */
  coveredHeight?: number
  /** Of the group of buttons, where a hero doesn't name it itself. */
  focusKey?: string
  /** Takes the focus for itself once this is true and its items are there. */
  hasPreferredFocus?: boolean
  nextFocusUp?: FocusKeys
  nextFocusDown?: FocusKeys
  onFocus?: () => void
  /** It has nothing to show: the layout goes on without it. */
  onEmpty: () => void
}
