// Decides which titles and settings are locked, and which codes open them.
import {
  AGE_RATING_LEVELS,
  ageLevelOfItem,
  ageLevelOfRating,
  checkAgeRating,
  createAgeRatingFilter,
  hasParentalLock,
} from '../../base/app/items/ageRating'
import { profileStore } from '../../base/app/stores/profileStore'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { Profile } from '../../base/schemas/profiles'
import { isProgramUnknown, lastKnownProgram } from '../content/guide/lastKnownProgram'
import { deploymentProfileConfig } from './deploymentProfileConfig'

/** `p` is the programme's age rating. */
type RatedProgram = { p?: string }

/** The level of titles that only the profiles with the highest age level may see. */
export const HIGHEST_LEVEL = AGE_RATING_LEVELS.length - 1
/** Below every age level: no code is required. */
export const NO_LEVEL = -1

type RatedItem = Partial<Pick<ContentItem, '_id' | '_contentType' | 'parental'>>

function levelOfProgram(item?: RatedItem | null, program?: RatedProgram | null): number {
  const channel = item?._contentType === 'Channels' ? item : undefined
  const shown = program ?? (channel && lastKnownProgram(channel._id))
  // Without guide data, the channel's own rating counts. A channel without a rating may show anything, so it has the
  // highest level.
  if (!shown && channel && isProgramUnknown(channel._id)) return ageLevelOfItem(channel) ?? HIGHEST_LEVEL
  return ageLevelOfRating(shown?.p) ?? 0
}

export function checkParentalLockShouldApply(item?: RatedItem | null, program?: RatedProgram | null): boolean {
  if (item && hasParentalLock(item)) return true
  const allowed = profileStore.getState().currentProfile.parental?.index
  return allowed != null && Number(allowed) < levelOfProgram(item, program)
}

/**
 * Whether the current profile needs a code to play the item, or its preview. That includes titles that are hidden from
 * the profile, in case a caller has opened one without a check.
 */
export const isLockedForProfile = (item: ContentItem, program?: RatedProgram | null): boolean =>
  checkParentalLockShouldApply(item, program) ||
  checkAgeRating({ item, fromDetails: true }) ||
  !createAgeRatingFilter()(item)

/**
 * Opening a title requires the code of a profile with at least this age level. A locked title without a rating requires
 * the highest one.
 */
export const requiredLevelToOpen = (item: RatedItem, program?: RatedProgram | null): number =>
  Math.max(ageLevelOfItem(item) ?? (hasParentalLock(item) ? HIGHEST_LEVEL : 0), levelOfProgram(item, program))

type Household = readonly Profile[]
const household = (): Household => profileStore.getState().allProfiles?.profiles ?? []

export const levelOfProfile = ({ parental }: Profile): number => Number(parental?.index ?? 0)

/** The code that the viewer has chosen. Empty for the default code of new profiles, which is never shown. */
export const chosenCode = ({ code }: Profile): string =>
  code && code !== deploymentProfileConfig().defaultCode ? code : ''

/** The profiles with at least this age level. If there are none, the profiles with the highest level. */
function profilesWithAccess(level: number, profiles: Household): Household {
  const highest = Math.max(...profiles.map(levelOfProfile))
  return profiles.filter(profile => levelOfProfile(profile) >= Math.min(level, highest))
}

/**
 * Whether the code belongs to a profile that may see the level. If none of these has chosen one, the default code is
 * right.
 */
export function isRightCode(entered: string, level: number, profiles = household()): boolean {
  const chosen = profilesWithAccess(level, profiles).map(chosenCode).filter(Boolean)
  return chosen.length > 0 ? chosen.includes(entered) : entered === deploymentProfileConfig().defaultCode
}

/**
 * Returns the level if it is protected by a code: a profile that may see it has chosen one, or all such profiles are
 * locked. Otherwise returns `NO_LEVEL`, because anybody can open one of these profiles.
 */
function levelIfGuarded(level: number): number {
  const profiles = profilesWithAccess(level, household())
  const isGuarded = profiles.some(profile => chosenCode(profile) !== '' || profiles.every(({ locked }) => locked))
  return isGuarded ? level : NO_LEVEL
}

/**
 * Up to this age level, new profiles never require a code. It is the lowest level of the existing profiles, or one less
 * if they all have the same level.
 */
function freeLevel(profiles = household()): number {
  const levels = profiles.map(levelOfProfile)
  return Math.min(...levels, Math.max(...levels) - 1)
}

/** Showing or changing a profile's code requires the code of a profile with at least this age level. */
export const requiredLevelToEditCode = (profile: Profile): number =>
  chosenCode(profile) || levelOfProfile(profile) > freeLevel() ? levelIfGuarded(levelOfProfile(profile)) : NO_LEVEL

/**
 * Returns the age level whose code is required to change a profile's level; a new profile has no `before`. Lowering the
 * level also requires a code if the profile has one of its own, which would protect fewer titles afterwards.
 */
export function requiredLevelToChangeAgeRating(level: number, before?: Profile): number {
  const seen = before ? levelOfProfile(before) : freeLevel()
  if (level > seen) return levelIfGuarded(level)
  return before && level < seen && chosenCode(before) ? levelIfGuarded(seen) : NO_LEVEL
}

/**
 * Deleting a profile requires the code of a profile with at least the returned age level. Otherwise a child could
 * delete the profile with the lowest level, and then create one with a higher level without a code.
 */
export function requiredLevelToDeleteProfile(profile: Profile): number {
  const freeLevelAfterwards = freeLevel(household().filter(({ id }) => id !== profile.id))
  return Math.max(
    requiredLevelToChangeAgeRating(NO_LEVEL, profile),
    freeLevelAfterwards > freeLevel() ? levelIfGuarded(freeLevelAfterwards) : NO_LEVEL,
  )
}
