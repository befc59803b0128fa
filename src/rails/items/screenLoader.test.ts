import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { OFFLINE_FALLBACK_MS, REQUEST_TIMEOUT_MS } from '../../app/constants'
import { appStore } from '../../app/stores/appStore'
import type { ScreenElementEntry } from '../../schemas/descriptor'
import { toScreenElements } from '../../schemas/descriptor/elements'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { PENDING_ENTRIES } from './entries'
import { IN_ORDER_TIMEOUT_MS, type LoadedScreen, ScreenLoader } from './screenLoader'

const asked = vi.hoisted(() => new Map<string, { resolve: (answer: object) => void; reject: () => void }>())
vi.mock('./resolveRail', () => ({
  resolveRail: (_: string, { _id = '' }: RailDescriptor) =>
    new Promise((resolve, reject) => asked.set(_id, { resolve, reject })),
}))

const late = vi.hoisted(() => ({ tell: () => {} }))
vi.mock('../../content/catalogue/listFile', () => ({
  onListsLoadedLate(listener: () => void) {
    late.tell = listener
    return () => {}
  },
}))

const device = vi.hoisted(() => ({ isHandheld: false }))
vi.mock('../../app/device/platform', async original => ({
  ...(await original<object>()),
  isHandheld: () => device.isHandheld,
}))

const promotions = vi.hoisted(() => new Map<string, { times: number; answer: (data?: object) => void }>())
vi.mock('../../commerce/service/promotions', async original => ({
  ...(await original<object>()),
  fetchPromotion: (kind: string) => {
    if (kind === 'square_rails') return undefined
    const times = (promotions.get(kind)?.times ?? 0) + 1
    return new Promise(answer => promotions.set(kind, { times, answer }))
  },
}))

const rail = (_id: string, type = 'Content List') =>
  ({ square_rails: { _id, content: { type, list: { type: 'Movies' } } } }) as ScreenElementEntry
const rails = ['a', 'b', 'c'].map(id => rail(id))
const asViewer = { isReview: false, menus: [{ name: 'Movies' }], now: 0, contentId: '', downloads: [] }

let filled: LoadedScreen
const start = (filling: ScreenLoader, entries = rails, screenName = 'Home', visit = 0, occasion?: object) =>
  filling.start(entries, { ...asViewer, screenName, visit, occasion }, now => {
    filled = now
  })
const shown = () => toScreenElements(filled.filteredElements).map(({ styling }) => styling._id)
async function answer(...ids: string[]) {
  for (const id of ids) asked.get(id)?.resolve({ data: [{ _id: `in ${id}` }] })
  await vi.advanceTimersByTimeAsync(0)
}

beforeEach(() => {
  vi.useFakeTimers()
  device.isHandheld = false
  appStore.setState({ application: { settings: { allow_favorites: true } } })
  asked.clear()
  promotions.clear()
})
afterEach(() => void vi.useRealTimers())

test('a page is built from the top; a slow rail is passed over, and takes its place when it comes', async () => {
  start(new ScreenLoader())
  await answer('c', 'a')
  expect(shown()).toEqual(['a'])
  await vi.advanceTimersByTimeAsync(IN_ORDER_TIMEOUT_MS)
  expect([shown(), filled.hasResolved]).toEqual([['a', 'c'], false])
  await answer('b')
  expect([shown(), filled.hasResolved]).toEqual([['a', 'b', 'c'], true])
  expect(JSON.stringify(rails)).not.toContain('data')
})

test('under a finger a slow rail has its room already, which goes if it turns out to be empty', async () => {
  device.isHandheld = true
  start(new ScreenLoader())
  await answer('c')
  expect(shown()).toEqual([])
  await vi.advanceTimersByTimeAsync(IN_ORDER_TIMEOUT_MS)
  const items = () => toScreenElements(filled.filteredElements).map(({ styling }) => styling.data)
  expect([shown(), filled.hasResolved]).toEqual([['a', 'b', 'c'], false])
  expect(items()).toEqual([PENDING_ENTRIES, PENDING_ENTRIES, [{ _id: 'in c' }]])
  asked.get('a')?.resolve({ data: [] })
  await answer('b')
  expect([shown(), filled.hasResolved]).toEqual([['b', 'c'], true])
})

test('a rail that fails or never answers is left out, and stays out', async () => {
  start(new ScreenLoader())
  await answer('a')
  asked.get('b')?.reject()
  await vi.advanceTimersByTimeAsync(REQUEST_TIMEOUT_MS - 1)
  expect(filled.hasResolved).toBe(false)
  await vi.advanceTimersByTimeAsync(1)
  await answer('c')
  expect([shown(), filled.hasResolved]).toEqual([['a'], true])
})

test('lists that take longer still fill a page that would be empty', async () => {
  const billboard = { castoolaads: { _id: 'ad' } } as ScreenElementEntry
  start(new ScreenLoader(), [billboard, rail('taste', 'Recommended'), ...rails])
  promotions.get('castoolaads')?.answer({ creatives: [] })
  await answer('taste')
  await vi.advanceTimersByTimeAsync(REQUEST_TIMEOUT_MS + 2000)
  await answer('a', 'b')
  expect([shown(), filled.hasResolved]).toEqual([['ad', 'taste', 'a', 'b'], false])
  await vi.advanceTimersByTimeAsync(REQUEST_TIMEOUT_MS)
  await answer('c')
  expect([shown(), filled.hasResolved]).toEqual([['ad', 'taste', 'a', 'b'], true])
})

test('a page that a hiccup of the service has left empty fills when there are lists again', async () => {
  start(new ScreenLoader(), [rail('own', 'Favorites'), ...rails.slice(0, 2)])
  for (const id of ['a', 'b']) asked.get(id)?.reject()
  await answer('own')
  expect([shown(), filled.hasResolved]).toEqual([['own'], false])
  await vi.advanceTimersByTimeAsync(OFFLINE_FALLBACK_MS)
  expect(filled.hasResolved).toBe(true)
  late.tell()
  await answer('a', 'b')
  expect(shown()).toEqual(['own', 'a', 'b'])
})

test('when the time of a rail comes, nothing is asked for but that rail', async () => {
  const filling = new ScreenLoader()
  const occasion = {}
  const end = start(filling, rails.slice(0, 2), 'Home', 0, occasion)
  await answer('a')
  end()
  asked.clear()
  start(filling, rails, 'Home', 0, occasion)
  // One that had no answer yet is asked for again.
  expect([...asked.keys()]).toEqual(['b', 'c'])
  await answer('b', 'c')
  expect(shown()).toEqual(['a', 'b', 'c'])
})

test('in a later round rails keep what they had until they know better; an ended round changes nothing', async () => {
  const filling = new ScreenLoader()
  const endFirst = start(filling)
  await answer('a', 'b', 'c')
  const [a, b] = filled.filteredElements
  endFirst()

  const endSecond = start(filling)
  const overtaken = asked.get('a')
  endSecond()
  start(filling)
  overtaken?.resolve({ data: [] })
  await answer()
  expect(shown()).toEqual(['a', 'b', 'c'])

  asked.get('c')?.resolve({ data: [] })
  await answer('a')
  await vi.advanceTimersByTimeAsync(REQUEST_TIMEOUT_MS)
  expect(shown()).toEqual(['a', 'b'])
  expect(filled.filteredElements[0]).toBe(a)
  expect(filled.filteredElements[1]).toBe(b)

  // As a source answers that needs a connection.
  start(filling)
  for (const id of ['a', 'b', 'c']) asked.get(id)?.resolve({})
  await answer()
  expect(filled.filteredElements).toEqual([a, b])
})

test.each([
  ['Home', ['b'], true],
  ['Favorites', ['b', 'saved'], true],
  ['Movie', ['saved', 'b'], false],
])('on %s empty favourites leave %j', async (screenName, expected, isAsked) => {
  start(new ScreenLoader(), [rail('saved', 'Favorites'), rail('b')], screenName)
  asked.get('saved')?.resolve({ data: [] })
  await answer('b')
  expect([shown(), asked.has('saved')]).toEqual([expected, isAsked])
})

test('nobody waits for a promotion; one at the top of a page has a moment', async () => {
  const billboard = { castoolaads: { _id: 'ad' } } as ScreenElementEntry
  start(new ScreenLoader(), [rail('a'), billboard, rail('b')])
  await answer('a', 'b')
  expect([shown(), filled.hasResolved]).toEqual([['a', 'b'], true])

  const filling = new ScreenLoader()
  start(filling, [billboard, rail('a')])
  await answer('a')
  expect([shown(), filled.hasResolved]).toEqual([[], false])
  await vi.advanceTimersByTimeAsync(IN_ORDER_TIMEOUT_MS)
  expect([shown(), filled.hasResolved]).toEqual([['a'], true])
  promotions.get('castoolaads')?.answer({ creatives: [] })
  await answer()
  expect(shown()).toEqual(['ad', 'a'])

  // An ad that is there was counted already. Whoever comes back to the page gets another.
  start(filling, [billboard, rail('a')])
  expect([promotions.get('castoolaads')?.times, promotions.get('subscriber_message')?.times]).toEqual([2, 3])
  start(filling, [billboard, rail('a')], 'Home', 1)
  expect([promotions.get('castoolaads')?.times, shown()]).toEqual([3, ['ad', 'a']])
})

test.each([
  [
    [rail('a'), rail('b')],
    ['a', undefined, 'b'],
  ],
  [
    [rail('a'), rail('b'), { subscriber_message: { _id: 'own' } }, { subscriber_message: { _id: 'again' } }],
    ['a', 'b', 'own'],
  ],
])('the operator’s message stands on Home once', async (entries, expected) => {
  start(new ScreenLoader(), entries as ScreenElementEntry[])
  promotions.get('subscriber_message')?.answer({ subject: 'Soon' })
  await answer('a', 'b')
  expect(shown()).toEqual(expected)
})
