import { Suspense, useEffect } from 'react'
import { useJitteredClock } from '../../base/app/clocks/minuteClock'
import { isPhone, isPWA, isTablet } from '../../base/app/device/platform'
import { screenPartRegistry } from '../../base/app/registries'
import { useIsCovered } from '../../base/app/routes/page'
import { ErrorBoundary } from '../../kit/focus/ErrorBoundary'
import { isRefreshDue } from '../../services/account/refreshDue'
import { startGuideRefresh } from '../../services/content/guide/epgBundles'

export function ContentRefreshAndLoginRequest() {
  // Follows the clock, because a page that stays open overnight needs a refresh, too.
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
