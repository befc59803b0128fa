// The reels player of phones, with one reel per screen.
import { useCallback, useEffect, useLayoutEffect, useRef, useState, useSyncExternalStore } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { useIsCovered } from '../../../base/app/routes/page'
import { useAppStore } from '../../../base/app/stores/appStore'
import { appState, onAppState } from '../../../base/host/appState'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'
import { getDefaultPlayerEngine } from '../../../services/player/engine/Player'
import type { PlayerHandle } from '../../../services/player/engine/playerHandle'
import { getPlayerScreenElement } from '../../../services/player/playerScreenElement'
import { getVerticalsType, type Reel, type ReelsFeedItem, type ReelsPlayMode } from '../../../services/verticals/reel'
import { useVerticalReelsStore, verticalReelsStore } from '../../../services/verticals/reelsStore'
import { useReelsViewability } from '../../../services/verticals/useReelsViewability'
import { useVerticalsFeed } from '../../../services/verticals/useVerticalsFeed'
import { useWatchingSync } from '../../../services/verticals/useWatchingSync'
import { EpisodesBottomSheet } from './EpisodesBottomSheet'
import { EpisodeTopBar } from './EpisodeTopBar'
import { preloadRuleOf } from './preloading'
import { ReelProgressBar } from './ReelProgressBar'
import { type PagerHandle, ReelsPager } from './ReelsPager'
import { TopTabs } from './TopTabs'
import { VerticalReelsPage } from './VerticalReelsPage'

const REPORTED_FROM_SECONDS = 61
/** More reels are loaded when this many cells, or fewer, follow the visible one. */
const LOAD_MORE_THRESHOLD = 1

type Props = { startItem?: Reel | null; mode?: ReelsPlayMode }

export function VerticalReels({ startItem = null, mode = 'feed' }: Props) {
  const [type, setType] = useState(() => (startItem ? getVerticalsType(startItem) : 'single'))
  const { items, feedIndexes, prefetchAround, loadMore, availableTypes } = useVerticalsFeed(startItem, mode, type)
  const { currentIndex, direction, jump, onViewableItemsChanged } = useReelsViewability(type, feedIndexes)
  const [isPreloaded] = useState(() => preloadRuleOf(getDefaultPlayerEngine()))
  const styling = useAppStore(() => getPlayerScreenElement('Verticals'))
  const { top, bottom } = useSafeAreaInsets()
  const activeHandle = useRef<PlayerHandle>(null)
  const pager = useRef<PagerHandle>(null)
  const screen = useRef<HTMLDivElement>(null)
  const hideTexts = useCallback(
    (isHidden: boolean) => void screen.current?.toggleAttribute('data-scrubs', isHidden),
    [],
  )
  const item = items[currentIndex]

  usePageTypeReport(PageType.VERTICAL_PLAYER, REPORTED_FROM_SECONDS)
  useActiveCell(item)
  useWatchingSync({ items })
  useEffect(() => prefetchAround(currentIndex), [prefetchAround, currentIndex])
  useEffect(() => {
    if (currentIndex + LOAD_MORE_THRESHOLD >= items.length - 1) loadMore()
  }, [currentIndex, items.length, loadMore])

  useLayoutEffect(() => {
    if (jump) pager.current?.scrollTo(jump.to, 'auto')
  }, [jump])

  const latest = useRef({ items, currentIndex })
  latest.current = { items, currentIndex }
  const onVideoEnded = useCallback(() => {
    const { items, currentIndex } = latest.current
    const ended = items[currentIndex]
    if (ended && playNextEpisode(ended)) return true
    const hasNext = currentIndex + 1 < items.length
    if (hasNext) pager.current?.scrollTo(currentIndex + 1, 'smooth')
    return hasNext
  }, [])

  const [hasSwiped, setSwiped] = useState(false)
  if (currentIndex > 0 && !hasSwiped) setSwiped(true)
  const isSheetOpen = useVerticalReelsStore(state => state.episodesSheetOpen)
  const isHidden = useSyncExternalStore(onAppState, () => appState() === 'background')
  const isCovered = useIsCovered() || isHidden || isSheetOpen

  if (items.length === 0)
    return (
      <View style={[SCREEN, { alignItems: 'center', justifyContent: 'center' }]}>
        <TopTabs topInset={top} feedType={type} onChangeFeedType={setType} availableTypes={availableTypes} />
        <Text style={{ color: '#fff', fontSize: getFontSize('text-base') }}>No vertical videos available.</Text>
      </View>
    )
  return (
    <View ref={screen} testID="verticalreels_view_container" style={SCREEN}>
      <ReelsPager
        key={type}
        ref={pager}
        items={items}
        index={currentIndex}
        onIndexChange={index => onViewableItemsChanged({ viewableItems: [{ index }] })}
      >
        {(item, index) => (
          <VerticalReelsPage
            item={item}
            isActive={index === currentIndex}
            isCovered={index === currentIndex && isCovered}
            isLoaded={isPreloaded(index, currentIndex, direction)}
            hasHint={index === 0 && !hasSwiped && items.length > 1}
            styling={styling}
            activeHandle={activeHandle}
            onVideoEnded={onVideoEnded}
          />
        )}
      </ReelsPager>
      <TopTabs topInset={top} feedType={type} onChangeFeedType={setType} availableTypes={availableTypes} />
      <EpisodeTopBar topInset={top} item={item} />
      <ReelProgressBar bottomOffset={bottom} playerRef={activeHandle} styling={styling} onScrub={hideTexts} />
      {isSheetOpen && item && <EpisodesBottomSheet item={item} styling={styling} playerRef={activeHandle} />}
    </View>
  )
}

const SCREEN = { flex: 1, overflow: 'hidden', backgroundColor: '#000' } as const

/** Stores which cell is active. */
function useActiveCell(item: ReelsFeedItem | undefined): void {
  const isCovered = useIsCovered()
  const activeCellKey = isCovered ? null : (item?.key ?? null)
  useEffect(() => verticalReelsStore.setState({ activeCellKey }), [activeCellKey])
}

/** Plays the next episode of the cell, or returns false if there is none. */
function playNextEpisode({ container, episodes, key }: ReelsFeedItem): boolean {
  const { episodeByCell, positionByContainer, setEpisodeProgress, setEpisode } = verticalReelsStore.getState()
  const ended = episodeByCell.get(key)
  const { episodeId, duration = 0 } = positionByContainer.get(container._id) ?? {}
  if (ended && episodeId === ended && duration > 0) setEpisodeProgress(container._id, ended, duration, duration)
  const next = episodes[episodes.findIndex(({ _id }) => _id === ended) + 1]
  if (next) setEpisode(key, next._id)
  return next !== undefined
}
