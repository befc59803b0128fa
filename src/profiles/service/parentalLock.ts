// When the lock code is needed, and whose is right: that of somebody who may see as much.
import {
  AGE_RATING_LEVELS,
  checkAgeRating,
  createAgeRatingFilter,
  hasParentalLock,
  levelOfItem,
  levelOfRating,
} from '../../app/items/ageRating'
import { profileStore } from '../../app/stores/profileStore'
import { isProgramUnknown, lastKnownProgram } from '../../content/guide/lastKnownProgram'
import type { ContentItem } from '../../schemas/contentItem'
import type { Profile } from '../../schemas/profiles'
import { deploymentProfileConfig } from './deploymentProfileConfig'

/** `p` is the programme's rating label. */
type RatedProgram = { p?: string }

/** What only the eldest open. */
export const HIGHEST_LEVEL = AGE_RATING_LEVELS.length - 1
/** What takes no code. */
export const NO_LEVEL = -1

type Judged = Partial<Pick<ContentItem, '_id' | '_contentType' | 'parental'>>

function levelOfProgram(item?: Judged | null, program?: RatedProgram | null): number {
  const channel = item?._contentType === 'Channels' ? item : undefined
  const shown = program ?? (channel && lastKnownProgram(channel._id))
  // Then the channel's own rating counts, and what has none may show anything.
  if (!shown && channel && isProgramUnknown(channel._id)) return levelOfItem(channel) ?? HIGHEST_LEVEL
  return levelOfRating(shown?.p) ?? 0
}

export function checkParentalLockShouldApply(item?: Judged | null, program?: RatedProgram | null): boolean {
  if (item && hasParentalLock(item)) return true
  const allowed = profileStore.getState().currentProfile.parental?.index
  return allowed != null && Number(allowed) < levelOfProgram(item, program)
}

/**
 * The last word before anything plays: also what no list shows to this profile may have been reached, by a way that
 * forgot to ask.
 */
export const isLockedForProfile = (item: ContentItem, program?: RatedProgram | null): boolean =>
  checkParentalLockShouldApply(item, program) ||
  checkAgeRating({ item, fromDetails: true }) ||
  !createAgeRatingFilter()(item)

/** Whose code opens a title: that of a profile which sees this level. What is locked without a rating is for the eldest. */
export const levelToOpen = (item: Judged, program?: RatedProgram | null): number =>
  Math.max(levelOfItem(item) ?? (hasParentalLock(item) ? HIGHEST_LEVEL : 0), levelOfProgram(item, program))

type Household = readonly Profile[]
const household = (): Household => profileStore.getState().allProfiles?.profiles ?? []

export const levelOfProfile = ({ parental }: Profile): number => Number(parental?.index ?? 0)

/** Empty for the code that every profile begins with: it is shown nowhere. */
export const chosenCode = ({ code }: Profile): string =>
  code && code !== deploymentProfileConfig().defaultCode ? code : ''

/** Those who may see a level. What is above everybody's is for the eldest. */
function whoSees(level: number, profiles: Household): Household {
  const highest = Math.max(...profiles.map(levelOfProfile))
  return profiles.filter(profile => levelOfProfile(profile) >= Math.min(level, highest))
}

/** Whether it is the code of somebody who may see the level. Where none of them has chosen one, the first code opens. */
export function isRightCode(entered: string, level: number, profiles = household()): boolean {
  const chosen = whoSees(level, profiles).map(chosenCode).filter(Boolean)
  return chosen.length > 0 ? chosen.includes(entered) : entered === deploymentProfileConfig().defaultCode
}

/** A level is anybody's until somebody who sees as much has chosen a code, or all of them are locked. */
function guarded(level: number): number {
  const eldest = whoSees(level, household())
  const isGuarded = eldest.some(one => chosenCode(one) !== '' || eldest.every(({ locked }) => locked))
  return isGuarded ? level : NO_LEVEL
}

/** What a new profile may have without a code: the youngest's level, unless nobody sees more. */
function freeLevel(profiles = household()): number {
  const levels = profiles.map(levelOfProfile)
  return Math.min(...levels, Math.max(...levels) - 1)
}

/** Whose code it takes to read or change that of a profile. */
export const levelToEditCode = (profile: Profile): number =>
  chosenCode(profile) || levelOfProfile(profile) > freeLevel() ? guarded(levelOfProfile(profile)) : NO_LEVEL

/**
 * Whose code it takes to let a profile see `level`; a new one has no `before`. A chosen code guards what its profile sees,
 * so that isn't made less without a code either.
 */
export function levelToChangeAgeRating(level: number, before?: Profile): number {
  const seen = before ? levelOfProfile(before) : freeLevel()
  if (level > seen) return guarded(level)
  return before && level < seen && chosenCode(before) ? guarded(seen) : NO_LEVEL
}

/** Whose code it takes to delete a profile: it then sees nothing, and after the youngest's, a new one could see more. */
export function levelToDeleteProfile(profile: Profile): number {
  const next = freeLevel(household().filter(({ id }) => id !== profile.id))
  return Math.max(levelToChangeAgeRating(NO_LEVEL, profile), next > freeLevel() ? guarded(next) : NO_LEVEL)
}
