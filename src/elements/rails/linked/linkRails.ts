import { LINK_TO_HEADER_SIZES } from '../../../base/app/layout/linkedHeaderSizes'
import { s } from '../../../base/app/layout/sizes'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { railHeaderHeight } from '../frame/railHeaderLines'

/** How much taller the default link preview is than the box of its texts, in design units. */
const BAND_EXTRA = 84
/** The gap below the link preview, in design units. */
const BAND_GAP = 24

export const isLinkedToHero = ({ content }: Pick<RailDescriptor, 'content'>): boolean => content?.link_to_hero === true

export const getLinkPreviewHeight = (): number => LINK_TO_HEADER_SIZES.slideHeight + s(BAND_EXTRA)

/** Top of the first rail below the link preview. */
export const getLinkRailTopAnchor = (bandHeight = getLinkPreviewHeight()): number => bandHeight + s(BAND_GAP)

/** Intended distance of a linked rail's focused tile from the top of the window. */
export const getLinkRailParkOffset = (styling: RailDescriptor): number =>
  getLinkRailTopAnchor() + railHeaderHeight(styling)

/** Intended distance of a linked multirail's focused tile from the top of the window. */
export const getMultirailParkOffset = (styling: RailDescriptor, bandHeight?: number): number =>
  getLinkRailTopAnchor(bandHeight) + railHeaderHeight(styling, 'category')
