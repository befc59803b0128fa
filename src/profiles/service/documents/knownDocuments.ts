// Whether a document is there. That it exists is stored, on the device and in a mark beside it. That it is missing only a
// page knows, once it has missed it for long without a break. It is new where there is no mark, in a storage that finds
// what was just put there: so one that finds nothing for a while costs nobody a document.
import { serviceLabel } from '../../../app/operator/serviceLabel'
import { browserStorage } from '../../../host/stored/storage'
import { isPlainObject } from '../../../schemas/values'
import { getFile, uploadFile } from '../storage/objectStorage'
import { markerFile } from './fileNames'

const LOST_AFTER_MS = 3600_000
/** While something waits for a document, it is asked for every few minutes. */
const LONGEST_BREAK_MS = 540_000

/** The notes outlast a sign-out, so they name nobody. */
const digestOf = (text: string): string =>
  [...text].reduce((sum, sign) => Math.imul(sum ^ Number(sign.codePointAt(0)), 0x01000193), 0x811c9dc5).toString(36)

const folderOf = (owner: string) => `knownDocuments/${digestOf(`${serviceLabel()}/${owner}`)}/`

// What a full or forbidden storage refused lasts at least as long as the page.
const refused = new Map<string, string>()

function noteOf(key: string): string | undefined {
  try {
    return browserStorage.get(key) ?? refused.get(key)
  } catch {
    return refused.get(key)
  }
}

function note(key: string, text: string): void {
  if (noteOf(key) === text) return
  try {
    browserStorage.set(key, text)
  } catch {
    refused.set(key, text)
  }
}

const keyOf = (owner: string, fileName: string) => folderOf(owner) + fileName

const found = new Set<string>()
const missed = new Map<string, { since: number; until: number; isEmpty: boolean }>()

/** What is noted of a document on a device that has left a mark beside it. */
const MARKED = 'marked'

export function noteFound(owner: string, fileName: string): void {
  const key = keyOf(owner, fileName)
  found.add(key)
  missed.delete(key)
  if (noteOf(key) === undefined) note(key, '')
}

const written = new Set<string>()

/** Tells devices that have never seen it, by a mark that each device leaves once. */
export function noteWritten(owner: string, fileName: string): void {
  const key = keyOf(owner, fileName)
  if (noteOf(key) === MARKED || written.has(key)) return
  written.add(key)
  uploadFile(markerFile(fileName), { isThere: true }, owner).then(
    () => note(key, MARKED),
    () => {},
  )
}

/** `isEmpty`: there is a file, but it holds nothing. */
export function noteMissed(owner: string, fileName: string, isEmpty: boolean): void {
  const now = performance.now()
  const before = missed.get(keyOf(owner, fileName))
  const goesOn = before?.isEmpty === isEmpty && now - before.until < LONGEST_BREAK_MS
  missed.set(keyOf(owner, fileName), { since: goesOn ? before.since : now, until: now, isEmpty })
}

/** Whether this page has read it. Otherwise it shows only what the device had of it. */
export const wasDocumentRead = (owner: string, fileName: string): boolean => found.has(keyOf(owner, fileName))

function isLost(key: string): boolean {
  const { since = 0, until = 0 } = missed.get(key) ?? {}
  return until - since >= LOST_AFTER_MS
}

/** Whether it was there, so that whoever doesn't find it has to wait. */
export const isDocumentExpected = (owner: string, fileName: string): boolean =>
  noteOf(keyOf(owner, fileName)) !== undefined && !isLost(keyOf(owner, fileName))

/** Whether a document that isn't found, or holds nothing, may be written anew. Rejects when the storage doesn't answer. */
export async function mayCreateDocument(owner: string, fileName: string): Promise<boolean> {
  const key = keyOf(owner, fileName)
  if (isLost(key)) return true
  const isEmpty = missed.get(key)?.isEmpty === true
  const readMark = async () => {
    const mark = await getFile(markerFile(fileName), owner)
    return isPlainObject(mark) ? mark : {}
  }
  const mark = isDocumentExpected(owner, fileName) ? { isThere: true } : await readMark()
  if (mark.isThere) note(key, '')
  if (mark.isThere && !isEmpty) return false
  const proof = Math.random()
  await uploadFile(markerFile(fileName), { ...mark, proof }, owner)
  return (await readMark()).proof === proof
}

let isWanted = false

/** Somebody signs in by hand, and is let in although the account's list of profiles isn't found. */
export function allowNewProfileList(): void {
  isWanted = true
}

export const isNewProfileListAllowed = () => isWanted

/** At each sign-in: another customer under the same name has none of what was known. */
export function invalidateForNewCustomer(owner: string, customerId = ''): void {
  const key = `${folderOf(owner)}customer`
  const [known, customer] = [noteOf(key), digestOf(customerId)]
  if (!customerId || known === customer) return
  if (known) forgetKnownDocuments(owner)
  note(key, customer)
}

/** Another account may get the name. */
export function forgetKnownDocuments(owner: string): void {
  refused.clear()
  try {
    for (const key of browserStorage.keys()) if (key.startsWith(folderOf(owner))) browserStorage.remove(key)
  } catch {}
}
