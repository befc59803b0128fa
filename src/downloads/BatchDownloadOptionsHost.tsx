// Offers what can be done with the downloads of a whole season or album. Draws nothing while nobody asks.
import { Suspense } from 'react'
import { lazyComponent } from '../app/lazyComponent'
import { requestStore } from './requests'

const BatchDownloadOptions = lazyComponent(() => import('./BatchDownloadOptions'), 'BatchDownloadOptions')

export function BatchDownloadOptionsHost() {
  const request = requestStore(({ batch }) => batch)
  return <Suspense>{request && <BatchDownloadOptions request={request} />}</Suspense>
}
