import { beforeEach, expect, test, vi } from 'vitest'
import { scoreForType } from '../../../base/app/stores/affinity'
import { affinityStore } from '../../../base/app/stores/affinityStore'
import { appStore } from '../../../base/app/stores/appStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import type { ScreenElement } from '../../../base/schemas/descriptor/elements'
import type { ProfileData } from '../../../base/schemas/profiles'
import { updateProfile } from '../allProfiles'
import { askAboutRailOrder } from '../selection/railOrderQuestion'
import { applyRailAffinity, reorderBySlots, resolveRailContentType, wouldReorder } from './railOrder'

vi.mock('../allProfiles')

const rail = (type: string, source = 'Content List', kind = 'widescreen_rails') =>
  ({ kind, styling: { content: { type: source, list: { type } } } }) as ScreenElement

const film = (position: number, duration = 100) => ({ _id: 'm', kind: 'scalar', progress: { duration, position } })

test.each([
  ['a film watched to its end', film(100), 3],
  ['a film watched to its credits', film(95), 3],
  ['a film watched to a quarter', film(25), 1.5],
  ['a film that is only on the watchlist', { _id: 'm', kind: 'none' }, 1.5],
  ['a film that was not started', film(0), 1.5],
  ['a film without a known duration', film(40, 0), 1.5],
  ['a series without episodes', { _id: 'm', kind: 'children', children: [] }, 1.5],
  ['a series, by its last episode', { _id: 'm', children: [film(100).progress, film(50).progress] }, 2],
])('the score depends on how far a title was watched: %s', (_, entry, score) => {
  const profile = { watchings: { movies: [entry] } } as ProfileData
  expect(scoreForType(profile, 'Movies')).toEqual({ score, signalCount: 1 })
})

test('albums store their favourites and their history under different keys', () => {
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

test.each([
  ['abc', { a: 2, b: 1, c: 3 }, 'cab'],
  ['abc', { a: 2, b: 1, c: 2.5 }, 'acb'],
  ['ab', { a: 2, b: 2.7 }, 'ba'],
  ['ab', { a: 2, b: 2.69 }, 'ab'],
  ['ab', { a: 0, b: 0 }, 'ab'],
  ['a-b', { a: 1, b: 9 }, 'b-a'],
  ['-a-', { a: 1 }, '-a-'],
])('elements in the sequence %s are sorted by the scores %o', (sequence, scores: Record<string, number>, expected) => {
  const keyOf = (entry: string) => (entry === '-' ? undefined : entry)
  expect(reorderBySlots([...sequence], keyOf, scores).join('')).toBe(expected)
  expect(wouldReorder([...sequence], keyOf, scores)).toBe(sequence !== expected)
})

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
  vi.mocked(updateProfile).mockClear()
})

test('the rails are sorted by taste for a profile that has agreed, once it has watched enough', () => {
  choose(10, true)
  expect(shown()).toEqual([2, 1, 0])
  profileStore.getState().setProfileStripped(watched(2))
  expect(shown()).toEqual([2, 1, 0])
  choose(9, true)
  expect(shown()).toEqual([0, 1, 2])
  choose(10, false)
  expect(shown()).toEqual([0, 1, 2])
})

test('a profile is only asked once, and only if sorting would change anything', async () => {
  const ask = vi.fn(async () => true)
  choose(9)
  await askAboutRailOrder({ id: 'a' }, ask)
  choose(10)
  await askAboutRailOrder({ id: 'a', affinityOptInAsked: true }, ask)
  expect(ask).not.toHaveBeenCalled()

  await askAboutRailOrder({ id: 'a' }, ask)
  expect(updateProfile).toHaveBeenCalledWith('a', { affinityEnabled: true, affinityOptInAsked: true })
  expect(shown()).toEqual([2, 1, 0])
})
