import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { OFFLINE_FALLBACK_MS, REQUEST_TIMEOUT_MS } from '../../../base/app/constants'
import { appStore } from '../../../base/app/stores/appStore'
import type { ScreenElement } from '../../../base/schemas/descriptor/elements'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { PENDING_ENTRIES } from './entries'
import { IN_ORDER_TIMEOUT_MS, type LoadedScreen, ScreenLoader } from './screenLoader'

const requests = vi.hoisted(() => new Map<string, { resolve: (response: object) => void; reject: () => void }>())
vi.mock('./resolveRail', () => ({
  resolveRail: (_: string, { _id = '' }: RailDescriptor) =>
    new Promise((resolve, reject) => requests.set(_id, { resolve, reject })),
}))

const lateLists = vi.hoisted(() => ({ notify: () => {} }))
vi.mock('../../../services/content/catalogue/listFile', () => ({
  onListsLoadedLate(listener: () => void) {
    lateLists.notify = listener
    return () => {}
  },
}))

const device = vi.hoisted(() => ({ isHandheld: false }))
vi.mock('../../../base/app/device/platform', async original => ({
  ...(await original<object>()),
  isHandheld: () => device.isHandheld,
}))

const promotions = vi.hoisted(() => new Map<string, { times: number; respond: (data?: object) => void }>())
vi.mock('../../../services/commerce/promotions', async original => ({
  ...(await original<object>()),
  fetchPromotion: (kind: string) => {
    if (kind === 'square_rails') return undefined
    const times = (promotions.get(kind)?.times ?? 0) + 1
    return new Promise(respond => promotions.set(kind, { times, respond }))
  },
}))

const rail = (_id: string, type = 'Content List') =>
  ({ kind: 'square_rails', styling: { _id, content: { type, list: { type: 'Movies' } } } }) as ScreenElement
const rails = ['a', 'b', 'c'].map(id => rail(id))
const asViewer = { isReview: false, menus: [{ name: 'Movies' }], now: 0, contentId: '', downloads: [] }

let filled: LoadedScreen
const start = (loader: ScreenLoader, entries = rails, screenName = 'Home', visit = 0, dataVersion?: object) =>
  loader.start(entries, { ...asViewer, screenName, visit, dataVersion }, now => {
    filled = now
  })
const shown = () => filled.filteredElements.map(({ styling }) => styling._id)
async function respond(...ids: string[]) {
  for (const id of ids) requests.get(id)?.resolve({ data: [{ _id: `in ${id}` }] })
  await vi.advanceTimersByTimeAsync(0)
}

beforeEach(() => {
  vi.useFakeTimers()
  device.isHandheld = false
  appStore.setState({ application: { settings: { allow_favorites: true } } })
  requests.clear()
  promotions.clear()
})
afterEach(() => void vi.useRealTimers())

test('a page fills from the top, skips a slow rail, and inserts it when it has loaded', async () => {
  start(new ScreenLoader())
  await respond('c', 'a')
  expect(shown()).toEqual(['a'])
  await vi.advanceTimersByTimeAsync(IN_ORDER_TIMEOUT_MS)
  expect([shown(), filled.hasResolved]).toEqual([['a', 'c'], false])
  await respond('b')
  expect([shown(), filled.hasResolved]).toEqual([['a', 'b', 'c'], true])
  expect(JSON.stringify(rails)).not.toContain('data')
})

test('on touch devices, a slow rail has its space reserved until it turns out to be empty', async () => {
  device.isHandheld = true
  start(new ScreenLoader())
  await respond('c')
  expect(shown()).toEqual([])
  await vi.advanceTimersByTimeAsync(IN_ORDER_TIMEOUT_MS)
  const items = () => filled.filteredElements.map(({ styling }) => styling.data)
  expect([shown(), filled.hasResolved]).toEqual([['a', 'b', 'c'], false])
  expect(items()).toEqual([PENDING_ENTRIES, PENDING_ENTRIES, [{ _id: 'in c' }]])
  requests.get('a')?.resolve({ data: [] })
  await respond('b')
  expect([shown(), filled.hasResolved]).toEqual([['b', 'c'], true])
})

test('a rail that fails or never responds is left out', async () => {
  start(new ScreenLoader())
  await respond('a')
  requests.get('b')?.reject()
  await vi.advanceTimersByTimeAsync(REQUEST_TIMEOUT_MS - 1)
  expect(filled.hasResolved).toBe(false)
  await vi.advanceTimersByTimeAsync(1)
  await respond('c')
  expect([shown(), filled.hasResolved]).toEqual([['a'], true])
})

test('lists that take longer still fill a page that would be empty', async () => {
  const billboard: ScreenElement = { kind: 'castoolaads', styling: { _id: 'ad' } }
  start(new ScreenLoader(), [billboard, rail('taste', 'Recommended'), ...rails])
  promotions.get('castoolaads')?.respond({ creatives: [] })
  await respond('taste')
  await vi.advanceTimersByTimeAsync(REQUEST_TIMEOUT_MS + 2000)
  await respond('a', 'b')
  expect([shown(), filled.hasResolved]).toEqual([['ad', 'taste', 'a', 'b'], false])
  await vi.advanceTimersByTimeAsync(REQUEST_TIMEOUT_MS)
  await respond('c')
  expect([shown(), filled.hasResolved]).toEqual([['ad', 'taste', 'a', 'b'], true])
})

test('a page that failed requests have left empty fills when the lists load later', async () => {
  start(new ScreenLoader(), [rail('own', 'Favorites'), ...rails.slice(0, 2)])
  for (const id of ['a', 'b']) requests.get(id)?.reject()
  await respond('own')
  expect([shown(), filled.hasResolved]).toEqual([['own'], false])
  await vi.advanceTimersByTimeAsync(OFFLINE_FALLBACK_MS)
  expect(filled.hasResolved).toBe(true)
  lateLists.notify()
  await respond('a', 'b')
  expect(shown()).toEqual(['own', 'a', 'b'])
})

test('when the schedule of a rail begins, only that rail is loaded', async () => {
  const loader = new ScreenLoader()
  const dataVersion = {}
  const end = start(loader, rails.slice(0, 2), 'Home', 0, dataVersion)
  await respond('a')
  end()
  requests.clear()
  start(loader, rails, 'Home', 0, dataVersion)
  // A rail without a response is requested again.
  expect([...requests.keys()]).toEqual(['b', 'c'])
  await respond('b', 'c')
  expect(shown()).toEqual(['a', 'b', 'c'])
})

test('loading again keeps earlier data until a response arrives, and a stopped load changes nothing', async () => {
  const loader = new ScreenLoader()
  const endFirst = start(loader)
  await respond('a', 'b', 'c')
  const [a, b] = filled.filteredElements
  endFirst()

  const endSecond = start(loader)
  const outdatedRequest = requests.get('a')
  endSecond()
  start(loader)
  outdatedRequest?.resolve({ data: [] })
  await respond()
  expect(shown()).toEqual(['a', 'b', 'c'])

  requests.get('c')?.resolve({ data: [] })
  await respond('a')
  await vi.advanceTimersByTimeAsync(REQUEST_TIMEOUT_MS)
  expect(shown()).toEqual(['a', 'b'])
  expect(filled.filteredElements[0]).toBe(a)
  expect(filled.filteredElements[1]).toBe(b)

  // Without a connection, some sources respond without data.
  start(loader)
  for (const id of ['a', 'b', 'c']) requests.get(id)?.resolve({})
  await respond()
  expect(filled.filteredElements).toEqual([a, b])
})

test.each([
  ['Home', ['b'], true],
  ['Favorites', ['b', 'saved'], true],
  ['Movie', ['saved', 'b'], false],
])('on %s, empty favourites leave the rails %j (requested: %s)', async (screenName, expected, isRequested) => {
  start(new ScreenLoader(), [rail('saved', 'Favorites'), rail('b')], screenName)
  requests.get('saved')?.resolve({ data: [] })
  await respond('b')
  expect([shown(), requests.has('saved')]).toEqual([expected, isRequested])
})

test("a page doesn't wait for promotions, except briefly for one at its top", async () => {
  const billboard: ScreenElement = { kind: 'castoolaads', styling: { _id: 'ad' } }
  start(new ScreenLoader(), [rail('a'), billboard, rail('b')])
  await respond('a', 'b')
  expect([shown(), filled.hasResolved]).toEqual([['a', 'b'], true])

  const loader = new ScreenLoader()
  start(loader, [billboard, rail('a')])
  await respond('a')
  expect([shown(), filled.hasResolved]).toEqual([[], false])
  await vi.advanceTimersByTimeAsync(IN_ORDER_TIMEOUT_MS)
  expect([shown(), filled.hasResolved]).toEqual([['a'], true])
  promotions.get('castoolaads')?.respond({ creatives: [] })
  await respond()
  expect(shown()).toEqual(['ad', 'a'])

  // A loaded ad isn't requested again during the same visit.
  start(loader, [billboard, rail('a')])
  expect([promotions.get('castoolaads')?.times, promotions.get('subscriber_message')?.times]).toEqual([2, 3])
  start(loader, [billboard, rail('a')], 'Home', 1)
  expect([promotions.get('castoolaads')?.times, shown()]).toEqual([3, ['ad', 'a']])
})

test.each([
  [
    [rail('a'), rail('b')],
    ['a', undefined, 'b'],
  ],
  [
    [rail('a'), rail('b'), ...['own', 'again'].map(_id => ({ kind: 'subscriber_message', styling: { _id } }))],
    ['a', 'b', 'own'],
  ],
])("the operator's message appears on Home once", async (elements, expected) => {
  start(new ScreenLoader(), elements)
  promotions.get('subscriber_message')?.respond({ subject: 'Soon' })
  await respond('a', 'b')
  expect(shown()).toEqual(expected)
})
