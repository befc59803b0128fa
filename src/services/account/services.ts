// Switches between the services of a deployment, each of which has its own descriptor.

import { addresses, getGlobals, joinUrl } from '../../base/app/deployment/globals'
import { serviceSlug } from '../../base/app/operator/serviceSlug'
import { isCartlessWebshopId } from '../../base/app/operator/webshop'
import { fetchWithTimeout } from '../../base/app/requests/fetchWithTimeout'
import { meaningOfLoadError } from '../../base/app/requests/serviceResponse'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { storeJson } from '../../base/app/stores/jsonStorage'
import { isPlainObject } from '../../base/schemas/values'
import { getDescriptor, setCartWhenLoaded } from '../content/configuration/appLoader'
import { replaceDescriptor } from '../content/configuration/replaceDescriptor'
import { Reporting } from '../diagnostics/reports/Reporting'
import { ActionType } from '../diagnostics/reports/reportTypes'
import { createSignInGuard } from './signIn/signInGuard'

const isOnDeploymentDescriptor = () => !authStore.getState().orginalPackageId

export async function refreshDeploymentDescriptor(): Promise<void> {
  if (!isOnDeploymentDescriptor()) return
  const descriptor = await getDescriptor(getGlobals().AppPackageID).catch(() => undefined)
  if (!descriptor || !isOnDeploymentDescriptor()) return
  replaceDescriptor(descriptor)
  await loadWebshopCart()
}

/**
 * Returns false if an outage prevents the service's descriptor from loading: the service stays chosen, but the viewer
 * can't sign in to it yet.
 */
export async function fetchNestedAppData(appId: string): Promise<boolean> {
  const { settings, branding } = appStore.getState().application
  const packageId = settings?.nested_apps?.find(({ appid }) => appid === appId)?.packageid
  if (!packageId || appId === branding?.appid) return true
  const isCurrent = createSignInGuard()
  try {
    await switchTo(packageId)
  } catch (error) {
    if (meaningOfLoadError(error) === 'outage') return false
    if (isCurrent()) forgetService()
  }
  return true
}

/** Returns whether the service was chosen. */
export async function chooseService(appId: string, isStaging?: boolean): Promise<boolean> {
  Reporting.sendReport('action', { actionType: ActionType.SELECT_SERVICE })
  const isCurrent = createSignInGuard()
  const { settings, branding } = appStore.getState().application
  if (appId !== branding?.appid) {
    const packageId = settings?.nested_apps?.find(({ appid }) => appid === appId)?.packageid
    if (!packageId || !(await switchTo(packageId, isStaging).catch(() => false))) return false
  }
  if (!isCurrent()) return false
  authStore.setState({ appId })
  void storeJson('ServiceID', appId)
  return true
}

export async function returnToDeploymentDescriptor(): Promise<void> {
  const { orginalPackageId } = authStore.getState()
  const isCurrent = createSignInGuard()
  if (orginalPackageId) await switchTo(orginalPackageId).catch(() => {})
  if (isCurrent()) forgetService()
}

export function forgetService(): void {
  authStore.setState({ appId: '' })
  void storeJson('ServiceID', '')
}

/** Rejects if the descriptor can't be loaded. Returns false if the sign-in is no longer current. */
async function switchTo(packageId: string, isStaging?: boolean): Promise<boolean> {
  const isCurrent = createSignInGuard()
  const descriptor = await getDescriptor(packageId, isStaging)
  if (!isCurrent()) return false
  appStore.getState().setApplication(descriptor)
  // Clears the cached FAQ, which may differ between services.
  appStore.setState({ faqCache: { language: null, categories: null } })
  // `orginalPackageId` is set before anything else is awaited, so that a late refresh of the deployment's own
  // descriptor doesn't replace this one.
  const { AppPackageID } = getGlobals()
  authStore.setState({ orginalPackageId: packageId === AppPackageID ? '' : AppPackageID })
  void loadWebshopCart()
  return true
}

function cartAddress(): string {
  const { storage, settings } = appStore.getState().application
  const id = settings?.webshop_id
  if (!id || isCartlessWebshopId(id)) return ''
  const bucket = addresses()
    .cartBucket.replace('{bucket}', serviceSlug())
    .replace('{region}', storage?.service?.region ?? '')
  return joinUrl(bucket, `carts/${encodeURIComponent(id)}_cart.json`)
}

export async function loadWebshopCart(): Promise<void> {
  const address = cartAddress()
  if (!address || !deviceStore.getState().isConnectedToNetwork) return
  const request = fetchWithTimeout(address, { cache: 'no-cache' }).then(async response => {
    const cart: unknown = response.ok ? await response.json() : undefined
    return isPlainObject(cart) && address === cartAddress() ? cart : undefined
  })
  await setCartWhenLoaded(request)
}
