// Which files the storage has shown to this device. One that is missing all at once is most likely a wrong answer, and a
// new document in its place would cost the viewer the old one.
import { serviceLabel } from '../../../app/operator/serviceLabel'
import { browserStorage } from '../../../host/stored/storage'
import { ageOf } from '../sync/ages'

/** The storage may have lost it for good. */
const LOST_AFTER_MS = 72 * 3600_000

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

/** Whether a file that the storage doesn't find may be written anew. */
export function mayBeNew(owner: string, fileName: string): boolean {
  const key = folderOf(owner) + fileName
  const known = noteOf(key)
  if (known === undefined) return true
  const missingSince = Number(known) || Date.now()
  note(key, String(missingSince))
  return ageOf(missingSince) > LOST_AFTER_MS
}

let isWanted = false

/** Somebody signs in by hand: the one way into an account whose list of profiles is lost. */
export function allowNewList(): void {
  isWanted = true
}

/** The same for a list of profiles. */
export const mayBeNewList = (owner: string, fileName: string): boolean =>
  mayBeNew(owner, fileName) && (isWanted || noteOf(folderOf(owner) + fileName) === undefined)

/** Another account may get the name. */
export function forgetKnownDocuments(owner: string): void {
  refused.clear()
  try {
    for (const key of browserStorage.keys()) if (key.startsWith(folderOf(owner))) browserStorage.remove(key)
  } catch {}
}
