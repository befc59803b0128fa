import { serviceTimeSeconds } from '../../base/app/clocks/serviceClock'
import { isPhone, isTablet, isTV } from '../../base/app/device/platform'
import { appStore } from '../../base/app/stores/appStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { performanceStore } from '../../base/app/stores/performanceStore'
import type { UserDevice } from '../../base/schemas/profiles'

const ACTIVE_DEVICE_SECONDS = 48 * 3600

export const isActiveDevice = ({ timestamp }: UserDevice) =>
  Number(timestamp) > serviceTimeSeconds() - ACTIVE_DEVICE_SECONDS

export const withoutRevoked = (devices: readonly UserDevice[]) => devices.filter(({ logout }) => logout !== true)

export const isOwnDeviceRevoked = (devices: readonly UserDevice[]): boolean =>
  devices.some(({ uuid, logout }) => uuid === deviceStore.getState().uniqueId && logout === true)

export function ownDeviceRecord(): UserDevice {
  const { model, deviceType, version, uniqueId, ipAddress, deviceToken } = deviceStore.getState()
  const { city, country } = appStore.getState()
  return {
    model,
    type: deviceType,
    formfactor: isTV() ? 'Television' : isPhone() ? 'Phone' : isTablet() ? 'Tablet' : 'Desktop',
    version,
    uuid: uniqueId,
    city,
    country,
    ipaddress: ipAddress,
    // `withDevice` replaces this time.
    timestamp: serviceTimeSeconds(),
    token: deviceToken,
    logout: false,
  }
}

/**
 * Adds or updates a device, and removes those that haven't been seen for two days. Revoked devices stay, because they
 * may still have to sign out.
 */
export function withDevice(devices: UserDevice[], seen: UserDevice): UserDevice[] {
  const { uuid, ipaddress, formfactor, logout } = seen
  // The record's own time isn't used: it may be days old, and the device would then be removed again.
  const timestamp = serviceTimeSeconds()
  const updateRecord = (device: UserDevice) => ({
    ...device,
    timestamp,
    ipaddress,
    formfactor,
    logout: logout ?? device.logout ?? false,
  })
  const all = devices.some(device => device.uuid === uuid)
    ? devices.map(device => (device.uuid === uuid ? updateRecord(device) : device))
    : [...devices, updateRecord(seen)]
  return all.filter(device => device.logout === true || isActiveDevice(device))
}

export function stampOwnDevicePerfProfile(devices: UserDevice[]): UserDevice[] {
  const { enabled, tier } = performanceStore.getState()
  const { uniqueId } = deviceStore.getState()
  if (!enabled || !uniqueId) return devices
  return devices.map(device => (device.uuid === uniqueId ? { ...device, perfProfile: tier } : device))
}
