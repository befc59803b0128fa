// Where the press of a menu entry leads. Its page takes the place of the one in front, and is never open twice: whoever
// goes to and fro between two sections would pile them up, and have to press back through them all.

import { runAccountAction } from '../../account/service/accountActions'
import { Navigation } from '../../app/routes/navigation'
import { currentStack, type Route, type RouteParams } from '../../app/routes/routeTree'
import { ScreenNames as S } from '../../app/routes/screenNames'
import { scrollTracker } from '../../app/routes/scrollTracker'
import { deviceStore } from '../../app/stores/deviceStore'
import { launcher } from '../../host/launcher'
import { extraTypeOf, routeOfMenu } from './menuRoutes'

export function onPress(menu: string): void {
  const route = routeOfMenu(menu)
  if (menu === S.Home) {
    if (Navigation.getCurrentRoute()?.name === S.Home) scrollTracker.requestScrollToTop()
    else Navigation.goHome()
  } else if (menu === 'Settings') launcher.openSystemSettings().catch(() => {})
  else if (route === undefined) onPressExtra(menu)
  else if (!returnTo(({ name }) => name === route)) open(route)
}

/** Where the operator's logo leads. */
export const logoTargetMenu = (): string => (deviceStore.getState().isConnectedToNetwork ? S.Home : S.Downloads)

export function onPressExtra(extraType: string): void {
  if (extraType === S.Switch_Profile) runAccountAction(extraType)
  else if (!returnTo(route => extraTypeOf(route) === extraType)) open(S.ExtraScreen, { extraType })
}

/** Closes what lies over the first such page. Whether there is one. */
function returnTo(isWanted: (route: Route) => boolean): boolean {
  const tree = Navigation.getState()
  const routes = tree ? currentStack(tree).routes : []
  const at = routes.findIndex(isWanted)
  if (at < 0) return false
  for (let above = routes.length - at - 1; above > 0; above--) Navigation.goBack()
  return true
}

function open(route: string, params?: RouteParams): void {
  if (Navigation.getCurrentRoute()?.name === S.Home) Navigation.navigate(route, params)
  else Navigation.replace(route, params)
}
