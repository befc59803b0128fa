import { Suspense } from 'react'
import { isBrowser } from '../../../base/app/device/platform'
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'
import { ErrorBoundary } from '../../focus/ErrorBoundary'
import type { ArrowProps } from './ArrowOverlay'

const ArrowOverlay = lazyComponent(() => import('./ArrowOverlay'), 'ArrowOverlay')

/** The row doesn't wait for the code of its arrows, and works without it. */
export function ScrollArrows(props: ArrowProps) {
  if (!isBrowser()) return null
  return (
    <ErrorBoundary level="overlay">
      <Suspense>
        <ArrowOverlay {...props} />
      </Suspense>
    </ErrorBoundary>
  )
}
