// The vertical list of a television's page, which contains the hero and the rails.
import { useCallback, useEffect, useMemo, useRef, useState } from 'react'
import { FOCUSED_TILE_TOP } from '../../base/app/constants'
import { memo } from '../../base/app/layout/layoutMemo'
import { useNavigationClearance } from '../../base/app/layout/navigationClearance'
import { getRealHeight, getRealWidth, s } from '../../base/app/layout/sizes'
import { useStickyPerfFlags } from '../../base/app/performance/performanceFlags'
import { useCurrentScreenName, useResolvedScreenName } from '../../base/app/routes/currentScreen'
import { useIsCoveredRef } from '../../base/app/routes/page'
import { useAuthStore } from '../../base/app/stores/authStore'
import { contentStore } from '../../base/app/stores/contentStore'
import { navigationStore } from '../../base/app/stores/navigationStore'
import type { ElementStyling, HeroEntries, ScreenElement } from '../../base/schemas/descriptor/elements'
import { useFocusableLoaderDismiss, useIsLoaderFocused } from '../../kit/components/FocusableLoader'
import type { CellInfo } from '../../kit/focus/lists/ItemSizeEvaluator'
import { VerticalList } from '../../kit/focus/lists/VerticalList'
import { View } from '../../kit/focus/primitives'
import { PageHero } from '../hero/PageHero'
import { useHeroVisibility } from '../hero/useHeroVisibility'
import { minFocusedRailOffset } from '../rails/frame/railHeaderLines'
import { useFilter } from '../rails/items/useFilter'
import { LinkPreview } from '../rails/linked/LinkPreview'
import { getLinkRailParkOffset, getLinkRailTopAnchor, isLinkedToHero } from '../rails/linked/linkRails'
import { rowFocusKey } from '../rails/rowFocus'
import { useWithoutFailedTopRows } from '../rails/useWithoutFailedTopRows'
import { EmptyList } from './EmptyList'
import { hasLinkToHeaderRail } from './layouts/layoutChoice'
import { useContentTop } from './layouts/useContentTop'
import { buildScreenRows, type ScreenRow } from './rows'
import { RailRow } from './tvRailList/RailRow'
import { useRailFocus } from './tvRailList/useRailFocus'
import { useFirstFocusRow } from './useFirstFocusRow'

type Props = {
  elements: readonly ScreenElement[]
  hero: HeroEntries
  contentId?: string
  /** With a new number, the rails' items are read again. */
  refreshNonce?: number
}

const PARK_OFFSET_UNDER_MENU = 56

function viewportOffsetUnderPreview(styling: ElementStyling): number {
  if (isLinkedToHero(styling)) return getLinkRailParkOffset(styling)
  return Math.max(minFocusedRailOffset(styling), navigationStore.getState().topMenuHeight + s(PARK_OFFSET_UNDER_MENU))
}

const keyOf = (row: ScreenRow) => row.key

export const ContentVirtualized = memo(function ContentVirtualized(props: Props) {
  const { elements, hero, contentId = '', refreshNonce } = props
  const { filteredElements, hasResolved } = useFilter(elements, contentId, refreshNonce)
  const screenName = useCurrentScreenName()
  const screenType = useResolvedScreenName()
  const userId = useAuthStore(state => state.userId)
  const { railLimitPct } = useStickyPerfFlags()
  const [lastAiMessage] = useState(() => contentStore.getState().lastAiMessage)
  const allRows = useMemo(
    () => buildScreenRows(filteredElements, { screenType, userId, lastAiMessage }, railLimitPct),
    [filteredElements, screenType, userId, lastAiMessage, railLimitPct],
  )
  const { rows, onFailure } = useWithoutFailedTopRows(allRows, keyOf)

  const rails = useRef<HTMLDivElement>(null)
  const { heroIndex, hasHero, wasWithoutHero, heroTakesFocus, onEmptyHero } = useHeroVisibility(hero, rails)
  const hasLinkRails = hasLinkToHeaderRail(elements)
  const { firstRow, firstFocus, onContent } = useFirstFocusRow(rows)
  const firstIndex = firstRow ? rows.indexOf(firstRow) : -1
  const { previewItem, onScroll, onHeroFocus, onItemFocus, onRowFocus } = useRailFocus(hasHero, firstIndex)

  const dismissLoader = useFocusableLoaderDismiss()
  const isEmpty = hasResolved && !firstRow && !hasHero
  useEffect(() => {
    if (isEmpty) dismissLoader()
  }, [isEmpty, dismissLoader])

  // The page takes the focus, unless the viewer has moved to the menu meanwhile.
  const isOverdue = useIsOverdue(hasResolved)
  const takesFocus = useIsLoaderFocused() && (hasResolved || isOverdue)
  const rowsTakeFocus = !hasHero && (takesFocus || firstFocus.isTaken)
  const focusIndex = rowsTakeFocus ? firstIndex : -1
  const contentTop = useContentTop()
  const { bottom: paddingBottom } = useNavigationClearance()
  const topPadding = hasHero ? 0 : hasLinkRails ? getLinkRailTopAnchor() : contentTop

  const isCovered = useIsCoveredRef()
  const renderItem = useCallback(
    ({ item, index, isLast }: CellInfo<ScreenRow>) => (
      <RailRow
        row={item}
        index={index}
        isLast={isLast}
        hasHero={hasHero}
        contentId={contentId}
        firstFocus={index === focusIndex ? firstFocus : undefined}
        // A rail above the first row with content may still get content, and then becomes the first.
        mayBeFirst={!hasHero && (firstIndex < 0 || index <= firstIndex)}
        viewportOffset={hasLinkRails ? viewportOffsetUnderPreview(item.styling) : s(FOCUSED_TILE_TOP)}
        onFailure={() => {
          onFailure(item)
          onContent(item.key, false)
        }}
        // The rows of a covered page can't be found by their focus keys, and might wrongly report that they are empty.
        onContent={hasContent => (hasContent || !isCovered.current) && onContent(item.key, hasContent)}
        onFocus={onItemFocus}
        onWrapperFocus={onRowFocus}
      />
    ),
    [
      hasHero,
      hasLinkRails,
      contentId,
      firstIndex,
      focusIndex,
      firstFocus,
      onFailure,
      onContent,
      onItemFocus,
      onRowFocus,
      isCovered,
    ],
  )

  return (
    <View
      testID="content_virtualized_vertical_list_view_container"
      dataSet={{ filling: hasResolved ? undefined : '' }}
      style={{ width: '100%', height: '100%' }}
    >
      {hasLinkRails && <LinkPreview previewItem={previewItem} testID="content_virtualized_compact_band" />}
      {isEmpty && <EmptyList screenName={screenName} hasPreferredFocus={takesFocus} />}
      {/* The hero is shown before the rails have loaded. */}
      {(hasHero || rows.length > 0) && (
        <View ref={rails} style={{ width: getRealWidth(), height: getRealHeight(), zIndex: 2 }}>
          <VerticalList
            data={rows}
            keyExtractor={keyOf}
            contentContainerStyle={{ paddingTop: topPadding, paddingBottom }}
            onScroll={({ nativeEvent }) => onScroll(nativeEvent.contentOffset.y)}
            ListHeaderComponent={
              hasHero && (
                <PageHero
                  key={heroIndex}
                  element={hero[heroIndex]}
                  focusKey="slider-hero"
                  hasPreferredFocus={takesFocus || (wasWithoutHero && heroTakesFocus)}
                  nextFocusUp="top-menu"
                  nextFocusDown={rowFocusKey(0)}
                  onFocus={onHeroFocus}
                  onEmpty={onEmptyHero}
                />
              )
            }
            renderItem={renderItem}
          />
        </View>
      )}
    </View>
  )
})

/** After this time the page can take the focus even if its rails haven't loaded. */
const FIRST_FOCUS_MS = 1000

function useIsOverdue(hasResolved: boolean): boolean {
  const [isOverdue, setOverdue] = useState(false)
  useEffect(() => {
    if (hasResolved) return
    const timer = setTimeout(() => setOverdue(true), FIRST_FOCUS_MS)
    return () => clearTimeout(timer)
  }, [hasResolved])
  return isOverdue
}
