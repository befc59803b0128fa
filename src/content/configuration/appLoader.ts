// The operator's configuration: descriptor, cart and interface texts. Phones and tablets keep copies of the first and
// the last for a start without a connection.

import { isMobile, isWebBased } from '../../app/device/platform'
import { CONTENT_FETCH_TIMEOUT_MS, fetchWithTimeout } from '../../app/fetchWithTimeout'
import { addresses, getGlobals } from '../../app/globals'
import { getCorrectStoragePrefixForFiles } from '../../app/items/storagePrefix'
import { keyValueStore, storeJson } from '../../app/jsonStorage'
import { appStore } from '../../app/stores/appStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { setTranslations, type TranslationTable } from '../../app/texts/texts'
import { isCartlessWebshopId } from '../../app/webshop'
import { documents } from '../../host/documents'
import { preload } from '../../host/preload'
import type { AppDescriptor } from '../../schemas/descriptor'
import { recordsOf } from '../../schemas/values'

export type LoadResult = { success: boolean }

const LAST_UPDATE_KEY = 'app-json-last-update'

const isOnline = () => deviceStore.getState().isConnectedToNetwork

// `success: false`: offline, and no copy to start from. Any other failure is thrown; what is installed stays.
export async function getApp(packageId: string): Promise<LoadResult> {
  const copy = `${packageId}-data.json`
  if (!isOnline()) {
    const text = isMobile() ? await documents.read(copy) : undefined
    if (text === undefined) return { success: false }
    appStore.getState().setApplication(asRecord(JSON.parse(text)))
    return { success: true }
  }

  const descriptor: AppDescriptor = await fetchRecord(descriptorAddress(packageId), { cache: 'no-cache' })
  appStore.getState().setApplication(descriptor)
  // They are the next to be asked for, once the application is drawn.
  for (const { name } of recordsOf(descriptor.settings?.languages)) preload(tableAddress(String(name ?? '')))
  if (isMobile()) void keepCopy(copy, descriptor).catch(() => {})
  return { success: true }
}

function descriptorAddress(packageId: string): string {
  const file = getGlobals().isStaging ? 'app.staging.json' : 'app.json'
  return `${addresses().contentCdn}donotremove/kortam/domains/${packageId}/${file}`
}

// Nothing can be drawn without the descriptor, so it is on its way while React starts.
export const preloadDescriptor = (): void => preload(descriptorAddress(getGlobals().AppPackageID))

// The key comes last: it says that the copy of this version is there.
async function keepCopy(name: string, descriptor: AppDescriptor) {
  const version = String(descriptor.updatedAt ?? '')
  const kept = await keyValueStore.get(LAST_UPDATE_KEY).catch(() => undefined)
  if (kept === version && (await documents.exists(name))) return
  await documents.write(name, JSON.stringify(descriptor))
  await keyValueStore.set(LAST_UPDATE_KEY, version)
}

// A deployment works without a cart, so a cart that can't be loaded is no failure.
export async function getCart(cartId: string | null | undefined): Promise<LoadResult> {
  if (cartId && !isCartlessWebshopId(cartId)) {
    const file = `carts/${encodeURIComponent(cartId)}_cart.json`
    try {
      appStore.setState({ cart: await fetchRecord(storageAddress(file, false)) })
    } catch {}
  }
  return { success: true }
}

type Language = { name?: string }

// All languages or none: a viewer must never meet a language that is only half there.
export async function getLanguages(
  languages: readonly Language[] | null | undefined,
  client: string | undefined,
): Promise<LoadResult> {
  const copy = `${client}-languages.json`
  try {
    if (!isOnline() && !isWebBased()) {
      const text = isMobile() ? await documents.read(copy) : undefined
      if (text === undefined) return { success: false }
      setTranslations(JSON.parse(text))
      return { success: true }
    }
    if (!languages) return { success: false }
    const tables = await Promise.all(languages.map(({ name = '' }) => loadTable(name)))
    void storeJson('languages', tables)
    setTranslations(tables)
    if (isMobile()) void documents.write(copy, JSON.stringify(tables)).catch(() => {})
    return { success: true }
  } catch {
    return { success: false }
  }
}

async function loadTable(language: string): Promise<TranslationTable> {
  const file = await fetchRecord<{ language?: unknown }>(tableAddress(language))
  return { language, translations: asRecord(file.language) }
}

const tableAddress = (language: string) =>
  storageAddress(`appbuilder/translations/${encodeURIComponent(language)}.json`, true)

function storageAddress(fileUrl: string, fromDeployment: boolean): string {
  return getCorrectStoragePrefixForFiles({ fileUrl, fromDeployment }) ?? fileUrl
}

// An error page may well be JSON, so the status counts too.
async function fetchRecord<T extends object>(address: string, options?: RequestInit): Promise<T> {
  const response = await fetchWithTimeout(address, options, CONTENT_FETCH_TIMEOUT_MS)
  if (!response.ok) throw new Error(`The service answered ${response.status}`)
  return asRecord(await response.json())
}

function asRecord<T extends object>(value: unknown): T {
  if (typeof value !== 'object' || value === null || Array.isArray(value)) throw new Error('Not a record')
  return value as T
}
