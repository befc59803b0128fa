// Handles presses on menu entries.

import { Navigation } from '../../base/app/routes/navigation'
import { currentStack, type Route, type RouteParams } from '../../base/app/routes/routeTree'
import { ScreenNames as S } from '../../base/app/routes/screenNames'
import { scrollTracker } from '../../base/app/routes/scrollTracker'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { launcher } from '../../base/host/launcher'
import { runAccountAction } from '../account/accountActions'
import { menuOfExtraScreen, routeOfMenu } from './routes'

export function onPress(menu: string): void {
  const route = routeOfMenu(menu)
  if (menu === S.Home) {
    if (Navigation.getCurrentRoute()?.name === S.Home) scrollTracker.requestScrollToTop()
    else Navigation.goHome()
  } else if (menu === 'Settings') launcher.openSystemSettings().catch(() => {})
  else if (route === undefined) onPressExtra(menu)
  else if (!returnTo(({ name }) => name === route)) open(route)
}

/** The menu that a press on the operator's logo opens. */
export const logoTargetMenu = (): string => (deviceStore.getState().isConnectedToNetwork ? S.Home : S.Downloads)

/** Handles a press on "Switch Profile", or on a menu that opens an extra screen. */
export function onPressExtra(extraType: string): void {
  if (extraType === S.Switch_Profile) runAccountAction(extraType)
  else if (!returnTo(route => menuOfExtraScreen(route) === extraType)) open(S.ExtraScreen, { extraType })
}

/** Returns false if no page of the current stack matches. */
function returnTo(isWanted: (route: Route) => boolean): boolean {
  const tree = Navigation.getState()
  const routes = tree ? currentStack(tree).routes : []
  const index = routes.findIndex(isWanted)
  if (index < 0) return false
  for (let count = routes.length - index - 1; count > 0; count--) Navigation.goBack()
  return true
}

function open(route: string, params?: RouteParams): void {
  if (Navigation.getCurrentRoute()?.name === S.Home) Navigation.navigate(route, params)
  else Navigation.replace(route, params)
}
