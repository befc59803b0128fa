import type { Route } from '../app/routes/routeTree'
import { ScreenNames } from '../app/routes/screenNames'
import { RoutePage } from '../components/RoutePage'
import { ScreenWrapper } from '../components/ScreenWrapper'
import { getFocusOptions } from '../screen/focusOptions'
import { usePageReport } from '../screen/usePageReport'
import { useScreenBack } from '../screen/useScreenBack'
import { useDescriptorScreen } from './DescriptorPage'

// The programmes of one channel. Their list isn't built yet.
export function Programs({ route }: { route: Route }) {
  const details = useDescriptorScreen('Program Details')
  useScreenBack(ScreenNames.Programs, details)
  usePageReport(details)
  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={getFocusOptions('content-screen')}>
      <RoutePage name={route.name} />
    </ScreenWrapper>
  )
}
