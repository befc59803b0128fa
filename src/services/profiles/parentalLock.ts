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

export const HIGHEST_LEVEL = AGE_RATING_LEVELS.length - 1
/** Below the lowest age level: no code is required. */
export const NO_LEVEL = -1

type RatedItem = Partial<Pick<ContentItem, '_id' | '_contentType' | 'parental'>>

function levelOfProgram(item?: RatedItem | null, program?: RatedProgram | null): number {
  const channel = item?._contentType === 'Channels' ? item : undefined
  const shown = program ?? (channel && lastKnownProgram(channel._id))
  // While the programme is unknown, the channel's own rating counts, or the highest level if the channel has none.
  if (!shown && channel && isProgramUnknown(channel._id)) return ageLevelOfItem(channel) ?? HIGHEST_LEVEL
  return ageLevelOfRating(shown?.p) ?? 0
}

export function checkParentalLockShouldApply(item?: RatedItem | null, program?: RatedProgram | null): boolean {
  if (item && hasParentalLock(item)) return true
  const allowed = profileStore.getState().currentProfile.parental?.index
  return allowed != null && Number(allowed) < levelOfProgram(item, program)
}

/**
 * Whether the current profile needs a code to play the item. Titles that are hidden because of their age rating need
 * one too.
 */
export const isLockedForProfile = (item: ContentItem, program?: RatedProgram | null): boolean =>
  checkParentalLockShouldApply(item, program) ||
  checkAgeRating({ item, fromDetails: true }) ||
  !createAgeRatingFilter()(item)

/**
 * The age level whose code opens a locked title. A title with a parental lock but without a rating requires the highest
 * level.
 */
export const requiredLevelToOpen = (item: RatedItem, program?: RatedProgram | null): number =>
  Math.max(ageLevelOfItem(item) ?? (hasParentalLock(item) ? HIGHEST_LEVEL : 0), levelOfProgram(item, program))

type Household = readonly Profile[]
const household = (): Household => profileStore.getState().allProfiles?.profiles ?? []

export const levelOfProfile = ({ parental }: Profile): number => Number(parental?.index ?? 0)

/** Empty for the default code of new profiles. */
export const chosenCode = ({ code }: Profile): string =>
  code && code !== deploymentProfileConfig().defaultCode ? code : ''

/** The profiles with at least this age level. If there are none, the profiles with the highest level. */
function profilesWithAccess(level: number, profiles: Household): Household {
  const highest = Math.max(...profiles.map(levelOfProfile))
  return profiles.filter(profile => levelOfProfile(profile) >= Math.min(level, highest))
}

/**
 * Whether one of `profilesWithAccess` to this age level has chosen the code. If none of them has chosen a code, the
 * default one is right.
 */
export function isRightCode(entered: string, level: number, profiles = household()): boolean {
  const chosen = profilesWithAccess(level, profiles).map(chosenCode).filter(Boolean)
  return chosen.length > 0 ? chosen.includes(entered) : entered === deploymentProfileConfig().defaultCode
}

/** Returns `NO_LEVEL` if one of `profilesWithAccess` is unlocked and none of them has chosen a code. */
function levelIfGuarded(level: number): number {
  const profiles = profilesWithAccess(level, household())
  const isGuarded = profiles.some(profile => chosenCode(profile) !== '' || profiles.every(({ locked }) => locked))
  return isGuarded ? level : NO_LEVEL
}

/** Up to this age level, new profiles require no code. */
function freeLevel(profiles = household()): number {
  const levels = profiles.map(levelOfProfile)
  return Math.min(...levels, Math.max(...levels) - 1)
}

/** The age level whose code is required to see or change the profile's code, or `NO_LEVEL` if none is required. */
export const requiredLevelToEditCode = (profile: Profile): number =>
  chosenCode(profile) || levelOfProfile(profile) > freeLevel() ? levelIfGuarded(levelOfProfile(profile)) : NO_LEVEL

/** A new profile has no `before`. Lowering the level of a profile that has chosen a code also requires a code. */
export function requiredLevelToChangeAgeRating(level: number, before?: Profile): number {
  const seen = before ? levelOfProfile(before) : freeLevel()
  if (level > seen) return levelIfGuarded(level)
  return before && level < seen && chosenCode(before) ? levelIfGuarded(seen) : NO_LEVEL
}

/**
 * Deleting the profile with the lowest level can require a code: otherwise a child could then create one with a higher
 * level.
 */
export function requiredLevelToDeleteProfile(profile: Profile): number {
  const freeLevelAfterwards = freeLevel(household().filter(({ id }) => id !== profile.id))
  return Math.max(
    requiredLevelToChangeAgeRating(NO_LEVEL, profile),
    freeLevelAfterwards > freeLevel() ? levelIfGuarded(freeLevelAfterwards) : NO_LEVEL,
  )
}
