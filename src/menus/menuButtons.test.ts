/*
 * Checks which entries each kind of menu bar lists, in which order and under which label. The
 * online cases lay a few changes over one shared situation, `usual`, and compare the resulting
 * `menu` names. The offline cases need only the bar and whether there are playlists.
 */
import { expect, test } from 'vitest'
import { setTranslations } from '../app/texts/texts'
import { type MenuBarKind, type OnlineMenuOptions, offlineButtons, onlineButtons } from './menuButtons'

setTranslations([{ language: 'English', translations: { movies: 'Movies' } }])

const named = (...names: string[]) => names.map(name => ({ name }))
/**
 * The second Movies and the empty name are there on purpose: the first must be listed once, the
 * second not at all. Settings and Messages are skipped names, so Settings shows only as the
 * built-in entry.
 */
const usual: OnlineMenuOptions = {
  menus: named('Home', 'Wallet', 'Search', 'Movies', 'Settings', 'Messages', 'Movies', ''),
  language: 'English',
  isAvailable: () => true,
  inTopBar: [],
  hasWallet: false,
  hasSystemSettings: true,
}

test.each<[MenuBarKind, Partial<OnlineMenuOptions>, string]>([
  ['Drawer', {}, 'Account Settings Search Home Wallet Movies'],
  ['Drawer', { hasSystemSettings: false, isAvailable: menu => menu !== 'Search' }, 'Account Home Wallet Movies'],
  ['Split_Drawer', { inTopBar: ['Movies'] }, 'Account Home Search Wallet'],
  ['Left', { hasWallet: true }, 'Account Home Search Movies Wallet Settings'],
  ['Top', {}, 'Home Movies Wallet'],
  ['Top', { hasWallet: true }, 'Home Movies Wallet Settings'],
  ['Top Left Menu', {}, 'Home Movies Wallet'],
  ['Top Large Menu', {}, 'Account Home Search Movies'],
])('the view "%s" with %o lists %s', (view, situation, menus) => {
  expect(onlineButtons(view, { ...usual, ...situation }).map(({ menu }) => menu)).toEqual(menus.split(' '))
})

test.each<[MenuBarKind, boolean, string]>([
  ['Drawer', false, 'Account Downloads'],
  ['Top', true, 'Account Downloads My Playlists'],
  ['Top Left Menu', false, 'Downloads'],
])('offline the view "%s" with own playlists %s lists %s', (view, hasPlaylists, menus) => {
  // Joined rather than split as above, because "My Playlists" has a space in it.
  expect(
    offlineButtons(view, hasPlaylists)
      .map(({ menu }) => menu)
      .join(' '),
  ).toBe(menus)
})

test.each([
  [{ English: 'Films' }, 'Films', true],
  [{ English: '' }, 'Movies', false],
  [{ Deutsch: 'Filme' }, 'Movies', false],
])('a menu with the labels %o reads "%s"', (overrides, name, isOverridden) => {
  // The Top bar leaves out Account, and without a wallet adds no Settings, so the single entry
  // given is all that comes back. An empty label counts as none.
  const buttons = onlineButtons('Top', { ...usual, menus: [{ name: 'Movies', overrides }] })
  expect(buttons).toEqual([{ menu: 'Movies', name, isOverridden }])
})
