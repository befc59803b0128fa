import { expect, test, vi } from 'vitest'
import { stubPlatform } from '../../base/app/deployment/platform.fixture'
import type { MenuContext } from './availability'

stubPlatform('androidtv')
const { isMenuItemAvailable } = await import('./availability')
const { appStore } = await import('../../base/app/stores/appStore')
vi.unstubAllGlobals()

appStore.setState({ application: { screens: [{ type: 'Shop', content: [{ kind: 'webview' }] }] } as never })

const usual: MenuContext = {
  userId: 'anna',
  product: null,
  allowFavorites: true,
  allowWatchlist: false,
  allowPlaylists: false,
  allowDownloads: true,
  configuredMenuNames: new Set(['Movies', 'Series', 'Favorites']),
  availableMenuNames: new Set(['Movies']),
  hiddenMenuNames: new Set(),
}
const records = { product: { services: { recordings: { recordings: true } } } as never }

test.each<[string, Partial<MenuContext>, boolean]>([
  ['Movies', {}, true],
  ['Series', {}, false],
  ['Live Radio', {}, true],
  ['Favorites', {}, true],
  ['Favorites', { hiddenMenuNames: new Set(['Favorites']) }, false],
  ['Watchlist', {}, false],
  ['Search', { userId: 'store_review' }, false],
  // The operator has no search screen.
  ['Search', {}, false],
  ['Recordings', {}, false],
  ['Recordings', records, true],
  ['Recordings', { ...records, userId: 'store_review' }, false],
  ['Downloads', {}, false],
  ['Games', {}, false],
  ['Verticals', {}, false],
  ['Shop', {}, false],
])('on a television, the menu "%s" with %o is available: %s', (menu, context, isAvailable) => {
  expect(isMenuItemAvailable(menu, { ...usual, ...context })).toBe(isAvailable)
})
