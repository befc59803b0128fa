// What a developer has set to drive the tiers by hand.
import { debugSwitches, IS_DEBUGABLE, type PerfHarness } from '../../../app/deployment/debugSwitches'

/** Only a debug build has one. */
export function getHarness(): Partial<PerfHarness> | undefined {
  const harness = debugSwitches().performance?.harness
  return IS_DEBUGABLE && harness?.enabled === true ? harness : undefined
}
