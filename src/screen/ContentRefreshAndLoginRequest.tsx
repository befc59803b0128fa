// What goes on beside every open page: the daily renewal, and a television that asks for this phone's account.
import { Suspense, useEffect } from 'react'
import { isRefreshDue } from '../account/service/refreshDue'
import { useJitteredClock } from '../app/clocks/minuteClock'
import { isPhone, isPWA, isTablet } from '../app/device/platform'
import { screenPartRegistry } from '../app/registries'
import { useIsCovered } from '../app/routes/page'
import { startGuideRefresh } from '../content/guide/epgBundles'
import { ErrorBoundary } from '../focus/ErrorBoundary'

/** Reads the catalogue again when it is old, and lets a television sign in with this phone's account. */
export function ContentRefreshAndLoginRequest() {
  // A page that stays in front over night grows old too.
  const isOld = useJitteredClock(isRefreshDue)
  useEffect(startGuideRefresh, [])
  const isCovered = useIsCovered()
  const Reload = isOld && !isCovered && screenPartRegistry.get('Reload')
  const UdpLoginRequest = (isPhone() || isTablet()) && !isPWA() && screenPartRegistry.get('UdpLoginRequest')
  return (
    <ErrorBoundary place="overlay">
      <Suspense>
        {Reload && <Reload />}
        {UdpLoginRequest && <UdpLoginRequest />}
      </Suspense>
    </ErrorBoundary>
  )
}
