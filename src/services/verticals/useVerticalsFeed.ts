// The feed of the reels player.
import { useCallback, useEffect, useMemo, useRef, useState } from 'react'
import { getContentAdapter } from '../../base/app/items/contentAdapters'
import { shallowEqualLists } from '../../base/app/items/shallowEqualLists'
import { appStore } from '../../base/app/stores/appStore'
import { useDeviceStore } from '../../base/app/stores/deviceStore'
import { shareStructure } from '../profiles/sync/shareStructure'
import { availableTypesOf, type FeedPlan, planFeed, planNextPass, playableEpisodes, reelsForFeed } from './feed'
import type { Reel, ReelsFeedItem, ReelsPlayMode, VerticalsType } from './reel'
import { verticalReelsStore } from './reelsStore'
import { useVerticalsTasteStore } from './taste'

/** Number of reels before the visible one whose details are fetched. */
const PREFETCH_BEHIND = 1
/** Number of reels after the visible one whose details are fetched. */
const PREFETCH_AHEAD = 5

export type VerticalsFeed = {
  items: readonly ReelsFeedItem[]
  /** The indexes of the items' reels in the feed. */
  feedIndexes: readonly number[]
  prefetchAround(index: number): void
  /** Appends another pass through the catalogue. */
  loadMore(): void
  availableTypes: readonly VerticalsType[]
}

function getTaste() {
  const store = useVerticalsTasteStore.getState()
  store.ensureComputed()
  const { tasteByName, watchedIds } = useVerticalsTasteStore.getState()
  return { tasteByName, watchedIds, language: appStore.getState().selectedLanguage }
}

/** `null` for details that couldn't be loaded. */
type Details = ReadonlyMap<string, Reel | null>

/** Unchanged cells keep their object. */
function createCells() {
  let cells = new Map<string, ReelsFeedItem>()
  // The index of each cell's reel in the feed.
  let feedIndexes: number[] = []
  return (containers: readonly Reel[], details: Details, isOnline: boolean, visibleFeedIndex: number) => {
    const next = new Map<string, ReelsFeedItem>()
    const nextFeedIndexes: number[] = []
    for (const [feedIndex, listed] of containers.entries()) {
      const found = details.get(listed._id)
      const container = found ?? listed
      const key = `${listed._id}#${feedIndex}`
      const previous = cells.get(key)
      const isInView = previous !== undefined && feedIndex === visibleFeedIndex
      const chosen = verticalReelsStore.getState().episodeByCell.get(key) ?? container.contentItems?.[0]?._id
      const episodes = playableEpisodes(container, isOnline, isInView ? chosen : undefined)
      const hasFailed = found !== undefined && episodes.length === 0
      if (!isOnline && episodes.length === 0) continue
      const isSame =
        previous?.container === container &&
        previous.hasFailed === hasFailed &&
        shallowEqualLists(previous.episodes, episodes)
      next.set(key, isSame ? previous : { container, episodes, key, hasFailed })
      nextFeedIndexes.push(feedIndex)
    }
    cells = next
    if (!shallowEqualLists(feedIndexes, nextFeedIndexes)) feedIndexes = nextFeedIndexes
    return { items: [...next.values()], feedIndexes }
  }
}

export function useVerticalsFeed(
  startItem: Reel | null = null,
  playMode: ReelsPlayMode = 'feed',
  type: VerticalsType | null = null,
): VerticalsFeed {
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)
  const [taste] = useState(getTaste)
  const [reels] = useState(reelsForFeed)
  const [cellsOf] = useState(createCells)
  const [details, setDetails] = useState<Details>(new Map())
  const [fetching] = useState(() => new Set<string>())

  const plan = useMemo(
    () => planFeed(reels, { startItem, playMode, type }, taste),
    [reels, startItem, playMode, type, taste],
  )
  const [appendedPasses, setAppendedPasses] = useState<{ plan: FeedPlan; reels: readonly Reel[] }>({ plan, reels: [] })
  const appended = appendedPasses.plan === plan ? appendedPasses.reels : undefined
  const containers = useMemo(() => [...plan.first, ...(appended ?? [])], [plan, appended])

  const visibleFeedIndex = useRef(0)
  const { items, feedIndexes } = useMemo(
    () => cellsOf(containers, details, isOnline, visibleFeedIndex.current),
    [cellsOf, containers, details, isOnline],
  )

  const loadMore = useCallback(() => {
    if (playMode === 'single' || !isOnline || plan.repeated.length === 0) return
    setAppendedPasses(previous => {
      const before = previous.plan === plan ? previous.reels : []
      return { plan, reels: [...before, ...planNextPass(plan, before.at(-1) ?? plan.first.at(-1), taste)] }
    })
  }, [playMode, isOnline, plan, taste])

  const fetchDetails = useCallback(
    async (listed: Reel) => {
      fetching.add(listed._id)
      const found = await getContentAdapter('Verticals')
        .fetchDetails(listed._id)
        .catch(() => undefined)
      if (!found) fetching.delete(listed._id)
      // Keeps the identity of equal objects.
      setDetails(known => new Map(known).set(listed._id, found ? shareStructure(listed, found as Reel) : null))
    },
    [fetching],
  )

  // `index` is that of a cell, not that of a reel in the feed.
  const prefetchAround = useCallback(
    (index: number) => {
      const feedIndex = feedIndexes[index] ?? 0
      visibleFeedIndex.current = feedIndex
      for (const reel of containers.slice(Math.max(feedIndex - PREFETCH_BEHIND, 0), feedIndex + PREFETCH_AHEAD + 1)) {
        if (reel._id && !fetching.has(reel._id)) void fetchDetails(reel)
      }
    },
    [containers, feedIndexes, fetching, fetchDetails],
  )

  useEffect(() => prefetchAround(0), [prefetchAround])

  const availableTypes = useMemo(() => {
    const start = startItem?._id ? [startItem] : []
    return availableTypesOf(playMode === 'single' ? start : [...start, ...reels], isOnline)
  }, [startItem, playMode, reels, isOnline])

  return { items, feedIndexes, prefetchAround, loadMore, availableTypes }
}
