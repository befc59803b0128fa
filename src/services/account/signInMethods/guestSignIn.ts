import { FAULT_TEXTS } from '../../../base/app/requests/serviceResponse'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { locateDevice } from '../signIn/deviceLocation'
import { rememberCredentials } from '../signIn/rememberAccount'
import { getUserIp } from '../signIn/signIn'
import { beginSignIn, type IsCurrent } from '../signIn/signInGuard'
import { OVERTAKEN, outage, refusal, type SignInResult } from '../signIn/signInResult'
import { guestCredentials, isDeviceGuest, type RememberedAccount } from './guestAccount'
import { registerGuest } from './registration'

/** The stored account or, while `autoLogin` is off, the device's guest. Undefined if no account is stored. */
function autoSignInAccount(): RememberedAccount | undefined {
  const { userId, pass, autoLogin } = authStore.getState()
  if (!userId || !pass) return undefined
  return autoLogin ? { userId, pass } : guestCredentials(deviceStore.getState().uniqueId)
}

/** Replaces the error "wrong password", which would confuse a guest, who has entered none. */
const withoutPasswordError = (result: SignInResult): SignInResult =>
  !result.success && result.code === 'error_credentials' ? refusal('error_auth_unknown') : result

/** Signs in the account of `autoSignInAccount`. Without one, or if it is refused, a guest may be registered. */
export async function signInOrRegisterGuest(): Promise<SignInResult> {
  const storedAccount = autoSignInAccount()
  let refused: SignInResult = refusal('error_auth_unknown')
  if (storedAccount) {
    const result = await getUserIp({ username: storedAccount.userId, password: storedAccount.pass })
    const isCustomer = !isDeviceGuest(storedAccount.userId)
    // Some services report an unknown account like a faulty request. A guest that still exists isn't registered twice,
    // because its credentials stay the same.
    const isPerhapsUnknown = !isCustomer && result.cause === 'requestRefused' && result.code === 'error_auth_unknown'
    if (result.cause !== 'accountRefused' && !isPerhapsUnknown) return result
    if (!isCustomer) refused = withoutPasswordError(result)
    // No guest is registered here: the customer's product may not be ready yet, and a guest would overwrite the stored
    // credentials.
    if (isCustomer && result.code === 'error_product') return result
    // Where accounts are sold, no guest is registered either, because the customer can renew the subscription.
    if (isCustomer && appStore.getState().application.settings?.enable_upsell === true) {
      authStore.setState({ autoLogin: false })
      return result
    }
  }
  return registerAndSignIn(beginSignIn(), refused)
}

/** Returns `refused` if the service refuses to register the guest. */
async function registerAndSignIn(isCurrent: IsCurrent, refused: SignInResult): Promise<SignInResult> {
  await locateDevice(isCurrent)
  if (!isCurrent()) return OVERTAKEN
  const guest = guestCredentials(deviceStore.getState().uniqueId)
  const { outcome } = await registerGuest(guest)
  if (!isCurrent()) return OVERTAKEN
  if (outcome === 'refused') return refused
  if (outcome !== 'done') return outage(FAULT_TEXTS[outcome])
  rememberCredentials(guest.userId, guest.pass)
  return withoutPasswordError(await getUserIp({ username: guest.userId, password: guest.pass }))
}
