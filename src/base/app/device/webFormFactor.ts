// Detects whether a browser page runs on a desktop computer, a tablet or a phone.
import { deviceInfo } from '../../host/device'
import { pageGlobal } from '../../host/page'
import { getSize, pixelDensity } from '../../host/window/windowSize'
import { isMobileBrowser } from './mobileBrowsers'

type WebFormFactorSignals = {
  userAgent: string
  platform: string
  maxTouchPoints: number
  coarsePrimaryPointer: boolean
  baseOS: string
  // Whether the device is a phone or a tablet, according to the `MobileDetect` script if the page has loaded it.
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

type WebFormFactor = 'desktop' | 'tablet' | 'phone'

export function detectWebFormFactor(signals: WebFormFactorSignals): WebFormFactor {
  const { userAgent, platform, maxTouchPoints, coarsePrimaryPointer, baseOS, mdPhone, mdTablet } = signals
  const isTouchDevice = maxTouchPoints > 0 && coarsePrimaryPointer
  // Safari on an iPad claims to run on a Mac, but Macs have no touch screen.
  const isTabletAsMac = platform.includes('Mac') && maxTouchPoints > 1
  const isTablet = mdTablet || isTabletAsMac || ((baseOS === 'iOS' || baseOS === 'Android') && !mdPhone)
  if (!mdPhone && !isTablet && !isTouchDevice && !isMobileBrowser(userAgent)) return 'desktop'
  return isTablet || (signals.minDimensionPx > SMALLEST_TABLET_PX && !mdPhone) ? 'tablet' : 'phone'
}

const SMALLEST_TABLET_PX = 950
