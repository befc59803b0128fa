import { addresses, getGlobals } from '../../base/app/deployment/globals'
import { deviceInfo } from '../../base/host/device'
import { redirectTo } from '../../base/host/window/openAddress'

/** Delay before the store page opens. It isn't cancelled if the application opens. */
const STORE_DELAY_MS = 1000

export function openNativeApp(): void {
  redirectTo(`${getGlobals().DeepLinkName}://home`)
  setTimeout(openStore, STORE_DELAY_MS)
}

async function openStore(): Promise<void> {
  const { store } = addresses()
  // Without the store's address, the URL would be relative to this server.
  if (!store) return
  const appId = encodeURIComponent(getGlobals().AppPackageID)
  const system = await deviceInfo.getBaseOs()
  if (system === 'Android') redirectTo(`${store}/store/apps/details?id=${appId}`)
  else if (system === 'iOS') {
    const storeId = await fetchStoreId(`${store}/lookup?bundleId=${appId}`)
    if (storeId) redirectTo(`itms-apps://${new URL(store).host}/app/viewContentsUserReviews/id${storeId}`)
  }
}

/** The application's numeric id in the store. */
async function fetchStoreId(address: string): Promise<string | undefined> {
  try {
    const response = await fetch(address)
    const { results } = response.ok ? await response.json() : {}
    return /^\d+$/.exec(results?.[0]?.trackId)?.[0]
  } catch {
    return undefined
  }
}
