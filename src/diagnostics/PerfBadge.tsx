import { Suspense, useState } from 'react'
import { debugSwitches } from '../app/deployment/debugSwitches'
import { lazyComponent } from '../app/lazyCode/lazyComponent'
import { getHarness } from './service/performance/harness'

const PerfPanel = lazyComponent(() => import('./PerfPanel'), 'PerfPanel')

/** The performance tier on the screen, when a developer asks for it. */
export function PerfBadge() {
  const [isWanted] = useState(() => debugSwitches().performance?.SHOW_PERF_DEBUG || getHarness()?.showBadge)
  return isWanted ? (
    <Suspense>
      <PerfPanel />
    </Suspense>
  ) : null
}
