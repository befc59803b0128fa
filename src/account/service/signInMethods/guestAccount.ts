// The device's own account, made from its identity, so that it finds it again.
import { generateDeviceId } from '../../../app/device/webtvDeviceId'
import { appStore } from '../../../app/stores/appStore'
import { authStore } from '../../../app/stores/authStore'
import { deviceStore } from '../../../app/stores/deviceStore'
import { persistentId } from '../../../host/stored/persistentId'

export type RememberedAccount = { userId: string; pass: string }

export function guestCredentials(identity: string): RememberedAccount {
  const id = identity.replaceAll(':', '')
  const half = Math.floor(id.length / 2)
  return { userId: id.slice(0, half), pass: id.slice(half) }
}

export const isDeviceGuest = (userId: string): boolean =>
  userId === guestCredentials(deviceStore.getState().uniqueId).userId

/**
 * By what advertisers and partners know this device. Where guests may watch, its own id holds a guest's password. So does a
 * hash of it: half of the id is the guest's name, and the rest is quickly found by trying.
 */
export function publicDeviceId(): string {
  const { uniqueId } = deviceStore.getState()
  const { enable_anonymous } = appStore.getState().application.settings ?? {}
  const holdsPassword = enable_anonymous === true || isDeviceGuest(authStore.getState().userId)
  return holdsPassword ? persistentId(`public-id/${uniqueId}`, generateDeviceId) : uniqueId
}

/** Whose account another device may be given: a guest's belongs to this device alone. */
export function accountToShare(): RememberedAccount {
  const { userId, pass } = authStore.getState()
  return isDeviceGuest(userId) ? { userId: '', pass: '' } : { userId, pass }
}

/** Whom a sign-in form knows. Where accounts are sold beside it, the guest has a page of its own, and its name is never shown. */
export function prefilledAccount(): RememberedAccount {
  const { enable_anonymous, enable_upsell } = appStore.getState().application.settings ?? {}
  if (enable_anonymous === true && enable_upsell === true) return accountToShare()
  const { userId, pass } = authStore.getState()
  return { userId, pass }
}
