// The favourites and the watchlist of the current profile, for rails and pages of any content type. Types that no
// adapter knows have none.
import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import type { ContentItem } from '../../schemas/contentItem'
import { isWithheld } from './completeness'

const adapterOf = (type: string) => (hasContentAdapter(type) ? getContentAdapter(type) : undefined)

const offeredHere = (items: ContentItem[] = []) =>
  items.filter(({ _contentType, _id }) => !isWithheld(_contentType ?? '', _id))

export const getFavoritesForRails = (type: string) => offeredHere(adapterOf(type)?.getFavoritesForRails())
export const getWatchlistForRails = (type: string) => offeredHere(adapterOf(type)?.getWatchlistForRails())

export const isMobileOnlyContentType = (type: string) => adapterOf(type)?.uiConfig.mobileOnly === true
