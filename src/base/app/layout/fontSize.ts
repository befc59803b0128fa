import { isMobile, isPWA, isTablet, isTV, isWebBased } from '../device/platform'
import { layoutZoom } from './layoutSize'
import { getRealWidth, s } from './sizes'

const TELEVISION = 0
const PHONE = 1
const WEB = 2

// For each class: television and tablet application (in design units), phone, other browsers.
const SIZES = new Map<string, readonly [number, number, number]>([
  ['text-xxs', [7.5, 8, 10]],
  ['text-xs', [9, 10, 12]],
  ['text-sm', [10.5, 12, 14]],
  ['text-base', [12, 14, 16]],
  ['text-lg', [13.5, 16, 18]],
  ['text-xl', [15, 18, 20]],
  ['text-2xl', [18, 20, 24]],
  ['text-3xl', [22.5, 24, 30]],
  ['text-4xl', [27, 30, 36]],
  ['text-5xl', [36, 38, 48]],
  ['text-6xl', [45, 46, 60]],
  ['text-7xl', [54, 54, 72]],
  ['text-8xl', [72, 68, 96]],
  ['text-9xl', [96, 86, 128]],
])
const DEFAULT_SIZES = [13.5, 12, 18] as const

/** Minimum window widths. */
export const WEB_BREAKPOINTS = { sm: 640, md: 768, lg: 1024, xl: 1280, '2xl': 1536, '3xl': 1920 }

export function getFontSize(sizeClass: string): number {
  const sizes = SIZES.get(sizeClass) ?? DEFAULT_SIZES
  if (isTV()) return s(sizes[TELEVISION])
  if (!isWebBased() || isPWA()) return isMobile() && isTablet() ? s(sizes[TELEVISION]) : sizes[PHONE]
  return Math.round(sizes[WEB] * webFactor(layoutZoom() * getRealWidth()))
}

function webFactor(windowWidth: number): number {
  if (windowWidth >= WEB_BREAKPOINTS['3xl']) return 1.5
  if (windowWidth >= WEB_BREAKPOINTS['2xl']) return 1.15
  if (windowWidth >= WEB_BREAKPOINTS.xl) return 1
  if (windowWidth >= WEB_BREAKPOINTS.lg) return 0.875
  if (windowWidth >= WEB_BREAKPOINTS.md) return 0.75
  return 0.65
}
