import { WATCHED_THRESHOLD } from '../../../base/app/constants'
import type { ContentAdapter } from '../../../base/app/items/adapterTypes'
import { findContentAdapter } from '../../../base/app/items/contentAdapters'
import { PLAYED_UNITS } from '../../../base/app/items/contentTypes'
import { isFeatureEnabled } from '../../../base/app/operator/features'
import { Navigation } from '../../../base/app/routes/navigation'
import type { WatchingEntry } from '../../../base/schemas/watchings'
import { findChild } from '../../content/playback/watchingEntries'
import { submitProfileChange, submitProfileChangeDebounced } from '../documentSync'
import type { WatchingUpdate } from '../sync/changes'
import { catalogRecordOf, createMembershipChange, type ItemRef } from '../sync/listedItem'

type ItemUpdate = Omit<WatchingUpdate, 'data'> & { data: ItemRef }

const isWatchlistToggle = (update: ItemUpdate) =>
  update.duration === undefined &&
  update.position === undefined &&
  !update.program &&
  !PLAYED_UNITS.some(field => update[field])

/**
 * Saves how far an item was watched or, without playback data, adds the item to the watchlist or removes it. The change
 * is stored synchronously, because the application may be closing.
 */
export async function manageWatching(update: ItemUpdate): Promise<void> {
  const { data: item } = update
  const adapter = findContentAdapter(item._contentType)
  if (!adapter || !item._id) return
  if (isWatchlistToggle(update)) return toggleWatchlist(adapter, item, update.isWatching)
  const data = { ...catalogRecordOf(adapter, item), _id: item._id, _contentType: adapter.type }
  // NaN is stored as 0: players may report it while the duration is unknown.
  const [duration, position] = [update.duration, update.position].map(seconds =>
    Number.isFinite(seconds) ? seconds : 0,
  )
  await submitProfileChange({ ...update, kind: 'progress', data, duration, position })
}

/**
 * The entries that were removed from the watchlist on a page, keyed by the page's route. They give items that are added
 * again their playback positions back.
 */
const removedEntries = new WeakMap<object, Map<string, WatchingEntry>>()

function toggleWatchlist(adapter: ContentAdapter, item: ItemRef, isWatching: boolean): void {
  if (!isFeatureEnabled('watchlist')) return
  const route = Navigation.getCurrentRoute() ?? {}
  const removed = removedEntries.get(route) ?? new Map<string, WatchingEntry>()
  removedEntries.set(route, removed)
  const entry = watchingStatus(item)
  if (isWatching && entry) removed.set(entry._id, entry)
  const change = createMembershipChange('watchlist', adapter, item, !isWatching)
  submitProfileChangeDebounced({ ...change, entry: isWatching ? undefined : removed.get(change.id) })
}

/** The item's entry in the current profile's watchlist. */
export const watchingStatus = (item: ItemRef | null | undefined): WatchingEntry | undefined =>
  findContentAdapter(item?._contentType)?.getWatchingStatus(item?._id ?? '')

type Progress = { position?: unknown; duration?: unknown }

/** The watched percentage, not rounded. It is 100 from `WATCHED_THRESHOLD`, and -1 if the duration is unknown. */
export function watchedPercentage(progress: Progress | undefined): number {
  const duration = Number(progress?.duration)
  if (!duration) return -1
  const share = (Number(progress?.position) || 0) / duration
  return share >= WATCHED_THRESHOLD ? 100 : share * 100
}

export const getChildProgress = (item: ItemRef | null | undefined, childId: string) =>
  watchedPercentage(findChild(watchingStatus(item), childId))
