// Leads a visitor from the browser to the native application, or to its page in the store of the device.
import { addresses, getGlobals } from '../app/deployment/globals'
import { deviceInfo } from '../host/device'
import { redirectTo } from '../host/window/openAddress'

/** Nothing tells whether the application has opened, so the store always follows. */
const STORE_DELAY_MS = 1000

export function openNativeApp(): void {
  redirectTo(`${getGlobals().DeepLinkName}://home`)
  setTimeout(openStore, STORE_DELAY_MS)
}

async function openStore(): Promise<void> {
  const { store } = addresses()
  // The address would lead to a page of this very server.
  if (!store) return
  const appId = encodeURIComponent(getGlobals().AppPackageID)
  const system = await deviceInfo.getBaseOs()
  if (system === 'Android') redirectTo(`${store}/store/apps/details?id=${appId}`)
  else if (system === 'iOS') {
    const storeId = await lookUp(`${store}/lookup?bundleId=${appId}`)
    if (storeId) redirectTo(`itms-apps://${new URL(store).host}/app/viewContentsUserReviews/id${storeId}`)
  }
}

/** The number of the application in the store; none when the store doesn't know it or can't be asked. */
async function lookUp(address: string): Promise<string | undefined> {
  try {
    const reply = await fetch(address)
    const { results } = reply.status === 200 ? await reply.json() : {}
    return /^\d+$/.exec(results?.[0]?.trackId)?.[0]
  } catch {
    return undefined
  }
}
