// The entries that a menu shows, in their order.
import { WALLET_MENU_HIDDEN } from '../app/constants'
import { getTranslation } from '../app/texts/texts'
import type { MenuEntry } from '../schemas/descriptor'

/** The kinds of menu bar. A navigator type may have two of them. */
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

/** `name` is the label, `menu` what the entry is known by. */
export type MenuButtonItem = { name: string; menu: string; isOverridden: boolean }

/** Screens that a descriptor lists among its menus, although no entry leads there. */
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

/** These bars have controls of their own for them. */
const DRAWN_APART: Partial<Record<MenuBarKind, readonly string[]>> = {
  Top: ['Search', 'Account', ...(WALLET_MENU_HIDDEN ? [] : ['Wallet'])],
  'Top Left Menu': ['Search', 'Account'],
  'Top Large Menu': ['Wallet'],
}

type Labelled = Pick<MenuEntry, 'name' | 'overrides'>

export function toMenuButton({ name = '', overrides }: Labelled, language: string): MenuButtonItem {
  const own = overrides?.[language]
  return { name: own || (name && getTranslation(name)), menu: name, isOverridden: Boolean(own) }
}

const builtIn = (name: string) => toMenuButton({ name }, '')

export function offlineButtons(view: MenuBarKind, hasPlaylists: boolean): MenuButtonItem[] {
  // The bar of words draws the account as a control of its own even then; the other bars don't.
  const account = view === Navigators.Top_Left ? [] : ['Account']
  return [...account, 'Downloads', ...(hasPlaylists ? ['My Playlists'] : [])].map(builtIn)
}

export type OnlineMenuOptions = {
  menus: readonly Labelled[]
  language: string
  isAvailable: (menu: string) => boolean
  /** What the top bar of a split layout shows instead. */
  inTopBar: readonly string[]
  hasWallet: boolean
  hasSystemSettings: boolean
}

export function onlineButtons(view: MenuBarKind, situation: OnlineMenuOptions): MenuButtonItem[] {
  const { menus, language, isAvailable, inTopBar, hasWallet, hasSystemSettings } = situation
  const settings = hasSystemSettings ? [builtIn('Settings')] : []
  const wallet = hasWallet && !WALLET_MENU_HIDDEN ? [builtIn('Wallet')] : []
  const offered = menus
    .map(entry => toMenuButton(entry, language))
    .filter(({ name, menu }) => name && isAvailable(menu))
  const listed = offered.filter(({ menu }) => !SKIPPED_MENU_NAMES.has(menu) && !inTopBar.includes(menu))

  if (view === Navigators.Drawer) {
    const search = offered.some(is('Search')) ? [builtIn('Search')] : []
    return dedupeMenuButtons([builtIn('Account'), ...settings, ...wallet, ...search, ...listed])
  }
  const last = [...listed.filter(is('Wallet')), ...wallet, ...(hasWallet ? settings : [])]
  const all = dedupeMenuButtons([builtIn('Account'), ...listed.filter(button => !is('Wallet')(button)), ...last])
  return all.filter(({ menu }) => !DRAWN_APART[view]?.includes(menu))
}

const is = (menu: string) => (button: MenuButtonItem) => button.menu === menu

/** Two entries of one name would share a focus key. */
export const dedupeMenuButtons = (buttons: MenuButtonItem[]) =>
  buttons.filter(({ menu }, at) => buttons.findIndex(is(menu)) === at)
