// The catalogue of the demo operator, loaded as the application loads it.
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { accountOf } from '../../../../demo/accounts/accounts'
import { productFile } from '../../../../demo/accounts/products'
import { createDemoServer } from '../../../../demo/server'
import type { ItemWithLatestEntry } from '../../../base/app/items/adapterTypes'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { contentStore, getHydratedBundles } from '../../../base/app/stores/contentStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { epgStore } from '../../../base/app/stores/epgStore'
import { SCHEMA_BY_CONTENT_TYPE } from '../../../base/schemas/contentItem'
import { describeFaults } from '../../../base/schemas/parse'
import { registerAdapters } from '../adapters/registerAdapters'
import { refreshTodaysGuide } from '../guide/epgBundles'
import { guideOfChannel } from '../guide/guideOfChannel'
import type { PlaybackQueue } from '../playback/PlaybackQueue'
import { fetchContentList } from './contentLists'
import { getLatestMap } from './loading/latestEpisodes'
import { loadContent } from './loading/loadContent'
import { fetchContentSearch } from './search/search'

const operator = createDemoServer()

beforeAll(async () => {
  registerAdapters()
  const { address } = await operator.listen(0)
  const fetchFromOperator = fetch
  // Without a page, the application has no base URLs: its URLs begin with the deployment's folder, or with the search
  // path.
  vi.stubGlobal('fetch', (path: string, init: RequestInit) =>
    fetchFromOperator(`${address}${path.startsWith('/search') ? '/api/v1' : '/storage'}${path}`, init),
  )
  const descriptor = await fetchFromOperator(`${address}/content/donotremove/kortam/domains/com.velqora.apps/app.json`)
  appStore.getState().setApplication(await descriptor.json())
  appStore.setState({ countryIso2: 'NL', product: productFile('p1', address) })
  authStore.setState({ user: accountOf('demo', 0) })
  deviceStore.setState({ isConnectedToNetwork: true })
})
afterAll(() => operator.close())

test('everything loads, and every item matches the schema of its type', async () => {
  expect(await loadContent()).toBe(true)
  const { moviesListFlat, seriesListFlat, channelsListFlat } = contentStore.getState()
  expect(moviesListFlat.size).toBeGreaterThan(30)
  expect(seriesListFlat.size).toBeGreaterThan(4)
  expect(channelsListFlat.size).toBeGreaterThan(15)
  const items = [moviesListFlat, seriesListFlat, channelsListFlat].flatMap(list => [...list.values()])
  const found = items.flatMap(item => {
    // Leaves out `number`, which the schema of films lacks.
    const { number, ...record } = item
    const result = SCHEMA_BY_CONTENT_TYPE[item._contentType].safeParse(item._contentType === 'Channels' ? item : record)
    return result.success ? [] : describeFaults(result.error).map(fault => `${item._id}: ${fault}`)
  })
  expect(found).toEqual([])
  expect(getHydratedBundles('Movies').categories.length).toBeGreaterThan(3)
})

test("today's guide has a programme on air", async () => {
  await refreshTodaysGuide()
  const now = Date.now() / 1000
  const { epg } = guideOfChannel(epgStore.getState().epgTv, 'ch1') ?? {}
  expect(epg?.filter(({ s, e }) => Number(s) <= now && now < Number(e))).toHaveLength(1)
})

test('categories are sorted as the operator has defined', () => {
  const names = getHydratedBundles('Movies').categories.map(({ translations }) => translations?.[0]?.t)
  expect(names.slice(0, 3)).toEqual(['Action', 'Drama', 'Comedy'])
})

test('a search finds titles by name and by the people in them', async () => {
  authStore.setState({ sessionJwt: 'token' })
  const { slots, people } = await fetchContentSearch('solberg')
  expect([slots.movies?.length, slots.series?.[0]?.name, people.actor?.[0]?.name]).toEqual([
    6,
    'The Ferry Families',
    'Mira Solberg',
  ])
})

test('the newest episode of a series is the last one in a queue of all its seasons', async () => {
  const series = getContentAdapter('Series')
  const newest = await getLatestMap('Series')
  const item = { ...series.getFlatList().get('s1'), _latest: newest?.get('s1') } as ItemWithLatestEntry
  await series.navigateToLatest(item, 'player')
  const queue = contentStore.getState().seriesNav.queue as PlaybackQueue
  expect(queue.current()?.id).toBe('s1-2-3')
  expect(queue.peekNextPlayable()).toBeUndefined()
  expect(queue.firstPlayable()?.id).toBe('s1-1-1')
})

test('a list that is loaded again returns the same objects', async () => {
  const top = await fetchContentList('Movies', 'top')
  expect(top.length).toBeGreaterThan(5)
  const again = await fetchContentList('Movies', 'top')
  expect(again.filter((item, index) => item !== top[index])).toEqual([])
})
