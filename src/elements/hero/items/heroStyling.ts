// The descriptor's settings of a hero, resolved for the current profile.
import { profileAgeGroup } from '../../../base/app/items/ageRating'
import type { HeroDescriptor } from '../../../base/schemas/descriptor/hero'
import { isPlainObject } from '../../../base/schemas/values'

export type HeroStyling = Partial<HeroDescriptor> & { content: NonNullable<HeroDescriptor['content']> }

/**
 * Selects the hero's content for the viewer's age group. A group with an empty entry in `content_age_ratings` doesn't
 * see the hero.
 */
export function sanitizeHeroStyling(styling: Partial<HeroDescriptor> | null | undefined): HeroStyling {
  const group = profileAgeGroup()
  const byAge = styling?.content?.type === 'Content List' && styling.override?.content_age_ratings
  const contentForAge = group && isPlainObject(byAge) ? byAge[group] : undefined
  const content = contentForAge === undefined ? styling?.content : contentForAge
  return { ...styling, content: isPlainObject(content) ? content : {} }
}
