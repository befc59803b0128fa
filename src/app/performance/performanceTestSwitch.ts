import { testSwitch } from '../../host/testSwitch'
import { performanceStore } from '../stores/performanceStore'
import type { PerfFlags } from './performanceTiers'

const chosen = {
  /** They hold over those of any tier. */
  flags: {} as Partial<PerfFlags>,
  /** However busy the machine is, the tier stays. */
  keepsTier: false,
  set(flags: Partial<PerfFlags>): void {
    chosen.flags = { ...chosen.flags, ...flags }
    performanceStore.setState(state => ({ flags: withFlagOverrides(state.flags) }))
  },
}

/** Lets a journey choose performance flags: `flags` from the start, `set` later. */
export function exposePerformanceToTests(): void {
  testSwitch('performance', chosen)
  chosen.set({})
}

export const withFlagOverrides = (flags: Readonly<PerfFlags>): PerfFlags => ({ ...flags, ...chosen.flags })

export const isTierDemotionDisabled = (): boolean => chosen.keepsTier
