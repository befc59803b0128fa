import { beforeEach, expect, test } from 'vitest'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { setCategories } from '../../base/app/stores/catalogue.fixture'
import { profileStore } from '../../base/app/stores/profileStore'
import type { WatchingEntry } from '../../base/schemas/watchings'
import { registerAdapters } from '../content/adapters/registerAdapters'
import { planFeed, planNextPass, reelsForFeed } from './feed'
import { collectGenreTagNames, rankContainers } from './ranking'
import type { Reel } from './reel'
import { buildVerticalsTaste, useVerticalsTasteStore } from './taste'

registerAdapters()

const reel = (_id: string, fields: object = {}) => ({ _id, _contentType: 'Verticals', name: _id, ...fields }) as Reel
const about = (...names: string[]) => ({ tags: names.map(t => ({ l: 'English', t })) })
const ids = (reels: readonly Reel[]) => reels.map(({ _id }) => _id).join(' ')
const rated = (rating: string) => ({ parental: { ratings: [{ iso3: 'NLD', rating }] } })

const NO_TASTE = { tasteByName: new Map<string, number>(), watchedIds: new Set<string>(), language: 'English' }
const LIKES_SEA = { ...NO_TASTE, tasteByName: new Map([['sea', 2]]) }
const pickFirst = () => 0
const pickLast = () => 0.999

test('unwatched reels come before watched ones, and those that the profile likes before the rest', () => {
  const reels = [reel('a'), reel('b', about('sea')), reel('c', about('sea', 'night')), reel('d')]
  const taste = new Map([
    ['sea', 2],
    ['night', 1],
  ])
  expect(ids(rankContainers(reels, taste, new Set(['c']), 'English'))).toBe('b a d c')
  expect(ids(rankContainers(reels, taste, new Set(), 'Deutsch'))).toBe('a b c d')
})

test.each([
  [7, pickFirst, '0 1 2 3 4 5 6'],
  [8, pickFirst, '1 0 2 3 4 5 6 7'],
  [8, pickLast, '7 1 2 3 4 5 6 0'],
  [9, pickFirst, '1 0 2 3 4 5 6 8 7'],
])('in a feed of %i reels, one in seven is a random pick', (count, random, expected) => {
  const reels = Array.from({ length: count }, (_, index) => reel(String(index)))
  expect(ids(rankContainers(reels, new Map([['sea', 1]]), new Set(), 'English', random))).toBe(expected)
})

test('the genre and tag names of a reel include those of its episodes, each once', () => {
  const both = (l1: string, l2: string) => [
    { l: 'English', t: l1 },
    { l: 'Deutsch', t: l2 },
  ]
  const named = reel('a', {
    genres: [both('Drama', 'Drama'), [{ l: 'Deutsch', t: 'Komödie' }]],
    tags: [...both('sea', 'Meer'), { l: 'English', t: '' }],
    contentItems: [{ tags: both('sea', 'Meer') }, { tags: both('night', 'Nacht') }],
  })
  expect(collectGenreTagNames(named, 'English')).toEqual(['Drama', 'sea', 'night'])
})

test("a tag's weight grows with the watched share of its reels, and most with favourites", () => {
  const child = (position: number) => ({ _id: 'e', childIndex: 1, duration: 100, position })
  const watched = (_id: string, ...positions: number[]) =>
    ({ _id, kind: 'children', children: positions.map(child) }) as WatchingEntry
  const reels = new Map(['a', 'b', 'c', 'd'].map(id => [id, reel(id, about(id, 'all'))]))
  const watchings = [watched('a', 10, 95), watched('b', 30), watched('c', 29), watched('gone', 100)]
  const taste = buildVerticalsTaste(watchings, ['a', { _id: 'd' }, 'gone'], reels, 'English')
  expect(Object.fromEntries(taste)).toEqual({ a: 5, all: 9, b: 1, d: 3 })
})

test("a profile's taste is calculated once, unless the catalogue was missing or the language has changed", () => {
  const tags = [
    { l: 'English', t: 'sea' },
    { l: 'Deutsch', t: 'Meer' },
  ]
  const likes = (verticals: string[]) =>
    profileStore.setState({ profileStripped: { id: 'a' }, currentProfile: { favorites: { verticals } } })
  const taste = () => {
    useVerticalsTasteStore.getState().ensureComputed()
    return Object.fromEntries(useVerticalsTasteStore.getState().tasteByName)
  }
  likes(['a'])
  setCategories('Verticals', [])
  expect(taste()).toEqual({})
  setCategories('Verticals', [{ items: [reel('a', { tags }), reel('b', { tags })] }])
  expect(taste()).toEqual({ sea: 3 })
  likes(['a', 'b'])
  expect(taste()).toEqual({ sea: 3 })
  appStore.setState({ selectedLanguage: 'Deutsch' })
  expect(taste()).toEqual({ Meer: 6 })
  appStore.setState({ selectedLanguage: 'English' })
})

const SERIES = { type: 'series' }

test.each([
  ['starts with the pressed reel, followed by the others of its type', { startItem: reel('c') }, 'c a b', 'c a b'],
  ['leaves out a pressed reel of another type', { startItem: reel('s', SERIES) }, 'a b c', 'a b c'],
  ['holds a pressed reel that needs the code only once', { startItem: reel('locked') }, 'locked a b c', 'a b c'],
  ['in the mode "single" holds only the pressed reel', { startItem: reel('c'), playMode: 'single' as const }, 'c', ''],
  ['without a pressed reel holds all reels of its type', {}, 'a b c', 'a b c'],
])('a feed %s', (_, request, expected, repeated) => {
  const reels = [reel('a'), reel('b'), reel('s', SERIES), reel('c')]
  const plan = planFeed(reels, { startItem: null, playMode: 'feed', type: 'single', ...request }, LIKES_SEA)
  expect([ids(plan.first), ids(plan.repeated)]).toEqual([expected, repeated])
})

test('no reel follows itself in the next pass, unless it is the only one', () => {
  const [a, b, c] = [reel('a'), reel('b'), reel('c')]
  expect(ids(planNextPass({ first: [], repeated: [a, b, c] }, a, LIKES_SEA))).toBe('b c a')
  expect(ids(planNextPass({ first: [], repeated: [a] }, a, LIKES_SEA))).toBe('a')
})

beforeEach(() => {
  authStore.setState({ billingCountry: 'NLD' })
  const ratings = [
    { name: '12', type: 'Teens 13+' },
    { name: '18', type: 'Adults 18+' },
  ]
  appStore.setState({ application: { settings: { agerating: { ratings } } } as never })
  const items = [
    reel('free'),
    reel('adult', rated('18')),
    reel('teen', rated('12')),
    reel('locked', { parental: { enabled: true } }),
    reel('unpaid', { upsell: true }),
    reel('later', { releaseschedule: { schedules: [{ iso3: 'NLD', start: '99999999999' }] } }),
  ]
  setCategories('Verticals', [{ items }, { items: items.slice(0, 2) }])
})

test.each([
  [0, 'free'],
  [2, 'free teen'],
  [4, 'free adult teen'],
])('a feed for the age level %i holds only reels that need neither a code nor a payment', (index, expected) => {
  profileStore.setState({ currentProfile: { parental: { index } } as never })
  expect(ids(reelsForFeed())).toBe(expected)
})
