// What a browser tells of itself: which one it is, whether it runs on a desk, a tablet or a phone, and the id of a web
// television that has none of its own.
import { deviceInfo } from '../host/device'
import { pageGlobal } from '../host/page'
import { browserStorage } from '../host/storage'
import { getSize, pixelDensity } from '../host/windowSize'
import { isMobileBrowser } from './mobileBrowsers'

export type BrowserDescription = { name: string; type: string; version: string }

const NUMBER = '(\\d+(?:\\.\\d+)?)'

// The first rule that matches decides. Reports know the browsers by these spellings.
const BROWSERS: { mark: RegExp; name: string; type: string; versions: string[] }[] = [
  { mark: /opera|opr/i, name: 'Opera', type: 'opera', versions: ['version/', '(?:opera|opr)[ /]'] },
  { mark: /msie|trident/i, name: 'Internet Explorer', type: 'msie', versions: ['(?:msie |rv:)'] },
  { mark: /chrome.* edge/i, name: 'Microsft Edge', type: 'msedge', versions: ['edge/'] },
  { mark: /chrome|crios|crmo/i, name: 'Google Chrome', type: 'chrome', versions: ['(?:chrome|crios|crmo)/'] },
  { mark: /firefox/i, name: 'Firefox', type: 'firefox', versions: ['firefox[ /]'] },
  { mark: /^(?!.*like android).*android/i, name: 'Android', type: 'android', versions: ['version/'] },
  { mark: /safari/i, name: 'Safari', type: 'safari', versions: ['version/'] },
]

export const getBrowser = (): BrowserDescription => readBrowser(deviceInfo.userAgent())

export function readBrowser(userAgent: string): BrowserDescription {
  const browser = BROWSERS.find(({ mark }) => mark.test(userAgent))
  if (!browser) return readUnknownBrowser(userAgent)
  const matches = browser.versions.map(before => new RegExp(before + NUMBER, 'i').exec(userAgent)?.[1])
  return { name: browser.name, type: browser.type, version: matches.find(Boolean) ?? '' }
}

// "Some Browser/1.2 (details)" is called what stands before its last slash.
function readUnknownBrowser(userAgent: string): BrowserDescription {
  const [, name = '', version = ''] = /^(.*)\/(.*) /.exec(userAgent) ?? []
  return { name, type: name.toLowerCase().replace(/\s/g, ''), version }
}

export const isCloudBrowser = (userAgent: string): boolean => userAgent.includes('NETRANGEMMH')

export type WebFormFactorSignals = {
  userAgent: string
  platform: string
  maxTouchPoints: number
  coarsePrimaryPointer: boolean
  baseOS: string
  // What the hosting page's own detector says; without one, the user agent.
  mdPhone: boolean
  mdTablet: boolean
  minDimensionPx: number
}

type MobileDetector = new (userAgent: string) => { phone(): unknown; tablet(): unknown }

export function readWebFormFactorSignals(baseOS: string): WebFormFactorSignals {
  const userAgent = deviceInfo.userAgent()
  const Detector = pageGlobal('MobileDetect') as MobileDetector | undefined
  const detector = Detector && new Detector(userAgent)
  const deviceType = deviceInfo.getDeviceType()
  const { width, height } = getSize('window')
  return {
    userAgent,
    platform: deviceInfo.platformText(),
    maxTouchPoints: deviceInfo.maxTouchPoints(),
    coarsePrimaryPointer: deviceInfo.coarsePointer(),
    baseOS,
    mdPhone: detector ? Boolean(detector.phone()) : deviceType === 'Handset',
    mdTablet: detector ? Boolean(detector.tablet()) : deviceType === 'Tablet',
    minDimensionPx: Math.min(width, height) * pixelDensity(),
  }
}

export type WebFormFactor = 'desktop' | 'tablet' | 'phone'

export function detectWebFormFactor(signals: WebFormFactorSignals): WebFormFactor {
  const { userAgent, platform, maxTouchPoints, coarsePrimaryPointer, baseOS, mdPhone, mdTablet } = signals
  const isTouched = maxTouchPoints > 0 && coarsePrimaryPointer
  // A tablet that asks for desktop pages calls itself a Mac, but Macs have no touch screen.
  const isDisguised = platform.includes('Mac') && maxTouchPoints > 1
  const isTablet = mdTablet || isDisguised || ((baseOS === 'iOS' || baseOS === 'Android') && !mdPhone)
  if (!mdPhone && !isTablet && !isTouched && !isMobileBrowser(userAgent)) return 'desktop'
  return isTablet || (signals.minDimensionPx > SMALLEST_TABLET_PX && !mdPhone) ? 'tablet' : 'phone'
}

const SMALLEST_TABLET_PX = 950

const DEVICE_ID_KEY = 'quenvik_webtv_device_id'
let deviceId: string | undefined

// Lasts as long as the browser's storage; without one, for this run.
export function getWebtvDeviceId(): string {
  if (deviceId) return deviceId
  try {
    deviceId = browserStorage.get(DEVICE_ID_KEY)
  } catch {}
  if (!deviceId) {
    deviceId = generateDeviceId()
    try {
      browserStorage.set(DEVICE_ID_KEY, deviceId)
    } catch {}
  }
  return deviceId
}

// A random UUID. The browser's own generator is missing on pages that aren't served securely.
export function generateDeviceId(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(16))
  bytes[6] = (bytes[6]! & 0x0f) | 0x40
  bytes[8] = (bytes[8]! & 0x3f) | 0x80
  const digits = Array.from(bytes, byte => byte.toString(16).padStart(2, '0')).join('')
  return digits.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-')
}
