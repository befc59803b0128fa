// The size and orientation of the layout, and the conversion of design units to CSS pixels.
import type { Size } from '../../host/window/windowSize'
import { isHandheld, isPhone, isPWA, isTablet, isTV, isVR, isWeb } from '../device/platform'
import { layoutSizes, layoutZoom, type Sizes } from './layoutSize'
import { isHeldSideways, phoneLayoutWidth } from './sizeChange'

type SizeKind = keyof Sizes

const isPortrait = ({ width, height }: Size) => height > width
const toPortrait = (size: Size): Size =>
  isHeldSideways(size, layoutSizes().screen) ? { ...size, width: size.height, height: size.width } : size

// True for browser pages, except those with the layout of a phone.
const isDesktopPage = () => isWeb() && !isPWA()

const followsOrientation = () => isTV() || isDesktopPage() || isVR() || isTablet()

export function getOrientation(): 'landscape' | 'portrait' {
  if (isTV()) return 'landscape'
  if (isTablet()) return isPortrait(layoutSizes().window) ? 'portrait' : 'landscape'
  return isDesktopPage() ? 'landscape' : 'portrait'
}

export const isPortraitLayout = () => getOrientation() === 'portrait'

// A phone's layout is in portrait even when the phone is held in landscape.
function realSize(kind: SizeKind): Size {
  const size = layoutSizes()[isDesktopPage() ? 'window' : kind]
  return followsOrientation() ? size : toPortrait(size)
}

export const getRealWidth = (kind: SizeKind = 'window') => realSize(kind).width
export const getRealHeight = (kind: SizeKind = 'window') => realSize(kind).height

/** On phones and tablets, the longer edge; on other devices, the width. */
export function getLandscapeModeWidth(kind: SizeKind = 'window'): number {
  return isHandheld() ? Math.max(getRealWidth(kind), getRealHeight(kind)) : getRealWidth(kind)
}

export function getLandscapeModeHeight(kind: SizeKind = 'window'): number {
  return isHandheld() ? Math.min(getRealWidth(kind), getRealHeight(kind)) : getRealHeight(kind)
}

const playerFollowsDevice = () => isTablet() && !isWeb()

export const getPlayerWidth = (kind: SizeKind = 'window') =>
  playerFollowsDevice() ? getRealWidth(kind) : getLandscapeModeWidth(kind)
export const getPlayerHeight = (kind: SizeKind = 'window') =>
  playerFollowsDevice() ? getRealHeight(kind) : getLandscapeModeHeight(kind)

const LANDSCAPE_WIDTH = 960
const LANDSCAPE_DIAGONAL = Math.hypot(LANDSCAPE_WIDTH, 540)
const PORTRAIT_WIDTH = 412
const PORTRAIT_DIAGONAL = Math.hypot(PORTRAIT_WIDTH, 667)

const windowDiagonal = () => Math.hypot(getRealWidth(), getRealHeight())

/** Above this zoom, buttons and images stop growing, to leave space for texts. */
const MAX_ZOOM = 2

/** Whether images and less important elements must make space for texts and buttons. */
export const isPageZoomed = () => layoutZoom() > 1.5

/** Whether less important texts must make space for the title. */
export const isPageHeavilyZoomed = () => layoutZoom() > MAX_ZOOM

// A television keeps its first scale.
let televisionFactor = 0

function scaleFactor(): number {
  if (isTV()) {
    televisionFactor ||= windowDiagonal() / LANDSCAPE_DIAGONAL
    return televisionFactor
  }
  if (isPhone()) return phoneLayoutWidth(realSize('window')) / PORTRAIT_WIDTH
  if (isTablet()) {
    return Math.max(getRealWidth(), getRealHeight()) / LANDSCAPE_WIDTH
  }
  const zoom = Math.min(MAX_ZOOM, layoutZoom())
  return (zoom * windowDiagonal()) / (isPortraitLayout() ? PORTRAIT_DIAGONAL : LANDSCAPE_DIAGONAL)
}

/** Converts design units to CSS pixels. */
export const s = (size: number): number => (Number.isFinite(size) ? size * scaleFactor() : 0)
