// Determines what can play now: everything while there is a connection, otherwise downloads.
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { isCached } from '../../downloads/cachedItems'

const isOnline = () => deviceStore.getState().isConnectedToNetwork

export const isIdPlayableNow = (id: string) => isOnline() || isCached(id)

type Season = { episodes?: readonly { _id: string }[] }

const seasonHasPlayableContent = ({ episodes = [] }: Season) => isOnline() || episodes.some(({ _id }) => isCached(_id))

/**
 * The shown seasons, and functions that convert an index among them to the index among all seasons and back. They
 * return -1 if there is no such season.
 */
export type SeasonFilterResult<Item> = {
  seasons: Item[]
  originalIndexOf(index: number): number
  filteredIndexOf(originalIndex: number): number
}

export function filterPlayableSeasons<Item extends Season>(seasons: Item[]): SeasonFilterResult<Item> {
  const shownIndexes = [...seasons.keys()].filter(index => seasonHasPlayableContent(seasons[index]!))
  return {
    // The same array if nothing is hidden.
    seasons: shownIndexes.length === seasons.length ? seasons : shownIndexes.map(index => seasons[index]!),
    originalIndexOf: index => shownIndexes[index] ?? -1,
    filteredIndexOf: originalIndex => shownIndexes.indexOf(originalIndex),
  }
}

/** The result for a series whose seasons are all shown. */
export function identitySeasonFilter<Item>(seasons: Item[]): SeasonFilterResult<Item> {
  const validIndex = (index: number) => (index in seasons ? index : -1)
  return { seasons, originalIndexOf: validIndex, filteredIndexOf: validIndex }
}
