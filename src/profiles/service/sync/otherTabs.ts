// What is changed in one tab shows at once in the others that have the same document.
import { serviceLabel } from '../../../app/operator/serviceLabel'
import { openTabChannel } from '../../../host/stored/tabChannel'
import type { DocumentRef } from '../documents/localCopies'
import type { PendingChange } from './changes'
import { documentAt, withPendingChanges } from './syncedDocuments'

type News = { service: string; ref: DocumentRef; change: PendingChange }

const tell = openTabChannel<News>('profileChange', ({ service, ref, change }) => {
  const document = documentAt(ref)
  const held = document.shown()
  if (!held || service !== serviceLabel()) return
  document.show(withPendingChanges(document, held, [change]))
  document.onRefreshed?.(held)
})

export const broadcastChange = (ref: DocumentRef, change: PendingChange) =>
  tell({ service: serviceLabel(), ref, change })
