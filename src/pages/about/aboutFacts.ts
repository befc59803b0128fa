// Collects facts about the application and its device for the About page.
import { getGlobals } from '../../base/app/deployment/globals'
import { appStore } from '../../base/app/stores/appStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { performanceStore } from '../../base/app/stores/performanceStore'
import { getTranslation } from '../../base/app/texts/texts'
import { deviceInfo } from '../../base/host/device'
import { reachability } from '../../base/host/reachability'
import { storageSpace } from '../../base/host/stored/space'

type Fact = { labelKey: string; value: string }
export type FactSection = { titleKey: string; facts: Fact[] }

const CONNECTIONS: Record<string, string> = { wifi: 'Wi-Fi', ethernet: 'Ethernet' }

export async function aboutFacts(): Promise<FactSection[]> {
  const { AppName, App_Version, AppPackageID } = getGlobals()
  const { application, selectedLanguage } = appStore.getState()
  const { model, uniqueId, ipAddress } = deviceStore.getState()
  const { enabled, tier } = performanceStore.getState()
  const connection = reachability().type
  const [systemVersion, space, totalMemory, usedMemory] = await Promise.all([
    deviceInfo.getReadableVersion(),
    storageSpace(),
    deviceInfo.getTotalMemory(),
    deviceInfo.getUsedMemory(),
  ])
  return [
    section('about_application', {
      about_name: application.branding?.name || AppName,
      about_version: App_Version,
      about_package: AppPackageID,
      about_language: selectedLanguage,
    }),
    section('about_device', {
      about_model: model,
      about_system: [deviceInfo.getSystemName(), systemVersion].filter(Boolean).join(' '),
      about_id: uniqueId,
    }),
    section('about_network', {
      about_connection: connection === 'cellular' ? getTranslation('about_cellular') : CONNECTIONS[connection],
      about_address: ipAddress,
    }),
    section('about_storage', { about_used: formatBytes(space?.used), about_free: formatBytes(space?.free) }),
    section('about_memory', { about_total: formatBytes(totalMemory), about_used: formatBytes(usedMemory) }),
    section('about_performance', { about_tier: enabled ? getTranslation(`about_tier_${tier}`) : '' }),
  ].filter(({ facts }) => facts.length > 0)
}

const section = (titleKey: string, values: Record<string, string | undefined>): FactSection => ({
  titleKey,
  facts: Object.entries(values).flatMap(([labelKey, value]) => (value ? { labelKey, value } : [])),
})

const UNITS = ['KB', 'MB', 'GB', 'TB']

/** Formats a size with the largest fitting unit, from KB upwards. */
export function formatBytes(bytes: number | undefined): string {
  if (bytes === undefined) return ''
  const step = Math.min(Math.max(Math.floor(Math.log2(bytes || 1) / 10), 1), UNITS.length)
  return `${formatNumber(bytes / 2 ** (step * 10))} ${UNITS[step - 1]}`
}

/** Formats a number with at most one decimal. */
export function formatNumber(value: number): string {
  const { selectedLanguageCode: code } = appStore.getState()
  // `toLocaleString` throws for an invalid code, such as "pt_BR".
  const locale = /^[a-z]{2,3}(-[a-z]{2})?$/i.test(code) ? code : 'en'
  return value.toLocaleString(locale, { maximumFractionDigits: value < 100 ? 1 : 0 })
}
