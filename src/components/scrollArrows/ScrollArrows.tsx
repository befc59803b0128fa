import { Suspense } from 'react'
import { isBrowser } from '../../app/device/platform'
import { lazyComponent } from '../../app/lazyCode/lazyComponent'
import { ErrorBoundary } from '../../focus/ErrorBoundary'
import type { ArrowProps } from './ArrowOverlay'

const ArrowOverlay = lazyComponent(() => import('./ArrowOverlay'), 'ArrowOverlay')

/** Arrows over a row, in a desktop's browser only. The row neither waits for their code nor fails with it. */
export function ScrollArrows(props: ArrowProps) {
  if (!isBrowser()) return null
  return (
    <ErrorBoundary place="overlay">
      <Suspense>
        <ArrowOverlay {...props} />
      </Suspense>
    </ErrorBoundary>
  )
}
