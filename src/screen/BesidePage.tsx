// What goes on while a page is open, and shows only when it has something to say.
import { Suspense, useMemo } from 'react'
import { isRenewalDue } from '../account/service/renewalDue'
import { isPhone, isPWA, isTablet } from '../app/device/platform'
import { screenPartRegistry } from '../app/registries'
import { ErrorBoundary } from '../focus/ErrorBoundary'

/** Reads the catalogue again when it is old, and lets a television sign in with this phone's account. */
export function BesidePage({ refreshNonce }: { refreshNonce: number }) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: asked anew each time that the viewer comes back
  const isDue = useMemo(isRenewalDue, [refreshNonce])
  const Reload = isDue && screenPartRegistry.get('Reload')
  const UdpLoginRequest = (isPhone() || isTablet()) && !isPWA() && screenPartRegistry.get('UdpLoginRequest')
  return (
    <ErrorBoundary place="overlay">
      <Suspense>
        {Reload && <Reload refreshNonce={refreshNonce} />}
        {UdpLoginRequest && <UdpLoginRequest />}
      </Suspense>
    </ErrorBoundary>
  )
}
