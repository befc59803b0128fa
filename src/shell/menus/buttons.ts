// The entries of a menu bar, in their sequence.
import { WALLET_MENU_HIDDEN } from '../../base/app/constants'
import { getTranslation } from '../../base/app/texts/texts'
import type { MenuEntry } from '../../base/schemas/descriptor'

/** The kinds of menu bar, of which a navigator type may have two. */
export const Navigators = {
  Drawer: 'Drawer',
  Left: 'Left',
  Bottom: 'Bottom',
  Top: 'Top',
  Split_Bottom: 'Split_Bottom',
  Split_Drawer: 'Split_Drawer',
  Split_Top: 'Split_Top',
  Split_Left: 'Split_Left',
  Top_Large: 'Top Large Menu',
  Top_Left: 'Top Left Menu',
} as const

export type MenuBarKind = (typeof Navigators)[keyof typeof Navigators]

/** `name` is the label, `menu` the menu's untranslated name. */
export type MenuButtonItem = { name: string; menu: string; isOverridden: boolean }

/** Entries of the descriptor's `menus` that menu bars leave out. */
const SKIPPED_MENU_NAMES: ReadonlySet<string> = new Set([
  'Casting',
  'Hamburger',
  'Logout',
  'Youtube',
  'Services',
  'Disclaimer',
  'Signin',
  'Forgot',
  'Forgot_Code',
  'Forgot_NewPassword',
  'Forgot_Success',
  'Check',
  'Player',
  'Profiles',
  'Languages',
  'Settings',
  'Messages',
  'Support',
  'Album_Details',
  'Album_Player',
  'Playlists_Details',
  'Playlists_Player',
  'Podcast_Details',
  'Podcast_Player',
  'Programs',
  'Loader',
  'Audio Player',
  'Video Player',
])

/** Menus for which a bar has separate controls instead of entries. */
const SEPARATE_CONTROLS: Partial<Record<MenuBarKind, readonly string[]>> = {
  Top: ['Search', 'Account', ...(WALLET_MENU_HIDDEN ? [] : ['Wallet'])],
  'Top Left Menu': ['Search', 'Account'],
  'Top Large Menu': ['Wallet'],
}

type Labelled = Pick<MenuEntry, 'name' | 'overrides'>

export function toMenuButton({ name = '', overrides }: Labelled, language: string): MenuButtonItem {
  const override = overrides?.[language]
  return { name: override || (name && getTranslation(name)), menu: name, isOverridden: Boolean(override) }
}

const builtIn = (name: string) => toMenuButton({ name }, '')

export function offlineMenuButtons(bar: MenuBarKind, hasPlaylists: boolean): MenuButtonItem[] {
  // The top left menu needs no entry for the account, because it has a separate control, even offline.
  const account = bar === Navigators.Top_Left ? [] : ['Account']
  return [...account, 'Downloads', ...(hasPlaylists ? ['My Playlists'] : [])].map(builtIn)
}

export type OnlineMenuOptions = {
  menus: readonly Labelled[]
  language: string
  isAvailable: (menu: string) => boolean
  /** Menus that the top bar of a split layout shows instead. */
  topBarMenus: readonly string[]
  hasWallet: boolean
  hasSystemSettings: boolean
}

export function onlineMenuButtons(bar: MenuBarKind, options: OnlineMenuOptions): MenuButtonItem[] {
  const { menus, language, isAvailable, topBarMenus, hasWallet, hasSystemSettings } = options
  const settings = hasSystemSettings ? [builtIn('Settings')] : []
  const wallet = hasWallet && !WALLET_MENU_HIDDEN ? [builtIn('Wallet')] : []
  const offered = menus
    .map(entry => toMenuButton(entry, language))
    .filter(({ name, menu }) => name && isAvailable(menu))
  const listed = offered.filter(({ menu }) => !SKIPPED_MENU_NAMES.has(menu) && !topBarMenus.includes(menu))

  if (bar === Navigators.Drawer) {
    const search = offered.some(is('Search')) ? [builtIn('Search')] : []
    return dedupeMenuButtons([builtIn('Account'), ...settings, ...wallet, ...search, ...listed])
  }
  const last = [...listed.filter(is('Wallet')), ...wallet, ...(hasWallet ? settings : [])]
  const all = dedupeMenuButtons([builtIn('Account'), ...listed.filter(button => !is('Wallet')(button)), ...last])
  return all.filter(({ menu }) => !SEPARATE_CONTROLS[bar]?.includes(menu))
}

const is = (menu: string) => (button: MenuButtonItem) => button.menu === menu

/** Removes entries with the same `menu`, because they would share a focus key. */
export const dedupeMenuButtons = (buttons: MenuButtonItem[]) =>
  buttons.filter(({ menu }, index) => buttons.findIndex(is(menu)) === index)
