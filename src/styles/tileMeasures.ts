// Text sizes and distances of tiles and rails.

import { isPhone } from '../app/device/platform'
import { getFontSize } from '../app/layout/fontSize'
import { s } from '../app/layout/sizes'
import { appStore } from '../app/stores/appStore'

/** Between the text lines of a tile, and above its progress. */
export const lineGap = () => s(2)
/** Between a tile's picture and its texts. */
export const getTopMargin = () => s(2)
/** What the progress of a tile is narrower than the tile. */
export const getProgressHorizontalMargin = () => s(15)

const RAIL_DISTANCES = new Map<string | undefined, number>([
  ['minimal', 20],
  ['normal', 36],
  ['large', 52],
])

export const getRailMarginBottom = () =>
  s(RAIL_DISTANCES.get(appStore.getState().application.theme?.rails_distance) ?? 36)

export const getTitleFontSize = () => getFontSize(isPhone() ? 'text-base' : 'text-lg')
export const getSubtitleFontSize = () => getFontSize(isPhone() ? 'text-sm' : 'text-base')
export const getSubSubtitleFontSize = () => getFontSize(isPhone() ? 'text-xs' : 'text-sm')
