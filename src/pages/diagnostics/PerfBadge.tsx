import { Suspense, useState } from 'react'
import { debugSwitches } from '../../base/app/deployment/debugSwitches'
import { lazyComponent } from '../../base/app/lazyCode/lazyComponent'
import { getHarness } from '../../services/diagnostics/performance/harness'

const PerfPanel = lazyComponent(() => import('./PerfPanel'), 'PerfPanel')

/** Shows the performance tier if a developer has enabled that. */
export function PerfBadge() {
  const [isWanted] = useState(() => debugSwitches().performance?.SHOW_PERF_DEBUG || getHarness()?.showBadge)
  return isWanted ? (
    <Suspense>
      <PerfPanel />
    </Suspense>
  ) : null
}
