// How the arrows find a promotion among the rows of a page, and what the page hears of it.
import type { ReactNode } from 'react'
import { type FocusToken, Pressable, type PressableProps } from '../../components/Pressable'
import { FocusGroup } from '../../focus/FocusGroup'
import type { FocusKeys } from '../../focus/nodes'
import type { ViewProps } from '../../focus/primitives'
import type { ElementStyling } from '../../schemas/descriptor/elements'

/** What a page gives to each of its elements. Headers and the loader give the styling alone. */
export type PromotionProps<Styling = object> = {
  styling?: Styling
  hasPreferredFocus?: boolean
  initialFocusToken?: FocusToken
  /** The element's row on the page. */
  railIndex?: number
  railFocusKey?: string
  railNextFocusUp?: FocusKeys
  railNextFocusDown?: FocusKeys
  nextFocusLeft?: FocusKeys
  onFocus?: (item: undefined, styling: ElementStyling) => void
  onWrapperFocus?: (railIndex: number, event: unknown, hasNoItems: boolean) => void
}

type FrameProps = ViewProps & { row: PromotionProps; children: ReactNode }

export function PromotionFrame({ row, ...view }: FrameProps) {
  const { styling, railIndex, nextFocusLeft = 'side-menu' } = row
  return (
    <FocusGroup
      {...view}
      focusKey={row.railFocusKey}
      nextFocusUp={row.railNextFocusUp}
      nextFocusDown={row.railNextFocusDown}
      nextFocusLeft={nextFocusLeft}
      onFocus={() => {
        row.onFocus?.(undefined, (styling ?? {}) as ElementStyling)
        if (railIndex !== undefined) row.onWrapperFocus?.(railIndex, undefined, true)
      }}
    />
  )
}

/** The one element of a promotion that takes the focus. It never grows: it is as wide as the page. */
export const PromotionPressable = ({ row, ...props }: PressableProps & { row: PromotionProps }) => (
  <Pressable
    {...props}
    forbidScaleAnimation
    hasPreferredFocus={row.initialFocusToken ?? row.hasPreferredFocus}
    focusOptions={{ focusKey: row.railFocusKey && `${row.railFocusKey}-0` }}
  />
)
