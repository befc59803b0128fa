// The reels player's feed. It belongs to one opening of the player: taste, language and what the profile may see are
// those of its start.
import { useCallback, useEffect, useMemo, useRef, useState } from 'react'
import { getContentAdapter } from '../../app/items/contentAdapters'
import { shallowEqualLists } from '../../app/items/shallowEqualLists'
import { appStore } from '../../app/stores/appStore'
import { useDeviceStore } from '../../app/stores/deviceStore'
import { shareStructure } from '../../profiles/service/sync/shareStructure'
import { availableTypesOf, type FeedPlan, nextPass, planFeed, playableEpisodes, reelsForFeed } from './feed'
import type { Reel, ReelsFeedItem, ReelsPlayMode, VerticalsType } from './reel'
import { verticalReelsStore } from './reelsStore'
import { useVerticalsTasteStore } from './taste'

/** Details are fetched for the cells around the visible one. */
const PREFETCH_BEHIND = 1
const PREFETCH_AHEAD = 5

export type VerticalsFeed = {
  items: readonly ReelsFeedItem[]
  /** Of each item among all reels of the feed. Without a connection some of them have no item. */
  places: readonly number[]
  totalLoaded: number
  isLoading: false
  prefetchAround(index: number): void
  /** Appends another pass through the catalogue. */
  loadMore(): void
  availableTypes: readonly VerticalsType[]
}

function takeTaste() {
  const store = useVerticalsTasteStore.getState()
  store.ensureComputed()
  const { tasteByName, watchedIds } = useVerticalsTasteStore.getState()
  return { tasteByName, watchedIds, language: appStore.getState().selectedLanguage }
}

/** Null where they couldn't be fetched. */
type Details = ReadonlyMap<string, Reel | null>

/** Cells that stay the same keep their record, so that they aren't drawn anew. */
function createCells() {
  let cells = new Map<string, ReelsFeedItem>()
  // Of each cell's reel in the list.
  let places: number[] = []
  return (containers: readonly Reel[], details: Details, isOnline: boolean, placeInView: number) => {
    const next = new Map<string, ReelsFeedItem>()
    const nextPlaces: number[] = []
    for (const [place, listed] of containers.entries()) {
      const found = details.get(listed._id)
      const container = found ?? listed
      const key = `${listed._id}#${place}`
      const held = cells.get(key)
      const isInView = held !== undefined && place === placeInView
      const chosen = verticalReelsStore.getState().episodeByCell.get(key) ?? container.contentItems?.[0]?._id
      const episodes = playableEpisodes(container, isOnline, isInView ? chosen : undefined)
      const hasFailed = found !== undefined && episodes.length === 0
      if (!isOnline && episodes.length === 0) continue
      const isSame =
        held?.container === container && held.hasFailed === hasFailed && shallowEqualLists(held.episodes, episodes)
      next.set(key, isSame ? held : { container, episodes, key, hasFailed })
      nextPlaces.push(place)
    }
    cells = next
    if (!shallowEqualLists(places, nextPlaces)) places = nextPlaces
    return { items: [...next.values()], places }
  }
}

export function useVerticalsFeed(
  startItem: Reel | null = null,
  playMode: ReelsPlayMode = 'feed',
  type: VerticalsType | null = null,
): VerticalsFeed {
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)
  const [taste] = useState(takeTaste)
  const [reels] = useState(reelsForFeed)
  const [cellsOf] = useState(createCells)
  const [details, setDetails] = useState<Details>(new Map())
  const [fetching] = useState(() => new Set<string>())

  const plan = useMemo(
    () => planFeed(reels, { startItem, playMode, type }, taste),
    [reels, startItem, playMode, type, taste],
  )
  const [further, setFurther] = useState<{ plan: FeedPlan; reels: readonly Reel[] }>({ plan, reels: [] })
  const appended = further.plan === plan ? further.reels : undefined
  const containers = useMemo(() => [...plan.first, ...(appended ?? [])], [plan, appended])

  const placeInView = useRef(0)
  const { items, places } = useMemo(
    () => cellsOf(containers, details, isOnline, placeInView.current),
    [cellsOf, containers, details, isOnline],
  )

  const loadMore = useCallback(() => {
    if (playMode === 'single' || !isOnline || plan.again.length === 0) return
    setFurther(held => {
      const before = held.plan === plan ? held.reels : []
      return { plan, reels: [...before, ...nextPass(plan, before.at(-1) ?? plan.first.at(-1), taste)] }
    })
  }, [playMode, isOnline, plan, taste])

  const fetchDetails = useCallback(
    async (listed: Reel) => {
      fetching.add(listed._id)
      const found = await getContentAdapter('Verticals')
        .fetchDetails(listed._id)
        .catch(() => undefined)
      if (!found) fetching.delete(listed._id)
      // An episode that is playing must not be taken for another one.
      setDetails(known => new Map(known).set(listed._id, found ? shareStructure(listed, found as Reel) : null))
    },
    [fetching],
  )

  // Without a connection there are fewer cells than reels.
  const prefetchAround = useCallback(
    (index: number) => {
      const place = places[index] ?? 0
      placeInView.current = place
      for (const reel of containers.slice(Math.max(place - PREFETCH_BEHIND, 0), place + PREFETCH_AHEAD + 1)) {
        if (reel._id && !fetching.has(reel._id)) void fetchDetails(reel)
      }
    },
    [containers, places, fetching, fetchDetails],
  )

  useEffect(() => prefetchAround(0), [prefetchAround])

  const availableTypes = useMemo(() => {
    const start = startItem?._id ? [startItem] : []
    return availableTypesOf(playMode === 'single' ? start : [...start, ...reels], isOnline)
  }, [startItem, playMode, reels, isOnline])

  return { items, places, totalLoaded: items.length, isLoading: false, prefetchAround, loadMore, availableTypes }
}
