// How high and how wide each kind of tile is, on each kind of device.
import { isPhone, isPWA, isTablet, isTV, isWeb } from '../app/device/platform'
import { getRailLeftOffsets } from '../app/layout/contentInsets'
import { getContentAreaWidth } from '../app/layout/contentWidth'
import { getRealWidth, s } from '../app/layout/sizes'

/**
 * The values are told apart by position alone, so each row of numbers below has to keep this
 * order.
 */
type ByDevice<Value> = readonly [television: Value, tablet: Value, browser: Value, phone: Value]

/**
 * The order of the checks matters: what counts as both television and tablet is a television. The
 * phone's value is also the one for an installed web app: a Round tile is 85 in a browser tab, but
 * 100 there.
 */
function forDevice<Value>([television, tablet, browser, phone]: ByDevice<Value>): Value {
  if (isTV()) return television
  if (isTablet()) return tablet
  return isWeb() && !isPWA() ? browser : phone
}

/**
 * Kept apart from the map because getBannerContentScale divides by it too: on a television 143 /
 * 216 shrinks the content to about 0.66.
 */
const BANNER_HEIGHT: ByDevice<number> = [143, 172, 121, 108]

/** Design units; those of tablets are layout units. */
const HEIGHTS = new Map<string, ByDevice<number>>([
  ['Round', [100, 144, 85, 100]],
  ['Square', [95, 140, 102, 120]],
  ['Rectangle', [208, 234, 198, 187]],
  ['Widescreen', [154, 194, 146, 162]],
  ['Player', [172, 259, 146, 162]],
  ['Genre', [90, 118, 102, 108]],
  ['Messages', [81, 73, 115, 60]],
  ['Long', [81, 97, 64, 108]],
  ['Top10', [90, 120, 102, 108]],
  ['Morphing', [174, 234, 198, 187]],
  ['Banner', BANNER_HEIGHT],
  ['Actor', [75, 108, 85, 99]],
  ['Contributor', [100, 144, 85, 99]],
  ['ContributorCard', [90, 120, 78, 88]],
  ['Mixed', [129, 194, 146, 162]],
  ['Ad', [110, 161, 115, 100]],
  ['Promo', [105, 140, 102, 120]],
])

/** 0 for a kind whose height the caller has to give. */
export function TileHeight(kind: string): number {
  const height = forDevice(HEIGHTS.get(kind) ?? [0, 0, 0, 0])
  // Tablet heights are layout units already, and s would scale them twice. The check for a
  // television repeats the precedence of forDevice, so that a height from the television column is
  // still scaled.
  return isTablet() && !isTV() ? height : s(height)
}

type WidthRequest = { type: string; height: number; screenName?: string; cardRatio?: number }

/**
 * Expects a height that is already in layout units and scales it no further. A Widescreen height
 * of 144 gives 256, a Rectangle of 208 gives 138 after rounding down. Kinds without a case, such
 * as Round or Actor, are as wide as they are high. cardRatio counts only for Promo, screenName
 * only for Ad and Messages.
 */
export function getTileWidth({ type, height, screenName, cardRatio = 2 }: WidthRequest): number {
  switch (type) {
    case 'Widescreen':
    case 'Mixed':
    case 'Player':
    case 'Genre':
      return (height / 9) * 16
    case 'Rectangle':
    case 'Morphing':
      return Math.floor((height / 3) * 2)
    case 'Promo':
      return Math.floor(height * cardRatio)
    case 'Long':
      return Math.floor(height * forDevice([493 / 135, 290 / 81, 493 / 135, 8 / 3]))
    case 'Banner':
      return Math.floor(height * (isPhone() ? 320 / 108 : 553 / 143))
    case 'ContributorCard':
      return Math.floor(height * 3)
    case 'Ad':
    case 'Messages':
      return pageWidth(screenName)
    default:
      return height
  }
}

/**
 * These tiles take their width from the page, whatever their height. All four widths are computed
 * before forDevice picks one, so each expression has to work on every device.
 */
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

/**
 * The text must match a key exactly. "3/1" gives 3, while a missing or unlisted text such as "4/1"
 * gives 2.
 */
export const parsePromoCardRatio = (text: string | undefined): number => CARD_RATIOS.get(text) ?? 2

/** What a banner holds was designed for a higher box. */
export const getBannerContentScale = () => forDevice(BANNER_HEIGHT) / forDevice([216, 324, 183, 120])
