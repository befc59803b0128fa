// When the lock code is needed, and which codes are right.
import { AGE_RATING_LEVELS, checkAgeRating, createAgeRatingFilter, isLocked } from '../../app/items/ageRating'
import { appStore } from '../../app/stores/appStore'
import { profileStore } from '../../app/stores/profileStore'
import type { ContentItem } from '../../schemas/contentItem'
import type { Profile } from '../../schemas/profiles'
import { profileSettings } from './profileSettings'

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

export type CodeHolder = Partial<Pick<Profile, 'id' | 'code' | 'isKidProfile' | 'parental'>>

const levelOf = ({ parental }: CodeHolder) => Number(parental?.index ?? 0)

/** Empty for the code that every profile begins with: it is shown nowhere. */
export const chosenCode = ({ code }: CodeHolder): string => (code && code !== profileSettings().defaultCode ? code : '')

/** Without a code of its own, a profile has that of the deployment. */
const isCodeOf = (entered: string, { code }: CodeHolder) =>
  entered !== '' && entered === (code || profileSettings().defaultCode)

/**
 * Of several profiles, any code will do. The current profile's also opens another, unless a child knows it, or the other
 * one may see more.
 */
export function isRightCode(entered: string, profile?: CodeHolder | readonly CodeHolder[]): boolean {
  const { currentProfile } = profileStore.getState()
  const holders = [profile ?? []].flat()
  if (holders.some(one => isCodeOf(entered, one))) return true
  // Before the first choice there is none.
  if (currentProfile.id === undefined) return false
  if (profile && currentProfile.isKidProfile) return false
  return holders.every(one => levelOf(one) <= levelOf(currentProfile)) && isCodeOf(entered, currentProfile)
}

/**
 * Who has to agree before a profile may see a level: those that see as much, if all of them are locked. Where none does,
 * those that see the most. `changed` is the profile as it was; one that is made has none yet.
 */
export function guardiansOf(level: number, changed?: Profile): readonly Profile[] {
  const profiles = profileStore.getState().allProfiles?.profiles ?? []
  const needed = Math.min(level, Math.max(...profiles.map(levelOf)))
  if (changed && levelOf(changed) >= needed) return []
  const guardians = profiles.filter(one => levelOf(one) >= needed)
  return guardians.every(({ locked }) => locked) ? guardians : []
}

/**
 * Whose code one has to know to see or change that of a profile: its own, or that of somebody who sees as much. Where
 * none of them has chosen one yet, whoever comes first may.
 */
export function keepersOfCode(profile: Profile): readonly Profile[] {
  const profiles = profileStore.getState().allProfiles?.profiles ?? []
  const keepers = profiles.filter(
    one => !one.isKidProfile && levelOf(one) >= levelOf(profile) && chosenCode(one) !== '',
  )
  return keepers.length > 0 ? [profile, ...keepers] : []
}
