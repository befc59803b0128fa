// Watching without an account of one's own, with that of the device.
import { FAULT_TEXTS } from '../../../app/requests/serviceResponse'
import { appStore } from '../../../app/stores/appStore'
import { authStore } from '../../../app/stores/authStore'
import { deviceStore } from '../../../app/stores/deviceStore'
import { getUserLocation, lastLocation } from '../signIn/deviceLocation'
import { rememberCredentials } from '../signIn/rememberAccount'
import { getUserIp } from '../signIn/signIn'
import { beginSignIn, type IsCurrent } from '../signIn/signInNumber'
import { OVERTAKEN, refusal, type SignInResult } from '../signIn/signInResult'
import { guestCredentials, isDeviceGuest, type RememberedAccount } from './guestAccount'
import { registerGuest } from './registration'

/** Whom the device would sign in without asking: an account that was left isn't opened again, but the guest's. */
function autoSignInAccount(): RememberedAccount | undefined {
  const { userId, pass, autoLogin } = authStore.getState()
  if (!userId || !pass) return undefined
  return autoLogin ? { userId, pass } : guestCredentials(deviceStore.getState().uniqueId)
}

/**
 * Signs in what is remembered. Without that, or when the service refuses it, the guest account is registered first. But
 * where accounts are sold, a customer hears what is wrong with his, and chooses: he may only have to renew it.
 */
export async function signInAsGuest(): Promise<SignInResult> {
  const known = autoSignInAccount()
  let refused = refusal('error_auth_unknown')
  if (known) {
    const result = await getUserIp({ username: known.userId, password: known.pass })
    if (result.success || result.isUnanswered) return result
    const isCustomer = !isDeviceGuest(known.userId)
    // A guest has typed no password that could be wrong.
    if (!isCustomer && result.code !== 'error_credentials') refused = result
    // His subscription may only be on its way: a guest would take his name and password from the device.
    if (isCustomer && result.code === 'error_product') return result
    if (isCustomer && appStore.getState().application.settings?.enable_upsell === true) {
      authStore.setState({ autoLogin: false })
      return result
    }
  }
  return registerAndSignIn(beginSignIn(), refused)
}

/** When the service registers no guest, the viewer hears `refused`: it may know him, and have told why. */
async function registerAndSignIn(isCurrent: IsCurrent, refused: SignInResult): Promise<SignInResult> {
  const place = (await getUserLocation()) ?? (await lastLocation())
  if (!isCurrent()) return OVERTAKEN
  appStore.setState(place)
  const guest = guestCredentials(deviceStore.getState().uniqueId)
  const { outcome } = await registerGuest(guest)
  if (!isCurrent()) return OVERTAKEN
  if (outcome === 'refused') return refused
  if (outcome !== 'done') return refusal(FAULT_TEXTS[outcome])
  rememberCredentials(guest.userId, guest.pass)
  return getUserIp({ username: guest.userId, password: guest.pass })
}
