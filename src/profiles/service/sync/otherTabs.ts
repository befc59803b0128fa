// What is changed in one tab shows at once in the others that have the same document.
import { serviceLabel } from '../../../app/operator/serviceLabel'
import { tabNews } from '../../../host/stored/tabNews'
import type { DocumentRef } from '../documents/localCopies'
import type { Waiting } from './changes'
import { documentAt, withChangesShown } from './documentKinds'

type News = { service: string; ref: DocumentRef; change: Waiting }

const tell = tabNews<News>('profileChange', ({ service, ref, change }) => {
  const document = documentAt(ref)
  const held = document.held()
  if (!held || service !== serviceLabel()) return
  document.show(withChangesShown(document, held, [change]))
  document.renewed?.(held)
})

export const showInOtherTabs = (ref: DocumentRef, change: Waiting) => tell({ service: serviceLabel(), ref, change })
