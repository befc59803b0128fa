// Where a page leads back to when it has no rule of its own.
import { landingScreen } from '../app/routes/landingScreen'
import { Navigation } from '../app/routes/navigation'
import { ACCOUNT_ROUTES, isMenuRoute } from '../app/routes/routeNames'
import { ScreenNames } from '../app/routes/screenNames'
import { authStore } from '../app/stores/authStore'

// The ways to an account lie before the first page.
const LAST_PAGES: readonly string[] = [ScreenNames.Home, ...ACCOUNT_ROUTES]

export function canLeavePage(): boolean {
  const name = Navigation.getCurrentRoute()?.name ?? ''
  return Navigation.canGoBack() || (isMenuRoute(name) && name !== landingScreen() && !LAST_PAGES.includes(name))
}

/** To the page beneath, or from a page of the menu to the first one. False when there is nowhere to go. */
export function leavePage(): boolean {
  if (!canLeavePage()) return false
  if (Navigation.canGoBack()) Navigation.goBack()
  else if (!authStore.getState().profiled || landingScreen() === ScreenNames.Home) Navigation.goHome()
  else Navigation.reset({ routes: [{ name: landingScreen() }] })
  return true
}
