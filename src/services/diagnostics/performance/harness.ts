// Settings with which a developer controls the performance tiers for a test.
import { debugSwitches, IS_DEBUGABLE, type PerfHarness } from '../../../base/app/deployment/debugSwitches'

/** Undefined outside debug builds. */
export function getHarness(): Partial<PerfHarness> | undefined {
  const harness = debugSwitches().performance?.harness
  return IS_DEBUGABLE && harness?.enabled === true ? harness : undefined
}
