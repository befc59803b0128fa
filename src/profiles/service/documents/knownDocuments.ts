// Which files the storage has shown to this device. One that is missing all at once is most likely a wrong answer, and a
// new document in its place would cost the viewer the old one.
import { serviceTime } from '../../../app/clocks/serviceClock'
import { serviceLabel } from '../../../app/operator/serviceLabel'
import { profileStore } from '../../../app/stores/profileStore'
import { browserStorage } from '../../../host/stored/storage'

/** The storage may have lost it for good. */
const LOST_AFTER_MS = 72 * 3600_000
/** A profile in the account's list has a document. But another device may have been cut off before it wrote that. */
const NEVER_WRITTEN_AFTER_MS = 240_000

/** The notes outlast a sign-out, so they name nobody. */
const digestOf = (text: string): string =>
  [...text].reduce((sum, sign) => Math.imul(sum ^ Number(sign.codePointAt(0)), 0x01000193), 0x811c9dc5).toString(36)

const folderOf = (owner: string) => `knownDocuments/${digestOf(`${serviceLabel()}/${owner}`)}/`

// What a full or forbidden storage refused lasts at least as long as the page.
const refused = new Map<string, string>()

/** Each note is empty, or says since when the file is missing. */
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

// Those that show only what this device had of them.
const unread = new Set<string>()

export function noteFound(owner: string, fileName: string): void {
  unread.delete(folderOf(owner) + fileName)
  note(folderOf(owner) + fileName, '')
}

export const noteUnread = (owner: string, fileName: string): void => void unread.add(folderOf(owner) + fileName)

export const isUnread = (owner: string, fileName: string): boolean => unread.has(folderOf(owner) + fileName)

/** Whether the storage has missed it for so long that it may be written anew. */
function isMissingFor(patience: number, key: string): boolean {
  const missingSince = Number(noteOf(key)) || serviceTime()
  note(key, String(missingSince))
  return serviceTime() - missingSince > patience
}

/** Whether a file that the storage doesn't find can be taken for one that isn't there. */
export function mayBeMissing(owner: string, fileName: string): boolean {
  const key = folderOf(owner) + fileName
  return noteOf(key) === undefined || isMissingFor(LOST_AFTER_MS, key)
}

/** Whether a profile that was made elsewhere has no document, so that this device may begin it. */
export function mayBegin(owner: string, fileName: string): boolean {
  const key = folderOf(owner) + fileName
  return noteOf(key) !== undefined || isMissingFor(NEVER_WRITTEN_AFTER_MS, `${key}?`)
}

let isWanted = false

/** Somebody signs in by hand: the one way into an account whose list of profiles is lost, on a device without a copy. */
export function allowNewList(): void {
  isWanted = true
}

/** Whether the account's list of profiles can be taken for one that isn't there: then a new one is begun. */
export function mayBeNewList(owner: string, fileName: string): boolean {
  const isHeld = Boolean(profileStore.getState().allProfiles?.profiles?.length)
  const isKnown = noteOf(folderOf(owner) + fileName) !== undefined
  return mayBeMissing(owner, fileName) && (!isKnown || isWanted || isHeld)
}

/** At each sign-in: another customer under the same name has none of what was known. */
export function noteCustomer(owner: string, customerId = ''): void {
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
