import { testSwitch } from '../../host/testSwitch'
import { performanceStore } from '../stores/performanceStore'
import type { PerfFlags } from './performanceTiers'

const overrides = {
  /** These flags replace those of the tier. */
  flags: {} as Partial<PerfFlags>,
  /** If true, the tier isn't lowered, however slow the machine is. */
  keepsTier: false,
  set(flags: Partial<PerfFlags>): void {
    overrides.flags = { ...overrides.flags, ...flags }
    performanceStore.setState(state => ({ flags: withFlagOverrides(state.flags) }))
  },
}

/** Lets end-to-end tests override performance flags: `flags` before the start, `set` later. */
export function exposePerformanceToTests(): void {
  testSwitch('performance', overrides)
  overrides.set({})
}

export const withFlagOverrides = (flags: Readonly<PerfFlags>): PerfFlags => ({ ...flags, ...overrides.flags })

export const isTierDemotionDisabled = (): boolean => overrides.keepsTier
