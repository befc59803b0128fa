// The guest account of this device, whose credentials are derived from the device's id.
import { generateDeviceId } from '../../../base/app/device/webtvDeviceId'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { persistentId } from '../../../base/host/stored/persistentId'

export type RememberedAccount = { userId: string; pass: string }

export function guestCredentials(identity: string): RememberedAccount {
  const id = identity.replaceAll(':', '')
  const half = Math.floor(id.length / 2)
  return { userId: id.slice(0, half), pass: id.slice(half) }
}

export const isDeviceGuest = (userId: string): boolean =>
  userId === guestCredentials(deviceStore.getState().uniqueId).userId

/**
 * The id under which advertisers know this device. Where guests may watch, it is random: a guest's password could be
 * found from the device's own id, and even from its hash.
 */
export function publicDeviceId(): string {
  const { uniqueId } = deviceStore.getState()
  const { enable_anonymous } = appStore.getState().application.settings ?? {}
  const holdsPassword = enable_anonymous === true || isDeviceGuest(authStore.getState().userId)
  return holdsPassword ? persistentId(`public-id/${uniqueId}`, generateDeviceId) : uniqueId
}

/** The account that another device may get. Empty for a guest, whose account belongs to this device. */
export function accountToShare(): RememberedAccount {
  const { userId, pass } = authStore.getState()
  return isDeviceGuest(userId) ? { userId: '', pass: '' } : { userId, pass }
}

/** The credentials that prefill a sign-in form. Where guests are offered accounts, a guest's are left out. */
export function prefilledAccount(): RememberedAccount {
  const { enable_anonymous, enable_upsell } = appStore.getState().application.settings ?? {}
  if (enable_anonymous === true && enable_upsell === true) return accountToShare()
  const { userId, pass } = authStore.getState()
  return { userId, pass }
}
