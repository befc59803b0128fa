// Finds the watched title on which a rail of related titles is based.
import { WATCHED_THRESHOLD } from '../../base/app/constants'
import { getContentAdapter, hasContentAdapter } from '../../base/app/items/contentAdapters'
import { latestProgress } from '../content/playback/watchingEntries'
import { createVisibilityFilter } from '../content/visibleItems'

type WatchSeed = { id: string; name: string }

export function scoreWatchlistSeed(type: string | undefined): WatchSeed | undefined {
  if (!type || !hasContentAdapter(type)) return undefined
  let seed: WatchSeed | undefined
  let best = 0
  const adapter = getContentAdapter(type)
  const isVisible = createVisibilityFilter()
  for (const entry of adapter.getWatchingItems()) {
    // The name of the title is shown, so the profile must be allowed to see it.
    if (!isVisible(adapter.getFlatList().get(entry._id) ?? entry)) continue
    const { duration, position } = latestProgress(entry) ?? { duration: 0, position: 0 }
    const share = duration > 0 ? Math.min(position / duration, WATCHED_THRESHOLD) : 0
    if (share <= best) continue
    best = share
    seed = { id: entry._id, name: entry.name ?? '' }
  }
  return seed
}

export const injectSeedTitle = (title: string, seed: string) => title.replaceAll('{title}', () => seed)
