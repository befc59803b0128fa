// The backgrounds of the top and bottom bars.
import { isIOS, isWeb } from '../../../base/app/device/platform'
import type { NavigatorStyling } from '../../../base/app/layout/navigatorStyles'
import { useStickyPerfFlags } from '../../../base/app/performance/performanceFlags'
import type { StyleRecord } from '../../../kit/focus/primitives'

export const BAR_SURFACE_FALLBACK = 'rgba(31,31,31,0.86)'

const INVISIBLE = /^(|transparent|#[0-9a-f]{6}00|#[0-9a-f]{3}0|rgba\(.*,\s*0(\.0+)?\s*\))$/

export function resolveBarSurface(color: string | undefined, forceOpaque = false): string {
  const surface = color && !INVISIBLE.test(color.trim().toLowerCase()) ? color : BAR_SURFACE_FALLBACK
  if (!forceOpaque) return surface
  return surface
    .replace(/^(#[0-9a-f]{6})[0-9a-f]{2}$/i, '$1ff')
    .replace(/^(#[0-9a-f]{3})[0-9a-f]$/i, '$1f')
    .replace(/^(rgba\(.*,\s*)[^,]*\)$/i, (_, channels: string) => `${channels}1)`)
}

const BLUR = { backdropFilter: 'blur(10px)', WebkitBackdropFilter: 'blur(10px)' }

const useBarBlurEnabled = (): boolean => useStickyPerfFlags().clientBlur && (isIOS() || isWeb())

export function useBarSurface(color: string | undefined): StyleRecord {
  const isBlurred = useBarBlurEnabled()
  return { backgroundColor: resolveBarSurface(color, !isBlurred), ...(isBlurred && BLUR) }
}

export const topBarColor = (styling: NavigatorStyling | undefined): string | undefined =>
  styling?.general_top?.background_color1 || styling?.general?.background_color1

/**
 * Whether the top bar consists of separate capsules for its entries and its controls, without a background of its own.
 */
export const hasCapsules = (styling: NavigatorStyling | undefined): boolean =>
  Boolean(styling?.general_top?.background_color1)
