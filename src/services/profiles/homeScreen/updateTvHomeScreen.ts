// Shows the channels, films and series of the current profile's watchlist on the home screen.
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import type { FullProfile } from '../../../base/app/stores/profileStore'
import { homeScreen } from '../../../base/host/homeScreen'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { WatchingEntry } from '../../../base/schemas/watchings'
import {
  generateWatchNextChannelProps,
  generateWatchNextMovieProps,
  generateWatchNextSerieProps,
  type LaunchableType,
  toTvHomeScreenCard,
  toTvHomeScreenTile,
} from './homeScreenEntries'
import { launchIdOf, parseIntentExtra, parseLaunchParameters } from './launchParameters'

const RAIL = 'Continue watching'

type WatchedList = { type: LaunchableType; entries: readonly WatchingEntry[] }

export const watchingsByType = ({ watchings }: Pick<FullProfile, 'watchings'>): WatchedList[] => [
  { type: 'Channels', entries: watchings?.channels ?? [] },
  { type: 'Movies', entries: watchings?.movies ?? [] },
  { type: 'Series', entries: watchings?.series ?? [] },
]

const itemOf = (type: LaunchableType, id: string) => getContentAdapter(type).getFlatList().get(id)

export async function updateTvHomeScreen(lists: WatchedList[]): Promise<void> {
  if (!(await homeScreen.supportsRails())) {
    const cards = await homeScreen.getLegacyNotifications()
    await updateTiles(
      lists,
      cards.map(({ id, paramsToActivity }) => [id, paramsToActivity]),
      homeScreen.removeLegacyRecommendation,
      (type, item) => homeScreen.addLegacyRecommendation(toTvHomeScreenCard(type, item)),
    )
    return
  }
  const railId = (await homeScreen.getRailByName(RAIL))?._id ?? (await homeScreen.addRail({ display_name: RAIL }))
  const tiles = await homeScreen.getProgramsInRail(railId)
  await updateTiles(
    lists,
    tiles.map(({ _id, intent_uri }) => [_id, parseIntentExtra(intent_uri)]),
    homeScreen.deleteTile,
    // If one tile fails, the others are still added.
    (type, item) => homeScreen.addTileToRail({ channel_id: railId, ...toTvHomeScreenTile(type, item) }).catch(() => {}),
  )
  await updateWatchNext(lists)
}

/** Removes the tiles whose items are no longer in the lists, and adds missing ones for items of the catalogue. */
async function updateTiles(
  lists: WatchedList[],
  tiles: [id: string, launchParameters: string | null][],
  remove: (id: string) => Promise<void>,
  add: (type: LaunchableType, item: ContentItem) => Promise<void>,
): Promise<void> {
  const wanted = new Set(lists.flatMap(({ entries }) => entries.map(({ _id }) => _id)))
  const shown = new Set<string | undefined>()
  for (const [id, launchParameters] of tiles) {
    const launchId = launchIdOf(parseLaunchParameters(launchParameters))
    if (wanted.has(launchId ?? '')) shown.add(launchId)
    else await remove(id)
  }
  for (const { type, entries } of lists) {
    for (const { _id } of entries) {
      const item = shown.has(_id) ? undefined : itemOf(type, _id)
      if (item) await add(type, item)
    }
  }
}

function watchNextRecords(type: LaunchableType, entry: WatchingEntry): ({ paramsToActivity: string } | undefined)[] {
  const { progress, children, programs = [] } = entry
  const item = itemOf(type, entry._id)
  if (!item) return []
  if (type === 'Channels') return programs.map(program => generateWatchNextChannelProps(item, program))
  if (!progress && !children?.length) return []
  return [type === 'Movies' ? generateWatchNextMovieProps(item, entry) : generateWatchNextSerieProps(item, entry)]
}

/** Updates the system's own row "Watch Next". */
async function updateWatchNext([channels, ...titles]: WatchedList[]): Promise<void> {
  const records = [...titles, channels!].flatMap(({ type, entries }) =>
    entries.flatMap(entry => watchNextRecords(type, entry)),
  )
  const missing = new Map(records.flatMap(record => (record ? [[record.paramsToActivity, record] as const] : [])))
  for (const { _id, intent_uri } of await homeScreen.getWatchNextTiles()) {
    if (!missing.delete(parseIntentExtra(intent_uri) ?? '')) await homeScreen.removeWatchNextTile(_id)
  }
  for (const record of missing.values()) await homeScreen.addWatchNextTile(record)
}
