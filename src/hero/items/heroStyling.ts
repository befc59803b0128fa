// What the descriptor says of a hero, for the profile that watches.
import { profileAgeGroup } from '../../app/items/ageRating'
import type { HeroDescriptor } from '../../schemas/descriptor/hero'
import { isPlainObject } from '../../schemas/values'

export type HeroStyling = Partial<HeroDescriptor> & { content: NonNullable<HeroDescriptor['content']> }

/** A hero may have a list of its own for each age group. An age group whose entry is empty sees no hero. */
export function sanitizeHeroStyling(styling: Partial<HeroDescriptor> | null | undefined): HeroStyling {
  const group = profileAgeGroup()
  const byAge = styling?.content?.type === 'Content List' && styling.override?.content_age_ratings
  const own = group && isPlainObject(byAge) ? byAge[group] : undefined
  const content = own === undefined ? styling?.content : own
  return { ...styling, content: isPlainObject(content) ? content : {} }
}
