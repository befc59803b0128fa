// What goes on beside every open page: the daily renewal, and a television that asks for this phone's account.
import { Suspense, useEffect } from 'react'
import { isRenewalDue } from '../account/service/renewalDue'
import { useOwnClock } from '../app/clocks/minuteClock'
import { isPhone, isPWA, isTablet } from '../app/device/platform'
import { screenPartRegistry } from '../app/registries'
import { useCovered } from '../app/routes/page'
import { followGuide } from '../content/guide/epgBundles'
import { ErrorBoundary } from '../focus/ErrorBoundary'

/** Reads the catalogue again when it is old, and lets a television sign in with this phone's account. */
export function RenewalAndLoginRequest() {
  // A page that stays in front over night grows old too.
  const isOld = useOwnClock(isRenewalDue)
  useEffect(followGuide, [])
  const isCovered = useCovered()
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
