// Reads the device properties from which the performance tier is chosen.

import { BUILD_GLOBALS } from '../../../base/app/deployment/globals'
import { isAndroidBased, isApple, isWebTV } from '../../../base/app/device/platform'
import { withTimeout } from '../../../base/app/requests/withTimeout'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import type { DeviceSignals } from '../../../base/app/stores/performanceStore'
import { deviceInfo } from '../../../base/host/device'

const PLATFORMS = 'tizen webos vidaa vega titanos firetv androidtv tvos ios android web'.split(' ')

const TEXT_TIMEOUT_MS = 1500
const MEMORY_TIMEOUT_MS = 4000

/** The year of a device by its version, from the newest to the oldest. */
type Years = [from: number, year: number][]

const SYSTEM_YEARS: Record<string, Years> = {
  tizen: [[8, 2024], [7, 2023], [6.5, 2022], [6, 2021], [5.5, 2020], [5, 2019], [4, 2018], [3, 2017], [2.4, 2015], [2.3, 2014]], // biome-ignore format: a table
  webos: [[9, 2024], [8, 2023], [7, 2022], [6, 2021], [5, 2020], [4.5, 2019], [4, 2018], [3.5, 2017], [3, 2016]], // biome-ignore format: a table
}

const API_LEVEL_YEARS: Years = [[35, 2024], [34, 2023], [32, 2022], [31, 2021], [30, 2020], [29, 2019], [28, 2018], [26, 2017], [24, 2016], [23, 2015], [21, 2014]] // biome-ignore format: a table

const APPLE_YEARS: Record<string, number> = {
  'AppleTV5,3': 2015,
  'AppleTV6,2': 2017,
  'AppleTV11,1': 2021,
  'AppleTV14,1': 2022,
}

const yearOf = (years: Years | undefined, value: number) => years?.find(([from]) => value >= from)?.[1] ?? null

const versionToYear = (platform: string, version: string | null) =>
  yearOf(SYSTEM_YEARS[platform], Number.parseFloat(version ?? ''))

const apiLevelToYear = (level: number | undefined) => yearOf(API_LEVEL_YEARS, level ?? Number.NaN)

/** The asynchronous properties have time limits, as the first page waits for this function. */
export async function gatherDeviceSignals(): Promise<DeviceSignals> {
  const [model, version, memory, apiLevel, modelId] = await Promise.all([
    within(TEXT_TIMEOUT_MS, deviceInfo.getModel()),
    within(TEXT_TIMEOUT_MS, deviceInfo.getReadableVersion()),
    within(MEMORY_TIMEOUT_MS, deviceInfo.getTotalMemory()),
    isAndroidBased() ? within(TEXT_TIMEOUT_MS, deviceInfo.getFirstApiLevel()) : undefined,
    isApple() ? within(TEXT_TIMEOUT_MS, deviceInfo.getDeviceId()) : undefined,
  ])
  const platform = PLATFORMS.includes(BUILD_GLOBALS.PLATFORM) ? BUILD_GLOBALS.PLATFORM : 'other'
  const osVersion = version && !Number.isNaN(Number.parseFloat(version)) ? version : null
  if (osVersion && isWebTV()) deviceStore.setState({ osVersion })
  return {
    platform,
    osVersion,
    deviceYear: versionToYear(platform, osVersion) ?? apiLevelToYear(apiLevel) ?? APPLE_YEARS[modelId ?? ''] ?? null,
    totalRamMb: memory ? Math.round(memory / 2 ** 20) : null,
    cpuCores: deviceInfo.processorCount() ?? null,
    model: model || null,
    modelId: modelId || null,
    isSetTopBox: deviceStore.getState().isSetTopBox,
  }
}

const within = <Fact>(limitMs: number, fact: Promise<Fact>) => withTimeout(fact, limitMs).catch(() => undefined)
