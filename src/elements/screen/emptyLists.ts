// Detects that the viewer's downloads or, on a television, the favourites or the watchlist are empty.
import { isTV } from '../../base/app/device/platform'
import { ScreenNames } from '../../base/app/routes/screenNames'
import type { ScreenElement } from '../../base/schemas/descriptor/elements'
import {
  getFavoritesForRails,
  getWatchlistForRails,
  isMobileOnlyContentType,
} from '../../services/content/catalogue/profileLists'
import { isLoadedByPage } from '../rails/elements'

/** Favourites and watchlist don't count as empty if their page has one of these rails. */
const COUNTED_AS_FILLED = ['contributors_rails', 'contributor_cards_rails', 'mixed_rails', 'grid_list_rails']

export function isFavoritesWatchlistCompletelyEmpty(screenName: string, elements: readonly ScreenElement[]): boolean {
  if (!isTV() || (screenName !== ScreenNames.Favorites && screenName !== ScreenNames.Watchlist)) return false
  const itemsOf = screenName === ScreenNames.Favorites ? getFavoritesForRails : getWatchlistForRails
  return elements.every(({ kind, styling: { content } }) => {
    if (!isLoadedByPage(kind) || COUNTED_AS_FILLED.includes(kind)) return false
    if (content?.type === 'Provider List') return !content.list?.providers?.length
    const type = content?.list?.type
    return !type || isMobileOnlyContentType(type) || itemsOf(type).length === 0
  })
}

export const isDownloadsCompletelyEmpty = (screenName: string, elements: readonly ScreenElement[]): boolean =>
  screenName === ScreenNames.Downloads && elements.length === 0
