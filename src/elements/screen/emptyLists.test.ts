import { expect, test } from 'vitest'
import { registerContentType } from '../../base/app/items/contentAdapters'
import { isFavoritesWatchlistCompletelyEmpty } from './emptyLists'

const register = (type: string, favorites: unknown[], mobileOnly = false) =>
  registerContentType({
    type,
    aliases: [],
    playerRoute: type,
    uiConfig: { mobileOnly },
    getFavoritesForRails: () => favorites,
    getWatchlistForRails: () => [],
  } as never)

register('Movies', [{}])
register('Series', [])
register('Verticals', [{}], true)

const railOf = (type: string) => ({ kind: 'long_rails', styling: { content: { list: { type } } } })
const providers = (providers: object[]) => ({
  kind: 'long_rails',
  styling: { content: { type: 'Provider List', list: { providers } } },
})

test.each([
  ['Favorites', [railOf('Series'), railOf('Movies')], false],
  ['Favorites', [railOf('Series'), railOf('Verticals')], true],
  ['Watchlist', [railOf('Series'), railOf('Movies')], true],
  ['Watchlist', [], true],
  ['Favorites', [providers([])], true],
  ['Favorites', [providers([{}])], false],
  ['Favorites', [{ kind: 'mixed_rails', styling: {} }], false],
  ['Movies', [], false],
])('whether the page %s with the elements %j is empty is %s', (screenName, elements, expected) => {
  expect(isFavoritesWatchlistCompletelyEmpty(screenName, elements)).toBe(expected)
})
