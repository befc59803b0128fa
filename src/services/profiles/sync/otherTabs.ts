// Shows a change to a profile's data in the other tabs that have selected the same profile.
import { serviceSlug } from '../../../base/app/operator/serviceSlug'
import { openTabChannel } from '../../../base/host/stored/tabChannel'
import type { DocumentRef } from '../documents/localCopies'
import type { PendingChange } from './changes'
import { getSyncedDocument, withPendingChanges } from './syncedDocuments'

type TabMessage = { service: string; ref: DocumentRef; change: PendingChange }

const broadcast = openTabChannel<TabMessage>('profileChange', ({ service, ref, change }) => {
  const document = getSyncedDocument(ref)
  const shown = document.shown()
  if (!shown || service !== serviceSlug()) return
  document.show(withPendingChanges(document, shown, [change]))
  document.onRefreshed?.(shown)
})

export const broadcastChange = (ref: DocumentRef, change: PendingChange) =>
  broadcast({ service: serviceSlug(), ref, change })
