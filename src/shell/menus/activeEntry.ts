// Finds the menu entry of the current page, and the scroll offset at which the menu shows it.
import { isTV, isWebBased } from '../../base/app/device/platform'
import { s } from '../../base/app/layout/sizes'
import type { Route } from '../../base/app/routes/routeTree'
import { menuOfExtraScreen, menuOfRoute } from '../../services/menus/routes'
import { type MenuBarKind, Navigators } from './buttons'

/** Menus that can be active without an entry, because some menu bars have separate controls for them. */
const ALWAYS_ACTIVE_MENUS = ['Search', 'Account', 'Wallet']

/** The menu that a page belongs to; undefined if there is none. */
export function activeMenuOf(route: Route, menus: readonly string[]): string | undefined {
  const extraType = menuOfExtraScreen(route)
  const candidates = extraType === undefined ? [menuOfRoute(route.name)] : [extraType, extraType.split('/')[0]!]
  return candidates.find(menu => menus.includes(menu) || ALWAYS_ACTIVE_MENUS.includes(menu))
}

const SIDE_ENTRY_HEIGHT = 35
const SIDE_ENTRIES_IN_VIEW = 8

export const isBottomBar = (bar: MenuBarKind): boolean => bar === Navigators.Bottom || bar === Navigators.Split_Bottom

const findActiveEntry = (menu: HTMLElement) => menu.querySelector<HTMLElement>('[aria-current]')

/** The offset to which the menu scrolls; undefined if it doesn't scroll. */
export function activeMenuOffset(bar: MenuBarKind, index: number, list: HTMLElement): number | undefined {
  if (bar === Navigators.Drawer || bar === Navigators.Left) {
    if (isWebBased()) return Math.max(0, index) * s(SIDE_ENTRY_HEIGHT)
    return !isTV() && index >= SIDE_ENTRIES_IN_VIEW ? Number.MAX_SAFE_INTEGER : undefined
  }
  const entry = isBottomBar(bar) && findActiveEntry(list)
  if (!entry) return undefined
  return computeActiveScrollOffset(entry.offsetLeft, entry.offsetWidth, list.clientWidth, list.scrollWidth)
}

/** The scroll offset that centres a button in a row, as far as the row can scroll. */
export const computeActiveScrollOffset = (
  x: number,
  width: number,
  viewportWidth: number,
  contentWidth: number,
): number => Math.max(0, Math.min(x + width / 2 - viewportWidth / 2, contentWidth - viewportWidth))
