// Asks before a download is removed. Draws nothing while nobody asks.
import { Suspense } from 'react'
import { lazyComponent } from '../app/lazyComponent'
import { requestStore } from './requests'

const RemoveDownloadConfirm = lazyComponent(() => import('./RemoveDownloadConfirm'), 'RemoveDownloadConfirm')

export function RemoveDownloadConfirmHost() {
  const request = requestStore(({ removal }) => removal)
  return <Suspense>{request && <RemoveDownloadConfirm request={request} />}</Suspense>
}
