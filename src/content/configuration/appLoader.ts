// The operator's configuration: descriptor, cart and interface texts. Phones and tablets keep copies of the first and
// the last for a start without a connection.

import { OFFLINE_FALLBACK_MS } from '../../app/constants'
import { addresses, getGlobals } from '../../app/deployment/globals'
import { isMobile, isWebBased } from '../../app/device/platform'
import { getCorrectStoragePrefixForFiles } from '../../app/items/storagePrefix'
import { isCartlessWebshopId } from '../../app/operator/webshop'
import {
  CONTENT_FETCH_TIMEOUT_MS,
  DEFAULT_FETCH_TIMEOUT_MS,
  fetchWithTimeout,
  HttpError,
} from '../../app/requests/fetchWithTimeout'
import { appStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { keyValueStore, storeJson } from '../../app/stores/jsonStorage'
import { getTranslations, hasTexts, setTranslations, type TranslationTable } from '../../app/texts/texts'
import { offlineFiles } from '../../host/offline/offlineFiles'
import { reachability } from '../../host/reachability'
import { documents } from '../../host/stored/documents'
import { asText, isPlainObject, type PlainObject, recordsOf } from '../../schemas/values'
import { refreshDescriptor } from './refreshDescriptor'

export type LoadResult = { success: boolean }

/** The service said nothing, or broke off: that may as well be a network without internet. */
export class NoResponseError extends Error {
  override name = 'NoAnswerError'
}

const isOnline = () => deviceStore.getState().isConnectedToNetwork

/** `success: false`: offline, and no copy to start from. Any other failure is thrown; what is installed stays. */
export async function getApp(packageId: string): Promise<LoadResult> {
  if (!isOnline()) return { success: await startFromCachedDescriptor(packageId) }
  const descriptor = await take(descriptorAddress(packageId))
  // A phone that started offline runs on its copy by now, or on that of the service that the viewer has chosen.
  if (!isDescriptorInstalled()) {
    appStore.getState().setApplication(descriptor)
    // They are the next to be asked for, once the application is drawn.
    for (const name of namesOf(appStore.getState().application.settings?.languages)) startEarly(tableAddress(name))
  } else if (!authStore.getState().orginalPackageId) refreshDescriptor(descriptor)
  keepCopy(packageId, descriptor)
  return { success: true }
}

export const isDescriptorInstalled = (): boolean => Object.keys(appStore.getState().application).length > 0

/** False if there is none. */
export async function startFromCachedDescriptor(packageId: string): Promise<boolean> {
  const copy = await readCopy(packageId)
  if (!copy) return false
  // The first screen has pictures already.
  await offlineFiles.load().catch(() => {})
  // A chosen service may run by now, while its connection has come to nothing.
  if (!authStore.getState().orginalPackageId) appStore.getState().setApplication(copy)
  return true
}

function descriptorAddress(packageId: string, isStaging = getGlobals().isStaging): string {
  const file = isStaging ? 'app.staging.json' : 'app.json'
  return `${addresses().contentCdn}donotremove/kortam/domains/${packageId}/${file}`
}

/**
 * The descriptor of a package as received, without installing it. A viewer waits for it. Without an answer, a phone takes
 * its copy.
 */
export async function getDescriptor(packageId: string, isStaging?: boolean): Promise<PlainObject> {
  try {
    // A network that leads nowhere would be long in failing.
    if (isMobile() && !isOnline()) throw new NoResponseError('Offline')
    const descriptor = await fetchRecord(descriptorAddress(packageId, isStaging), DEFAULT_FETCH_TIMEOUT_MS)
    keepCopy(packageId, descriptor)
    return descriptor
  } catch (error) {
    const copy = error instanceof NoResponseError && (await readCopy(packageId).catch(() => undefined))
    if (copy) return copy
    throw error
  }
}

const earlyRequests = new Map<string, Promise<PlainObject>>()

// Not by a link that preloads, which would take an older copy from the browser's cache.
function startEarly(address: string): void {
  if (!reachability().isInternetReachable) return
  const request = fetchRecord(address)
  request.catch(() => {})
  earlyRequests.set(address, request)
}

function take(address: string): Promise<PlainObject> {
  const request = earlyRequests.get(address) ?? fetchRecord(address)
  earlyRequests.delete(address)
  return request
}

/** Nothing can be drawn without the descriptor, so it is on its way while React starts. */
export const preloadDescriptor = (): void => startEarly(descriptorAddress(getGlobals().AppPackageID))

const copyOf = (packageId: string) => `${packageId}-data.json`
export const hasCachedDescriptor = (packageId: string) => documents.exists(copyOf(packageId)).catch(() => false)

async function readCopy(packageId: string): Promise<PlainObject | undefined> {
  const text = isMobile() ? await documents.read(copyOf(packageId)) : undefined
  return text === undefined ? undefined : asRecord(JSON.parse(text))
}

function keepCopy(packageId: string, descriptor: PlainObject): void {
  if (isMobile()) void writeCopy(packageId, descriptor).catch(() => {})
}

// The key comes last: it says that the copy of this version is there.
async function writeCopy(packageId: string, descriptor: PlainObject) {
  const name = copyOf(packageId)
  const ownKey = 'app-json-last-update'
  const key = packageId === getGlobals().AppPackageID ? ownKey : `${ownKey}-${packageId}`
  const version = asText(descriptor.updatedAt) ?? ''
  const kept = await keyValueStore.get(key).catch(() => undefined)
  if (kept === version && (await documents.exists(name))) return
  await documents.write(name, JSON.stringify(descriptor))
  await keyValueStore.set(key, version)
}

/** A deployment works without a cart, so a cart that can't be loaded is no failure. */
export async function getCart(cartId: string | null | undefined): Promise<LoadResult> {
  if (cartId && !isCartlessWebshopId(cartId)) {
    await installCart(fetchRecord(storageAddress(`carts/${encodeURIComponent(cartId)}_cart.json`, false)))
  }
  return { success: true }
}

let cartsAsked = 0
let installedCart = 0

/** Nobody waits for a cart, and several may be on their way: the one that was asked for last stays, whichever comes last. */
export async function installCart(request: Promise<PlainObject | undefined>): Promise<void> {
  const number = ++cartsAsked
  const cart = await request.catch(() => undefined)
  if (!cart || number < installedCart) return
  installedCart = number
  appStore.setState({ cart })
}

export type DescriptorLanguage = { name?: string }

const namesOf = (languages: readonly DescriptorLanguage[] = []) => languages.flatMap(({ name }) => name || [])

/**
 * Installs the tables that arrive of those that aren't there yet. For a missing one a phone has its copy, else another
 * language stands in. Only when there is none at all has the load failed. `isLate`: the language that is spoken has failed
 * in a way that may soon be over.
 */
export async function getLanguages(
  languages: readonly DescriptorLanguage[] | null | undefined,
  client: string | undefined,
): Promise<LoadResult & { isLate?: boolean }> {
  const copy = `${client}-languages.json`
  if (!isOnline() && !isWebBased()) {
    const kept = await readTables(copy)
    if (kept) setTranslations(kept)
    return { success: kept !== undefined }
  }
  if (!languages) return { success: false }
  const names = namesOf(languages)
  const missing = names.filter(name => !hasTexts(name))
  const unanswered: string[] = []
  const load = (name: string) =>
    loadTable(name).catch(error => {
      if (!isRefusal(error)) unanswered.push(name)
      return []
    })
  const arrived = (await Promise.all(missing.map(load))).flat()
  const older = arrived.length < missing.length ? await readTables(copy) : undefined
  const known = [...getTranslations(), ...arrived, ...(older ?? [])]
  const tables = names.flatMap(name => known.find(({ language }) => language === name) ?? [])
  if (tables.length === 0 && languages.length > 0) return { success: false }
  void storeJson('languages', tables)
  setTranslations(tables)
  if (isMobile()) void documents.write(copy, JSON.stringify(tables)).catch(() => {})
  const { selectedLanguage } = appStore.getState()
  return { success: true, isLate: unanswered.includes(selectedLanguage) && !hasTexts(selectedLanguage) }
}

// A copy that can't be read counts as missing.
async function readTables(copy: string): Promise<TranslationTable[] | undefined> {
  try {
    const text = isMobile() ? await documents.read(copy) : undefined
    const tables = recordsOf(JSON.parse(text ?? '[]')).filter(({ language }) => typeof language === 'string')
    return tables.length > 0 ? (tables as TranslationTable[]) : undefined
  } catch {
    return undefined
  }
}

const SECOND_TRY_PAUSE_MS = 250

const isRefusal = (error: unknown) => error instanceof HttpError && error.status < 500

// The viewer reads it the whole evening, so a lost answer is asked for once more. The start doesn't wait long for that.
async function loadTable(language: string): Promise<TranslationTable> {
  const address = tableAddress(language)
  const file = await take(address).catch(async error => {
    if (isRefusal(error)) throw error
    await new Promise(resolve => setTimeout(resolve, SECOND_TRY_PAUSE_MS))
    return fetchRecord(address, OFFLINE_FALLBACK_MS)
  })
  return { language, translations: asRecord(file.language) }
}

const tableAddress = (language: string) =>
  storageAddress(`appbuilder/translations/${encodeURIComponent(language)}.json`, true)

function storageAddress(fileUrl: string, fromDeployment: boolean): string {
  return getCorrectStoragePrefixForFiles({ fileUrl, fromDeployment }) ?? fileUrl
}

// An error page may well be JSON, so the status counts too.
async function fetchRecord(address: string, limitMs = CONTENT_FETCH_TIMEOUT_MS): Promise<PlainObject> {
  const response = await fetchWithTimeout(address, { cache: 'no-cache' }, limitMs).catch(error => {
    throw new NoResponseError(String(error))
  })
  if (!response.ok) throw new HttpError(response.status)
  const answer: unknown = await response.json().catch(() => undefined)
  if (isPlainObject(answer) && Object.keys(answer).length > 0) return answer
  throw new HttpError(response.status, ', invalid file')
}

function asRecord<T extends object>(value: unknown): T {
  if (!isPlainObject(value)) throw new Error('Not a record')
  return value as T
}
