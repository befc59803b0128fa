// Default heights and widths of tiles, by device.
import { isPhone, isPWA, isTablet, isTV, isWeb } from '../../base/app/device/platform'
import { getRailLeftOffsets } from '../../base/app/layout/contentInsets'
import { getContentAreaWidth } from '../../base/app/layout/contentWidth'
import { getRealWidth, s } from '../../base/app/layout/sizes'

type ByDevice<Value> = readonly [television: Value, tablet: Value, browser: Value, phone: Value]

function forDevice<Value>([television, tablet, browser, phone]: ByDevice<Value>): Value {
  if (isTV()) return television
  if (isTablet()) return tablet
  return isWeb() && !isPWA() ? browser : phone
}

const BANNER_HEIGHT: ByDevice<number> = [143, 172, 121, 108]

type WidthRequest = { type: string; height: number; screenName?: string; cardRatio?: number }

type Shape = {
  /** In design units, but for tablets in CSS pixels. */
  heights: ByDevice<number>
  width: (request: WidthRequest) => number
}

const square: Shape['width'] = ({ height }) => height
const widescreen: Shape['width'] = ({ height }) => (height / 9) * 16
const poster: Shape['width'] = ({ height }) => Math.floor((height / 3) * 2)
const wholePage: Shape['width'] = ({ screenName }) => pageWidth(screenName)

const TILES = {
  Round: { heights: [100, 144, 85, 100], width: square },
  Square: { heights: [95, 140, 102, 120], width: square },
  Rectangle: { heights: [208, 234, 198, 187], width: poster },
  Widescreen: { heights: [154, 194, 146, 162], width: widescreen },
  Player: { heights: [172, 259, 146, 162], width: widescreen },
  Long: {
    heights: [81, 97, 64, 108],
    width: ({ height }) => Math.floor(height * forDevice([493 / 135, 290 / 81, 493 / 135, 8 / 3])),
  },
  Top10: { heights: [90, 120, 102, 108], width: square },
  Morphing: { heights: [174, 234, 198, 187], width: poster },
  Banner: {
    heights: BANNER_HEIGHT,
    width: ({ height }) => Math.floor(height * (isPhone() ? 320 / 108 : 553 / 143)),
  },
  Actor: { heights: [75, 108, 85, 99], width: square },
  Contributor: { heights: [100, 144, 85, 99], width: square },
  ContributorCard: { heights: [90, 120, 78, 88], width: ({ height }) => Math.floor(height * 3) },
  Mixed: { heights: [129, 194, 146, 162], width: widescreen },
  Promo: { heights: [105, 140, 102, 120], width: ({ height, cardRatio = 2 }) => Math.floor(height * cardRatio) },
} satisfies Record<string, Shape>

export type TileKind = keyof typeof TILES

export const isTileKind = (kind: string): kind is TileKind => Object.hasOwn(TILES, kind)

const SHAPES = new Map<string, Shape>([
  ...Object.entries(TILES),
  // Kinds that `isTileKind` doesn't accept.
  ['Genre', { heights: [90, 118, 102, 108], width: widescreen }],
  ['Messages', { heights: [81, 73, 115, 60], width: wholePage }],
  ['Ad', { heights: [110, 161, 115, 100], width: wholePage }],
])

/** The default height; 0 for unknown kinds. */
export function TileHeight(kind: string): number {
  const height = forDevice(SHAPES.get(kind)?.heights ?? [0, 0, 0, 0])
  return isTablet() && !isTV() ? height : s(height)
}

export const getTileWidth = (request: WidthRequest): number => (SHAPES.get(request.type)?.width ?? square)(request)

const pageWidth = (screenName: string | undefined) =>
  forDevice([
    getContentAreaWidth(s(80)),
    getContentAreaWidth(s(96)),
    getContentAreaWidth(getRailLeftOffsets({ isRailColored: false, screenName }).listPaddingLeft + s(10)),
    getRealWidth() - s(32),
  ])

const CARD_RATIOS = new Map<string | undefined, number>([
  ['2.4/1', 2.4],
  ['3/1', 3],
])

export const parsePromoCardRatio = (text: string | undefined): number => CARD_RATIOS.get(text) ?? 2

/** The scale of a banner's texts, which are designed for a higher box. */
export const getBannerContentScale = () => forDevice(BANNER_HEIGHT) / forDevice([216, 324, 183, 120])
