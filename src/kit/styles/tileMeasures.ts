import { s } from '../../base/app/layout/sizes'
import { appStore } from '../../base/app/stores/appStore'

/** The distance between the lines of a tile's texts. */
export const lineGap = () => s(2)
/** The least distance between a tile's texts and its image, which may grow with the focus. */
export const getTopMargin = () => s(2)
/** The left and the right margin together. */
export const getProgressHorizontalMargin = () => s(15)

const RAIL_DISTANCES = new Map<string | undefined, number>([
  ['minimal', 20],
  ['normal', 36],
  ['large', 52],
])

export const getRailMarginBottom = () =>
  s(RAIL_DISTANCES.get(appStore.getState().application.theme?.rails_distance) ?? 36)
