// Offers what can be done with the downloads of a whole season or album. Draws nothing while nobody asks.
import { Suspense } from 'react'
import { lazyComponent } from '../app/lazyCode/lazyComponent'
import { loadFault } from '../app/requests/serviceAnswer'
import { showToast } from '../components/toasts/showToast'
import { ErrorBoundary } from '../focus/ErrorBoundary'
import { requestStore } from './requests'

const BatchDownloadOptions = lazyComponent(() => import('./BatchDownloadOptions'), 'BatchDownloadOptions')

function giveUp(error: unknown): void {
  requestStore.setState({ batch: undefined })
  showToast(loadFault(error), 'error')
}

export function BatchDownloadOptionsHost() {
  const request = requestStore(({ batch }) => batch)
  return (
    <ErrorBoundary place="overlay" resetKey={request} onError={giveUp}>
      <Suspense>{request && <BatchDownloadOptions request={request} />}</Suspense>
    </ErrorBoundary>
  )
}
