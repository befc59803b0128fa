// Slides: the operator's own images among the items of a rail or hero.
import { isPortraitLayout } from '../../../base/app/layout/sizes'
import { isPlainObject } from '../../../base/schemas/values'

export const SLIDE_CONTENT_TYPE = 'Slide'
const SLIDE_ELIGIBLE_RAIL_TYPES = ['Widescreen', 'Player', 'Mixed']

type Slide = { url?: string; urlPortrait?: string }

export const isSlide = (value: unknown): value is Slide & { _contentType: typeof SLIDE_CONTENT_TYPE } =>
  isPlainObject(value) && value._contentType === SLIDE_CONTENT_TYPE

export const isSlideEligibleRailType = (tileType = '') => SLIDE_ELIGIBLE_RAIL_TYPES.includes(tileType)

export const resolveSlideUrl = ({ url, urlPortrait }: Slide) => (isPortraitLayout() && urlPortrait) || url

/** In portrait orientation, the slides of a hero need a portrait image. */
export const slideQualifiesForHero = ({ url, urlPortrait }: Slide) => Boolean(isPortraitLayout() ? urlPortrait : url)

const positionOf = ({ position }: { position?: unknown }) => Number(position) || 0

/** Inserts each slide that has a `url` at its position among the items. Earlier slides count as items. */
export function mergeSlides<Item, Source extends Slide & { position?: unknown }>(
  items: readonly Item[],
  slides: readonly Source[] = [],
) {
  const entries = slides.map((slide, index) => ({
    ...slide,
    _contentType: SLIDE_CONTENT_TYPE as typeof SLIDE_CONTENT_TYPE,
    _id: `slide-${slide.position}-${index}`,
  }))
  const merged: (Item | (typeof entries)[number])[] = [...items]
  for (const slide of entries.filter(({ url }) => url).sort((one, other) => positionOf(one) - positionOf(other))) {
    merged.splice(Math.max(0, positionOf(slide)), 0, slide)
  }
  return merged
}
