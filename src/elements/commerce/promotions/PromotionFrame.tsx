// The focus handling that the promotions have in common.
import type { ReactNode } from 'react'
import type { ElementStyling } from '../../../base/schemas/descriptor/elements'
import { type FirstFocusToken, Pressable, type PressableProps } from '../../../kit/components/Pressable'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import type { FocusKeys } from '../../../kit/focus/nodes'
import type { ViewProps } from '../../../kit/focus/primitives'

/** The props that a page passes to a promotion. */
export type PromotionProps<Styling = object> = {
  styling?: Styling
  hasPreferredFocus?: boolean
  initialFocusToken?: FirstFocusToken
  /** Index of the element among the rows of its list. */
  railIndex?: number
  railFocusKey?: string
  railNextFocusUp?: FocusKeys
  railNextFocusDown?: FocusKeys
  nextFocusLeft?: FocusKeys
  onFocus?: (item: undefined, styling: ElementStyling) => void
  onWrapperFocus?: (railIndex: number, event: unknown, hasNoItems: boolean) => void
}

type FrameProps = ViewProps & { elementProps: PromotionProps; children: ReactNode }

export function PromotionFrame({ elementProps, ...view }: FrameProps) {
  const { styling, railIndex, nextFocusLeft = 'side-menu' } = elementProps
  return (
    <FocusGroup
      {...view}
      focusKey={elementProps.railFocusKey}
      nextFocusUp={elementProps.railNextFocusUp}
      nextFocusDown={elementProps.railNextFocusDown}
      nextFocusLeft={nextFocusLeft}
      onFocus={() => {
        elementProps.onFocus?.(undefined, (styling ?? {}) as ElementStyling)
        if (railIndex !== undefined) elementProps.onWrapperFocus?.(railIndex, undefined, true)
      }}
    />
  )
}

/** A promotion doesn't grow with the focus, because it can already be as wide as the page. */
export const PromotionPressable = ({ elementProps, ...props }: PressableProps & { elementProps: PromotionProps }) => (
  <Pressable
    {...props}
    forbidScaleAnimation
    hasPreferredFocus={elementProps.initialFocusToken ?? elementProps.hasPreferredFocus}
    focusOptions={{ focusKey: elementProps.railFocusKey && `${elementProps.railFocusKey}-0` }}
  />
)
