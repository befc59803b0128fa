// Who the device is, as the account service, reports and stream addresses name it.

import { getGlobals } from '../app/deployment/globals'
import {
  isAndroidBased,
  isAndroidTV,
  isAppleTV,
  isFireTV,
  isMobile,
  isTablet,
  isVidaa,
  isVR,
  isWebTV,
} from '../app/device/platform'
import { getBrowser, isCloudBrowser } from '../app/device/userAgent'
import { getWebtvDeviceId } from '../app/device/webtvDeviceId'
import { type DeviceState, deviceStore } from '../app/stores/deviceStore'
import { deviceInfo, getVisitorId } from '../host/device'

const record = (facts: Partial<DeviceState>) => deviceStore.setState(facts)

/** Tablets and headsets among the phone builds: the platform's predicates rest on it. */
export function recordFormFactor(): void {
  record({ version: getGlobals().App_Version })
  if (isMobile()) record({ isTablet: deviceInfo.isTablet(), isVR: deviceInfo.isHeadset() })
}

/** Model and version may come later than the rest; nothing waits for them. */
export async function recordNativeIdentity(): Promise<void> {
  void deviceInfo.getModel().then(model => record({ model }), ignore)
  void deviceInfo.getReadableVersion().then(osVersion => record({ osVersion }), ignore)
  const [uniqueId, serialNumber, macAddress] = await Promise.all(
    [deviceInfo.getUniqueId(), deviceInfo.getSerialNumber(), deviceInfo.getMacAddress()].map(id => id.catch(() => '')),
  )
  const ids = { uniqueId: uniqueId!, serialNumber: serialNumber!, macAddress: macAddress! }
  record({ os: deviceInfo.getSystemName(), ...nativeIdentity(nativeDeviceType(), ids) })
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

// Devices that keep a fact to themselves answer with one of these.
const NO_ID = ['', 'Not Set', 'unknown']
const NO_MAC_ADDRESS = ['', 'Not Set', '0', '02:00:00:00:00:00']

export function nativeIdentity(deviceType: NativeDeviceType, { uniqueId, serialNumber, macAddress }: Ids) {
  const usable = (...ids: string[]) => ids.find(id => !NO_ID.includes(id)) ?? ''
  switch (deviceType) {
    case 'FireTV':
      return { deviceType, uniqueId: uniqueId || serialNumber || macAddress }
    case 'AppleTV':
      return { deviceType, uniqueId }
    case 'AndroidTV':
      // Only a box with a network interface of its own tells its address.
      if (!NO_MAC_ADDRESS.includes(macAddress)) return { deviceType, uniqueId: macAddress, isSetTopBox: true }
      return { deviceType, uniqueId: usable(serialNumber, uniqueId) }
    default:
      return { deviceType, uniqueId: usable(serialNumber, uniqueId) }
  }
}

export async function recordWebIdentity(): Promise<void> {
  const deviceOs = await deviceInfo.getBaseOs()
  record({
    model: getBrowser().name,
    cloudBrowser: isCloudBrowser(deviceInfo.userAgent()),
    deviceOs,
    osVersion: '1.0.0',
  })
  await (isWebTV() ? applyWebTvDeviceInfo() : applyBrowserDeviceInfo())
}

async function applyWebTvDeviceInfo(): Promise<void> {
  record({ os: deviceInfo.getSystemName(), deviceType: deviceInfo.getDeviceType() })
  if (!isVidaa()) void deviceInfo.getModel().then(model => model && record({ model }), ignore)
  record({ uniqueId: (await deviceInfo.getUniqueId().catch(() => '')) || getWebtvDeviceId() })
}

async function applyBrowserDeviceInfo(): Promise<void> {
  // No other build needs it. A page whose code doesn't come starts as on a desk.
  const mobilePage = import('./mobilePageMode').catch(() => undefined)
  record({ os: 'WebTV', deviceType: 'WebTV', uniqueId: await getVisitorId() })
  ;(await mobilePage)?.enterMobilePageModeIfMobile()
}
