// Determines the performance tier for a device.
import { type PerfTier, TIER_ORDER } from '../../../base/app/performance/performanceTiers'
import type { DeviceSignals } from '../../../base/app/stores/performanceStore'
import type { DevicesCatalog, PerfDeviceGroup } from './devicesCatalog'
import type { PerfBucket } from './tierConfig'

export type TierClassification = {
  tier: PerfTier | null
  source: 'bucket' | 'catalog' | 'heuristic' | 'unknown'
  pinned: boolean
  /** The name of the bucket or group. */
  name?: string
}

export function classify(
  signals: DeviceSignals,
  buckets: PerfBucket[],
  catalog: DevicesCatalog | undefined,
): TierClassification {
  const bucket = buckets.find(({ match }) => matchesBucket(match, signals))
  if (bucket) return { tier: bucket.tier, source: 'bucket', pinned: bucket.pin, name: bucket.name }
  const group = catalog && matchDeviceGroups(catalog, signals)
  if (group) return { tier: group.tier, source: 'catalog', pinned: false, name: group.name }
  const tier = tierByHardware(signals)
  return { tier, source: tier ? 'heuristic' : 'unknown', pinned: false }
}

function tierByHardware({ deviceYear, totalRamMb, cpuCores }: DeviceSignals): PerfTier | null {
  if (deviceYear === null && totalRamMb === null) return null
  const isOlderThan = (year: number) => deviceYear !== null && deviceYear < year
  const hasAtMost = (megabytes: number) => totalRamMb !== null && totalRamMb <= megabytes
  if (isOlderThan(2018) || hasAtMost(768)) return 'lite'
  if (isOlderThan(2022) && cpuCores !== null && cpuCores <= 2) return 'lite'
  return isOlderThan(2020) || hasAtMost(1024) ? 'balanced' : 'high'
}

/** An unknown value is outside any limit, but a limit that isn't a number is ignored. */
const isAtMost = (value: number | null, limit: unknown) =>
  typeof limit !== 'number' || Number.isNaN(limit) || (value !== null && value <= limit)
const isAtLeast = (value: number | null, limit: unknown) =>
  typeof limit !== 'number' || (value !== null && value >= limit)

function matchesBucket(match: PerfBucket['match'], signals: DeviceSignals): boolean {
  const { deviceYear, osVersion, model } = signals
  return (
    (!match.platforms || match.platforms.includes(signals.platform)) &&
    isAtMost(deviceYear, match.device_year_max) &&
    isAtLeast(deviceYear, match.device_year_min) &&
    isAtMost(osVersion === null ? null : Number.parseFloat(osVersion), Number.parseFloat(match.os_version_max ?? '')) &&
    (!match.models || (model !== null && match.models.some(pattern => safeRegexTest(pattern, model)))) &&
    isAtMost(signals.totalRamMb, match.total_ram_max_mb) &&
    (typeof match.set_top_box !== 'boolean' || match.set_top_box === signals.isSetTopBox)
  )
}

const CATALOG_CODES: Record<string, string> = { vega: 'vegaos' }

/** Returns the matching group with the lightest tier. */
function matchDeviceGroups(catalog: DevicesCatalog, signals: DeviceSignals): PerfDeviceGroup | undefined {
  const code = CATALOG_CODES[signals.platform] ?? signals.platform
  const groups = catalog.platforms.find(platform => platform.code === code)?.device_groups ?? []
  const names = namesOf(signals)
  const matching = groups.filter(({ match }) => matchesGroup(match, signals, names))
  return [...TIER_ORDER]
    .reverse()
    .map(tier => matching.find(group => group.tier === tier))
    .find(Boolean)
}

function namesOf({ platform, model, modelId, osVersion }: DeviceSignals): string[] {
  const major = Number.parseInt(osVersion ?? '', 10)
  const system = platform === 'webos' && !Number.isNaN(major) ? `webOS ${major}` : null
  return [model, modelId, osVersion, system].filter(name => name !== null)
}

/** Conditions about an unknown year or memory are ignored, but at least one condition must have been checked. */
function matchesGroup(match: PerfDeviceGroup['match'], { deviceYear, totalRamMb }: DeviceSignals, names: string[]) {
  const { year_min, year_max, total_ram_max_mb, model_patterns } = match
  const checks: boolean[] = []
  if (deviceYear !== null && (year_min ?? year_max) !== undefined)
    checks.push(isAtLeast(deviceYear, year_min) && isAtMost(deviceYear, year_max))
  if (totalRamMb !== null && total_ram_max_mb !== undefined) checks.push(totalRamMb <= total_ram_max_mb)
  if (model_patterns.length > 0 && names.length > 0)
    checks.push(model_patterns.some(pattern => names.some(name => safeRegexTest(pattern, name))))
  return checks.length > 0 && checks.every(Boolean)
}

function safeRegexTest(pattern: string, text: string): boolean {
  try {
    return new RegExp(pattern, 'i').test(text)
  } catch {
    return false
  }
}
