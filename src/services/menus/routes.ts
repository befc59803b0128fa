// Maps menus to the routes that they open, and routes to the menus that they belong to.
import { CONTENT_TYPE_CONFIG } from '../../base/app/items/contentTypes'
import type { Route } from '../../base/app/routes/routeTree'
import { Routes, ScreenNames as S } from '../../base/app/routes/screenNames'

const ROUTE_OF_MENU = new Map<string, string>([
  ...Object.entries(Routes),
  ['TV Guide', S.TV_Guide],
  ['My Playlists', S.My_Playlists],
  ['My Library', S.Library],
  ['Account', S.Settings],
])

/** Undefined for "Switch Profile", and for menus that open an extra screen. */
export const routeOfMenu = (menu: string): string | undefined => ROUTE_OF_MENU.get(menu)

const DETAIL_ROUTE_MENUS = new Map<string, string>(
  Object.values(CONTENT_TYPE_CONFIG)
    .filter(({ detailsRoute, playerRoute }) => detailsRoute !== playerRoute)
    .map(({ detailsRoute, listRoute }) => [detailsRoute, listRoute]),
)

export const menuOfRoute = (route: string): string =>
  route === S.Settings ? 'Account' : (DETAIL_ROUTE_MENUS.get(route) ?? route)

/** The menu for which an extra screen was opened; for a submenu, "menu/id". */
export function menuOfExtraScreen(route: Route | undefined): string | undefined {
  const type = route?.name === S.ExtraScreen ? route.params?.extraType : undefined
  return typeof type === 'string' ? type : undefined
}
