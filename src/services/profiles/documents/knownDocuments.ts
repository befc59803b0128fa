// Decides whether a document that the storage doesn't find may be created, or is missing temporarily.
import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { serviceSlug } from '../../../base/app/operator/serviceSlug'
import { browserStorage } from '../../../base/host/stored/storage'
import { isPlainObject } from '../../../base/schemas/values'
import { getFile, uploadFile } from '../storage/objectStorage'
import { existenceMarkerFile } from './fileNames'

const LOST_AFTER_MS = 3600_000
/** Reads this far apart don't show that a document was missing in between. */
const MAX_READ_INTERVAL_MS = 540_000
/** How long a document that this device doesn't know must be missing before `mayCreateDocument` accepts it. */
const SHORT_OUTAGE_MS = 12_000

/** Replaces the user name and the customer id in the stored entries. */
const digestOf = (text: string): string =>
  [...text].reduce((hash, char) => Math.imul(hash ^ Number(char.codePointAt(0)), 0x01000193), 0x811c9dc5).toString(36)

const keyPrefixOf = (owner: string) => `knownDocuments/${digestOf(`${serviceSlug()}/${owner}`)}/`

// Entries that a full or disabled storage has rejected.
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

/** Writes the marker file for other devices. */
export function recordDocumentWritten(owner: string, fileName: string): void {
  const key = keyOf(owner, fileName)
  if (readEntry(key) === MARKED || markedDocuments.has(key)) return
  markedDocuments.add(key)
  uploadFile(existenceMarkerFile(fileName), { isThere: true }, owner).then(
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

/** Whether the document was found in the storage since the application started. */
export const wasDocumentRead = (owner: string, fileName: string): boolean => foundDocuments.has(keyOf(owner, fileName))

function isLost(key: string): boolean {
  const { since = 0, until = 0 } = missingDocuments.get(key) ?? {}
  return until - since >= LOST_AFTER_MS
}

/** Whether the document probably exists, even if the storage doesn't find it. */
export const isDocumentExpected = (owner: string, fileName: string): boolean =>
  readEntry(keyOf(owner, fileName)) !== undefined && !isLost(keyOf(owner, fileName))

/** Callers must read the document again before they create it, because this check may take seconds. */
export async function mayCreateDocument(owner: string, fileName: string): Promise<boolean> {
  const key = keyOf(owner, fileName)
  if (isLost(key)) return true
  const { since = elapsedTimeMs(), isEmpty = false } = missingDocuments.get(key) ?? {}
  if (!isDocumentExpected(owner, fileName))
    await new Promise(resolve => setTimeout(resolve, since + SHORT_OUTAGE_MS - elapsedTimeMs()))
  const readMarker = async () => {
    const content = await getFile(existenceMarkerFile(fileName), owner)
    return isPlainObject(content) ? content : {}
  }
  const marker = isDocumentExpected(owner, fileName) ? { isThere: true } : await readMarker()
  if (marker.isThere) writeEntry(key, '')
  if (marker.isThere && !isEmpty) return false
  // Writes a random number and reads it back: a storage that doesn't find what was just written can't prove that a
  // document is missing.
  const proof = Math.random()
  await uploadFile(existenceMarkerFile(fileName), { ...marker, proof }, owner)
  return (await readMarker()).proof === proof
}

let isAllowed = false

/** Lets the viewer in even if the account's list of profiles isn't found. */
export function allowNewProfileList(): void {
  isAllowed = true
}

export const isNewProfileListAllowed = () => isAllowed

/** Forgets a former customer's documents if a new customer has the same user name. */
export function invalidateForNewCustomer(owner: string, customerId = ''): void {
  const key = `${keyPrefixOf(owner)}customer`
  const [known, customer] = [readEntry(key), digestOf(customerId)]
  if (!customerId || known === customer) return
  if (known) forgetKnownDocuments(owner)
  writeEntry(key, customer)
}

/** Needed when the user name may pass from one account to another, which has none of these documents. */
export function forgetKnownDocuments(owner: string): void {
  rejected.clear()
  try {
    for (const key of browserStorage.keys()) if (key.startsWith(keyPrefixOf(owner))) browserStorage.remove(key)
  } catch {}
}
