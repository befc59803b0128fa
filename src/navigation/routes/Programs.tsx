import { Suspense } from 'react'
import { lazyComponent } from '../../app/lazyCode/lazyComponent'
import type { Route } from '../../app/routes/routeTree'
import { ScreenNames } from '../../app/routes/screenNames'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import { PageType } from '../../diagnostics/service/reports/reportTypes'
import { getFocusOptions } from '../../screen/focusOptions'
import { usePageReport, usePageTypeReport } from '../../screen/usePageReport'
import { useScreenBack } from '../../screen/useScreenBack'
import { useDescriptorScreen } from './DescriptorPage'

const ChannelPrograms = lazyComponent(() => import('../../epg/phone/Programs'), 'Programs')

/** The page with the programmes of one channel. */
export function Programs({ route }: { route: Route }) {
  const details = useDescriptorScreen('Program Details')
  useScreenBack(ScreenNames.Programs, details)
  usePageReport(details)
  // Operators' reports contain this page under that name, although it shows no game.
  usePageTypeReport(PageType.GAMES_WEBVIEW)
  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={getFocusOptions('content-screen')}>
      <Suspense>
        <ChannelPrograms route={route} />
      </Suspense>
    </ScreenWrapper>
  )
}
