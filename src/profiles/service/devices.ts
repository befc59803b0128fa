// The account's list of devices, and this device's record in it.

import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { isPhone, isTablet, isTV } from '../../app/device/platform'
import { appStore } from '../../app/stores/appStore'
import { deviceStore } from '../../app/stores/deviceStore'
import { performanceStore } from '../../app/stores/performanceStore'
import type { UserDevice } from '../../schemas/profiles'

const ACTIVE_DEVICE_SECONDS = 48 * 3600

export const isActiveDevice = ({ timestamp }: UserDevice, now = serviceTimeSeconds()) =>
  Number(timestamp) > now - ACTIVE_DEVICE_SECONDS

/** Those that were sent away stay in the list until they hear of it, but no longer count. */
export const withoutRevoked = (devices: readonly UserDevice[]) => devices.filter(({ logout }) => logout !== true)

/** Whether this device is to sign out. */
export const isRevoked = (devices: readonly UserDevice[]): boolean =>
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
    timestamp: serviceTimeSeconds(),
    token: deviceToken,
    logout: false,
  }
}

/**
 * A device that is known keeps most of its record, and stays sent away if `seen` doesn't say otherwise. Those that
 * haven't been seen for two days leave the list, unless they were sent away: they may not know it yet.
 */
export function withDevice(devices: UserDevice[], seen: UserDevice): UserDevice[] {
  const { uuid, timestamp, ipaddress, formfactor, logout } = seen
  const renew = (device: UserDevice) => ({
    ...device,
    timestamp,
    ipaddress,
    formfactor,
    logout: logout ?? device.logout ?? false,
  })
  const all = devices.some(device => device.uuid === uuid)
    ? devices.map(device => (device.uuid === uuid ? renew(device) : device))
    : [...devices, renew(seen)]
  return all.filter(device => device.logout === true || isActiveDevice(device, Number(timestamp)))
}

/** Tells the operator which performance tier this device runs. */
export function stampOwnDevicePerfProfile(devices: UserDevice[]): UserDevice[] {
  const { enabled, tier } = performanceStore.getState()
  const { uniqueId } = deviceStore.getState()
  if (!enabled || !uniqueId) return devices
  return devices.map(device => (device.uuid === uniqueId ? { ...device, perfProfile: tier } : device))
}
