// Which descriptor the application runs on: a deployment may offer several services, each with one of its own.
import { CONTENT_FETCH_TIMEOUT_MS, fetchWithTimeout } from '../../app/fetchWithTimeout'
import { addresses, getGlobals } from '../../app/globals'
import { storeJson } from '../../app/jsonStorage'
import { serviceLabel } from '../../app/serviceLabel'
import { appStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { isCartlessWebshopId } from '../../app/webshop'
import { getDescriptor } from '../../content/configuration/appLoader'
import { renewDescriptor } from '../../content/configuration/renewDescriptor'
import { isPlainObject } from '../../schemas/values'
import { currentSignIn } from './signInNumber'

const isOnOwnDescriptor = () => !authStore.getState().orginalPackageId

/** Takes in what the operator has changed since the start. Whatever fails, the application goes on with what it has. */
export async function reloadOwnDescriptor(): Promise<void> {
  if (!isOnOwnDescriptor()) return
  const descriptor = await getDescriptor(getGlobals().AppPackageID).catch(() => undefined)
  if (!descriptor || !isOnOwnDescriptor()) return
  renewDescriptor(descriptor)
  await loadWebshopCart()
}

/** Loads a service that was chosen in an earlier run. One that can't be loaded is forgotten. */
export async function fetchNestedAppData(appId: string): Promise<void> {
  const { settings, branding } = appStore.getState().application
  const packageId = settings?.nested_apps?.find(({ appid }) => appid === appId)?.packageid
  if (!packageId || appId === branding?.appid) return
  const isCurrent = currentSignIn()
  authStore.setState({ orginalPackageId: getGlobals().AppPackageID })
  if (!(await switchTo(packageId)) && isCurrent()) forgetService()
}

export async function leaveService(): Promise<void> {
  const { orginalPackageId } = authStore.getState()
  const isCurrent = currentSignIn()
  if (orginalPackageId) await switchTo(orginalPackageId)
  if (!isCurrent()) return
  authStore.setState({ orginalPackageId: '' })
  forgetService()
}

export function forgetService(): void {
  authStore.setState({ appId: '' })
  void storeJson('ServiceID', '')
}

async function switchTo(packageId: string): Promise<boolean> {
  const isCurrent = currentSignIn()
  const descriptor = await getDescriptor(packageId).catch(() => undefined)
  if (!descriptor || !isCurrent()) return false
  appStore.getState().setApplication(descriptor)
  await loadWebshopCart()
  return true
}

function cartAddress(): string | undefined {
  const { storage, settings } = appStore.getState().application
  const id = settings?.webshop_id
  if (!id || isCartlessWebshopId(id)) return undefined
  const bucket = addresses()
    .cartBucket.replace('{bucket}', serviceLabel())
    .replace('{region}', storage?.service?.region ?? '')
  return `${bucket}carts/${encodeURIComponent(id)}_cart.json`
}

async function loadWebshopCart(): Promise<void> {
  const address = cartAddress()
  if (!address) return
  const cart: unknown = await fetchWithTimeout(address, undefined, CONTENT_FETCH_TIMEOUT_MS)
    .then(response => (response.ok ? response.json() : undefined))
    .catch(() => undefined)
  if (isPlainObject(cart) && address === cartAddress()) appStore.setState({ cart })
}
