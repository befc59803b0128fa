/*
 * Runs the list filter and the press check against the real stores, so each result depends on the
 * settings, country and profile level held there. The setup before each test restores a Dutch
 * customer and level 2, "Teens 13+", and tests then change one of these. At that level a rating of
 * "12" passes and "16", level 3, doesn't.
 */
import { beforeEach, expect, test } from 'vitest'
import type { ContentItem } from '../../schemas/contentItem'
import { appStore } from '../stores/appStore'
import { authStore } from '../stores/authStore'
import { profileStore } from '../stores/profileStore'
import { checkAgeRating, filterAgeRatings } from './ageRating'

/**
 * The rating doubles as the id, so expected lists can name ratings. `more` is spread last and can
 * replace `parental` as a whole.
 */
const rated = (rating: string, more = {}) =>
  ({
    _id: rating,
    _contentType: 'Movies',
    parental: { enabled: false, ratings: [{ iso3: 'NLD', rating }] },
    ...more,
  }) as ContentItem
/**
 * The lock is the text 'true', which counts like the boolean. Without ratings, only the lock can
 * decide the outcome.
 */
const locked = {
  _id: 'locked',
  _contentType: 'Movies',
  parental: { enabled: 'true', ratings: [] },
} as unknown as ContentItem

/**
 * With a user set, the country comes from the customer alone, even if it is undefined; the store's
 * own `billingCountry` isn't consulted.
 */
const signIn = (billing_country?: string) => authStore.setState({ user: { customer: { billing_country } } })
const setLevel = (index?: number) =>
  profileStore.setState({ currentProfile: index === undefined ? {} : { parental: { index } } })

beforeEach(() => {
  // "Nobody" isn't in `AGE_RATING_LEVELS`, so its index of -1 is raised to 0 and "odd" suits all
  // ages.
  const ratings = [
    { name: '7', type: 'Older Kids 7+' },
    { name: '12', type: 'Teens 13+' },
    { name: '16', type: 'Young Adults 16+' },
    { name: 'odd', type: 'Nobody' },
  ]
  appStore.setState({ application: { settings: { agerating: { ratings } } } })
  signIn('NLD')
  setLevel(2)
})

test("lists leave out items rated above the profile's level, but not locked items", () => {
  const items = [rated('12'), rated('16'), rated('odd'), rated('unknown'), locked]
  // Each call builds a new filter, which is needed because a filter keeps the level it was created
  // with.
  const shown = () => filterAgeRatings(items).map(item => item._id)
  expect(shown()).toEqual(['12', 'odd', 'unknown', 'locked'])
  setLevel(undefined)
  expect(shown()).toHaveLength(5)
})

// Ratings by country.
type Ratings = Record<string, string>

// A rating for the customer's country wins, even if it is unknown: NLD "unknown" hides DEU "16"
// and counts as level 0. An empty or absent one gives way to the strictest other rating, so DEU
// "7" and USA "16" yield level 3, above 2.
test.each<[country: string | undefined, ratings: Ratings, isAllowed: boolean]>([
  ['NLD', { DEU: '16', NLD: '12' }, true],
  ['NLD', { DEU: '12', NLD: '16' }, false],
  ['NLD', { DEU: '7', USA: '16' }, false],
  ['NLD', { DEU: '7', USA: '12' }, true],
  ['NLD', { NLD: '', DEU: '16' }, false],
  ['NLD', { NLD: 'unknown', DEU: '16' }, true],
  [undefined, { NLD: '7', DEU: '16' }, false],
  [undefined, { NLD: '12' }, true],
  [undefined, {}, true],
])('for a customer in %s, an item with the ratings %o is allowed: %s', (country, byCountry, isAllowed) => {
  signIn(country)
  const ratings = Object.entries(byCountry).map(([iso3, rating]) => ({ iso3, rating }))
  const item = rated('', { parental: { enabled: false, ratings } })
  expect(filterAgeRatings([item]).length > 0).toBe(isAllowed)
  expect(checkAgeRating({ item, fromDetails: true })).toBe(!isAllowed)
})

test.each([
  ["a film above the profile's level", { item: rated('16') }, true],
  ["a film at the profile's level", { item: rated('12') }, false],
  ['a film with an unknown rating', { item: rated('unknown') }, false],
  ['opening the details of a locked film', { item: locked }, false],
  ['playing a locked film directly', { item: locked, direct: true }, true],
  ['playing a locked film from its details', { item: locked, fromDetails: true }, true],
  ['a channel', { item: { ...locked, _contentType: 'Channels' } as ContentItem, direct: true }, false],
])('whether a press needs the parental code: %s', (_, press, needsCode) => {
  expect(checkAgeRating(press)).toBe(needsCode)
})

// A missing level counts as 0 for a press, so "7" at level 1 needs the code, whereas lists then
// show everything.
test('a profile without a level needs the code from the second level on', () => {
  setLevel(undefined)
  expect(checkAgeRating({ item: rated('7') })).toBe(true)
  expect(checkAgeRating({ item: rated('odd') })).toBe(false)
})
