import type { HeroDescriptor } from '../../base/schemas/descriptor/hero'
import type { FocusKeys } from '../../kit/focus/nodes'

export type HeroProps = {
  styling: HeroDescriptor | undefined
  /** The height that the layout provides. */
  height: number
  /** How much of `height` the content covers at the bottom. */
  coveredHeight?: number
  /** The focus key of the buttons, for heroes that don't define one themselves. */
  focusKey?: string
  /** Asks the hero to take the focus once its items have loaded. */
  hasPreferredFocus?: boolean
  nextFocusUp?: FocusKeys
  nextFocusDown?: FocusKeys
  onFocus?: () => void
  /** Called when the hero has nothing to show. */
  onEmpty: () => void
}
