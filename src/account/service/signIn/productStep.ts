// The last step of a sign-in: may this account use this device, here and now?
import { isWeb } from '../../../app/device/platform'
import { getCorrectStoragePrefixForFiles } from '../../../app/items/storagePrefix'
import { CONTENT_FETCH_TIMEOUT_MS, fetchWithTimeout, HttpError } from '../../../app/requests/fetchWithTimeout'
import { appStore } from '../../../app/stores/appStore'
import { authStore } from '../../../app/stores/authStore'
import { deviceStore } from '../../../app/stores/deviceStore'
import { storeJson, webCacheSet } from '../../../app/stores/jsonStorage'
import { profileStore } from '../../../app/stores/profileStore'
import { STATUS_OF_MISSING_FILES } from '../../../content/fetchJson'
import { addKidsProfile, addOrUpdateDevice, markDeviceSeen } from '../../../profiles/service/allProfiles'
import { isRevoked } from '../../../profiles/service/devices'
import { getLocalProfiles, getProfiles } from '../../../profiles/service/profileDocuments'
import type { AccountUser } from '../../../schemas/account'
import type { ProductFile } from '../../../schemas/product'
import type { AllProfiles } from '../../../schemas/profiles'
import { isPairingOnlyBrowser } from '../launchPurpose'
import { isDeviceGuest } from '../signInMethods/guestAccount'
import { signOutRevokedDevice } from '../signOutFlow'
import { allowsThisDeviceType, checkGeoLock, isWithinDeviceLimit } from './accessRules'
import { createSignInGuard, type IsCurrent } from './signInNumber'
import { noAnswer, OVERTAKEN, type Refusal, refusal, type SignInResult } from './signInResult'
import { applyStreamSecurity } from './streamSecurity'
import { withSecondTry } from './withSecondTry'

export const isAccountMarkedDeleted = (document: AllProfiles | undefined) => document?.profiles?.[0]?.deleted === true

/** What the subscription holds now. Nothing when that can't be had, or nobody waits for it any more. */
export async function refreshProduct(user: AccountUser, isCurrent: IsCurrent): Promise<ProductFile | undefined> {
  const product = await fetchProduct(user)
  if (!product || !isCurrent()) return undefined
  // Whoever answers in the storage's place would leave a viewer without titles.
  if (!product.settings?.devices || !product.settings.ip_access) throw new Error('The product has no access rules')
  appStore.setState({ product })
  if (isWeb()) void webCacheSet('product', product)
  applyStreamSecurity(product.sec ?? {})
  return product
}

/**
 * `isRemembered`: the device had this account already. Rejects when something can't be read, which says nothing about the
 * account.
 */
export async function getProduct(
  user: AccountUser,
  country: string,
  ipAddress: string,
  username: string,
  isRemembered: boolean,
): Promise<SignInResult> {
  const isCurrent = createSignInGuard()
  const product = await refreshProduct(user, isCurrent)
  if (!isCurrent()) return OVERTAKEN
  if (!product) return misses > 1 ? refusal('error_product') : noAnswer('error_product')

  const { devices = {}, max_allowed_devices } = product.settings ?? {}
  // A page that only confirms the code of a television is no device to watch on: it leads nowhere else.
  if (!isPairingOnlyBrowser()) {
    if (!allowsThisDeviceType(devices, username)) return refusal('error_devicetype')
    // Who was here before isn't kept out by a document that can't be read.
    const document = await withSecondTry(() => getProfiles(username)).catch(async error => {
      const known = await getLocalProfiles(username)
      if (!known) throw error
      return known
    })
    if (!isCurrent()) return OVERTAKEN
    // Whoever types the password on a device that has forgotten it is welcome, whatever the list still says.
    const isByHand = !isRemembered || isDeviceGuest(username)
    if (!isByHand && isRevoked(document?.devices ?? [])) {
      signOutRevokedDevice()
      return OVERTAKEN
    }
    const refused = admitDevice(document, Number(max_allowed_devices) || 0, isByHand)
    if (refused) return refused
  }

  const result = checkGeoLock(product, country, ipAddress)
  if (result.success) {
    void storeJson('AutoLogin', true)
    authStore.setState({ autoLogin: true })
  }
  return result
}

/** How often in a row the file wasn't there. A single time may be a wrong answer. */
let misses = 0

async function fetchProduct({ base_product }: AccountUser): Promise<ProductFile | undefined> {
  const id = base_product?.product?._id
  if (!id) throw new Error('The account has no product')
  const address = getCorrectStoragePrefixForFiles({ fileUrl: `products/${id}_product.json`, fromDeployment: false })
  return withSecondTry(async () => {
    const response = await fetchWithTimeout(address, { cache: 'no-cache' }, CONTENT_FETCH_TIMEOUT_MS)
    misses = STATUS_OF_MISSING_FILES.includes(response.status) ? misses + 1 : 0
    if (response.status >= 500) throw new HttpError(response.status)
    return response.status === 200 ? response.json() : undefined
  })
}

// Nobody waits for the writes: they stay queued on the device until the storage has them.
function admitDevice(document: AllProfiles | undefined, most: number, isByHand: boolean): Refusal | undefined {
  if (isAccountMarkedDeleted(document)) return refusal('error_delete')
  const devices = document?.devices ?? []
  if (!isWithinDeviceLimit(deviceStore.getState().uniqueId, devices, most))
    return refusal('error_devices', String(most))
  const { allProfiles, selectedProfileId, setAllProfiles } = profileStore.getState()
  // Who is watching keeps the profiles, even if the storage has lost them.
  setAllProfiles(document ?? (selectedProfileId ? allProfiles : undefined) ?? { devices })
  authStore.setState({ devices })
  if (devices.length > 0) void addKidsProfile()
  void (isByHand ? addOrUpdateDevice() : markDeviceSeen())
  return undefined
}
