// Loads the operator's configuration: descriptor, cart and texts. Phones and tablets store the descriptor and the
// texts, to start without a connection. Other devices store only the texts, in case their files fail.

import { OFFLINE_FALLBACK_MS, REQUEST_TIMEOUT_MS } from '../../../base/app/constants'
import { addresses, getGlobals } from '../../../base/app/deployment/globals'
import { isMobile, isTV, isWebBased } from '../../../base/app/device/platform'
import { getCorrectStoragePrefixForFiles } from '../../../base/app/items/storagePrefix'
import { isCartlessWebshopId } from '../../../base/app/operator/webshop'
import {
  CONTENT_FETCH_TIMEOUT_MS,
  DEFAULT_FETCH_TIMEOUT_MS,
  fetchWithTimeout,
  HttpError,
} from '../../../base/app/requests/fetchWithTimeout'
import { meaningOfLoadError, reportsFailure, toUnexpectedBodyError } from '../../../base/app/requests/serviceResponse'
import { withTimeout } from '../../../base/app/requests/withTimeout'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { keyValueStore, retrieveJson, storeJson } from '../../../base/app/stores/jsonStorage'
import { getTranslations, hasTexts, setTranslations, type TranslationTable } from '../../../base/app/texts/texts'
import { offlineFiles } from '../../../base/host/offline/offlineFiles'
import { reachability } from '../../../base/host/reachability'
import { documents } from '../../../base/host/stored/documents'
import { asText, isPlainObject, type PlainObject, recordsOf } from '../../../base/schemas/values'
import { defaultReachabilityProbe } from '../connection/network'
import { deploymentFileUrl } from '../deploymentFileUrl'
import { replaceDescriptor } from './replaceDescriptor'

export type LoadResult = { success: boolean }

export class NoResponseError extends Error {
  override name = 'NoResponseError'
}

const isOnline = () => deviceStore.getState().isConnectedToNetwork

/** `success: false` means offline without a stored copy. Other failures are thrown. */
export async function getApp(packageId: string): Promise<LoadResult> {
  if (!isOnline()) return { success: await startFromCachedDescriptor(packageId) }
  const descriptor = await takeOrFetch(descriptorAddress(packageId))
  // A phone that started offline already has a descriptor. That descriptor is refreshed, unless the viewer has selected
  // another service.
  if (!isDescriptorInstalled()) {
    appStore.getState().setApplication(descriptor)
    // Requests the texts before they are needed.
    for (const name of namesOf(appStore.getState().application.settings?.languages)) startEarly(tableAddress(name))
  } else if (!authStore.getState().orginalPackageId) replaceDescriptor(descriptor)
  storeCopy(packageId, descriptor)
  return { success: true }
}

export const isDescriptorInstalled = (): boolean => Object.keys(appStore.getState().application).length > 0

/** Returns false if there is no stored copy. */
export async function startFromCachedDescriptor(packageId: string): Promise<boolean> {
  const copy = await readCopy(packageId)
  if (!copy) return false
  // Awaited, because the first page needs the stored images.
  await offlineFiles.load().catch(() => {})
  // If the viewer has selected another service meanwhile, its descriptor stays.
  if (!authStore.getState().orginalPackageId) appStore.getState().setApplication(copy)
  return true
}

function descriptorAddress(packageId: string, isStaging = getGlobals().isStaging): string {
  const file = isStaging ? 'app.staging.json' : 'app.json'
  return `${addresses().contentCdn}donotremove/kortam/domains/${packageId}/${file}`
}

/** During an outage, phones and tablets use their stored copy. */
export async function getDescriptor(packageId: string, isStaging?: boolean): Promise<PlainObject> {
  try {
    // Offline, phones and tablets request nothing, because the request might not fail before its timeout.
    if (isMobile() && !isOnline()) throw new NoResponseError('Offline')
    const descriptor = await fetchRecord(descriptorAddress(packageId, isStaging), DEFAULT_FETCH_TIMEOUT_MS)
    storeCopy(packageId, descriptor)
    return descriptor
  } catch (error) {
    const copy = meaningOfLoadError(error) === 'outage' && (await readCopy(packageId).catch(() => undefined))
    if (copy) return copy
    throw error
  }
}

const earlyRequests = new Map<string, Promise<PlainObject>>()

// Requests a file before it is needed.
function startEarly(address: string): void {
  if (!reachability().isInternetReachable) return
  const request = fetchRecord(address)
  request.catch(() => {})
  earlyRequests.set(address, request)
}

function takeOrFetch(address: string): Promise<PlainObject> {
  const request = earlyRequests.get(address) ?? fetchRecord(address)
  earlyRequests.delete(address)
  return request
}

/** Requests the descriptor while React starts. */
export const preloadDescriptor = (): void => startEarly(descriptorAddress(getGlobals().AppPackageID))

const copyFileName = (packageId: string) => `${packageId}-data.json`
export const hasCachedDescriptor = (packageId: string) => documents.exists(copyFileName(packageId)).catch(() => false)

async function readCopy(packageId: string): Promise<PlainObject | undefined> {
  const text = isMobile() ? await documents.read(copyFileName(packageId)) : undefined
  return text === undefined ? undefined : asRecord(JSON.parse(text))
}

function storeCopy(packageId: string, descriptor: PlainObject): void {
  if (isMobile()) void writeCopy(packageId, descriptor).catch(() => {})
}

// Writes the version last, because it states that the copy of this version exists.
async function writeCopy(packageId: string, descriptor: PlainObject) {
  const name = copyFileName(packageId)
  const versionKey = 'app-json-last-update'
  const key = packageId === getGlobals().AppPackageID ? versionKey : `${versionKey}-${packageId}`
  const version = asText(descriptor.updatedAt) ?? ''
  const storedVersion = await keyValueStore.get(key).catch(() => undefined)
  if (storedVersion === version && (await documents.exists(name))) return
  await documents.write(name, JSON.stringify(descriptor))
  await keyValueStore.set(key, version)
}

/** A cart that can't be loaded is no failure. */
export async function getCart(cartId: string | null | undefined): Promise<LoadResult> {
  if (cartId && !isCartlessWebshopId(cartId)) {
    const fileUrl = `carts/${encodeURIComponent(cartId)}_cart.json`
    await setCartWhenLoaded(fetchRecord(getCorrectStoragePrefixForFiles({ fileUrl, fromDeployment: false })))
  }
  return { success: true }
}

let requestedCarts = 0
let installedCart = 0

/** If several carts are loading, an older one that arrives later doesn't replace a newer one. */
export async function setCartWhenLoaded(request: Promise<PlainObject | undefined>): Promise<void> {
  const number = ++requestedCarts
  const cart = await request.catch(() => undefined)
  if (!cart || number < installedCart) return
  installedCart = number
  appStore.setState({ cart })
}

export type DescriptorLanguage = { name?: string }

const namesOf = (languages: readonly DescriptorLanguage[] = []) => languages.flatMap(({ name }) => name || [])

/** Tables from the device's copy. */
const copiedTables = new WeakSet<object>()

/** Whether the texts of the language have loaded since the start. */
export const hasCurrentTexts = (language: string): boolean =>
  getTranslations().some(table => table.language === language && !copiedTables.has(table))

/**
 * `isInBackground`: languages with older texts are requested as well, not only those without texts.
 * `isLate`: the table of the selected language is missing because of a failure that may soon be over.
 */
export async function getLanguages(
  languages: readonly DescriptorLanguage[] | null | undefined,
  client: string | undefined,
  { isInBackground = false, folder = deploymentFileUrl() } = {},
): Promise<LoadResult & { isLate?: boolean }> {
  const copy = `${client}-languages.json`
  if (!isOnline() && !isWebBased()) {
    const storedTables = isTV() ? undefined : await readTables(copy)
    if (storedTables) setTranslations(storedTables)
    return { success: storedTables !== undefined }
  }
  if (!languages) return { success: false }
  const names = namesOf(languages)
  const missing = names.filter(name => !(isInBackground ? hasCurrentTexts(name) : hasTexts(name)))
  const temporaryFailures: string[] = []
  let olderTables: Promise<TranslationTable[] | undefined> | undefined
  const load = async (name: string) => {
    const request = loadTable(name, folder)
    // With older texts, the start doesn't wait any longer for a slow service, but a retry in the background does.
    const table = await withTimeout(request, REQUEST_TIMEOUT_MS).catch(() => undefined)
    if (table) return table
    olderTables ??= readTables(copy)
    const olderTable = (await olderTables)?.find(({ language }) => language === name)
    if (olderTable && !hasTexts(name)) return olderTable
    return request.catch(error => {
      if (meaningOfLoadError(error) === 'outage') temporaryFailures.push(name)
      return []
    })
  }
  const loadedTables = (await Promise.all(missing.map(load))).flat()
  const availableTables = [...loadedTables, ...getTranslations()]
  const tables = names.flatMap(name => availableTables.find(({ language }) => language === name) ?? [])
  if (tables.length === 0 && languages.length > 0) return { success: false }
  void storeJson('languages', tables)
  void storeJson('languages-copy', copy)
  setTranslations(tables)
  if (isMobile()) void documents.write(copy, JSON.stringify(tables)).catch(() => {})
  const { selectedLanguage } = appStore.getState()
  return { success: true, isLate: temporaryFailures.includes(selectedLanguage) && !hasTexts(selectedLanguage) }
}

async function readTables(copy: string): Promise<TranslationTable[] | undefined> {
  try {
    // Televisions and browsers store a single copy, which may be another client's.
    if (!isMobile() && (await retrieveJson('languages-copy')) !== copy) return undefined
    // Without internet access, a television waits for it instead.
    if (isTV() && !(await defaultReachabilityProbe())) return undefined
    const text = await (isMobile() ? documents.read(copy) : keyValueStore.get('languages'))
    const tables = recordsOf(JSON.parse(text ?? '[]')).filter(({ language }) => typeof language === 'string')
    for (const table of tables) copiedTables.add(table)
    return tables.length > 0 ? (tables as TranslationTable[]) : undefined
  } catch {
    return undefined
  }
}

const RETRY_DELAY_MS = 250

// The retry has a short timeout, because the start of the application waits for it.
async function loadTable(language: string, folder: string): Promise<TranslationTable> {
  const address = tableAddress(language, folder)
  const file = await takeOrFetch(address).catch(async error => {
    if (meaningOfLoadError(error) !== 'outage') throw error
    await new Promise(resolve => setTimeout(resolve, RETRY_DELAY_MS))
    return fetchRecord(address, OFFLINE_FALLBACK_MS)
  })
  return { language, translations: asRecord(file.language) }
}

const tableAddress = (language: string, folder = deploymentFileUrl()) =>
  `${folder}appbuilder/translations/${encodeURIComponent(language)}.json`

// Checks the response's status as well as its content, because an error page may be valid JSON.
async function fetchRecord(address: string, limitMs = CONTENT_FETCH_TIMEOUT_MS): Promise<PlainObject> {
  const response = await fetchWithTimeout(address, { cache: 'no-cache' }, limitMs).catch(error => {
    throw new NoResponseError(String(error))
  })
  if (!response.ok) throw new HttpError(response.status)
  const body: unknown = await response.json().catch(() => undefined)
  if (isPlainObject(body) && Object.keys(body).length > 0 && !reportsFailure(body)) return body
  throw toUnexpectedBodyError(body, ', invalid file')
}

function asRecord<T extends object>(value: unknown): T {
  if (!isPlainObject(value)) throw new Error('Expected a JSON object')
  return value as T
}
