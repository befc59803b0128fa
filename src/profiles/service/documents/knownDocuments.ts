// Which files the storage has shown to this device. One that is missing all at once is most likely a wrong answer, and a
// new document in its place would cost the viewer the old one.
import { serviceLabel } from '../../../app/operator/serviceLabel'
import { browserStorage } from '../../../host/stored/storage'
import { ageOf } from '../sync/ages'

/** An operator may have taken it away, or the storage may have lost it for good. */
const BELIEVED_AFTER_MS = 3600_000

const folderOf = (owner: string) => `knownDocuments/${serviceLabel()}/${owner}/`

/** The text is empty, or says since when the file is missing. */
function note(key: string, text: string): void {
  if (browserStorage.get(key) !== text) browserStorage.set(key, text)
}

export function noteFound(owner: string, fileName: string): void {
  try {
    note(folderOf(owner) + fileName, '')
  } catch {}
}

/** Whether a file that the storage doesn't find may be written anew. */
export function mayBeNew(owner: string, fileName: string): boolean {
  try {
    const key = folderOf(owner) + fileName
    const known = browserStorage.get(key)
    if (known === undefined) return true
    const missingSince = Number(known) || Date.now()
    note(key, String(missingSince))
    return ageOf(missingSince) > BELIEVED_AFTER_MS
  } catch {
    return true
  }
}

export function forgetKnownDocuments(owner: string): void {
  try {
    for (const key of browserStorage.keys()) if (key.startsWith(folderOf(owner))) browserStorage.remove(key)
  } catch {}
}
