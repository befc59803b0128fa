import { faTrashCan } from '@fortawesome/free-solid-svg-icons/faTrashCan'
import { useEffect, useState } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { deviceStore, useDeviceStore } from '../../../base/app/stores/deviceStore'
import { formatUnixDate } from '../../../base/app/texts/formatUnixDate'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import type { UserDevice } from '../../../base/schemas/profiles'
import { Text } from '../../../kit/components/texts/Text'
import { setFocus } from '../../../kit/focus/focus'
import { Modal } from '../../../kit/modals/Modal'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { Reporting } from '../../../services/diagnostics/reports/Reporting'
import { ActionType, PageType } from '../../../services/diagnostics/reports/reportTypes'
import { revokeDevice } from '../../../services/profiles/allProfiles'
import { withoutRevoked } from '../../../services/profiles/devices'
import { getProfiles } from '../../../services/profiles/profileDocuments'
import { CardActionLabel } from '../cards/CardActionLabel'
import { LoadedCards, NoticeCard } from '../cards/LoadedCards'
import { SettingsCard } from '../cards/SettingsCard'
import { SettingsPageFrame } from '../cards/SettingsPageFrame'
import { SettingsRow, useSettingsTextColor } from '../cards/SettingsRow'

const readDevices = async () => withoutRevoked((await getProfiles())?.devices ?? [])

/** Lists the devices that use the account. */
export const DevicesScreen = () => (
  <SettingsPageFrame name="devices" titleKey="your_devices" subtitleKey="device_info" pageType={PageType.DEVICES}>
    <LoadedCards load={readDevices}>{devices => <Devices stored={devices} />}</LoadedCards>
  </SettingsPageFrame>
)

const cardKey = (device: UserDevice | undefined) => (device ? `device-${device.uuid}` : 'menuitem-Devices')

function Devices({ stored }: { stored: readonly UserDevice[] }) {
  const [devices, setDevices] = useState(stored)
  const [selectedDevice, selectDevice] = useState<UserDevice>()
  const [nextFocus, setNextFocus] = useState<{ key: string }>()
  const { getModal } = useGlobalStyles()
  const dialog = useAppStore(({ application }) => application.theme?.modals?.parental)
  // The focus moves in an effect, because the removed card and the dialog have to unmount first.
  useEffect(() => {
    if (nextFocus) setFocus(nextFocus.key)
  }, [nextFocus])

  const remove = (device: UserDevice) => {
    const remaining = devices.filter(one => one !== device)
    const index = devices.indexOf(device)
    selectDevice(undefined)
    setDevices(remaining)
    // An object, so that the effect also runs if two removals in a row focus the same card.
    setNextFocus({ key: cardKey(remaining[index] ?? remaining[index - 1]) })
    void revokeDevice(device.uuid)
    Reporting.sendReport('action', { actionType: ActionType.DELETE_DEVICE })
  }

  if (devices.length === 0) return <NoticeCard textKey="no_content" testID="devices_empty" />
  return (
    <>
      {devices.map(device => (
        <Device key={device.uuid} device={device} onPress={() => selectDevice(device)} />
      ))}
      {selectedDevice && (
        <Modal
          type="remove_device"
          testID="remove_device"
          styling={getModal(dialog)}
          subtext={nameOf(selectedDevice)}
          setShowModal={() => selectDevice(undefined)}
          submitChoice={() => remove(selectedDevice)}
        />
      )}
    </>
  )
}

const nameOf = ({ model, formfactor, type }: UserDevice) => model || formfactor || type || ''

function Device({ device, onPress }: { device: UserDevice; onPress: () => void }) {
  const translate = useTranslation()
  const color = useSettingsTextColor()
  const clock = useDeviceStore(state => state.clockSetting)
  const isThisOne = device.uuid === deviceStore.getState().uniqueId
  const location = [device.city, device.country].filter(Boolean).join(', ')
  const lastUse = device.timestamp ? formatUnixDate(device.timestamp, `ll ${clock}`) : ''
  return (
    <SettingsCard
      testID="devices_card"
      focusKey={cardKey(device)}
      accessibilityLabel={[nameOf(device), isThisOne && translate('this_device'), location, lastUse]
        .filter(Boolean)
        .join(' ')}
      onPress={isThisOne ? undefined : onPress}
    >
      <Text style={{ color, fontSize: getFontSize('text-lg'), fontWeight: 600, marginBottom: s(6) }}>
        {isThisOne ? [nameOf(device), translate('this_device')].filter(Boolean).join(' · ') : nameOf(device)}
      </Text>
      {location && <SettingsRow labelKey="device_place" value={location} />}
      {lastUse && <SettingsRow labelKey="last_use" value={lastUse} />}
      {!isThisOne && <CardActionLabel icon={faTrashCan} labelKey="remove" />}
    </SettingsCard>
  )
}
