// When a title needs the lock code, and which codes are right.
import { AGE_RATING_LEVELS, checkAgeRating, createAgeRatingFilter, isLocked } from '../../app/items/ageRating'
import { appStore } from '../../app/stores/appStore'
import { profileStore } from '../../app/stores/profileStore'
import type { ContentItem } from '../../schemas/contentItem'
import type { Profile } from '../../schemas/profiles'

/** `p` is the programme's rating label. */
type RatedProgram = { p?: string }

export function checkParentalLockShouldApply(
  item?: Pick<ContentItem, 'parental'> | null,
  program?: RatedProgram | null,
): boolean {
  if (item && isLocked(item)) return true
  const allowed = profileStore.getState().currentProfile.parental?.index
  if (!program?.p || allowed == null) return false
  const rating = appStore.getState().application.settings?.agerating?.ratings?.find(({ name }) => name === program.p)
  return Number(allowed) < AGE_RATING_LEVELS.indexOf(rating?.type ?? '')
}

/**
 * The last word before anything plays: also what no list shows to this profile may have been reached, by a way that
 * forgot to ask.
 */
export const asksForCode = (item: ContentItem, program?: RatedProgram | null): boolean =>
  checkParentalLockShouldApply(item, program) ||
  checkAgeRating({ item, fromDetails: true }) ||
  !createAgeRatingFilter()(item)

export type CodeHolder = Partial<Pick<Profile, 'id' | 'code' | 'isKidProfile'>>

/** The current profile's code also opens another `profile`, unless a child knows it. Of several, any code will do. */
export function isRightCode(entered: string, profile?: CodeHolder | readonly CodeHolder[]): boolean {
  const { currentProfile } = profileStore.getState()
  if ([profile].flat().some(one => entered === one?.code)) return true
  if (profile && currentProfile.isKidProfile) return false
  return entered === currentProfile.code
}
