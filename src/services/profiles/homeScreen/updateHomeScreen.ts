// Shows on the home screen what the current profile watches. Outdated entries are removed, but the others aren't
// updated.
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import type { FullProfile } from '../../../base/app/stores/profileStore'
import { type HomeScreenEntry, homeScreen } from '../../../base/host/homeScreen'
import type { WatchingEntry } from '../../../base/schemas/watchings'
import type { LaunchParameters } from '../launchIntent'
import {
  generateWatchNextChannelProps,
  generateWatchNextMovieProps,
  generateWatchNextSerieProps,
  type HomeScreenType,
  TileTypes,
  toHomeScreenCard,
  toHomeScreenTile,
} from './homeScreenEntries'
import { launchIdOf, parseIntentExtra, parseLaunchParameters } from './launchParameters'

const RAIL = 'Continue watching'

type WatchedList = { type: HomeScreenType; entries: readonly WatchingEntry[] }

export const watchedLists = ({ watchings }: Pick<FullProfile, 'watchings'>): WatchedList[] => [
  { type: 'Channels', entries: watchings?.channels ?? [] },
  { type: 'Movies', entries: watchings?.movies ?? [] },
  { type: 'Series', entries: watchings?.series ?? [] },
]

const itemOf = (type: HomeScreenType, id: string) => getContentAdapter(type).getFlatList().get(id)

const idsOf = (lists: WatchedList[]) => new Set(lists.flatMap(({ entries }) => entries.map(({ _id }) => _id)))

const launchOf = ({ intent_uri }: HomeScreenEntry) => parseLaunchParameters(parseIntentExtra(intent_uri))

export async function updateHomeScreen(lists: WatchedList[]): Promise<void> {
  if (await homeScreen.supportsRails()) await updateRows(lists)
  else await updateCards(lists)
}

async function updateRows(lists: WatchedList[]): Promise<void> {
  const railId = (await homeScreen.getRailByName(RAIL))?._id ?? (await homeScreen.addRail({ display_name: RAIL }))
  const tiles = await homeScreen.getProgramsInRail(railId)
  const watchNext = await homeScreen.getWatchNextTiles()

  const wanted = idsOf(lists)
  for (const tile of tiles) {
    if (!wanted.has(launchIdOf(launchOf(tile)) ?? '')) await homeScreen.deleteTile(tile._id)
  }
  for (const entry of watchNext) {
    if (!isStillWatched(lists, entry.type, launchOf(entry))) await homeScreen.removeWatchNextTile(entry._id)
  }

  const inRail = new Set(tiles.map(tile => launchIdOf(launchOf(tile))))
  const inWatchNext = watchNext.map(launchOf)
  const isInWatchNext = (id: string, programId?: string) =>
    inWatchNext.some(
      launch => launchIdOf(launch) === id && (programId === undefined || launch.program?.i === programId),
    )
  for (const { type, entries } of lists) {
    for (const entry of entries) {
      const item = itemOf(type, entry._id)
      if (!item) continue
      if (!inRail.has(entry._id)) {
        // If one tile fails, the others are still added.
        await homeScreen.addTileToRail({ channel_id: railId, ...toHomeScreenTile(type, item) }).catch(() => {})
      }
      if (type === 'Channels' || isInWatchNext(entry._id) || !(entry.progress || entry.children?.length)) continue
      const record =
        type === 'Movies' ? generateWatchNextMovieProps(item, entry) : generateWatchNextSerieProps(item, entry)
      if (record) await homeScreen.addWatchNextTile(record)
    }
  }
  for (const { _id, programs = [] } of lists.find(({ type }) => type === 'Channels')?.entries ?? []) {
    const channel = itemOf('Channels', _id)
    for (const program of programs) {
      const record = channel && !isInWatchNext(_id, program._id) && generateWatchNextChannelProps(channel, program)
      if (record) await homeScreen.addWatchNextTile(record)
    }
  }
}

function isStillWatched(lists: WatchedList[], tileType: number | undefined, launch: LaunchParameters): boolean {
  const find = (type: HomeScreenType, id: string | undefined) =>
    lists.find(list => list.type === type)?.entries.find(({ _id }) => _id === id)
  switch (tileType) {
    case TileTypes.CHANNEL:
      return find('Channels', launch.channelId)?.programs?.some(({ _id }) => _id === launch.program?.i) === true
    case TileTypes.MOVIE:
      return find('Movies', launchIdOf(launch)) !== undefined
    case TileTypes.TV_SERIES:
      return find('Series', launchIdOf(launch)) !== undefined
    default:
      return true
  }
}

async function updateCards(lists: WatchedList[]): Promise<void> {
  const cards = await homeScreen.getLegacyNotifications()
  const wanted = idsOf(lists)
  const shown = new Set<string | undefined>()
  for (const { id, paramsToActivity } of cards) {
    const launchId = launchIdOf(parseLaunchParameters(paramsToActivity))
    if (wanted.has(launchId ?? '')) shown.add(launchId)
    else await homeScreen.removeLegacyRecommendation(id)
  }
  for (const { type, entries } of lists) {
    for (const { _id } of entries) {
      const item = shown.has(_id) ? undefined : itemOf(type, _id)
      if (item) await homeScreen.addLegacyRecommendation(toHomeScreenCard(type, item))
    }
  }
}
