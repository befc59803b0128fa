// The platform of this build, and the kind of device that it runs on.
import { BUILD_GLOBALS } from '../deployment/globals'
import { deviceStore } from '../stores/deviceStore'

const platform = BUILD_GLOBALS.PLATFORM
const isOneOf = (...platforms: string[]) => platforms.includes(platform)

const web = isOneOf('web')
const android = isOneOf('android')
const ios = isOneOf('ios')
const mobile = android || ios
const webTV = isOneOf('tizen', 'webos', 'vidaa', 'vega', 'titanos')
const television = webTV || isOneOf('androidtv', 'firetv', 'tvos')
const apple = isOneOf('ios', 'tvos')
const androidBased = isOneOf('android', 'androidtv', 'firetv')

export const isAndroid = () => android
export const isIOS = () => ios
export const isWeb = () => web
export const isAndroidTV = () => platform === 'androidtv'
export const isFireTV = () => platform === 'firetv'
export const isTvOS = () => platform === 'tvos'
export const isAppleTV = isTvOS
export const isTizen = () => platform === 'tizen'
export const isWebOS = () => platform === 'webos'
export const isVidaa = () => platform === 'vidaa'
export const isVega = () => platform === 'vega'
export const isTitanOS = () => platform === 'titanos'

export const isTV = () => television
export const isWebTV = () => webTV
export const isWebBased = () => web || webTV
export const isMobile = () => mobile
export const isApple = () => apple
export const isAndroidBased = () => androidBased

// Read at each call, because the form factor is detected after this module has loaded.
const device = deviceStore.getState

export const isVR = () => device().isVR
/** A browser page with the layout of a phone, whether it is installed or not. */
export const isPWA = () => web && device().isPwa
/** A browser page with the layout of a tablet. */
export const isPWATablet = () => web && device().isPwaTablet
/** A browser page with the layout of a desktop computer. */
export const isBrowser = () => web && !device().isPwa && !device().isPwaTablet
export const isPhone = () => (mobile ? !device().isTablet && !device().isVR : isPWA())
export const isTablet = () => (mobile ? device().isTablet : isPWATablet())
export const isHandheld = () => isPhone() || isTablet()
/** A phone, a tablet or a browser. */
export const isPersonalDevice = () => isHandheld() || web
export const isAndroidPhone = () => android && !device().isTablet
export const isAndroidTablet = () => android && device().isTablet
export const isIOSPhone = () => ios && !device().isTablet
export const isIPad = () => ios && device().isTablet

export function selectPlatform<T>(values: { [platform: string]: T | null | undefined }): T | null | undefined {
  return values[platform] ?? values.default
}
