// The favourites and the watchlist of the current profile, for rails and pages of any content type. Types that no
// adapter knows have none.
import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'

const adapterOf = (type: string) => (hasContentAdapter(type) ? getContentAdapter(type) : undefined)

export const getFavoritesForRails = (type: string) => adapterOf(type)?.getFavoritesForRails() ?? []
export const getWatchlistForRails = (type: string) => adapterOf(type)?.getWatchlistForRails() ?? []

// Keys of the texts that stand in for empty lists.
export const getFavoriteEmptyTextForRails = (type: string) => adapterOf(type)?.favoriteEmptyKey
export const getWatchlistEmptyTextForRails = (type: string) => adapterOf(type)?.watchlistEmptyKey

export const isMobileOnlyContentType = (type: string) => adapterOf(type)?.uiConfig.mobileOnly === true
