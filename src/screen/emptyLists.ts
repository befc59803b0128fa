// Whether the viewer's own lists hold nothing at all, which their page then says.
import { isTV } from '../app/device/platform'
import { ScreenNames } from '../app/routes/screenNames'
import { getFavoritesForRails, getWatchlistForRails, isMobileOnlyContentType } from '../content/catalogue/profileLists'
import { type ElementEntries, elementsOf } from '../schemas/descriptor/elements'

/** These may come without items. */
const RAILS_OF_LISTS = [
  'rectangle_rails',
  'square_rails',
  'top10_rails',
  'round_rails',
  'widescreen_rails',
  'player_rails',
  'morphing_rails',
  'long_rails',
  'actors_rails',
  'banner_rails',
  'promo_rails',
]

export function isFavoritesWatchlistCompletelyEmpty(screenName: string, entries: ElementEntries | undefined): boolean {
  if (!isTV() || (screenName !== ScreenNames.Favorites && screenName !== ScreenNames.Watchlist)) return false
  const itemsOf = screenName === ScreenNames.Favorites ? getFavoritesForRails : getWatchlistForRails
  return elementsOf(entries).every(({ kind, styling: { content } }) => {
    if (!RAILS_OF_LISTS.includes(kind)) return false
    if (content?.type === 'Provider List') return !content.list?.providers?.length
    const type = content?.list?.type
    return !type || isMobileOnlyContentType(type) || itemsOf(type).length === 0
  })
}

export const isDownloadsCompletelyEmpty = (screenName: string, entries: ElementEntries | undefined): boolean =>
  screenName === ScreenNames.Downloads && !entries?.length
