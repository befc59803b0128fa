// One descriptor element that fills a page with rails, which show the categories of the screen's type.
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
import { useIsCovered } from '../../../base/app/routes/page'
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

/** The category that a genre tile has requested. Each request is a new object. */
export type RequestedCategory = { category?: string }

type MultirailProps = {
  styling: RailDescriptor
  /** The element's key, such as "widescreen_multi_rails". */
  railType: string
  componentType?: string
  /** A new number reloads the rails. */
  refreshNonce?: number
  hasPreferredFocus?: boolean
  requestedCategory?: RequestedCategory
  /** The focused rail is placed below the link preview, which shows its focused item. */
  isLinkToHeaderType?: boolean
  bandHeight?: number
  /** Shown above the rails, and scrolls with them. */
  ListHeaderComponent?: ReactNode
  onFocus?: (item: unknown, styling: RailDescriptor) => void
}

const LIST_KEY = 'multirail'
/**
 * On a television, the menus react to the focused row of a page without a hero: each row counts as this much scrolling.
 */
const ROW_SCROLL = 100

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
  // A ref, because the list doesn't re-render for a requested category and still calls the `parkOffset` of an earlier
  // render.
  const wasCategoryRequested = useRef(false)
  const focusCategory = useEffectEvent(({ category }: RequestedCategory) => {
    if (rows.length === 0) return
    wasCategoryRequested.current = true
    firstFocus.consume()
    // A page that has just been reopened may be about to restore its old focus, which would replace the requested
    // category.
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
  const isCovered = useRef(false)
  isCovered.current = useIsCovered()

  const clearance = useNavigationClearance().top
  const top = useTopClearanceOwnedAbove() ? 0 : clearance
  const belowMenu = isTV() ? Math.max(top, s(OVERSCAN.vertical)) : top
  const bottom = useContentBottomPadding()
  const parkOffset = () => {
    if (isLinked) return getMultirailParkOffset(styling, bandHeight)
    // Except on televisions, a page opens scrolled to its hero, even if a rail loads sooner and gets the first focus.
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
            // The key remounts the rails when one scheduled multirail replaces another, which may show the same
            // titles with other tiles.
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
              if (isTV() && !hasHero && !isCovered.current) scrollTracker.report(index * ROW_SCROLL)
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
    [styling, railStyling, railType, componentType, isLinked, hasHero, focusedRow, firstFocus, onFailure, onFocus],
  )
  if (rows.length === 0 && !hasHero) return <EmptyGrid name="multirail" styling={styling} firstFocus={firstFocus} />
  return (
    <VerticalList
      refHandle={list}
      focusKey={LIST_KEY}
      data={rows}
      keyExtractor={keyOf}
      viewportOffset={parkOffset}
      style={{ height: isTV() ? getRealHeight() : '100%' }}
      contentContainerStyle={{
        paddingTop: hasHero ? 0 : isLinked ? getLinkRailTopAnchor(bandHeight) : belowMenu,
        // The space below the last rail lets it scroll up to the link preview, like the other rails.
        paddingBottom: isLinked ? getRealHeight() : bottom,
      }}
      onScroll={onScroll}
      ListHeaderComponent={ListHeaderComponent}
      renderItem={renderItem}
    />
  )
}
