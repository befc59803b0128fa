import { Suspense, useEffect, useState } from 'react'
import { areUpdatesEnabled } from '../../app/deployment/updates'
import { isTV } from '../../app/device/platform'
import { screenPartRegistry } from '../../app/registries'
import { useFocusEffectBackHandler } from '../../app/routes/backHandler'
import type { Route } from '../../app/routes/routeTree'
import { isFocusableLoaderActive } from '../../components/FocusableLoader'
import { ErrorBoundary } from '../../focus/ErrorBoundary'
import { ExitModal } from '../../modals/ExitModal'
import { PressAndHold } from '../../rails/hints/PressAndHold'
import { askForReview } from '../askForReview'
import { ContentScreen } from './ContentScreen'

export function Home({ route }: { route: Route }) {
  useEffect(() => {
    if (!isTV()) void askForReview()
  }, [])
  // A press on back while the page is loading is ignored, because it isn't meant to exit the application.
  useFocusEffectBackHandler(isFocusableLoaderActive, [])
  return (
    <>
      <ContentScreen route={route} />
      <PressAndHold />
      <ExitModal />
      <Updates />
    </>
  )
}

/** The check for updates waits until Home has loaded, which needs the network first. */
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
