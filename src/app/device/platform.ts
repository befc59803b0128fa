// What this build is: a television, a phone, a browser page, ... Product behaviour is decided by these questions.
// What a browser can do is another matter, and only src/host asks it.
import { BUILD_GLOBALS } from '../deployment/globals'
import { deviceStore } from '../stores/deviceStore'

const word = BUILD_GLOBALS.PLATFORM
const among = (...words: string[]) => words.includes(word)

const web = among('web')
const android = among('android')
const ios = among('ios')
const mobile = android || ios
const webTV = among('tizen', 'webos', 'vidaa', 'vega', 'titanos')
const television = webTV || among('androidtv', 'firetv', 'tvos')
const apple = among('ios', 'tvos')
const androidBased = among('android', 'androidtv', 'firetv')
const desktop = among('macos', 'windows', 'linux')
const watch = among('androidwear', 'tizenwatch')

export const isAndroid = () => android
export const isIOS = () => ios
export const isWeb = () => web
export const isAndroidTV = () => word === 'androidtv'
export const isFireTV = () => word === 'firetv'
export const isTvOS = () => word === 'tvos'
export const isAppleTV = isTvOS
export const isTizen = () => word === 'tizen'
export const isWebOS = () => word === 'webos'
export const isVidaa = () => word === 'vidaa'
export const isVega = () => word === 'vega'
export const isTitanOS = () => word === 'titanos'
export const isMacOS = () => word === 'macos'
export const isWindows = () => word === 'windows'
export const isLinux = () => word === 'linux'
export const isXbox = () => word === 'xbox'
export const isAndroidWear = () => word === 'androidwear'
export const isTizenWatch = () => word === 'tizenwatch'
export const isTizenMobile = () => word === 'tizenmobile'

export const isTV = () => television
export const isWebTV = () => webTV
export const isWebBased = () => web || webTV
export const isMobile = () => mobile
export const isApple = () => apple
export const isAndroidBased = () => androidBased
export const isDesktop = () => desktop
export const isWatch = () => watch

// The rest also depends on the form factor, which the start of the application finds out.
const device = deviceStore.getState

export const isVR = () => device().isVR
export const isPWA = () => web && device().isPwa
export const isPWATablet = () => web && device().isPwaTablet
export const isBrowser = () => web && !device().isPwa && !device().isPwaTablet
export const isPhone = () => (mobile ? !device().isTablet && !device().isVR : isPWA())
export const isTablet = () => (mobile ? device().isTablet : isPWATablet())
export const isHandheld = () => isPhone() || isTablet()
/** A phone, a tablet or a browser: it has a keyboard, and is of use without a connection. */
export const isPersonalDevice = () => isHandheld() || web
export const isAndroidPhone = () => android && !device().isTablet
export const isAndroidTablet = () => android && device().isTablet
export const isIOSPhone = () => ios && !device().isTablet
export const isIPad = () => ios && device().isTablet
export const isAndroidVR = () => android && device().isVR
export const isAppleVision = () => ios && device().isVR

type FormFactor = 'tv' | 'tablet' | 'mobile' | 'web' | 'desktop'

export function selectFormFactor<T>(values: { [K in FormFactor]?: T } & { default: T }): T
export function selectFormFactor<T>(values: { [K in FormFactor | 'default']?: T }): T | undefined
export function selectFormFactor<T>(values: { [K in FormFactor | 'default']?: T }): T | undefined {
  if (values.tv !== undefined && isTV()) return values.tv
  if (values.tablet !== undefined && isTablet()) return values.tablet
  if (values.mobile !== undefined && isMobile()) return values.mobile
  if (values.web !== undefined && (isBrowser() || isPWA())) return values.web
  if (values.desktop !== undefined && isDesktop()) return values.desktop
  return values.default
}

export function selectPlatform<T>(values: { default: T; [word: string]: T | null | undefined }): T
export function selectPlatform<T>(values: { [word: string]: T | null | undefined }): T | null | undefined
export function selectPlatform<T>(values: { [word: string]: T | null | undefined }): T | null | undefined {
  return values[word] ?? values.default
}
