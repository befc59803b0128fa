// Rails that show the categories of the screen's type.
import {
  type ReactNode,
  useCallback,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react'
import { isTV } from '../../../base/app/device/platform'
import { OVERSCAN } from '../../../base/app/layout/contentInsets'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { getRealHeight, s } from '../../../base/app/layout/sizes'
import { useContentBottomPadding } from '../../../base/app/layout/useContentBottomPadding'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { useIsCoveredRef } from '../../../base/app/routes/page'
import { scrollTracker } from '../../../base/app/routes/scrollTracker'
import { useScrollReporter } from '../../../base/app/routes/useScrollReporter'
import { useScrollToTopRequest } from '../../../base/app/routes/useScrollToTopRequest'
import { createStore } from '../../../base/app/stores/createStore'
import { getNestedRailIdentifier } from '../../../base/schemas/descriptor/elements'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { ErrorBoundary } from '../../../kit/focus/ErrorBoundary'
import { cancelPendingFocus, getLastDirection, setFocus } from '../../../kit/focus/focus'
import type { CellInfo } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { VerticalList, type VerticalListHandle } from '../../../kit/focus/lists/VerticalList'
import { DEFAULT_VIEWPORT_OFFSET } from '../../../kit/focus/scrolling/scrollHints'
import { getRailMarginBottom } from '../../../kit/styles/tileMeasures'
import { useTopClearanceOwnedAbove } from '../../hero/heroCollapse'
import { MULTIRAIL_TYPES } from '../elements'
import { minFocusedRailOffset } from '../frame/railHeaderLines'
import { EmptyGrid } from '../grids/EmptyGrid'
import { getLinkRailTopAnchor, getMultirailParkOffset } from '../linked/linkRails'
import { Rail } from '../Rail'
import { rowFocusOptions } from '../rowFocus'
import { useFirstFocusToken } from '../useFirstFocusToken'
import { useWithoutFailedTopRows } from '../useWithoutFailedTopRows'
import { type CategoryRow, useCategoryRows, withListType } from './categoryRows'
import { FadingRow } from './FadingRow'

/** A repeated request for a category must be a new object. */
export type RequestedCategory = { category?: string }

type MultirailProps = {
  styling: RailDescriptor
  /** The element's key, such as "widescreen_multi_rails". */
  railType: string
  componentType?: string
  /** A new number reads the categories again. */
  refreshNonce?: number
  hasPreferredFocus?: boolean
  requestedCategory?: RequestedCategory
  /** Places the focused rail below the link preview. */
  isLinkToHeaderType?: boolean
  bandHeight?: number
  /** Shown above the rails, and scrolls with them. */
  ListHeaderComponent?: ReactNode
  onFocus?: (item: unknown, styling: RailDescriptor) => void
}

const LIST_KEY = 'multirail'

const keyOf = (row: CategoryRow) => row.key

export function Multirail(props: MultirailProps) {
  const {
    styling,
    railType,
    componentType,
    refreshNonce,
    hasPreferredFocus = false,
    requestedCategory,
    onFocus,
  } = props
  const { isLinkToHeaderType: isLinked, bandHeight, ListHeaderComponent } = props
  const [type] = useState(useCurrentScreenName())
  const { rows, onFailure } = useWithoutFailedTopRows(useCategoryRows(type, styling, refreshNonce), keyOf)
  const railStyling = useMemo(() => withListType(styling, type), [styling, type])
  const hasHero = Boolean(ListHeaderComponent)
  const firstFocus = useFirstFocusToken(hasPreferredFocus)
  // A ref, because the list may still call the `viewportOffset` of an earlier render.
  const wasCategoryRequested = useRef(false)
  const focusCategory = useEffectEvent(({ category }: RequestedCategory) => {
    if (rows.length === 0) return
    wasCategoryRequested.current = true
    firstFocus.consume()
    // Keeps a reopened page from restoring its old focus later.
    cancelPendingFocus()
    const index = rows.findIndex(({ key }) => key === category)
    setFocus(`${LIST_KEY}-${Math.max(index, 0)}`)
  })
  useLayoutEffect(() => requestedCategory && focusCategory(requestedCategory), [requestedCategory])

  const list = useRef<VerticalListHandle>(null)
  const onScroll = useScrollReporter(undefined, !isTV())
  useScrollToTopRequest(() => list.current?.animate(0), !isTV())
  useEffect(() => scrollTracker.reset, [])
  const [focusedRow] = useState(() => createStore(() => ({ index: 0 })))
  const isCovered = useIsCoveredRef()

  const clearance = useNavigationClearance().top
  const top = useTopClearanceOwnedAbove() ? 0 : clearance
  const belowMenu = isTV() ? Math.max(top, s(OVERSCAN.vertical)) : top
  const bottom = useContentBottomPadding()
  const viewportOffset = () => {
    if (isLinked) return getMultirailParkOffset(styling, bandHeight)
    // An infinite offset keeps the list at its top. In browsers and on touch devices, a page must open at its hero,
    // even if a rail loads sooner and gets the first focus.
    const hasMoved = wasCategoryRequested.current || getLastDirection() || list.current?.element?.scrollTop
    if (!isTV() && hasHero && !hasMoved) return Number.POSITIVE_INFINITY
    const withTitle = minFocusedRailOffset(styling, 'category')
    return clearance + Math.max(withTitle, DEFAULT_VIEWPORT_OFFSET + getRailMarginBottom() - s(45))
  }
  const renderItem = useCallback(
    ({ item: row, index, isLast }: CellInfo<CategoryRow>) => {
      const rail = (
        <ErrorBoundary level="element" resetKey={row} onError={() => onFailure(row)}>
          <Rail
            // Remounts the rails when one scheduled multirail replaces another.
            key={`${railType} ${getNestedRailIdentifier(styling)}`}
            styling={railStyling}
            railType={MULTIRAIL_TYPES[railType] ?? 'Widescreen'}
            railIndex={index}
            category={row}
            componentType={componentType}
            isLast={isLast}
            {...rowFocusOptions(index, isLast, hasHero)}
            initialFocusToken={index === 0 ? firstFocus : undefined}
            onFocus={onFocus}
            onFocusRail={() => {
              focusedRow.setState({ index })
              if (isTV() && !hasHero && !isCovered.current) scrollTracker.reportRow(index)
            }}
          />
        </ErrorBoundary>
      )
      if (!isLinked) return rail
      return (
        <FadingRow index={index} focusedRow={focusedRow}>
          {rail}
        </FadingRow>
      )
    },
    [
      styling,
      railStyling,
      railType,
      componentType,
      isLinked,
      hasHero,
      focusedRow,
      firstFocus,
      onFailure,
      onFocus,
      isCovered,
    ],
  )
  if (rows.length === 0 && !hasHero) return <EmptyGrid name="multirail" styling={styling} firstFocus={firstFocus} />
  return (
    <VerticalList
      refHandle={list}
      focusKey={LIST_KEY}
      data={rows}
      keyExtractor={keyOf}
      viewportOffset={viewportOffset}
      style={{ height: isTV() ? getRealHeight() : '100%' }}
      contentContainerStyle={{
        paddingTop: hasHero ? 0 : isLinked ? getLinkRailTopAnchor(bandHeight) : belowMenu,
        // The space below the last rail lets it scroll up to the link preview.
        paddingBottom: isLinked ? getRealHeight() : bottom,
      }}
      onScroll={onScroll}
      ListHeaderComponent={ListHeaderComponent}
      renderItem={renderItem}
    />
  )
}
