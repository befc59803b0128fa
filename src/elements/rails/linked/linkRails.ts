import { LINK_TO_HEADER_SIZES } from '../../../base/app/layout/linkedHeaderSizes'
import { s } from '../../../base/app/layout/sizes'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { railHeaderHeight } from '../frame/railHeaderLines'

/** How much taller the default link preview is than the box of its texts, and the gap below it. In design units. */
const BAND_EXTRA = 84
const BAND_GAP = 24

export const isLinkedToHero = ({ content }: Pick<RailDescriptor, 'content'>): boolean => content?.link_to_hero === true

export const getLinkPreviewHeight = (): number => LINK_TO_HEADER_SIZES.slideHeight + s(BAND_EXTRA)

/** Top of the first rail below the link preview. */
export const getLinkRailTopAnchor = (bandHeight = getLinkPreviewHeight()): number => bandHeight + s(BAND_GAP)

/** Distance of a linked rail's tiles from the top of the window, while one of them has the focus. */
export const getLinkRailParkOffset = (styling: RailDescriptor): number =>
  getLinkRailTopAnchor() + railHeaderHeight(styling)

/**
 * Distance of a linked multirail's focused tiles from the top of the window. Its rails have the name of their category
 * above them.
 */
export const getMultirailParkOffset = (styling: RailDescriptor, bandHeight?: number): number =>
  getLinkRailTopAnchor(bandHeight) + railHeaderHeight(styling, 'category')
