import { Suspense, useEffect, useState } from 'react'
import { areUpdatesEnabled } from '../../../base/app/deployment/updates'
import { isTV } from '../../../base/app/device/platform'
import { screenPartRegistry } from '../../../base/app/registries'
import { useFocusEffectBackHandler } from '../../../base/app/routes/backHandler'
import type { Route } from '../../../base/app/routes/routeTree'
import { PressAndHold } from '../../../elements/rails/hints/PressAndHold'
import { isFocusableLoaderActive } from '../../../kit/components/FocusableLoader'
import { ErrorBoundary } from '../../../kit/focus/ErrorBoundary'
import { ExitModal } from '../../../kit/modals/ExitModal'
import { askForReview } from '../askForReview'
import { MissingCatalogue } from '../MissingCatalogue'
import { ContentScreen } from './ContentScreen'

export function Home({ route }: { route: Route }) {
  useEffect(() => {
    if (!isTV()) void askForReview()
  }, [])
  // On a television, a press on back is ignored while the page is loading.
  useFocusEffectBackHandler(isFocusableLoaderActive, [])
  return (
    <>
      <ContentScreen route={route} />
      <PressAndHold />
      <ExitModal />
      <MissingCatalogue />
      <Updates />
    </>
  )
}

/** Delays the check for updates, so that it doesn't slow down the requests of Home. */
const UPDATE_CHECK_DELAY_MS = 3000

function Updates() {
  const [isDue, setDue] = useState(false)
  useEffect(() => {
    const timer = areUpdatesEnabled() ? setTimeout(setDue, UPDATE_CHECK_DELAY_MS, true) : undefined
    return () => clearTimeout(timer)
  }, [])
  const UpdateOffer = isDue && screenPartRegistry.get('UpdateOffer')
  if (!UpdateOffer) return null
  return (
    <ErrorBoundary level="overlay">
      <Suspense>
        <UpdateOffer />
      </Suspense>
    </ErrorBoundary>
  )
}
