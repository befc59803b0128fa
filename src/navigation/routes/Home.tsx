import { useEffect } from 'react'
import { isTV } from '../../app/device/platform'
import type { Route } from '../../app/routes/routeTree'
import { isFocusableLoaderActive } from '../../components/FocusableLoader'
import { ExitModal } from '../../modals/ExitModal'
import { PressAndHold } from '../../rails/hints/PressAndHold'
import { askForReview } from '../askForReview'
import { ContentScreen } from './ContentScreen'

export function Home({ route }: { route: Route }) {
  useEffect(() => {
    if (!isTV()) void askForReview()
  }, [])
  return (
    <>
      <ContentScreen route={route} />
      <PressAndHold />
      {/* A press that comes while the page still loads isn't meant to leave the application. */}
      <ExitModal onBack={isFocusableLoaderActive} />
    </>
  )
}
