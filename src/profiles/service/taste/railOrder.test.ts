/*
 * Checks the order of rails step by step: the score that a history and favourites give a type, the
 * type that a rail is scored as, the trading of places with made-up scores, and last the whole way
 * from a profile through the stores to the order of a screen and the question put to the viewer.
 * The stores outlive a test, so they are filled or reset before each one.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { scoreForType } from '../../../app/stores/affinity'
import { affinityStore } from '../../../app/stores/affinityStore'
import { appStore } from '../../../app/stores/appStore'
import { profileStore } from '../../../app/stores/profileStore'
import type { ScreenElement } from '../../../schemas/descriptor/elements'
import type { ProfileData } from '../../../schemas/profiles'
import { changeProfile } from '../allProfiles'
import { askAboutRailOrder } from '../selection/railOrderQuestion'
import { applyRailAffinity, reorderBySlots, resolveRailContentType, wouldReorder } from './railOrder'

// Vitest lifts this above the imports, so the code behind the question gets the mock too.
vi.mock('../allProfiles')

const rail = (type: string, source = 'Content List', kind = 'widescreen_rails') =>
  ({ kind, styling: { content: { type: source, list: { type } } } }) as ScreenElement

const film = (position: number, duration = 100) => ({ _id: 'm', kind: 'scalar', progress: { duration, position } })

// 95 of 100 already scores like the end, while a length of 0 falls back to the 1.5 of an entry
// that is merely listed.
test.each([
  ['seen to the end', film(100), 3],
  ['left at its credits', film(95), 3],
  ['seen to a quarter', film(25), 1.5],
  ['only listed', { _id: 'm', kind: 'none' }, 1.5],
  ['never begun', film(0), 1.5],
  ['of an unknown length', film(40, 0), 1.5],
  ['a series without episodes', { _id: 'm', kind: 'children', children: [] }, 1.5],
  ['a series by its last episode', { _id: 'm', children: [film(100).progress, film(50).progress] }, 2],
])('an entry that is %s', (_, entry, score) => {
  const profile = { watchings: { movies: [entry] } } as ProfileData
  expect(scoreForType(profile, 'Movies')).toEqual({ score, signalCount: 1 })
})

// "a" stands in both lists and counts in each: one signal from the history and two from the
// favourites make 3.
test('albums have their favourites and their history under two names', () => {
  const profile = { watchings: { albums: [{ _id: 'a' }] }, favorites: { music: ['a', 'b'] } } as ProfileData
  expect(scoreForType(profile, 'Albums')).toEqual({ score: 5.5, signalCount: 3 })
})

test.each([
  [rail('Movies'), 'Movies'],
  [rail('Music'), 'Albums'],
  [rail('Verticals'), undefined],
  [rail('Movies', 'Watched'), undefined],
  [rail('Movies', 'Content List', 'widescreen_grids'), undefined],
])('%o is scored as %s', (element, type) => expect(resolveRailContentType(element)).toBe(type))

// A rail passes the one before it only with at least 1.35 times its score: against 2 that takes
// 2.7, and 2.69 stays behind. In the second row c passes b (2.5 against 1.35) but stops at a. A
// dash has no key and keeps its slot, and scores of 0 move nothing.
test.each([
  ['abc', { a: 2, b: 1, c: 3 }, 'cab'],
  ['abc', { a: 2, b: 1, c: 2.5 }, 'acb'],
  ['ab', { a: 2, b: 2.7 }, 'ba'],
  ['ab', { a: 2, b: 2.69 }, 'ab'],
  ['ab', { a: 0, b: 0 }, 'ab'],
  ['a-b', { a: 1, b: 9 }, 'b-a'],
  ['-a-', { a: 1 }, '-a-'],
])('%s with the scores %o', (order, scores: Record<string, number>, next) => {
  const keyOf = (entry: string) => (entry === '-' ? undefined : entry)
  expect(reorderBySlots([...order], keyOf, scores).join('')).toBe(next)
  expect(wouldReorder([...order], keyOf, scores)).toBe(order !== next)
})

/**
 * Only the first and the last can trade places, since "Watched" is one of the viewer's own lists.
 */
const screen = [rail('Channels'), rail('Movies', 'Watched'), rail('Movies')]
const watched = (count: number): ProfileData => ({ id: 'a', watchings: { movies: Array(count).fill(film(100)) } })
const choose = (count: number, affinityEnabled?: boolean) =>
  profileStore.getState().setProfile({ ...watched(count), affinityEnabled })
const shown = () => applyRailAffinity(screen).map(element => screen.indexOf(element))

beforeEach(() => {
  const content = screen.map(({ kind, styling }) => ({ [kind]: styling }))
  appStore.getState().setApplication({ settings: { enable_generative_ui: true }, screens: [{ type: 'Home', content }] })
  profileStore.getState().reset()
  affinityStore.getState().reset()
  vi.mocked(changeProfile).mockClear()
})

test('a profile that agreed gets its rails in its own order, once it has watched enough', () => {
  choose(10, true)
  expect(shown()).toEqual([2, 1, 0])
  // Two films are too few to earn an order, yet a stripped profile leaves the earlier one
  // standing. The full profile with nine takes it back.
  profileStore.getState().setProfileStripped(watched(2))
  expect(shown()).toEqual([2, 1, 0])
  choose(9, true)
  expect(shown()).toEqual([0, 1, 2])
  choose(10, false)
  expect(shown()).toEqual([0, 1, 2])
})

test('a profile is asked once, and only if its answer would change anything', async () => {
  const ask = vi.fn(async () => true)
  choose(9)
  await askAboutRailOrder({ id: 'a' }, ask)
  choose(10)
  await askAboutRailOrder({ id: 'a', affinityOptInAsked: true }, ask)
  expect(ask).not.toHaveBeenCalled()

  await askAboutRailOrder({ id: 'a' }, ask)
  expect(changeProfile).toHaveBeenCalledWith('a', { affinityEnabled: true, affinityOptInAsked: true })
  // The mock saves nothing, so the answer must reach the order without waiting for a saved
  // profile.
  expect(shown()).toEqual([2, 1, 0])
})
