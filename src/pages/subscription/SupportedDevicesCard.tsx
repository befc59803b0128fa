import { useMemo } from 'react'
import { isPhone } from '../../base/app/device/platform'
import { getFontSize } from '../../base/app/layout/fontSize'
import { s } from '../../base/app/layout/sizes'
import { useAppStore } from '../../base/app/stores/appStore'
import { useTranslation } from '../../base/app/texts/useTranslation'
import { Text } from '../../kit/components/texts/Text'
import { View } from '../../kit/focus/primitives'
import { SettingsCard } from '../settings/cards/SettingsCard'
import { SettingsSectionTitle, useSettingsTextColor } from '../settings/cards/SettingsRow'
import { getSupportedDeviceGroups, type SupportedDeviceGroup } from './supportedDevices'

export function SupportedDevicesCard() {
  const devices = useAppStore(({ product }) => product?.settings?.devices)
  const groups = useMemo(() => getSupportedDeviceGroups(devices), [devices])
  if (!groups.length) return null
  const half = Math.ceil(groups.length / 2)
  return (
    <SettingsCard testID="subscription_pressable_element_5">
      <SettingsSectionTitle titleKey="your_supported_devices" testID="subscription_supported_devices_title" />
      <View testID="subscription_devices_row" style={{ flexDirection: 'row' }}>
        <Column groups={groups.slice(0, half)} />
        <Column groups={groups.slice(half)} />
      </View>
    </SettingsCard>
  )
}

function Column({ groups }: { groups: readonly SupportedDeviceGroup[] }) {
  const translate = useTranslation()
  const color = useSettingsTextColor()
  const heading = { color, fontSize: getFontSize(isPhone() ? 'text-lg' : 'text-base'), fontWeight: 600 }
  return (
    <View style={{ flex: 1, gap: s(10) }}>
      {groups.map(({ labelKey, devices }) => (
        <View key={labelKey}>
          <Text style={{ ...heading, marginBottom: s(4) }}>{`${translate(labelKey)}:`}</Text>
          {devices.map(name => (
            <Text key={name} style={{ color, fontSize: getFontSize('text-sm') }}>
              {name}
            </Text>
          ))}
        </View>
      ))}
    </View>
  )
}
