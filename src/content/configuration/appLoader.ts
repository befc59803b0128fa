// The operator's configuration: descriptor, cart and interface texts. Phones and tablets keep copies of the first and
// the last for a start without a connection.

import { isMobile, isWebBased } from '../../app/device/platform'
import { CONTENT_FETCH_TIMEOUT_MS, DEFAULT_FETCH_TIMEOUT_MS, fetchWithTimeout } from '../../app/fetchWithTimeout'
import { addresses, getGlobals } from '../../app/globals'
import { getCorrectStoragePrefixForFiles } from '../../app/items/storagePrefix'
import { keyValueStore, storeJson } from '../../app/jsonStorage'
import { appStore } from '../../app/stores/appStore'
import { authStore } from '../../app/stores/authStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { setTranslations, type TranslationTable } from '../../app/texts/texts'
import { isCartlessWebshopId } from '../../app/webshop'
import { keptFiles } from '../../host/offline/keptFiles'
import { preload } from '../../host/preload'
import { reachability } from '../../host/reachability'
import { documents } from '../../host/stored/documents'
import { asText, isPlainObject, type PlainObject, recordsOf } from '../../schemas/values'
import { renewDescriptor } from './renewDescriptor'

export type LoadResult = { success: boolean }

/** The service said nothing, or broke off: that may as well be a network without internet. */
export class NoAnswerError extends Error {
  override name = 'NoAnswerError'
}

const isOnline = () => deviceStore.getState().isConnectedToNetwork

// `success: false`: offline, and no copy to start from. Any other failure is thrown; what is installed stays.
export async function getApp(packageId: string): Promise<LoadResult> {
  if (!isOnline()) {
    const copy = await readCopy(packageId)
    if (!copy) return { success: false }
    // The first screen has pictures already.
    await keptFiles.load().catch(() => {})
    // A chosen service may run by now, while its connection has come to nothing.
    if (!authStore.getState().orginalPackageId) appStore.getState().setApplication(copy)
    return { success: true }
  }

  const descriptor = await takeDescriptor(descriptorAddress(packageId))
  // A phone that started offline runs on its copy by now, or on that of the service that the viewer has chosen.
  const isRunning = Object.keys(appStore.getState().application).length > 0
  if (!isRunning) appStore.getState().setApplication(descriptor)
  else if (!authStore.getState().orginalPackageId) renewDescriptor(descriptor)
  // They are the next to be asked for, once the application is drawn.
  for (const name of namesOf(appStore.getState().application.settings?.languages)) preload(tableAddress(name))
  keepCopy(packageId, descriptor)
  return { success: true }
}

function descriptorAddress(packageId: string, isStaging = getGlobals().isStaging): string {
  const file = isStaging ? 'app.staging.json' : 'app.json'
  return `${addresses().contentCdn}donotremove/kortam/domains/${packageId}/${file}`
}

const fetchDescriptor = (address: string, limitMs?: number) =>
  fetchRecord<PlainObject>(address, { cache: 'no-cache' }, limitMs)

/**
 * The descriptor of a package as received, without installing it. A viewer waits for it. Without an answer, a phone takes
 * its copy.
 */
export async function getDescriptor(packageId: string, isStaging?: boolean): Promise<PlainObject> {
  try {
    // A network that leads nowhere would be long in failing.
    if (isMobile() && !isOnline()) throw new NoAnswerError('Offline')
    const descriptor = await fetchDescriptor(descriptorAddress(packageId, isStaging), DEFAULT_FETCH_TIMEOUT_MS)
    keepCopy(packageId, descriptor)
    return descriptor
  } catch (error) {
    const copy = error instanceof NoAnswerError && (await readCopy(packageId).catch(() => undefined))
    if (copy) return copy
    throw error
  }
}

const earlyRequests = new Map<string, Promise<PlainObject>>()

// Nothing can be drawn without the descriptor, so it is on its way while React starts. Not by `preload`, which would
// take an older one from the browser's cache.
export function preloadDescriptor(): void {
  if (!reachability().isInternetReachable) return
  const address = descriptorAddress(getGlobals().AppPackageID)
  const request = fetchDescriptor(address)
  request.catch(() => {})
  earlyRequests.set(address, request)
}

function takeDescriptor(address: string): Promise<PlainObject> {
  const request = earlyRequests.get(address) ?? fetchDescriptor(address)
  earlyRequests.delete(address)
  return request
}

const copyOf = (packageId: string) => `${packageId}-data.json`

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

const namesOf = (languages: readonly Language[] = []) => languages.flatMap(({ name }) => name || [])

// Installs the tables that arrive; others stand in for a missing one. Only when none arrives has the load failed.
export async function getLanguages(
  languages: readonly Language[] | null | undefined,
  client: string | undefined,
): Promise<LoadResult> {
  const copy = `${client}-languages.json`
  if (!isOnline() && !isWebBased()) {
    const kept = await readTables(copy)
    if (kept) setTranslations(kept)
    return { success: kept !== undefined }
  }
  if (!languages) return { success: false }
  const names = namesOf(languages)
  const tables = (await Promise.all(names.map(name => loadTable(name).catch(() => [])))).flat()
  if (tables.length === 0 && languages.length > 0) return { success: false }
  void storeJson('languages', tables)
  setTranslations(tables)
  if (isMobile()) void keepTables(copy, names, tables).catch(() => {})
  return { success: true }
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

// A language that didn't arrive keeps its older table.
async function keepTables(copy: string, names: string[], arrived: TranslationTable[]): Promise<void> {
  const older = arrived.length < names.length ? await readTables(copy) : undefined
  const known = [...arrived, ...(older ?? [])]
  const tables = names.flatMap(name => known.find(({ language }) => language === name) ?? [])
  await documents.write(copy, JSON.stringify(tables))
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
async function fetchRecord<T extends object>(
  address: string,
  options?: RequestInit,
  limitMs = CONTENT_FETCH_TIMEOUT_MS,
): Promise<T> {
  const response = await fetchWithTimeout(address, options, limitMs).catch(error => {
    throw new NoAnswerError(String(error))
  })
  if (!response.ok) throw new Error(`The service answered ${response.status}`)
  return asRecord(await response.json())
}

function asRecord<T extends object>(value: unknown): T {
  if (!isPlainObject(value)) throw new Error('Not a record')
  return value as T
}
