import { getProfiles } from '../profiles/profileDocuments'
import { pendingChanges } from '../profiles/sync/pendingChanges'
import { accountDocument, withPendingChanges } from '../profiles/sync/syncedDocuments'

/** Returns false if the purchases can't be read. */
export async function refreshPurchases(owner: string): Promise<boolean> {
  const document = accountDocument(owner)
  const response = await getProfiles(owner).then(
    stored => ({ stored }),
    () => undefined,
  )
  const latest = response?.stored ?? document.shown()
  const known = latest && withPendingChanges(document, latest, pendingChanges(document.ref))
  if (known) document.show(known)
  return response !== undefined
}
