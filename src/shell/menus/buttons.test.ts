import { expect, test } from 'vitest'
import { setTranslations } from '../../base/app/texts/texts'
import { type MenuBarKind, type OnlineMenuOptions, offlineMenuButtons, onlineMenuButtons } from './buttons'

setTranslations([{ language: 'English', translations: { movies: 'Movies' } }])

const named = (...names: string[]) => names.map(name => ({ name }))
const usual: OnlineMenuOptions = {
  menus: named('Home', 'Wallet', 'Search', 'Movies', 'Settings', 'Messages', 'Movies', ''),
  language: 'English',
  isAvailable: () => true,
  topBarMenus: [],
  hasWallet: false,
  hasSystemSettings: true,
}

test.each<[MenuBarKind, Partial<OnlineMenuOptions>, string]>([
  ['Drawer', {}, 'Account Settings Search Home Wallet Movies'],
  ['Drawer', { hasSystemSettings: false, isAvailable: menu => menu !== 'Search' }, 'Account Home Wallet Movies'],
  ['Split_Drawer', { topBarMenus: ['Movies'] }, 'Account Home Search Wallet'],
  ['Left', { hasWallet: true }, 'Account Home Search Movies Wallet Settings'],
  ['Top', {}, 'Home Movies Wallet'],
  ['Top', { hasWallet: true }, 'Home Movies Wallet Settings'],
  ['Top Left Menu', {}, 'Home Movies Wallet'],
  ['Top Large Menu', {}, 'Account Home Search Movies'],
])('online, the menu bar "%s" with %o has the entries %s', (bar, options, menus) => {
  expect(onlineMenuButtons(bar, { ...usual, ...options }).map(({ menu }) => menu)).toEqual(menus.split(' '))
})

test.each<[MenuBarKind, boolean, string]>([
  ['Drawer', false, 'Account Downloads'],
  ['Top', true, 'Account Downloads My Playlists'],
  ['Top Left Menu', false, 'Downloads'],
])('offline, the menu bar "%s" (downloaded playlists: %s) has the entries %s', (bar, hasPlaylists, menus) => {
  expect(
    offlineMenuButtons(bar, hasPlaylists)
      .map(({ menu }) => menu)
      .join(' '),
  ).toBe(menus)
})

test.each([
  [{ English: 'Films' }, 'Films', true],
  [{ English: '' }, 'Movies', false],
  [{ Deutsch: 'Filme' }, 'Movies', false],
])('a menu entry with the labels %o is shown as "%s"', (overrides, name, isOverridden) => {
  const buttons = onlineMenuButtons('Top', { ...usual, menus: [{ name: 'Movies', overrides }] })
  expect(buttons).toEqual([{ menu: 'Movies', name, isOverridden }])
})
