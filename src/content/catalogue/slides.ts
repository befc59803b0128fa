// The operator's own pictures among the items of a rail or hero.
import { isPortraitLayout } from '../../app/layout/sizes'
import { isPlainObject } from '../../schemas/values'

export const SLIDE_CONTENT_TYPE = 'Slide'
const SLIDE_ELIGIBLE_RAIL_TYPES = ['Widescreen', 'Player', 'Mixed']

type Slide = { url?: string; urlPortrait?: string }

export const isSlide = (value: unknown): value is Slide & { _contentType: typeof SLIDE_CONTENT_TYPE } =>
  isPlainObject(value) && value._contentType === SLIDE_CONTENT_TYPE

export const isSlideEligibleRailType = (tileType = '') => SLIDE_ELIGIBLE_RAIL_TYPES.includes(tileType)

export const resolveSlideUrl = ({ url, urlPortrait }: Slide) => (isPortraitLayout() && urlPortrait) || url

/** A tile can do with the picture of the other orientation, a hero can't. */
export const slideQualifiesForHero = ({ url, urlPortrait }: Slide) => Boolean(isPortraitLayout() ? urlPortrait : url)

const placeOf = ({ position }: { position?: unknown }) => Number(position) || 0

/** Puts each slide that has a picture at its position among the items. Positions count the slides before it too. */
export function mergeSlides<Item, Own extends Slide & { position?: unknown }>(
  items: readonly Item[],
  slides: readonly Own[] = [],
) {
  const entries = slides.map((slide, index) => ({
    ...slide,
    _contentType: SLIDE_CONTENT_TYPE as typeof SLIDE_CONTENT_TYPE,
    _id: `slide-${slide.position}-${index}`,
  }))
  const merged: (Item | (typeof entries)[number])[] = [...items]
  for (const slide of entries.filter(({ url }) => url).sort((one, other) => placeOf(one) - placeOf(other))) {
    merged.splice(Math.max(0, placeOf(slide)), 0, slide)
  }
  return merged
}
