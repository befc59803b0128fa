// The dialogs in the `downloadDialogStore`.
import { Suspense, useLayoutEffect } from 'react'
import { lazyComponent } from '../../base/app/lazyCode/lazyComponent'
import { getLoadErrorKey } from '../../base/app/requests/serviceResponse'
import { useFrontScreenName } from '../../base/app/routes/currentScreen'
import { showToast } from '../../kit/components/toasts/showToast'
import { ErrorBoundary } from '../../kit/focus/ErrorBoundary'
import { downloadDialogStore } from './downloadDialogStore'
import { RemoveDownloadConfirm } from './RemoveDownloadConfirm'

const BatchDownloadOptions = lazyComponent(() => import('./BatchDownloadOptions'), 'BatchDownloadOptions')

const closeAll = () => downloadDialogStore.setState({ removal: undefined, batch: undefined })

function closeWithError(error: unknown): void {
  closeAll()
  showToast(getLoadErrorKey(error), 'error')
}

export function DownloadDialogs() {
  const { removal, batch } = downloadDialogStore()
  const page = useFrontScreenName()
  // The dialogs close when a route with another name comes to the front.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useLayoutEffect(() => closeAll, [page])
  return (
    <>
      {removal && <RemoveDownloadConfirm request={removal} />}
      <ErrorBoundary level="overlay" resetKey={batch} onError={closeWithError}>
        <Suspense>{batch && <BatchDownloadOptions request={batch} />}</Suspense>
      </ErrorBoundary>
    </>
  )
}
