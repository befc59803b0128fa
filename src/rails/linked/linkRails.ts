// Where rails stand that are linked to the hero: a band above them shows what has the focus, and they park under it.
import { LINK_TO_HEADER_SIZES } from '../../app/layout/linkedHeaderSizes'
import { s } from '../../app/layout/sizes'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { railHeaderHeight } from '../frame/railHeaderLines'

/** What the band is higher than a slide, and the gap below it; in design units. */
const BAND_EXTRA = 84
const BAND_GAP = 24

export const isLinkedToHero = ({ content }: Pick<RailDescriptor, 'content'>): boolean => content?.link_to_hero === true

export const getLinkPreviewHeight = (): number => LINK_TO_HEADER_SIZES.slideHeight + s(BAND_EXTRA)

/** Where the first rail begins under the band. */
export const getLinkRailTopAnchor = (bandHeight = getLinkPreviewHeight()): number => bandHeight + s(BAND_GAP)

/** Where the tiles of a linked rail stand while one of them has the focus. */
export const getLinkRailParkOffset = (styling: RailDescriptor): number =>
  getLinkRailTopAnchor() + railHeaderHeight(styling)

/** Every rail of a multirail has its category's name above it. */
export const getMultirailParkOffset = (styling: RailDescriptor, bandHeight?: number): number =>
  getLinkRailTopAnchor(bandHeight) + railHeaderHeight(styling, 'category')
