// The age rule: what a profile may see, and when the parental code is asked for.
// Lists leave out what is rated above the profile. What the operator has locked stays in them, and playing it asks.
import type { ContentItem } from '../../schemas/contentItem'
import { appStore } from '../stores/appStore'
import { authStore } from '../stores/authStore'
import { profileStore } from '../stores/profileStore'

/** A profile's level is a place in this list; a rating of the descriptor names one. */
export const AGE_RATING_LEVELS = ['Kids (all)', 'Older Kids 7+', 'Teens 13+', 'Young Adults 16+', 'Adults 18+']

/** What the descriptor calls these levels where it treats their profiles apart. */
export const AGE_GROUPS = ['kids', '7+', '13+', '16+', '18+'] as const

type RatedItem = Pick<ContentItem, 'parental'>

// Feeds may carry anything here, also flags as texts.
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

// The level of each rating that the descriptor knows. One without a proper level is for everybody.
function levelByRating(): Map<string, number> {
  const levels = new Map<string, number>()
  for (const { name = '', type = '' } of appStore.getState().application.settings?.agerating?.ratings ?? []) {
    if (name && !levels.has(name)) levels.set(name, Math.max(AGE_RATING_LEVELS.indexOf(type), 0))
  }
  return levels
}

/** The level that a rating of the descriptor stands for. */
export const levelOfRating = (rating: string | undefined) => levelByRating().get(rating ?? '')

// The level that an item takes: by its rating for the customer's country, else by the strictest of its ratings. One
// without a known rating has none.
function createLevelReader(levels = levelByRating()): (item: RatedItem) => number | undefined {
  const country = customerCountry()
  return item => {
    const rating = ratingIn(item, country)
    if (rating) return levels.get(rating)
    const known = ratingsOf(item).flatMap(other => levels.get(other?.rating ?? '') ?? [])
    return known.length > 0 ? Math.max(...known) : undefined
  }
}

export const levelOfItem = (item: RatedItem) => createLevelReader()(item)

const profileLevel = () => profileStore.getState().currentProfile.parental?.index

/** None for a profile without a level. */
export const profileAgeGroup = () => AGE_GROUPS[Number(profileLevel() ?? -1)]

type Press = {
  item: ContentItem
  // A live entry in a rail of channels or programmes.
  fromGrid?: boolean
  // The press plays the item at once.
  direct?: boolean
  // Play on a details page.
  fromDetails?: boolean
}

/** Whether the parental code must be entered before the press goes on. */
export function checkAgeRating({ item, fromGrid = false, direct = false, fromDetails = false }: Press): boolean {
  if (item._contentType === 'Channels') return false
  if (fromGrid) return ['interactivetv', 'epg', 'program'].some(key => key in item) && hasParentalLock(item)
  if (hasParentalLock(item)) return direct || fromDetails
  return (levelOfItem(item) ?? 0) > Number(profileLevel() ?? 0)
}

/** Keeps what the profile may see. Settings, profile and country are those of now. */
export function createAgeRatingFilter(): (item: RatedItem | null | undefined) => boolean {
  const levels = levelByRating()
  const allowed = profileLevel()
  if (levels.size === 0 || allowed == null) return () => true
  const levelOf = createLevelReader(levels)
  return item => !!item && (hasParentalLock(item) || (levelOf(item) ?? 0) <= Number(allowed))
}

export const filterAgeRatings = <Item extends RatedItem>(items: readonly Item[] | null | undefined): Item[] =>
  (items ?? []).filter(createAgeRatingFilter())
