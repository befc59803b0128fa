// The buttons of the sign-in form that lead to other pages.
import { isPersonalDevice, isPWA } from '../../../base/app/device/platform'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import type { AppDescriptor } from '../../../base/schemas/descriptor'
import { pageBeforeSignIn } from '../../../services/account/goBackFromSignIn'

/**
 * `replacesForm`: the page replaces the form, instead of opening above it. `isAlternative`: the button follows an "or".
 */
export type LoginButton = { id: string; label: string; route: string; replacesForm?: boolean; isAlternative?: boolean }

export const canShowPairingCode = () => !isPersonalDevice()

export function loginButtons(settings: AppDescriptor['settings'] = {}): LoginButton[] {
  const buttons: [isOffered: unknown, LoginButton][] = [
    [
      canShowPairingCode() && settings.enable_connectcode,
      { id: 'qr', label: 'signin_via_qr_website_or_mobile', route: ScreenNames.Connect },
    ],
    [settings.enable_change, { id: 'change_password', label: 'change_password', route: ScreenNames.Change }],
    [settings.enable_forgot, { id: 'forgot_password', label: 'forgot_password', route: ScreenNames.Forgot }],
    [
      settings.enable_signup && settings.offer_type === 'cart',
      { id: 'get_started', label: 'get_started', route: ScreenNames.GetStarted, replacesForm: true },
    ],
    [
      settings.enable_register && settings.register_cart?.id,
      { id: 'register', label: 'register_free_account', route: ScreenNames.Register },
    ],
    [isPWA(), { id: 'pwa', label: 'pwa_howto', route: ScreenNames.Pwa }],
  ]
  return buttons.flatMap(([isOffered, button]) => (isOffered ? [button] : []))
}

export function hasBackKeyAction(): boolean {
  const { enable_nested, languages = [] } = appStore.getState().application.settings ?? {}
  const previousPage = pageBeforeSignIn()
  return (
    previousPage === ScreenNames.Anonymous ||
    ((enable_nested === true || languages.length > 1) && previousPage !== undefined)
  )
}

/**
 * Also true for a chosen service whose descriptor doesn't list the other services, if the viewer can go back to them.
 */
export function hasBackButton(): boolean {
  const { orginalPackageId, appId } = authStore.getState()
  return hasBackKeyAction() || (Boolean(orginalPackageId || appId) && pageBeforeSignIn() !== undefined)
}
