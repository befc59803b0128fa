import { isPhone, isTablet, isTV, isWeb } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import type { TileSizing } from '../../../base/app/layout/tileSizing'
import { DEFAULT_VIEWPORT_OFFSET } from '../../../kit/focus/scrolling/scrollHints'

// In design units.
const RAIL_RIGHT_PADDING_BUFFER = 10
const MOBILE_RAIL_RIGHT_PADDING = 5
/** Space for the last tile, which may grow when it has the focus. */
const BROWSER_RAIL_RIGHT_PADDING = 12
const MOBILE_WEB_MORPHING_RIGHT_PADDING = 200
const TV_RAIL_RIGHT_PADDING = 40

type Tile = Pick<TileSizing, 'contentWidth' | 'contentHeight'>

export function getTileGap(railsType: string): number {
  if (railsType !== 'Top10') return s(isPhone() ? 6 : 12)
  if (isTV()) return s(35)
  return s(isPhone() || isWeb() ? 5 : 20)
}

export const getDrawDistance = (railsType: string): number | undefined =>
  isTV() && ['Widescreen', 'Player', 'Mixed'].includes(railsType) ? s(200) : undefined

/** On phones and tablets, banners snap into place. */
export const isSnapping = (railsType: string): boolean => railsType === 'Banner' && (isPhone() || isTablet())

/** Space after the last tile of a rail. */
export function getEndPadding(railsType: string, { contentWidth, contentHeight }: Tile): number {
  const isMorphing = railsType === 'Morphing'
  if (!isTV()) {
    if (!isWeb()) return s(MOBILE_RAIL_RIGHT_PADDING)
    return s(isMorphing ? MOBILE_WEB_MORPHING_RIGHT_PADDING : BROWSER_RAIL_RIGHT_PADDING)
  }
  if (isMorphing) return 1.87 * contentHeight - contentWidth + s(TV_RAIL_RIGHT_PADDING)
  return railsType === 'Banner' ? 0.05 * contentWidth + s(RAIL_RIGHT_PADDING_BUFFER) : s(TV_RAIL_RIGHT_PADDING)
}

/** Space for the rank number before a focused tile of a top ten. */
export const getRankSpace = (contentHeight: number): number => (0.85 * Math.min(0.6 * contentHeight, s(77)) * 119) / 86

type ViewportOffsetOptions = {
  railsType: string
  listPaddingLeft: number
  viewportOffset?: number
  top10ViewportDelta?: number
  viewportWidth?: number
  tileWidth?: number
}

/** Distance of the focused tile from the start of the visible list, if the list can scroll that far. */
export function getViewportOffset(options: ViewportOffsetOptions): number {
  const { railsType, listPaddingLeft, viewportOffset, top10ViewportDelta = 0, viewportWidth, tileWidth } = options
  if (railsType === 'Banner' && viewportWidth && tileWidth) {
    return Math.max(listPaddingLeft, (viewportWidth - tileWidth) / 2)
  }
  return viewportOffset ?? (listPaddingLeft ? listPaddingLeft + top10ViewportDelta : DEFAULT_VIEWPORT_OFFSET)
}
