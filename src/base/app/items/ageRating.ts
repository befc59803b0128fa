// The age rating rules: which items a profile may see, and when a press needs the parental code.
import type { ContentItem } from '../../schemas/contentItem'
import { appStore } from '../stores/appStore'
import { authStore } from '../stores/authStore'
import { profileStore } from '../stores/profileStore'

/** A profile's level is an index in this list. */
export const AGE_RATING_LEVELS = ['Kids (all)', 'Older Kids 7+', 'Teens 13+', 'Young Adults 16+', 'Adults 18+']

/** The descriptor's other names for the same levels. */
export const AGE_GROUPS = ['kids', '7+', '13+', '16+', '18+'] as const

type RatedItem = Pick<ContentItem, 'parental'>

// `parental` may contain any values, because the schema of feeds leaves its type open.
type Parental = { enabled?: unknown; ratings?: unknown } | null | undefined

export const hasParentalLock = (item: RatedItem) => String((item.parental as Parental)?.enabled) === 'true'

export function customerCountry(): string | undefined {
  const { user, billingCountry } = authStore.getState()
  return user ? user.customer?.billing_country : billingCountry
}

type Rating = { iso3?: string; rating?: string } | null | undefined

function ratingsOf(item: RatedItem): readonly Rating[] {
  const ratings = (item.parental as Parental)?.ratings
  return Array.isArray(ratings) ? ratings : []
}

const ratingIn = (item: RatedItem, country: string | undefined): string | undefined =>
  country ? ratingsOf(item).find(entry => entry?.iso3 === country)?.rating : undefined

export const getItemParentalRating = (item: RatedItem): string | undefined => ratingIn(item, customerCountry())

// Ratings without a valid level are for all ages.
function levelByRating(): Map<string, number> {
  const levels = new Map<string, number>()
  for (const { name = '', type = '' } of appStore.getState().application.settings?.agerating?.ratings ?? []) {
    if (name && !levels.has(name)) levels.set(name, Math.max(AGE_RATING_LEVELS.indexOf(type), 0))
  }
  return levels
}

export const ageLevelOfRating = (rating: string | undefined) => levelByRating().get(rating ?? '')

// If an item has no rating for the customer's country, the strictest of its other ratings counts.
function createLevelReader(levels = levelByRating()): (item: RatedItem) => number | undefined {
  const country = customerCountry()
  return item => {
    const rating = ratingIn(item, country)
    if (rating) return levels.get(rating)
    const known = ratingsOf(item).flatMap(other => levels.get(other?.rating ?? '') ?? [])
    return known.length > 0 ? Math.max(...known) : undefined
  }
}

export const ageLevelOfItem = (item: RatedItem) => createLevelReader()(item)

const profileLevel = () => profileStore.getState().currentProfile.parental?.index

/** Undefined for a profile without a level. */
export const profileAgeGroup = () => AGE_GROUPS[Number(profileLevel() ?? -1)]

type Press = {
  item: ContentItem
  // The press requests playback instead of the item's details.
  direct?: boolean
  // The check is for playback, not for opening the item's details.
  fromDetails?: boolean
}

/** Whether the press needs the parental code. */
export function checkAgeRating({ item, direct = false, fromDetails = false }: Press): boolean {
  if (item._contentType === 'Channels') return false
  if (hasParentalLock(item)) return direct || fromDetails
  return (ageLevelOfItem(item) ?? 0) > Number(profileLevel() ?? 0)
}

/** The filter doesn't follow later changes of the profile, the country or the settings. */
export function createAgeRatingFilter(): (item: RatedItem | null | undefined) => boolean {
  const levels = levelByRating()
  const allowed = profileLevel()
  if (levels.size === 0 || allowed == null) return () => true
  const levelOf = createLevelReader(levels)
  return item => !!item && (hasParentalLock(item) || (levelOf(item) ?? 0) <= Number(allowed))
}

export const filterAgeRatings = <Item extends RatedItem>(items: readonly Item[] | null | undefined): Item[] =>
  (items ?? []).filter(createAgeRatingFilter())
