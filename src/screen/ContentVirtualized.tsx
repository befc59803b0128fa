// The content of a television's screen: a column of rails under the hero, walked through by the arrows.
import { memo, useEffect, useMemo, useState } from 'react'
import { getRealHeight, getRealWidth, s } from '../app/layout/sizes'
import { useStickyPerfFlags } from '../app/performance/performanceFlags'
import { useResolvedScreenName } from '../app/routes/currentScreen'
import { useAuthStore } from '../app/stores/authStore'
import { contentStore } from '../app/stores/contentStore'
import { navigationStore } from '../app/stores/navigationStore'
import { isFocusableLoaderActive, useFocusableLoaderDismiss } from '../components/FocusableLoader'
import { View } from '../focus/primitives'
import { VerticalList } from '../focus/VerticalList'
import { PageHero } from '../hero/PageHero'
import { useHasHero } from '../hero/useHasHero'
import { LinkPreview } from '../rails/LinkPreview'
import { getLinkRailParkOffset, getLinkRailTopAnchor, isLinkedToHero } from '../rails/linkRails'
import { RailHydrationProvider } from '../rails/RailHydrationStore'
import { rowKey } from '../rails/rowFocus'
import { useFilter } from '../rails/useFilter'
import { useFirstFocus } from '../rails/useFirstFocus'
import type { ElementEntries, ElementStyling } from '../schemas/descriptor/elements'
import { hasLinkToHeaderRail } from './layoutChoice'
import { RailRow } from './tvRailList/RailRow'
import { rowsOf } from './tvRailList/rows'
import { useRailFocus } from './tvRailList/useRailFocus'
import { useContentTop } from './useContentTop'

type Props = {
  elements: ElementEntries
  hero: ElementEntries
  contentId?: string
  /** Another number loads the rails again. */
  refreshNonce?: number
}

/** Where the focused tile stands in the window. Under a band it is the rail that says so. */
const PARK_OFFSET = 200
const PARK_OFFSET_UNDER_MENU = 56

export const ContentVirtualized = memo(function ContentVirtualized(props: Props) {
  const { elements, hero, contentId = '', refreshNonce } = props
  const { filteredElements, hasResolved } = useFilter(elements, contentId, refreshNonce)
  const screenType = useResolvedScreenName()
  const userId = useAuthStore(state => state.userId)
  const { railLimitPct } = useStickyPerfFlags()
  const [lastAiMessage] = useState(() => contentStore.getState().lastAiMessage)
  const rows = useMemo(
    () => rowsOf(filteredElements, { screenType, userId, lastAiMessage }, railLimitPct),
    [filteredElements, screenType, userId, lastAiMessage, railLimitPct],
  )

  const hasHero = useHasHero(hero)
  const hasLinkRails = hasLinkToHeaderRail(elements)
  const { previewItem, hydration, onScroll, onHeroFocus, onItemFocus, onRowFocus } = useRailFocus(rows, hasHero)

  const dismissLoader = useFocusableLoaderDismiss()
  const isEmpty = hasResolved && rows.length === 0
  useEffect(() => {
    if (isEmpty) dismissLoader()
  }, [isEmpty, dismissLoader])

  // The hero takes the focus, or the first tile, unless the viewer has gone to the menu meanwhile.
  const firstFocus = useFirstFocus()
  const takesFocus = rows.length > 0 && isFocusableLoaderActive()
  const contentTop = useContentTop()
  const topPadding = hasHero ? 0 : hasLinkRails ? getLinkRailTopAnchor() : contentTop
  const parkOffset = (styling: ElementStyling) => {
    if (!hasLinkRails) return undefined
    if (isLinkedToHero(styling)) return getLinkRailParkOffset(styling)
    return navigationStore.getState().topMenuHeight + s(PARK_OFFSET_UNDER_MENU)
  }

  return (
    <View testID="content_virtualized_vertical_list_view_container" style={{ width: '100%', height: '100%' }}>
      {hasLinkRails && <LinkPreview previewItem={previewItem} testID="content_virtualized_compact_band" />}
      {/* The hero is there before the rails are. */}
      {!isEmpty && (hasHero || rows.length > 0) && (
        <RailHydrationProvider value={hydration}>
          <View style={{ width: getRealWidth(), height: getRealHeight(), zIndex: 2 }}>
            <VerticalList
              key={hasHero ? 'under a hero' : 'alone'}
              data={rows}
              keyExtractor={row => row.id}
              viewportOffset={hasLinkRails ? undefined : s(PARK_OFFSET)}
              contentContainerStyle={{ paddingTop: topPadding }}
              onScroll={({ nativeEvent }) => onScroll(nativeEvent.contentOffset.y)}
              ListHeaderComponent={
                hasHero && (
                  <PageHero
                    hero={hero}
                    hasPreferredFocus={takesFocus}
                    nextFocusUp="top-menu"
                    nextFocusDown={rowKey(0)}
                    onFocus={onHeroFocus}
                  />
                )
              }
              renderItem={({ item, index, isLast }) => (
                <RailRow
                  row={item}
                  index={index}
                  isLast={isLast}
                  hasHero={hasHero}
                  contentId={contentId}
                  firstFocus={takesFocus && !hasHero && index === 0 ? firstFocus : undefined}
                  parkOffset={parkOffset(item.styling)}
                  onFocus={onItemFocus}
                  onWrapperFocus={onRowFocus}
                />
              )}
            />
          </View>
        </RailHydrationProvider>
      )}
    </View>
  )
})
