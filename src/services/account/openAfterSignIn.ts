import { isWebBased } from '../../base/app/device/platform'
import { Navigation } from '../../base/app/routes/navigation'
import type { RouteParams } from '../../base/app/routes/routeTree'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { isOpenedForPairing, isPairingOnlyBrowser } from './launchPurpose'
import { resetNavigationTo } from './startRoute'

/** "code": the form that shares its account with a television. */
export type SignInPage = 'login' | 'code' | 'connect' | 'provider' | 'guest'

function pageForPairing(page: SignInPage): string | undefined {
  switch (page) {
    case 'code':
      return ScreenNames.Code
    case 'login':
      return isWebBased() && isOpenedForPairing() ? ScreenNames.LoginCode : undefined
    // On a television, this page signs in the television itself, even if the URL asks for the confirmation of a code.
    case 'connect':
      return isPairingOnlyBrowser() ? ScreenNames.LoginCode : undefined
    // The loader replaces these pages.
    case 'provider':
    case 'guest':
      return undefined
  }
}

/**
 * Opens the loader, or the next page for confirming a television's code. Returns true if `page` stays open beneath
 * that.
 */
export function openAfterSignIn(page: SignInPage, params?: RouteParams): boolean {
  const nextPage = pageForPairing(page)
  if (nextPage) Navigation.navigate(nextPage)
  else resetNavigationTo(ScreenNames.Loader, params)
  return nextPage !== undefined
}
