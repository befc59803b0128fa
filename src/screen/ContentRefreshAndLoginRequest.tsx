// Background tasks of every open page: the daily refresh of the catalogue, and televisions that ask to sign in with
// this phone's account.
import { Suspense, useEffect } from 'react'
import { isRefreshDue } from '../account/service/refreshDue'
import { useJitteredClock } from '../app/clocks/minuteClock'
import { isPhone, isPWA, isTablet } from '../app/device/platform'
import { screenPartRegistry } from '../app/registries'
import { useIsCovered } from '../app/routes/page'
import { startGuideRefresh } from '../content/guide/epgBundles'
import { ErrorBoundary } from '../focus/ErrorBoundary'

export function ContentRefreshAndLoginRequest() {
  // A page that stays open overnight needs a refresh, too.
  const isOld = useJitteredClock(isRefreshDue)
  useEffect(startGuideRefresh, [])
  const isCovered = useIsCovered()
  const Reload = isOld && !isCovered && screenPartRegistry.get('Reload')
  const UdpLoginRequest = (isPhone() || isTablet()) && !isPWA() && screenPartRegistry.get('UdpLoginRequest')
  return (
    <ErrorBoundary level="overlay">
      <Suspense>
        {Reload && <Reload />}
        {UdpLoginRequest && <UdpLoginRequest />}
      </Suspense>
    </ErrorBoundary>
  )
}
