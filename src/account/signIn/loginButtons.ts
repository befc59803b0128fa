// The other account pages that the sign-in form offers.
import { isPersonalDevice, isPWA } from '../../app/device/platform'
import { ScreenNames } from '../../app/routes/screenNames'
import { appStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import type { AppDescriptor } from '../../schemas/descriptor'
import { stepBeforeSignIn } from '../service/goBackFromSignIn'

/** `replaces`: the form doesn't stay under the page. `isInstead`: it leads to another way in, after an "or". */
export type LoginButton = { id: string; label: string; route: string; replaces?: boolean; isInstead?: boolean }

/** Phones, tablets and browsers confirm the code of another device, and show none. */
export const canPair = () => !isPersonalDevice()

export function loginButtons(settings: AppDescriptor['settings'] = {}): LoginButton[] {
  const buttons: [isOffered: unknown, LoginButton][] = [
    [
      canPair() && settings.enable_connectcode,
      { id: 'qr', label: 'signin_via_qr_website_or_mobile', route: ScreenNames.Connect },
    ],
    [settings.enable_change, { id: 'change_password', label: 'change_password', route: ScreenNames.Change }],
    [settings.enable_forgot, { id: 'forgot_password', label: 'forgot_password', route: ScreenNames.Forgot }],
    [
      settings.enable_signup && settings.offer_type === 'cart',
      { id: 'get_started', label: 'get_started', route: ScreenNames.GetStarted, replaces: true },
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
  const step = stepBeforeSignIn()
  return step === ScreenNames.Anonymous || ((enable_nested === true || languages.length > 1) && step !== undefined)
}

/** A chosen service's own descriptor says nothing of the others, but the button still leads back to them. */
export function hasBackButton(): boolean {
  const { orginalPackageId, appId } = authStore.getState()
  return hasBackKeyAction() || (Boolean(orginalPackageId || appId) && stepBeforeSignIn() !== undefined)
}
