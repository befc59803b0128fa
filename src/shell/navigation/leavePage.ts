import { landingScreen } from '../../base/app/routes/landingScreen'
import { Navigation } from '../../base/app/routes/navigation'
import { ACCOUNT_ROUTES, isMenuRoute } from '../../base/app/routes/routeNames'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { authStore } from '../../base/app/stores/authStore'

// If no page is below a menu page, `leavePage` opens the start page, except from these pages.
const PAGES_WITHOUT_RETURN: readonly string[] = [ScreenNames.Home, ...ACCOUNT_ROUTES]

export function canLeavePage(): boolean {
  const name = Navigation.getCurrentRoute()?.name ?? ''
  return (
    Navigation.canGoBack() || (isMenuRoute(name) && name !== landingScreen() && !PAGES_WITHOUT_RETURN.includes(name))
  )
}

/** Returns false if there is no page to return to. */
export function leavePage(): boolean {
  if (!canLeavePage()) return false
  if (Navigation.canGoBack()) Navigation.goBack()
  else if (!authStore.getState().profiled || landingScreen() === ScreenNames.Home) Navigation.goHome()
  else Navigation.reset({ routes: [{ name: landingScreen() }] })
  return true
}
