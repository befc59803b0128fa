import type { PerfFlags } from '../app/performance/performanceTiers'
import { performanceStore } from '../app/stores/performanceStore'
import { testSwitch } from '../host/testSwitch'

/** Lets a journey choose performance flags: `flags` from the start, `set` later. */
export function offerPerformanceSwitch(): void {
  const { flags, set } = testSwitch('performance', {
    flags: undefined as Partial<PerfFlags> | undefined,
    set: (chosen: Partial<PerfFlags>) => performanceStore.setState(state => ({ flags: { ...state.flags, ...chosen } })),
  })
  if (flags) set(flags)
}
