// Decides whether a document may be created that the storage doesn't find: it may only be missing temporarily. The
// device remembers each document that it has found, and marker files tell other devices which documents exist.
import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { serviceLabel } from '../../../base/app/operator/serviceLabel'
import { browserStorage } from '../../../base/host/stored/storage'
import { isPlainObject } from '../../../base/schemas/values'
import { getFile, uploadFile } from '../storage/objectStorage'
import { markerFile } from './fileNames'

const LOST_AFTER_MS = 3600_000
/**
 * If two reads within this time of each other don't find a document, it counts as missing in between, too. Pending
 * changes repeat the read every few minutes.
 */
const MAX_READ_INTERVAL_MS = 540_000
/**
 * A document that this device has never read only counts as new after it was missing for this time. A marker file would
 * prove that it exists, but older clients write none.
 */
const SHORT_OUTAGE_MS = 12_000

/** Hides the user name in storage keys, which stay after a sign-out. */
const digestOf = (text: string): string =>
  [...text].reduce((hash, char) => Math.imul(hash ^ Number(char.codePointAt(0)), 0x01000193), 0x811c9dc5).toString(36)

const keyPrefixOf = (owner: string) => `knownDocuments/${digestOf(`${serviceLabel()}/${owner}`)}/`

// Entries that a full or disabled storage has rejected. They are kept in memory while the page is open.
const rejected = new Map<string, string>()

function readEntry(key: string): string | undefined {
  try {
    return browserStorage.get(key) ?? rejected.get(key)
  } catch {
    return rejected.get(key)
  }
}

function writeEntry(key: string, text: string): void {
  if (readEntry(key) === text) return
  try {
    browserStorage.set(key, text)
  } catch {
    rejected.set(key, text)
  }
}

const keyOf = (owner: string, fileName: string) => keyPrefixOf(owner) + fileName

const foundDocuments = new Set<string>()
const missingDocuments = new Map<string, { since: number; until: number; isEmpty: boolean }>()

/** The entry of a document whose marker file this device has written. */
const MARKED = 'marked'

export function recordDocumentFound(owner: string, fileName: string): void {
  const key = keyOf(owner, fileName)
  foundDocuments.add(key)
  missingDocuments.delete(key)
  if (readEntry(key) === undefined) writeEntry(key, '')
}

const markedDocuments = new Set<string>()

/** Writes the marker file, for devices that have never read the document. */
export function recordDocumentWritten(owner: string, fileName: string): void {
  const key = keyOf(owner, fileName)
  if (readEntry(key) === MARKED || markedDocuments.has(key)) return
  markedDocuments.add(key)
  uploadFile(markerFile(fileName), { isThere: true }, owner).then(
    () => writeEntry(key, MARKED),
    () => {},
  )
}

/** `isEmpty`: the file exists, but holds an empty object. */
export function recordDocumentMissing(owner: string, fileName: string, isEmpty: boolean): void {
  const now = elapsedTimeMs()
  const before = missingDocuments.get(keyOf(owner, fileName))
  const isUninterrupted = before?.isEmpty === isEmpty && now - before.until < MAX_READ_INTERVAL_MS
  missingDocuments.set(keyOf(owner, fileName), { since: isUninterrupted ? before.since : now, until: now, isEmpty })
}

/** Whether this page has read the document from the storage. */
export const wasDocumentRead = (owner: string, fileName: string): boolean => foundDocuments.has(keyOf(owner, fileName))

function isLost(key: string): boolean {
  const { since = 0, until = 0 } = missingDocuments.get(key) ?? {}
  return until - since >= LOST_AFTER_MS
}

/** Whether the document exists although the storage may not find it. */
export const isDocumentExpected = (owner: string, fileName: string): boolean =>
  readEntry(keyOf(owner, fileName)) !== undefined && !isLost(keyOf(owner, fileName))

/**
 * Whether a missing or empty document may be created. Callers must read the document again before they create it.
 * Rejects if a request to the storage fails.
 */
export async function mayCreateDocument(owner: string, fileName: string): Promise<boolean> {
  const key = keyOf(owner, fileName)
  if (isLost(key)) return true
  const { since = elapsedTimeMs(), isEmpty = false } = missingDocuments.get(key) ?? {}
  if (!isDocumentExpected(owner, fileName))
    await new Promise(resolve => setTimeout(resolve, since + SHORT_OUTAGE_MS - elapsedTimeMs()))
  const readMarker = async () => {
    const content = await getFile(markerFile(fileName), owner)
    return isPlainObject(content) ? content : {}
  }
  const marker = isDocumentExpected(owner, fileName) ? { isThere: true } : await readMarker()
  if (marker.isThere) writeEntry(key, '')
  if (marker.isThere && !isEmpty) return false
  // A storage that doesn't find what was just written can't prove that a document is missing.
  const proof = Math.random()
  await uploadFile(markerFile(fileName), { ...marker, proof }, owner)
  return (await readMarker()).proof === proof
}

let isAllowed = false

/** Called at a manual sign-in: the viewer is then let in even if the account's list of profiles isn't found. */
export function allowNewProfileList(): void {
  isAllowed = true
}

export const isNewProfileListAllowed = () => isAllowed

/**
 * Must be called when the service has accepted a sign-in: a new customer with a former customer's user name has none of
 * their documents.
 */
export function invalidateForNewCustomer(owner: string, customerId = ''): void {
  const key = `${keyPrefixOf(owner)}customer`
  const [known, customer] = [readEntry(key), digestOf(customerId)]
  if (!customerId || known === customer) return
  if (known) forgetKnownDocuments(owner)
  writeEntry(key, customer)
}

/** Must be called when an account is created or deleted: another one may have had, or may get, the same user name. */
export function forgetKnownDocuments(owner: string): void {
  rejected.clear()
  try {
    for (const key of browserStorage.keys()) if (key.startsWith(keyPrefixOf(owner))) browserStorage.remove(key)
  } catch {}
}
