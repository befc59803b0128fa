import { findContentAdapter } from '../../../base/app/items/contentAdapters'
import { withoutGeoBlocked } from './loadResults'

export const getFavoritesForRails = (type: string) =>
  withoutGeoBlocked(findContentAdapter(type)?.getFavoritesForRails())
export const getWatchlistForRails = (type: string) =>
  withoutGeoBlocked(findContentAdapter(type)?.getWatchlistForRails())

export const isMobileOnlyContentType = (type: string) => findContentAdapter(type)?.uiConfig.mobileOnly === true
