import { isBrowser, isWebTV } from '../../base/app/device/platform'
import { getRealHeight, getRealWidth } from '../../base/app/layout/sizes'

export function getMediaLogoSizing(width: number, height: number, variant: 'standard' | 'miracle' = 'standard') {
  const factor = isBrowser() ? (variant === 'miracle' ? 0.17 : 0.068) : isWebTV() ? 0.17 : 0.1
  return {
    requestWidth: getRealWidth() * 0.25,
    targetArea: 3 * (getRealHeight() * factor) ** 2,
    maxHeight: height * factor * 1.8,
    maxWidth: width * 0.5,
  }
}
