import { Suspense } from 'react'
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'
import type { Route } from '../../../base/app/routes/routeTree'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { getFocusOptions } from '../../../elements/screen/focusOptions'
import { usePageReport, usePageTypeReport } from '../../../elements/screen/usePageReport'
import { useScreenBack } from '../../../elements/screen/useScreenBack'
import { ScreenWrapper } from '../../../kit/components/ScreenWrapper'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'
import { useDescriptorScreen } from './DescriptorPage'

const ChannelPrograms = lazyComponent(() => import('../../../elements/epg/phone/Programs'), 'Programs')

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
