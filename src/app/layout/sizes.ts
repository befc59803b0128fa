// Sizes of the layout. Code is written in design units of a reference frame, and `s` turns them into the units
// of the window, so that one layout fits a television, a phone and a browser.
import type { Size } from '../../host/window/windowSize'
import { isPhone, isPWA, isTablet, isTV, isVR, isWeb } from '../device/platform'
import { layoutSizes, layoutZoom, type Sizes } from './layoutSize'

/** Tablets follow the way they are held; otherwise they'd always count as landscape. */
export const TABLET_ADAPTIVE_ENABLED: boolean = true

type SizeKind = keyof Sizes

const isUpright = ({ width, height }: Size) => height > width
const upright = (size: Size): Size =>
  size.width > size.height ? { ...size, width: size.height, height: size.width } : size

// A browser page that isn't laid out as a phone.
const isWidePage = () => isWeb() && !isPWA()

const seesRealSizes = () => isTV() || isWidePage() || isVR() || isTablet()

export function getOrientation(): 'landscape' | 'portrait' {
  if (isTV()) return 'landscape'
  if (isTablet()) return TABLET_ADAPTIVE_ENABLED && isUpright(layoutSizes().window) ? 'portrait' : 'landscape'
  return isWidePage() ? 'landscape' : 'portrait'
}

export const isPortraitLayout = () => getOrientation() === 'portrait'

// Phones are always upright, however they are held. A browser page has no use for the screen's size, whatever kind is
// asked for.
function realSize(kind: SizeKind): Size {
  const size = layoutSizes()[isWidePage() ? 'window' : kind]
  return seesRealSizes() ? size : upright(size)
}

export const getRealWidth = (kind: SizeKind = 'window') => realSize(kind).width
export const getRealHeight = (kind: SizeKind = 'window') => realSize(kind).height

export const isAdaptiveTablet = () => TABLET_ADAPTIVE_ENABLED && isTablet()

/** The size of the screen turned to landscape. */
export function getLandscapeModeWidth(kind: SizeKind = 'window'): number {
  if (isPhone()) return getRealHeight(kind)
  return isAdaptiveTablet() ? Math.max(getRealWidth(kind), getRealHeight(kind)) : getRealWidth(kind)
}

export function getLandscapeModeHeight(kind: SizeKind = 'window'): number {
  if (isPhone()) return getRealWidth(kind)
  return isAdaptiveTablet() ? Math.min(getRealWidth(kind), getRealHeight(kind)) : getRealHeight(kind)
}

// The full-screen player fills a tablet in whichever way it is held.
const playerFollowsDevice = () => isAdaptiveTablet() && !isWeb()

export const getPlayerWidth = (kind: SizeKind = 'window') =>
  playerFollowsDevice() ? getRealWidth(kind) : getLandscapeModeWidth(kind)
export const getPlayerHeight = (kind: SizeKind = 'window') =>
  playerFollowsDevice() ? getRealHeight(kind) : getLandscapeModeHeight(kind)

const LANDSCAPE_WIDTH = 960
const LANDSCAPE_DIAGONAL = Math.hypot(LANDSCAPE_WIDTH, 540)
const PORTRAIT_WIDTH = 412
const PORTRAIT_DIAGONAL = Math.hypot(PORTRAIT_WIDTH, 667)

const windowDiagonal = () => Math.hypot(getRealWidth(), getRealHeight())

/** Beyond this only texts grow: whatever stands around them would leave them no room. */
const MOST_ZOOM = 2

/** On an enlarged page nothing finds room beside a player's texts and buttons. */
export const isPageZoomed = () => layoutZoom() > 1.5

/** On a page that is enlarged so far, texts need the room of what could be left out. */
export const isPageHeavilyZoomed = () => layoutZoom() > MOST_ZOOM

// A television's window never changes, so its factor is kept from the first use on.
let televisionFactor = 0

function scaleFactor(): number {
  if (isTV()) {
    televisionFactor ||= windowDiagonal() / LANDSCAPE_DIAGONAL
    return televisionFactor
  }
  if (isPhone()) return getRealWidth() / PORTRAIT_WIDTH
  if (isTablet()) {
    const edge = TABLET_ADAPTIVE_ENABLED ? Math.max(getRealWidth(), getRealHeight()) : getRealWidth()
    return edge / LANDSCAPE_WIDTH
  }
  const zoom = Math.min(MOST_ZOOM, layoutZoom())
  return (zoom * windowDiagonal()) / (isPortraitLayout() ? PORTRAIT_DIAGONAL : LANDSCAPE_DIAGONAL)
}

/** A size in design units as the window shows it. */
export const s = (size: number): number => (Number.isFinite(size) ? size * scaleFactor() : 0)
