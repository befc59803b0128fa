import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { getContentAdapter } from '../../base/app/items/contentAdapters'
import { authStore } from '../../base/app/stores/authStore'
import { setCategories } from '../../base/app/stores/catalogue.fixture'
import { contentStore } from '../../base/app/stores/contentStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { epgStore } from '../../base/app/stores/epgStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { registerAdapters } from '../content/adapters/registerAdapters'
import { loadTitle, titleRequest } from './loadTitle'

vi.mock('../../base/app/items/storagePrefix', () => ({
  getCorrectStoragePrefixForFiles: ({ fileUrl }: { fileUrl: string }) => fileUrl,
}))
registerAdapters()

const requestedUrls: string[] = []
const serve = (file: unknown) =>
  vi.stubGlobal('fetch', async (address: string) => {
    requestedUrls.push(address)
    return new Response(JSON.stringify(file), { status: file ? 200 : 404 })
  })

beforeEach(() => {
  requestedUrls.length = 0
  contentStore.getState().reset()
  setCategories('Channels', [{ items: [{ _id: 'one', name: 'One' }] }])
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

const programPage = (program: object, contentId = 'one') => loadTitle({ screenName: 'Program', contentId, program })

test.each([
  ['on tomorrow, while the guide already shows the day after', new Date(2025, 1, 1, 20), '01-2-2025'],
  ["from last evening, while the new day's guide isn't there yet", new Date(2025, 0, 30, 22), '30-1-2025'],
])('a programme that is %s is looked up in the file of its own day', async (_, start, day) => {
  vi.useFakeTimers({ now: new Date(2025, 0, 31, 0, 10), toFake: ['Date'] })
  epgStore.setState({ epgOffSetDay: 2, epgTv: [{ i: 'one', epg: [{ i: 'show' }] }] })
  serve([{ i: 'show', d: 'All about it' }])
  const program = { i: 'show', s: start.getTime() / 1000 }
  expect(await programPage(program)).toMatchObject({ data: { program: { d: 'All about it' } } })
  expect(requestedUrls).toEqual([`channels/epg/details/one_${day}_details.json`])
})

test.each([
  [{ i: 'b', s: 1, e: 2 }, 'Second', 1],
  [{ s: 1, e: 2 }, 'First', 0],
  [{ i: 'c', n: 'From the guide' }, 'From the guide', -1],
])('the programme %o is shown as "%s"', async (chosen, n, programIndex) => {
  serve([
    { i: 'a', n: 'First', s: 1, e: 2 },
    { i: 'b', n: 'Second', s: 2, e: 3 },
  ])
  expect(await programPage(chosen)).toMatchObject({ data: { name: 'One', program: { n } }, guide: { programIndex } })
})

test("a programme's page needs its channel, but not the file of its day", async () => {
  serve(undefined)
  expect(await programPage({ n: 'News' })).toMatchObject({ data: { program: { n: 'News' } } })
  expect(await programPage({ n: 'News' }, 'gone')).toBe('gone')
  contentStore.getState().reset()
  expect(await programPage({ n: 'News' }, 'gone')).toBe('missing')
})

test('a recording is found by its programme, even if its channel has left the line-up', async () => {
  const recordings = ['a', 'b'].map(i => ({ _id: 'gone', name: 'Gone', program: { i, n: `Stored ${i}` } }))
  profileStore.setState({ currentProfile: { recordings } as never })
  expect(await loadTitle({ screenName: 'Recording', contentId: 'gone', program: { i: 'b' } })).toMatchObject({
    data: { name: 'Gone', _contentType: 'Recordings', program: { n: 'Stored b' } },
  })
})

test('a recording takes its credits from the file of its day, and everything else from the profile', async () => {
  const program = { i: 'b', n: 'Stored', s: new Date(2025, 2, 9, 23, 59).getTime() / 1000, mt: { ye: '2024' } }
  profileStore.setState({ currentProfile: { recordings: [{ _id: 'one', program }] } as never })
  const open = () => loadTitle({ screenName: 'Recording', contentId: 'one', program: { i: 'b' } })
  const mt = { ye: '2024', cr: { ac: [{ name: 'Ann Bo', image: '' }] } }
  serve([{ i: 'b', n: 'Renamed', s: 1, e: 2, mt }])
  deviceStore.setState({ isConnectedToNetwork: false })
  expect(await open()).toMatchObject({ data: { program } })
  expect(requestedUrls).toEqual([])

  deviceStore.setState({ isConnectedToNetwork: true })
  expect(await open()).toMatchObject({ data: { program: { ...program, mt } } })
  expect(requestedUrls).toEqual(['channels/epg/details/one_09-3-2025_details.json'])
  serve(undefined)
  expect(await open()).toMatchObject({ data: { program } })
})

test("a programme's page shows the guide's data within seconds if the file of its day doesn't load", async () => {
  vi.useFakeTimers()
  vi.stubGlobal('fetch', () => new Promise(() => {}))
  const shown = vi.fn()
  void programPage({ i: 'news', n: 'News' }).then(shown)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(shown.mock.lastCall?.[0]).toMatchObject({ data: { name: 'One', program: { n: 'News' } } })
})

test('a film outside its release window is hidden, but a downloaded one opens without a connection', async () => {
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } as never })
  const start = String(Math.round(Date.now() / 1000) + 3600)
  serve({ _id: 'f', releaseschedules: { schedules: [{ iso3: 'NLD', start }] } })
  deviceStore.setState({ isConnectedToNetwork: true })
  expect(await loadTitle({ screenName: 'Movie', contentId: 'f' })).toBe('hidden')
  deviceStore.setState({ isConnectedToNetwork: false })
  expect(await loadTitle({ screenName: 'Movie', contentId: 'f' })).toMatchObject({ data: { _id: 'f' } })
})

test.each([
  [404, 'gone'],
  // Some storage services return this status for a missing file.
  [403, 'gone'],
  [503, 'outage'],
])('a title whose file returns status %i is %s', async (status, result) => {
  vi.stubGlobal('fetch', async () => new Response('', { status }))
  deviceStore.setState({ isConnectedToNetwork: true })
  for (const screenName of ['Movie', 'Seasons', 'Podcast'])
    expect(await loadTitle({ screenName, contentId: 'f' })).toBe(result)
})

test.each(['../users/x', 'a/b', 'a\\b'])('no file is requested for the id %s', async contentId => {
  serve({ _id: 'f' })
  expect(await loadTitle({ screenName: 'Movie', contentId })).toBe('gone')
  expect(requestedUrls).toEqual([])
})

test.each([
  ['1', true, { data: { _id: 'two' }, podcast: { show: { _id: 'show' }, episodeIndex: 1 } }],
  ['7', true, 'no-episode'],
  ['1', false, 'gone'],
])(
  "a link to episode %s of a podcast (which exists: %s) doesn't show the episode that was opened last",
  async (episodeIndex, exists, result) => {
    const episodes = [{ _id: 'one' }, { _id: 'two' }]
    getContentAdapter('Podcasts').setNavState({
      item: { _id: 'show', episodes },
      subItem: episodes[0],
      subItemIndex: 0,
    })
    serve(exists && { _id: 'show', name: 'Show', episodes })
    const route = { key: 'link', name: 'Podcast_Episode', params: { episodeIndex } }
    expect({ result: await loadTitle(titleRequest('show', route.name, route)) }).toMatchObject({ result })
  },
)
