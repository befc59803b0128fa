// What is asked about downloads, and offered for those of a whole season or album. Draws nothing while nobody asks.
import { Suspense, useLayoutEffect } from 'react'
import { lazyComponent } from '../app/lazyCode/lazyComponent'
import { loadFault } from '../app/requests/serviceAnswer'
import { useFrontScreenName } from '../app/routes/currentScreen'
import { showToast } from '../components/toasts/showToast'
import { ErrorBoundary } from '../focus/ErrorBoundary'
import { RemoveDownloadConfirm } from './RemoveDownloadConfirm'
import { requestStore } from './requests'

const BatchDownloadOptions = lazyComponent(() => import('./BatchDownloadOptions'), 'BatchDownloadOptions')

const closeAll = () => requestStore.setState({ removal: undefined, batch: undefined })

function giveUp(error: unknown): void {
  closeAll()
  showToast(loadFault(error), 'error')
}

export function DownloadQuestions() {
  const { removal, batch } = requestStore()
  const page = useFrontScreenName()
  // They end with the page over which they were asked.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useLayoutEffect(() => closeAll, [page])
  return (
    <>
      {removal && <RemoveDownloadConfirm request={removal} />}
      <ErrorBoundary place="overlay" resetKey={batch} onError={giveUp}>
        <Suspense>{batch && <BatchDownloadOptions request={batch} />}</Suspense>
      </ErrorBoundary>
    </>
  )
}
