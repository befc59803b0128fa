// What can play at this moment: everything while there is a connection, otherwise what is downloaded.
import { deviceStore } from '../../app/stores/deviceStore'
import { isCached } from '../../downloads/service/cachedItems'

const isOnline = () => deviceStore.getState().isConnectedToNetwork

export const isIdPlayableNow = (id: string) => isOnline() || isCached(id)

type Season = { episodes?: readonly { _id: string }[] }

const seasonHasPlayableContent = ({ episodes = [] }: Season) => isOnline() || episodes.some(({ _id }) => isCached(_id))

/**
 * Shown seasons, with the way from a place among them to the place among all seasons and back; -1 where there is none.
 */
export type SeasonFilterResult<One> = {
  seasons: One[]
  originalIndexOf(index: number): number
  filteredIndexOf(originalIndex: number): number
}

export function filterPlayableSeasons<One extends Season>(seasons: One[]): SeasonFilterResult<One> {
  const kept = [...seasons.keys()].filter(index => seasonHasPlayableContent(seasons[index]!))
  return {
    // The list itself as long as nothing is hidden, so that nobody draws it again.
    seasons: kept.length === seasons.length ? seasons : kept.map(index => seasons[index]!),
    originalIndexOf: index => kept[index] ?? -1,
    filteredIndexOf: originalIndex => kept.indexOf(originalIndex),
  }
}

export function identitySeasonFilter<One>(seasons: One[]): SeasonFilterResult<One> {
  const within = (index: number) => (index in seasons ? index : -1)
  return { seasons, originalIndexOf: within, filteredIndexOf: within }
}
