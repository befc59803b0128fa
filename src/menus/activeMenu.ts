// Which entry belongs to the page on display, and where the menu scrolls to show it.
import { isTV, isWebBased } from '../app/device/platform'
import { s } from '../app/layout/sizes'
import type { Route } from '../app/routes/routeTree'
import { type MenuBarKind, Navigators } from './menuButtons'
import { extraTypeOf, menuOfRoute } from './service/menuRoutes'

/** Some bars draw them as controls of their own. */
const ALWAYS_ACTIVE_MENUS = ['Search', 'Account', 'Wallet']

/** None: no entry owns the page. */
export function activeMenuOf(route: Route, menus: readonly string[]): string | undefined {
  const extraType = extraTypeOf(route)
  const candidates = extraType === undefined ? [menuOfRoute(route.name)] : [extraType, extraType.split('/')[0]!]
  return candidates.find(menu => menus.includes(menu) || ALWAYS_ACTIVE_MENUS.includes(menu))
}

const SIDE_ENTRY_HEIGHT = 35
const SIDE_ENTRIES_IN_VIEW = 8

export const isBottomBar = (view: MenuBarKind): boolean =>
  view === Navigators.Bottom || view === Navigators.Split_Bottom

export const activeEntryIn = (menu: HTMLElement) => menu.querySelector<HTMLElement>('[aria-current]')

/** None: the menu stays where it is. On a television a side menu follows the focus instead. */
export function activeMenuOffset(view: MenuBarKind, index: number, list: HTMLElement): number | undefined {
  if (view === Navigators.Drawer || view === Navigators.Left) {
    if (isWebBased()) return Math.max(0, index) * s(SIDE_ENTRY_HEIGHT)
    return !isTV() && index >= SIDE_ENTRIES_IN_VIEW ? Number.MAX_SAFE_INTEGER : undefined
  }
  const entry = isBottomBar(view) && activeEntryIn(list)
  if (!entry) return undefined
  return computeActiveScrollOffset(entry.offsetLeft, entry.offsetWidth, list.clientWidth, list.scrollWidth)
}

/** The offset that puts a button into the middle of a row's viewport, as far as the row reaches. */
export const computeActiveScrollOffset = (
  x: number,
  width: number,
  viewportWidth: number,
  contentWidth: number,
): number => Math.max(0, Math.min(x + width / 2 - viewportWidth / 2, contentWidth - viewportWidth))
