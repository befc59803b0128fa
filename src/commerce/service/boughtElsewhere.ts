// Looks whether another tab or device has paid for a title since this one read the account's purchases.
import { getProfiles } from '../../profiles/service/profileDocuments'
import { accountDocument, withChangesShown } from '../../profiles/service/sync/documentKinds'
import { waitingChanges } from '../../profiles/service/sync/waitingChanges'

/**
 * Brings such a payment into the store. False when the purchases can't be read: then it knows only of those that still
 * wait on this device.
 */
export async function noticePaymentElsewhere(owner: string): Promise<boolean> {
  const document = accountDocument(owner)
  const answer = await getProfiles(owner).then(
    stored => ({ stored }),
    () => undefined,
  )
  const latest = answer?.stored ?? document.held()
  const known = latest && withChangesShown(document, latest, waitingChanges(document.ref))
  if (known) document.show(known)
  return answer !== undefined
}
