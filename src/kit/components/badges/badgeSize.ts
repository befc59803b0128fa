/*
 * Computes a badge's size from its tile, so that badges grow with tiles but stay within the
 * caller's bounds. The rail type, and for "Top10" also the content type, selects a fraction of the
 * longer edge. Banners use their height instead.
 */
import { isMobile, isTablet } from '../../../base/app/device/platform'
import type { RailTypeInternal } from '../../../base/app/items/railTypes'
import type { TileSizing } from '../../../base/app/layout/tileSizing'

/** The size of a badge as a fraction of the tile's longer edge. */
const FRACTIONS: { [Type in RailTypeInternal]?: number } = {
  Widescreen: 0.05,
  Mixed: 0.05,
  Player: 0.05,
  Morphing: 0.05,
  Long: 0.05,
  Rectangle: 0.06,
}
const DEFAULT_FRACTION = 0.1
const FRACTION_ON_PHONES = 0.07
const BANNER_FRACTION_OF_HEIGHT = 0.09
const TOP10_FRACTIONS = new Map([
  ['Movies', 0.07],
  ...['Shorts', 'Series', 'Cams', 'Courses', 'Recordings'].map(type => [type, 0.05] as const),
])

/**
 * "Top10" is settled first and ignores the device. A rail type without an entry, or no rail type
 * at all, ends at the default.
 */
function fractionOf(listType: RailTypeInternal | undefined, contentType: string | undefined): number {
  if (listType === 'Top10') return TOP10_FRACTIONS.get(contentType ?? '') ?? DEFAULT_FRACTION
  const isLargerOnPhones = listType === 'Rectangle' || listType === 'Morphing'
  if (isLargerOnPhones && isMobile() && !isTablet()) return FRACTION_ON_PHONES
  return (listType && FRACTIONS[listType]) ?? DEFAULT_FRACTION
}

type BadgedTile = {
  sizing: Pick<TileSizing, 'contentWidth' | 'contentHeight'>
  listType?: RailTypeInternal
  contentType?: string
}

export function calculateTileBasedSize({ sizing, listType, contentType }: BadgedTile, min: number, max: number) {
  const { contentWidth, contentHeight } = sizing
  const size =
    listType === 'Banner'
      ? contentHeight * BANNER_FRACTION_OF_HEIGHT
      : Math.max(contentWidth, contentHeight) * fractionOf(listType, contentType)
  // The minimum is applied last: a banner 50 high gives 4.5, which becomes 8 with a minimum of 8.
  return Math.round(Math.max(min, Math.min(max, size)))
}
