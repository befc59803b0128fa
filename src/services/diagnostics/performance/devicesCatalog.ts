// The device catalogue assigns a performance tier to known devices.
import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import { debugSwitches } from '../../../base/app/deployment/debugSwitches'
import { addresses } from '../../../base/app/deployment/globals'
import type { PerfTier } from '../../../base/app/performance/performanceTiers'
import { fetchWithTimeout } from '../../../base/app/requests/fetchWithTimeout'
import { retrieveJson, storeJson } from '../../../base/app/stores/jsonStorage'
import { isPlainObject, recordsOf } from '../../../base/schemas/values'
import { isTier } from './tierConfig'

export const PERF_DEVICES_KEY = 'perf.devices.v1'
const CATALOG_PATH = 'nl-ams-1/donotremove/kortam/devices/devices.json'
const CATALOG_TIMEOUT_MS = 1500

export type PerfDeviceGroup = {
  name: string
  tier: PerfTier
  match: { year_min?: number; year_max?: number; total_ram_max_mb?: number; model_patterns: string[] }
}

export type DevicesCatalog = { version: number; platforms: { code: string; device_groups: PerfDeviceGroup[] }[] }

/** If the catalogue can't be loaded, the last stored one is used. */
export async function loadDevicesCatalog(): Promise<DevicesCatalog | undefined> {
  if (debugSwitches().performance?.USE_LOCAL_DEVICES_CATALOG) {
    return parseDevicesCatalog((await import('./localDevicesCatalog.json')).default)
  }
  try {
    const address = addresses().contentCdn + CATALOG_PATH
    const response = await fetchWithTimeout(address, { cache: 'no-cache' }, CATALOG_TIMEOUT_MS)
    const catalog = parseDevicesCatalog(await response.json())
    if (catalog?.platforms.length) {
      void storeJson(PERF_DEVICES_KEY, { fetchedAt: serviceTimeMs(), catalog })
      return catalog
    }
  } catch {}
  const stored = await retrieveJson<{ catalog?: unknown }>(PERF_DEVICES_KEY)
  return parseDevicesCatalog(stored?.catalog)
}

/** Drops invalid platforms and groups, and conditions of the wrong type. */
export function parseDevicesCatalog(value: unknown): DevicesCatalog | undefined {
  if (!isPlainObject(value) || !Array.isArray(value.platforms)) return undefined
  return {
    version: numberOf(value.version) ?? 0,
    platforms: recordsOf(value.platforms).flatMap(({ code, device_groups }) =>
      typeof code === 'string' && Array.isArray(device_groups)
        ? { code, device_groups: recordsOf(device_groups).flatMap(parseGroup) }
        : [],
    ),
  }
}

function parseGroup({ name, tier, match }: Record<string, unknown>): PerfDeviceGroup[] {
  if (typeof name !== 'string' || !isTier(tier) || !isPlainObject(match)) return []
  const patterns = Array.isArray(match.model_patterns) ? match.model_patterns : []
  return [
    {
      name,
      tier,
      match: {
        year_min: numberOf(match.year_min),
        year_max: numberOf(match.year_max),
        total_ram_max_mb: numberOf(match.total_ram_max_mb),
        model_patterns: patterns.filter(pattern => typeof pattern === 'string'),
      },
    },
  ]
}

const numberOf = (value: unknown) => (typeof value === 'number' ? value : undefined)
