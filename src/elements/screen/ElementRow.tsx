import { useMemo } from 'react'
import { memo } from '../../base/app/layout/layoutMemo'
import { useResolvedScreenName } from '../../base/app/routes/currentScreen'
import { scrollTracker } from '../../base/app/routes/scrollTracker'
import { useAuthStore } from '../../base/app/stores/authStore'
import { contentStore } from '../../base/app/stores/contentStore'
import type { ElementStyling } from '../../base/schemas/descriptor/elements'
import type { FirstFocusToken } from '../../kit/components/Pressable'
import { ErrorBoundary } from '../../kit/focus/ErrorBoundary'
import { ScrollTarget } from '../../kit/focus/scrolling/scrollHints'
import { HERO_FOCUS_KEYS, useHeroCollapse } from '../hero/heroCollapse'
import { LazyRow } from '../rails/frame/LazyRow'
import { resolveElement } from './elementMap'
import type { ElementProps } from './elementProps'

/** Props that the rows of a list share. */
export type SharedRowProps = Pick<
  ElementProps,
  'contentId' | 'availableWidth' | 'nextFocusLeft' | 'isLinkToHeaderType'
> & {
  refreshNonce: number
  reportRailFocusToMenu: boolean
  firstFocus: FirstFocusToken
  onFocus: ElementProps['onFocus']
  onDataChange: (rowKey: string, hasContent: boolean) => void
}

type Props = {
  rowKey: string
  kind: string
  styling: ElementStyling
  index: number
  /** The row is the first one that can take the focus. */
  takesFirstFocus: boolean
  isLast: boolean
  shared: SharedRowProps
}

export const ElementRow = memo(function ElementRow(props: Props) {
  const { rowKey, styling, takesFirstFocus, shared } = props
  // Read here, because the first focus may count as taken once the element's code has loaded.
  const hasPreferredFocus = takesFirstFocus && shared.firstFocus.value
  return (
    <ErrorBoundary level="element" resetKey={styling} onError={() => shared.onDataChange(rowKey, false)}>
      {/* Scrolls to a logo above the first row, because the logo can't take the focus. */}
      <ScrollTarget scrollTarget={shared.reportRailFocusToMenu && takesFirstFocus ? 0 : undefined}>
        <LazyRow takesFirstFocus={hasPreferredFocus}>
          <ElementContent {...props} hasPreferredFocus={hasPreferredFocus} />
        </LazyRow>
      </ScrollTarget>
    </ErrorBoundary>
  )
})

function ElementContent(row: Props & { hasPreferredFocus: boolean }) {
  const { rowKey, kind, styling, index, takesFirstFocus, isLast, shared, hasPreferredFocus } = row
  const { contentId, availableWidth, nextFocusLeft, isLinkToHeaderType, refreshNonce } = shared
  const screenType = useResolvedScreenName()
  const userId = useAuthStore(state => state.userId)
  const isUnderHero = useHeroCollapse() !== null && index === 0
  const handlers = useMemo(
    () => ({
      onFocus(item: unknown, railStyling: ElementStyling) {
        if (shared.reportRailFocusToMenu) scrollTracker.reportRow(takesFirstFocus ? 0 : index)
        shared.onFocus(item, railStyling)
      },
      onDataChange: (hasContent: boolean) => shared.onDataChange(rowKey, hasContent),
    }),
    [shared, index, takesFirstFocus, rowKey],
  )
  const { lastAiMessage } = contentStore.getState()
  const resolved = resolveElement(kind, styling, { screenType, userId, lastAiMessage })
  if (!resolved) return null

  const { component: Component, extraProps, railType, isMultirail } = resolved
  if (isMultirail) {
    const common = { styling, contentId, refreshNonce, hasPreferredFocus, isLinkToHeaderType }
    return <Component {...common} onFocus={shared.onFocus} {...extraProps} />
  }
  const props: ElementProps = {
    styling,
    railIndex: index,
    contentId,
    railData: styling.data,
    isLast,
    isLinkToHeaderType,
    hasPreferredFocus,
    initialFocusToken: takesFirstFocus ? shared.firstFocus : undefined,
    availableWidth,
    nextFocusLeft,
    railNextFocusUp: isUnderHero ? HERO_FOCUS_KEYS : undefined,
    ...handlers,
  }
  return <Component {...props} {...extraProps} {...(railType && { railType })} />
}
