// What is asked about downloads, and offered for those of a whole season or album. Draws nothing while nobody asks.
import { Suspense, useLayoutEffect } from 'react'
import { lazyComponent } from '../app/lazyCode/lazyComponent'
import { getLoadErrorKey } from '../app/requests/serviceResponse'
import { useFrontScreenName } from '../app/routes/currentScreen'
import { showToast } from '../components/toasts/showToast'
import { ErrorBoundary } from '../focus/ErrorBoundary'
import { downloadDialogStore } from './downloadDialogStore'
import { RemoveDownloadConfirm } from './RemoveDownloadConfirm'

const BatchDownloadOptions = lazyComponent(() => import('./BatchDownloadOptions'), 'BatchDownloadOptions')

const closeAll = () => downloadDialogStore.setState({ removal: undefined, batch: undefined })

function giveUp(error: unknown): void {
  closeAll()
  showToast(getLoadErrorKey(error), 'error')
}

export function DownloadDialogs() {
  const { removal, batch } = downloadDialogStore()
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
