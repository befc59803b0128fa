// The content of a television's screen: a column of rails under the hero, walked through by the arrows.
import { memo, useEffect, useMemo, useState } from 'react'
import { useStickyPerfFlags } from '../app/performanceFlags'
import { getRealHeight, getRealWidth, s } from '../app/sizes'
import { useAuthStore } from '../app/stores/authStore'
import { contentStore } from '../app/stores/contentStore'
import { navigationStore } from '../app/stores/navigationStore'
import { useFocusableLoaderDismiss } from '../components/FocusableLoader'
import type { FocusToken } from '../components/Pressable'
import { View } from '../focus/primitives'
import { VerticalList } from '../focus/VerticalList'
import { PageHero } from '../hero/PageHero'
import { LinkPreview } from '../rails/LinkPreview'
import { getLinkRailParkOffset, getLinkRailTopAnchor, isLinkedToHero } from '../rails/linkRails'
import { RailHydrationProvider } from '../rails/RailHydrationStore'
import { rowKey } from '../rails/rowFocus'
import { useFilter } from '../rails/useFilter'
import { useResolvedScreenName } from './currentScreen'
import { type ElementEntries, type ElementStyling, elementsOf } from './elements'
import { useNavigationClearance } from './navigationClearance'
import { RailRow } from './tvRailList/RailRow'
import { rowsOf } from './tvRailList/rows'
import { useRailFocus } from './tvRailList/useRailFocus'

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

  const hasHero = hero.some(Boolean)
  const hasLinkRails = useMemo(() => elementsOf(elements).some(({ styling }) => isLinkedToHero(styling)), [elements])
  const { previewItem, hydration, onScroll, onHeroFocus, onItemFocus, onRowFocus } = useRailFocus(rows, hasHero)

  const dismissLoader = useFocusableLoaderDismiss()
  const isEmpty = hasResolved && rows.length === 0
  useEffect(() => {
    if (isEmpty) dismissLoader()
  }, [isEmpty, dismissLoader])

  // Without a hero the first tile takes the focus, once.
  const [firstFocus] = useState<FocusToken>(() => ({
    value: true,
    consume() {
      this.value = false
    },
  }))
  const { top } = useNavigationClearance()
  const topPadding = hasHero ? 0 : hasLinkRails ? getLinkRailTopAnchor() : top
  const parkOffset = (styling: ElementStyling) => {
    if (!hasLinkRails) return undefined
    if (isLinkedToHero(styling)) return getLinkRailParkOffset(styling)
    return navigationStore.getState().topMenuHeight + s(PARK_OFFSET_UNDER_MENU)
  }

  return (
    <View testID="content_virtualized_vertical_list_view_container" style={{ width: '100%', height: '100%' }}>
      {hasLinkRails && <LinkPreview previewItem={previewItem} testID="content_virtualized_compact_band" />}
      {rows.length > 0 && (
        <RailHydrationProvider value={hydration}>
          <View style={{ width: getRealWidth(), height: getRealHeight(), zIndex: 2 }}>
            <VerticalList
              data={rows}
              keyExtractor={row => row.id}
              viewportOffset={hasLinkRails ? undefined : s(PARK_OFFSET)}
              contentContainerStyle={{ paddingTop: topPadding }}
              onScroll={({ nativeEvent }) => onScroll(nativeEvent.contentOffset.y)}
              ListHeaderComponent={
                hasHero && (
                  <PageHero hero={hero} nextFocusUp="top-menu" nextFocusDown={rowKey(0)} onFocus={onHeroFocus} />
                )
              }
              renderItem={({ item, index, isLast }) => (
                <RailRow
                  row={item}
                  index={index}
                  isLast={isLast}
                  hasHero={hasHero}
                  contentId={contentId}
                  firstFocus={!hasHero && index === 0 ? firstFocus : undefined}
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
