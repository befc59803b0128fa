// Positions of rails that are linked to the hero: a band above them shows the focused item, and the focused rail moves
// right below it.
import { LINK_TO_HEADER_SIZES } from '../../app/layout/linkedHeaderSizes'
import { s } from '../../app/layout/sizes'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { railHeaderHeight } from '../frame/railHeaderLines'

/** How much taller the band is than a slide of the hero, and the gap below the band. In design units. */
const BAND_EXTRA = 84
const BAND_GAP = 24

export const isLinkedToHero = ({ content }: Pick<RailDescriptor, 'content'>): boolean => content?.link_to_hero === true

export const getLinkPreviewHeight = (): number => LINK_TO_HEADER_SIZES.slideHeight + s(BAND_EXTRA)

/** Top of the first rail below the band. */
export const getLinkRailTopAnchor = (bandHeight = getLinkPreviewHeight()): number => bandHeight + s(BAND_GAP)

/** Distance of a linked rail's tiles from the top of the screen, while one of them has the focus. */
export const getLinkRailParkOffset = (styling: RailDescriptor): number =>
  getLinkRailTopAnchor() + railHeaderHeight(styling)

/** The rails of a multirail always have the name of their category above them. */
export const getMultirailParkOffset = (styling: RailDescriptor, bandHeight?: number): number =>
  getLinkRailTopAnchor(bandHeight) + railHeaderHeight(styling, 'category')
