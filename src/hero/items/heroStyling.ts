// What the descriptor says of a hero, for the profile that watches.
import { profileStore } from '../../app/stores/profileStore'
import type { HeroDescriptor } from '../../schemas/descriptor/hero'
import { isPlainObject } from '../../schemas/values'

export type HeroStyling = Partial<HeroDescriptor> & { content: NonNullable<HeroDescriptor['content']> }

/** By the profile's parental index. */
const AGE_GROUPS = ['kids', '7+', '13+', '16+', '18+']

/** A hero may have a list of its own for each age group. An age group whose entry is empty sees no hero. */
export function sanitizeHeroStyling(styling: Partial<HeroDescriptor> | null | undefined): HeroStyling {
  const index = profileStore.getState().currentProfile.parental?.index
  const group = typeof index === 'number' ? AGE_GROUPS[index] : undefined
  const byAge = styling?.content?.type === 'Content List' && styling.override?.content_age_ratings
  const own = group && isPlainObject(byAge) ? byAge[group] : undefined
  const content = own === undefined ? styling?.content : own
  return { ...styling, content: isPlainObject(content) ? content : {} }
}
