// Determines the device's id and description.

import { getGlobals } from '../base/app/deployment/globals'
import {
  isAndroidBased,
  isAndroidTV,
  isAppleTV,
  isFireTV,
  isMobile,
  isPhone,
  isTablet,
  isVidaa,
  isVR,
  isWebTV,
} from '../base/app/device/platform'
import { getBrowser, isCloudBrowser } from '../base/app/device/userAgent'
import { getWebtvDeviceId } from '../base/app/device/webtvDeviceId'
import { type DeviceState, deviceStore } from '../base/app/stores/deviceStore'
import { deviceInfo, getVisitorId } from '../base/host/device'

const updateDeviceStore = (facts: Partial<DeviceState>) => deviceStore.setState(facts)

/** Stores what the checks for tablets and headsets in platform.ts read in the builds for Android and iOS. */
export function recordFormFactor(): void {
  updateDeviceStore({ version: getGlobals().App_Version })
  if (isMobile()) updateDeviceStore({ isTablet: deviceInfo.isTablet(), isVR: deviceInfo.isHeadset() })
  // Browsers may refuse to lock the orientation, so the pages are turned instead.
  if (isPhone()) void import('./turnedPages').then(({ keepPortraitLayout }) => keepPortraitLayout(), ignore)
}

/** Doesn't wait for the model and the version. */
export async function recordNativeIdentity(): Promise<void> {
  void deviceInfo.getModel().then(model => updateDeviceStore({ model }), ignore)
  void deviceInfo.getReadableVersion().then(osVersion => updateDeviceStore({ osVersion }), ignore)
  const [uniqueId, serialNumber, macAddress] = await Promise.all(
    [deviceInfo.getUniqueId(), deviceInfo.getSerialNumber(), deviceInfo.getMacAddress()].map(id => id.catch(() => '')),
  )
  const ids = { uniqueId: uniqueId!, serialNumber: serialNumber!, macAddress: macAddress! }
  updateDeviceStore({ os: deviceInfo.getSystemName(), ...nativeIdentity(nativeDeviceType(), ids) })
}

const ignore = () => {}

type NativeDeviceType = 'FireTV' | 'AndroidTV' | 'AppleTV' | 'Android_Tablet' | 'iPad' | 'Android_Mobile' | 'iOS'
type Ids = { uniqueId: string; serialNumber: string; macAddress: string }

function nativeDeviceType(): NativeDeviceType {
  if (isFireTV()) return 'FireTV'
  if (isAndroidTV()) return 'AndroidTV'
  if (isAppleTV()) return 'AppleTV'
  if (isTablet() || isVR()) return isAndroidBased() ? 'Android_Tablet' : 'iPad'
  return isAndroidBased() ? 'Android_Mobile' : 'iOS'
}

// Devices that don't disclose an id or an address return one of these values.
const NO_ID = ['', 'Not Set', 'unknown']
const NO_MAC_ADDRESS = ['', 'Not Set', '0', '02:00:00:00:00:00']

export function nativeIdentity(deviceType: NativeDeviceType, { uniqueId, serialNumber, macAddress }: Ids) {
  const firstValid = (...ids: string[]) => ids.find(id => !NO_ID.includes(id)) ?? ''
  switch (deviceType) {
    case 'FireTV':
      return { deviceType, uniqueId: uniqueId || serialNumber || macAddress }
    case 'AppleTV':
      return { deviceType, uniqueId }
    case 'AndroidTV':
      // A device that discloses its MAC address counts as a set-top box.
      if (!NO_MAC_ADDRESS.includes(macAddress)) return { deviceType, uniqueId: macAddress, isSetTopBox: true }
      return { deviceType, uniqueId: firstValid(serialNumber, uniqueId) }
    default:
      return { deviceType, uniqueId: firstValid(serialNumber, uniqueId) }
  }
}

export async function recordWebIdentity(): Promise<void> {
  const deviceOs = await deviceInfo.getBaseOs()
  updateDeviceStore({
    model: getBrowser().name,
    cloudBrowser: isCloudBrowser(deviceInfo.userAgent()),
    deviceOs,
    osVersion: '1.0.0',
  })
  await (isWebTV() ? applyWebTvDeviceInfo() : applyBrowserDeviceInfo())
}

async function applyWebTvDeviceInfo(): Promise<void> {
  updateDeviceStore({ os: deviceInfo.getSystemName(), deviceType: deviceInfo.getDeviceType() })
  if (!isVidaa()) void deviceInfo.getModel().then(model => model && updateDeviceStore({ model }), ignore)
  updateDeviceStore({ uniqueId: (await deviceInfo.getUniqueId().catch(() => '')) || getWebtvDeviceId() })
}

async function applyBrowserDeviceInfo(): Promise<void> {
  // If this code can't be loaded, the page keeps the desktop layout.
  const mobilePage = import('./mobilePageMode').catch(() => undefined)
  updateDeviceStore({ os: 'WebTV', deviceType: 'WebTV', uniqueId: await getVisitorId() })
  ;(await mobilePage)?.enterMobilePageModeIfMobile()
}
