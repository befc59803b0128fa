import { useProfileStore } from '../../../base/app/stores/profileStore'
import type { ItemRef } from '../sync/listedItem'
import { favoriteStatusIn, manageFavorite } from './favorites'
import { manageWatching, watchingStatus } from './watchings'

export const useIsFavorite = (item: ItemRef | null | undefined) =>
  useProfileStore(({ profileStripped }) => favoriteStatusIn(profileStripped, item))

export function useFavoriteWatchlist(item: ItemRef | null | undefined) {
  const watchlistEntry = useProfileStore(() => watchingStatus(item))
  return {
    isFavorite: useIsFavorite(item),
    isInWatchlist: watchlistEntry !== undefined,
    watchlistEntry,
    toggleFavorite: () => manageFavorite({ item: item ?? {} }),
    toggleWatchlist: () => void manageWatching({ data: item ?? {}, isWatching: watchingStatus(item) !== undefined }),
  }
}
