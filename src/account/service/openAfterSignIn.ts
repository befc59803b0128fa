// Where a sign-in leads, whichever page it was made on.
import { isWebBased } from '../../app/device/platform'
import { Navigation } from '../../app/routes/navigation'
import type { RouteParams } from '../../app/routes/routeTree'
import { ScreenNames } from '../../app/routes/screenNames'
import { isOpenedForPairing, isPairingOnlyBrowser } from './launchPurpose'
import { resetNavigationTo } from './startRoute'

/** "code" is the form that gives a television this account. */
export type SignInPage = 'login' | 'code' | 'connect' | 'provider' | 'guest'

/** The next step of who has come to confirm a television's code. */
function stepToCode(page: SignInPage): string | undefined {
  switch (page) {
    case 'code':
      return ScreenNames.Code
    case 'login':
      return isWebBased() && isOpenedForPairing() ? ScreenNames.LoginCode : undefined
    // A television that runs in a browser gets its own account here, whatever its address says.
    case 'connect':
      return isPairingOnlyBrowser() ? ScreenNames.LoginCode : undefined
    // Nobody comes back to these: the loader finds out, and leads on.
    case 'provider':
    case 'guest':
      return undefined
  }
}

/** To watching, or to a television's code. True: `page` stays beneath, for a viewer who comes back. */
export function openAfterSignIn(page: SignInPage, params?: RouteParams): boolean {
  const step = stepToCode(page)
  if (step) Navigation.navigate(step)
  else resetNavigationTo(ScreenNames.Loader, params)
  return step !== undefined
}
