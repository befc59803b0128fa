// Whether an element is shown on this kind of device.
import * as platform from '../../../base/app/device/platform'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { deviceInfo } from '../../../base/host/device'
import { asFlag, isPlainObject } from '../../../base/schemas/values'

const isBrowserOn = (system: string) => () => platform.isBrowser() && deviceInfo.desktopSystem() === system

/** The descriptor's switches by device, of which the first match applies. */
const SWITCHES: [isThisDevice: () => boolean, group: string, name: string][] = [
  [() => platform.isTablet() && platform.isIOS(), 'tablets', 'ios'],
  [() => platform.isTablet() && platform.isAndroid(), 'tablets', 'android'],
  [platform.isIOS, 'phones', 'ios'],
  [platform.isAndroid, 'phones', 'android'],
  [platform.isAndroidTV, 'mediaplayers', 'androidtv'],
  [platform.isFireTV, 'mediaplayers', 'firetv'],
  [platform.isAppleTV, 'mediaplayers', 'appletv'],
  [isBrowserOn('windows'), 'web', 'windows'],
  [isBrowserOn('macos'), 'web', 'osx'],
  [platform.isTizen, 'smart_tvs', 'tizen'],
  [platform.isWebOS, 'smart_tvs', 'webos'],
  [platform.isVidaa, 'smart_tvs', 'vidaa'],
  [platform.isTitanOS, 'smart_tvs', 'titanos'],
]

/** If there are switches, a missing switch counts as on, but for Android set-top boxes as off. */
export function applyRailDeviceFilter(devices: unknown): boolean {
  if (!isPlainObject(devices)) return true
  const read = (group: string, name: string) => {
    const switches = devices[group]
    return isPlainObject(switches) ? asFlag(switches[name]) : undefined
  }
  if (platform.isAndroidTV() && deviceStore.getState().isSetTopBox) return read('stb', 'android') === true
  const match = SWITCHES.find(([isThisDevice]) => isThisDevice())
  return !match || read(match[1], match[2]) !== false
}
