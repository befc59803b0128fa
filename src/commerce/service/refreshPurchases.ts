// Looks whether another tab or device has paid for a title since this one read the account's purchases.
import { getProfiles } from '../../profiles/service/profileDocuments'
import { pendingChanges } from '../../profiles/service/sync/pendingChanges'
import { accountDocument, withPendingChanges } from '../../profiles/service/sync/syncedDocuments'

/**
 * Brings such a payment into the store. False when the purchases can't be read: then it knows only of those that still
 * wait on this device.
 */
export async function refreshPurchases(owner: string): Promise<boolean> {
  const document = accountDocument(owner)
  const answer = await getProfiles(owner).then(
    stored => ({ stored }),
    () => undefined,
  )
  const latest = answer?.stored ?? document.shown()
  const known = latest && withPendingChanges(document, latest, pendingChanges(document.ref))
  if (known) document.show(known)
  return answer !== undefined
}
