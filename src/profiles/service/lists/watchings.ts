// The current profile's watchlist, and how far its titles have been watched.

import { WATCHED_THRESHOLD } from '../../../app/constants'
import type { ContentAdapter } from '../../../app/items/adapterTypes'
import { findContentAdapter } from '../../../app/items/contentAdapters'
import { PLAYED_UNITS } from '../../../app/items/contentTypes'
import { isFeatureEnabled } from '../../../app/operator/features'
import { findChild } from '../../../content/playback/watchingEntries'
import type { WatchingEntry } from '../../../schemas/watchings'
import { changeCurrentProfile, changeCurrentProfileDebounced } from '../documentSync'
import type { WatchingUpdate } from '../sync/changes'
import { catalogHint, type ItemRef, membershipIntent } from '../sync/listedItem'

type Call = Omit<WatchingUpdate, 'data'> & { data: ItemRef }

const isToggleShape = (call: Call) =>
  call.duration === undefined &&
  call.position === undefined &&
  !call.program &&
  !PLAYED_UNITS.some(field => call[field])

/**
 * Without a position or a child, the item goes on the list or off it; otherwise this is how far it was watched. Either
 * is on the device before the call returns, so a page that is closing may make it.
 */
export async function manageWatching(call: Call): Promise<void> {
  const { data: item, isWatching } = call
  const adapter = findContentAdapter(item._contentType)
  if (!adapter || !item._id || (isToggleShape(call) && !isFeatureEnabled('watchlist'))) return
  const listed = adapter.getWatchingItems()
  const stored = change(adapter, item, call)
  adapter.syncWatchlistCategory(item._id, isWatching)
  // A full list has dropped its oldest title for this one.
  for (const { _id } of listed) if (!adapter.getWatchingStatus(_id)) adapter.syncWatchlistCategory(_id, true)
  await stored
}

async function change(adapter: ContentAdapter, item: ItemRef, call: Call): Promise<void> {
  if (isToggleShape(call))
    return void changeCurrentProfileDebounced(membershipIntent('watchlist', adapter, item, !call.isWatching))
  const data = { ...catalogHint(adapter, item), _id: item._id ?? '', _contentType: adapter.type }
  // A player that doesn't know its duration yet says NaN.
  const [duration, position] = [call.duration, call.position].map(seconds => (Number.isFinite(seconds) ? seconds : 0))
  await changeCurrentProfile({ ...call, kind: 'progress', data, duration, position })
}

export const watchingStatus = (item: ItemRef | null | undefined): WatchingEntry | undefined =>
  findContentAdapter(item?._contentType)?.getWatchingStatus(item?._id ?? '')

type Progress = { position?: unknown; duration?: unknown }

/** Not rounded. What was watched to its credits is 100; -1 when nothing is known. */
export function watchedPercentage(progress: Progress | undefined): number {
  const duration = Number(progress?.duration)
  if (!duration) return -1
  const share = (Number(progress?.position) || 0) / duration
  return share >= WATCHED_THRESHOLD ? 100 : share * 100
}

export const getChildProgress = (item: ItemRef | null | undefined, childId: string) =>
  watchedPercentage(findChild(watchingStatus(item), childId))
