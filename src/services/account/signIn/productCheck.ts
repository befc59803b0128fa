// The last step of a sign-in: checks whether the account's product allows this device, country and network.
import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { isWeb } from '../../../base/app/device/platform'
import { getCorrectStoragePrefixForFiles } from '../../../base/app/items/storagePrefix'
import { CONTENT_FETCH_TIMEOUT_MS, fetchWithTimeout, HttpError } from '../../../base/app/requests/fetchWithTimeout'
import { toUnexpectedBodyError } from '../../../base/app/requests/serviceResponse'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { storeJson, webCacheSet } from '../../../base/app/stores/jsonStorage'
import { profileStore } from '../../../base/app/stores/profileStore'
import { meaningOfStatus } from '../../../base/host/responseMeaning'
import type { AccountUser } from '../../../base/schemas/account'
import type { ProductFile } from '../../../base/schemas/product'
import type { AllProfiles } from '../../../base/schemas/profiles'
import { readJsonFile } from '../../content/fetchJson'
import { addKidsProfile, addOrUpdateDevice, markDeviceSeen } from '../../profiles/allProfiles'
import { isOwnDeviceRevoked } from '../../profiles/devices'
import { getLocalProfiles, getProfiles } from '../../profiles/profileDocuments'
import { isPairingOnlyBrowser } from '../launchPurpose'
import { isDeviceGuest } from '../signInMethods/guestAccount'
import { signOutAndRedirect, signOutRevokedDevice } from '../signOutFlow'
import { allowsThisDeviceType, checkGeoLock, checkIpLock, isWithinDeviceLimit } from './accessRules'
import type { LocationLookup } from './deviceLocation'
import { createSignInGuard, type IsCurrent } from './signInGuard'
import { OVERTAKEN, outage, refusal, requestRefusal, type SignInFailure, type SignInResult } from './signInResult'
import { applyStreamSecurity } from './streamSecurity'
import { withOneRetry } from './withOneRetry'

export const isAccountMarkedDeleted = (document: AllProfiles | undefined) => document?.profiles?.[0]?.deleted === true

const hasAccessRules = ({ settings }: ProductFile) => Boolean(settings?.devices && settings.ip_access)

/** Returns undefined if the product is missing or refused, or if the sign-in is no longer current. */
export async function refreshProduct(user: AccountUser, isCurrent: IsCurrent): Promise<ProductFile | undefined> {
  const product = await fetchProduct(user)
  if (!product || !isCurrent()) return undefined
  // A product without settings is rejected: a gateway may have responded instead of the storage.
  if (!product.settings) throw toUnexpectedBodyError(product, ', no settings')
  if (!hasAccessRules(product)) return product
  appStore.setState({ product })
  if (isWeb()) void webCacheSet('product', product)
  applyStreamSecurity(product.sec ?? {})
  return product
}

/** `isRemembered`: this device already had the account. */
export async function getProduct(
  user: AccountUser,
  ipAddress: string,
  username: string,
  isRemembered: boolean,
  location?: LocationLookup,
): Promise<SignInResult> {
  const isCurrent = createSignInGuard()
  const product = await refreshProduct(user, isCurrent)
  if (!isCurrent()) return OVERTAKEN
  if (!product) return withoutProduct(user)
  if (!hasAccessRules(product)) return requestRefusal('error_network')

  const { devices = {}, max_allowed_devices } = product.settings ?? {}
  // A browser that only confirms a television's code doesn't count as a device of the account.
  if (!isPairingOnlyBrowser()) {
    if (!allowsThisDeviceType(devices, username)) return refusal('error_devicetype')
    // If the account's document can't be read, the copy on this device is enough.
    const document = await withOneRetry(() => getProfiles(username)).catch(async error => {
      const known = await getLocalProfiles(username)
      if (!known) throw error
      return known
    })
    if (!isCurrent()) return OVERTAKEN
    // A revoked device is readmitted by the sign-in of a guest, or of an account that this device hasn't remembered.
    const isManual = !isRemembered || isDeviceGuest(username)
    if (!isManual && isOwnDeviceRevoked(document?.devices ?? [])) {
      signOutRevokedDevice()
      return OVERTAKEN
    }
    const refused = admitDevice(document, Number(max_allowed_devices) || 0, isManual)
    if (refused) return refused
  }

  const result = await checkLocation(product, ipAddress, isCurrent, location)
  if (!isCurrent()) return OVERTAKEN
  if (result.success) {
    void storeJson('AutoLogin', true)
    authStore.setState({ autoLogin: true })
  }
  return result
}

/** The stored country may be that of an earlier start, so it alone can't refuse the viewer. */
async function checkLocation(
  product: ProductFile,
  ipAddress: string,
  isCurrent: IsCurrent,
  location?: LocationLookup,
): Promise<SignInResult> {
  const check = () => checkGeoLock(product, appStore.getState().country, ipAddress)
  const result = check()
  if (result.success) {
    void location?.current.then(() => {
      const current = check()
      if (isCurrent() && !current.success) signOutAndRedirect(current.error)
    })
    return result
  }
  if (result.code !== 'error_country') return result
  if (await location?.soon) return check()
  const lock = checkIpLock(product, ipAddress)
  return lock.success ? outage('error_network') : lock
}

/** The account is refused if its product's file is missing for longer than this. */
const MISSING_MS = 60_000
/** Since when the files of products are missing, by the id of the product. */
const missingSince = new Map<string, number>()

const productId = ({ base_product }: AccountUser) => base_product?.product?._id ?? ''

function withoutProduct(user: AccountUser): SignInFailure {
  const since = missingSince.get(productId(user))
  if (since === undefined) return requestRefusal('error_product')
  return elapsedTimeMs() - since > MISSING_MS ? refusal('error_product') : outage('error_product')
}

async function fetchProduct(user: AccountUser): Promise<ProductFile | undefined> {
  const id = productId(user)
  if (!id) throw new Error('The account has no product')
  const address = getCorrectStoragePrefixForFiles({ fileUrl: `products/${id}_product.json`, fromDeployment: false })
  return withOneRetry(async () => {
    const response = await fetchWithTimeout(address, { cache: 'no-cache' }, CONTENT_FETCH_TIMEOUT_MS)
    const meaning = meaningOfStatus(response.status)
    if (meaning !== 'gone') missingSince.delete(id)
    else if (!missingSince.has(id)) missingSince.set(id, elapsedTimeMs())
    if (meaning === 'outage') throw new HttpError(response.status)
    return meaning === 'ok' ? ((await readJsonFile(response)) as ProductFile) : undefined
  })
}

// The writes aren't awaited, because they stay on the device as pending changes.
function admitDevice(
  document: AllProfiles | undefined,
  maxDevices: number,
  isManual: boolean,
): SignInFailure | undefined {
  if (isAccountMarkedDeleted(document)) return refusal('error_delete')
  const devices = document?.devices ?? []
  if (!isWithinDeviceLimit(deviceStore.getState().uniqueId, devices, maxDevices))
    return refusal('error_devices', String(maxDevices))
  const { allProfiles, selectedProfileId, setAllProfiles } = profileStore.getState()
  // If a profile is in use, the profiles are kept even if the storage lacks their document.
  setAllProfiles(document ?? (selectedProfileId ? allProfiles : undefined) ?? { devices })
  authStore.setState({ devices })
  if (devices.length > 0) void addKidsProfile()
  void (isManual ? addOrUpdateDevice() : markDeviceSeen())
  return undefined
}
