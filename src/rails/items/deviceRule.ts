// Whether an element may show on this kind of device.
import * as platform from '../../app/device/platform'
import { deviceStore } from '../../app/stores/deviceStore'
import { deviceInfo } from '../../host/device'
import { asFlag, isPlainObject } from '../../schemas/values'

const isBrowserOn = (system: string) => () => platform.isBrowser() && deviceInfo.desktopSystem() === system

/** The first line that describes this device names its switch. */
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

/** Whether an element shows here. A set-top box has to be named; every other device has to be ruled out. */
export function applyRailDeviceFilter(devices: unknown): boolean {
  if (!isPlainObject(devices)) return true
  const read = (group: string, name: string) => {
    const switches = devices[group]
    return isPlainObject(switches) ? asFlag(switches[name]) : undefined
  }
  if (platform.isAndroidTV() && deviceStore.getState().isSetTopBox) return read('stb', 'android') === true
  const line = SWITCHES.find(([isThisDevice]) => isThisDevice())
  return !line || read(line[1], line[2]) !== false
}
