import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { jitteredNow } from '../../../base/app/clocks/minuteClock'
import { appStore } from '../../../base/app/stores/appStore'
import { epgStore } from '../../../base/app/stores/epgStore'
import { registerAdapters } from '../adapters/registerAdapters'
import { files, requests, stubStorage } from '../storage.fixture'
import {
  epgDateText,
  fetchEpgBundles,
  getEpgDataOtherDate,
  guideDayKey,
  mergeEpgs,
  refreshTodaysGuide,
  refreshTodaysGuideWhenDue,
  reloadEpgChannels,
  reloadEpgRadio,
} from './epgBundles'
import { guideOfChannel } from './guideOfChannel'
import { programOnAir } from './onAir'
import { fetchDetailedPrograms } from './programDetails'

// Gives random delays their average length.
vi.hoisted(() => vi.spyOn(Math, 'random').mockReturnValue(0.5))

registerAdapters()

const channel = (i: string, d: number, n = i) => ({ i, n, d, epg: [] })
const guideNames = () => epgStore.getState().epgTv.map(({ n }) => n)

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 11, 31, 20), toFake: ['Date'] })
  stubStorage(['Channels'])
  epgStore.getState().reset()
  appStore.setState({
    product: {
      bundles: { channels: ['b1', 'b2'], radios: ['r1'], radio: ['r2'] },
      upsell_bundles: { channelsUpsell: ['b9'] },
    },
  })
})
afterEach(() => void vi.useRealTimers())

test('days are written as in the names of the guide files', () => {
  expect(epgDateText(new Date(2026, 2, 5))).toBe('05-3-2026')
  expect(epgDateText(new Date(2026, 10, 12))).toBe('12-11-2026')
})

test('the guide is not outdated when the clocks change at night', () => {
  vi.stubEnv('TZ', 'Europe/Amsterdam')
  const [before, after] = [1, 4].map(hour => guideDayKey(new Date(2026, 2, 29, hour)))
  vi.unstubAllEnvs()
  expect(after).toBe(before)
})

test('guides are merged by channel number, and a channel is included once, whatever the names of others are', () => {
  const guides = [
    [channel('a', 3), channel('b', 1)],
    [channel('a', 9), channel('x', 4, 'a'), channel('c', 2), channel('d', 2, 'c')],
  ]
  expect(mergeEpgs(guides).map(({ i, d }) => `${i}${d}`)).toEqual(['b1', 'c2', 'd2', 'a3', 'x4'])
})

test("today's guide is merged from all bundles, and that of another day is stored separately", async () => {
  files.set('channels/epg/b1_31-12-2026_minified_bundle.json', [channel('one', 2)])
  files.set('channels/epg/b9_31-12-2026_minified_bundle.json', [channel('nine', 1)])
  // Some storages refuse requests for missing files.
  files.set('channels/epg/b2_31-12-2026_minified_bundle.json', 403)
  files.set('channels/epg/b1_01-1-2027_minified_bundle.json', [channel('tomorrow', 1)])
  expect(await fetchEpgBundles({ type: 'channels' })).toBe(true)
  await getEpgDataOtherDate(1)
  expect(guideNames()).toEqual(['nine', 'one'])
  expect(epgStore.getState().epgTvExtra.map(({ n }) => n)).toEqual(['tomorrow'])
  expect(guideOfChannel(epgStore.getState().epgTv, 'one')?.d).toBe(2)
})

test("if the operator's midnight is at another time, the next file has the rest of the day", async () => {
  const at = (day: number, hour: number) => new Date(2026, 11, day, hour).getTime() / 1000
  const show = (i: string, s: number, e: number) => ({ i, s, e })
  const night = show('over its midnight', at(31, 17), at(31, 19))
  const guideOf = (...epg: object[]) => [{ ...channel('one', 1), epg }]
  const allNight = { ...channel('two', 2), epg: [show('all night', at(30, 18), at(32, 3))] }
  files.set('channels/epg/b1_31-12-2026_minified_bundle.json', [
    ...guideOf(show('day', at(30, 18), at(31, 17)), night),
    allNight,
  ])
  files.set(
    'channels/epg/b1_01-1-2027_minified_bundle.json',
    guideOf(night, show('evening', at(31, 19), at(32, 1)), show('next day', at(32, 1), at(32, 18))),
  )
  expect(await fetchEpgBundles({ type: 'channels' })).toBe(true)
  expect(guideOfChannel(epgStore.getState().epgTv, 'one')?.epg?.map(({ i }) => i)).toEqual(['day', night.i, 'evening'])
  expect(requests.some(path => path.includes('30-12'))).toBe(false)

  files.set('channels/epg/details/one_31-12-2026_details.json', [night])
  files.set('channels/epg/details/one_01-1-2027_details.json', [{ i: 'evening', s: at(31, 19), d: 'All about it' }])
  const details = await fetchDetailedPrograms('one', new Date(), { i: 'evening' })
  expect(details).toMatchObject([{ d: 'All about it' }])
})

test("a failure keeps today's guide, but never shows the programmes of one day under another", async () => {
  files.set('channels/epg/b1_31-12-2026_minified_bundle.json', [channel('one', 1)])
  files.set('channels/epg/b1_01-1-2027_minified_bundle.json', [channel('tomorrow', 1)])
  await Promise.all([fetchEpgBundles({ type: 'channels' }), getEpgDataOtherDate(1)])
  for (const id of ['b1', 'b2', 'b9'])
    for (const day of ['31-12-2026', '02-1-2027'])
      files.set(`channels/epg/${id}_${day}_minified_bundle.json`, 'no response')
  expect(await fetchEpgBundles({ type: 'channels' })).toBe(false)
  await getEpgDataOtherDate(2)
  expect(guideNames()).toEqual(['one'])
  expect(epgStore.getState().epgTvExtra).toEqual([])
})

test('of two days that are requested at the same time, the later request counts', async () => {
  files.set('channels/epg/b1_01-1-2027_minified_bundle.json', [channel('tomorrow', 1)])
  files.set('channels/epg/b1_02-1-2027_minified_bundle.json', [channel('day after', 1)])
  const originalFetch = fetch
  vi.stubGlobal('fetch', async (address: string) => {
    if (address.includes('01-1-2027')) await new Promise(resolve => setTimeout(resolve, 20))
    return originalFetch(address)
  })
  await Promise.all([getEpgDataOtherDate(1), getEpgDataOtherDate(2)])
  expect(epgStore.getState().epgTvExtra.map(({ n }) => n)).toEqual(['day after'])
})

test('a channel whose programmes are not a list has none', async () => {
  files.set('channels/epg/b1_31-12-2026_minified_bundle.json', [{ ...channel('one', 1), epg: { i: 'p1' } }, null])
  expect(await fetchEpgBundles({ type: 'channels' })).toBe(true)
  expect(epgStore.getState().epgTv).toMatchObject([{ i: 'one', epg: [] }])
})

test('radio stations have a bundle key of their own', async () => {
  files.set('radios/epg/r2_31-12-2026_minified_bundle.json', [channel('station', 1)])
  await fetchEpgBundles({ type: 'radio' })
  expect(epgStore.getState().epgRadio).toHaveLength(1)
})

test('only content that has a menu is reloaded', async () => {
  expect(await Promise.all([reloadEpgChannels(), reloadEpgRadio()])).toEqual([true, true])
  expect(requests.some(path => path.startsWith('radios'))).toBe(false)
  stubStorage(['Movies'])
  expect(await reloadEpgChannels()).toBe(true)
  await getEpgDataOtherDate(1)
  expect(requests).toEqual([])
})

test("today's guide is also loaded while a profile without channels is selected, for the next profile", async () => {
  appStore.setState(({ application }) => ({
    originalMenus: application.menus,
    application: { ...application, menus: [] },
  }))
  files.set('channels/epg/b1_31-12-2026_minified_bundle.json', [channel('one', 1)])
  expect(await refreshTodaysGuide()).toBe(true)
  expect(guideNames()).toEqual(['one'])
  appStore.setState({ originalMenus: [] })
})

test("yesterday's guide is reloaded until that succeeds, and simultaneous callers share the request", async () => {
  vi.stubEnv('TZ', 'Europe/Amsterdam')
  vi.setSystemTime(new Date(2026, 11, 31, 20))
  const file = 'channels/epg/b1_31-12-2026_minified_bundle.json'
  epgStore.setState({ epgLoadedDate: '30-12-2026' })
  files.set(file, 'no response')
  expect(await refreshTodaysGuide()).toBe(false)
  files.set(file, [channel('one', 1)])
  expect(await Promise.all([refreshTodaysGuide(), refreshTodaysGuide()])).toEqual([true, true])
  await refreshTodaysGuide()
  expect(requests.filter(path => path === file)).toHaveLength(2)
  expect(guideNames()).toEqual(['one'])
  // In another time zone, the guide is loaded again even if the date is the same.
  vi.stubEnv('TZ', 'America/Chicago')
  await refreshTodaysGuide()
  vi.unstubAllEnvs()
  expect(requests.filter(path => path === file)).toHaveLength(3)
})

test('a load that ends after midnight counts for the guide of the day on which it began', async () => {
  const file = 'channels/epg/b1_31-12-2026_minified_bundle.json'
  files.set(file, [channel('one', 1)])
  const today = guideDayKey()
  const loading = refreshTodaysGuide()
  vi.setSystemTime(Date.now() + 86_400_000)
  await loading
  expect(epgStore.getState().epgLoadedDate).toBe(today)
})

test('automatic refreshes retry a missing guide soon, then with growing delays', async () => {
  const file = 'channels/epg/b1_31-12-2026_minified_bundle.json'
  epgStore.setState({ epgLoadedDate: '30-12-2026' })
  files.set(file, 'no response')
  const attempts: number[] = []
  for (let minute = 0; minute < 30; minute++) {
    const before = requests.length
    expect(await refreshTodaysGuideWhenDue()).toBe(false)
    if (requests.length > before) attempts.push(minute)
    vi.setSystemTime(Date.now() + 60_000)
  }
  // Jitter may shorten the delays.
  expect(attempts.slice(0, 3)).toEqual([0, 1, 2])
  expect(attempts.length).toBeGreaterThan(4)
  expect(attempts.length).toBeLessThan(9)
  files.set(file, [channel('one', 1)])
  vi.setSystemTime(Date.now() + 1_800_000)
  expect(await refreshTodaysGuideWhenDue()).toBe(true)
})

describe('a service with a short outage', () => {
  const BUNDLES = ['b1', 'b2']
  const nameOf = (bundle: string, day: string) => `channels/epg/${bundle}_${day}_minified_bundle.json`
  const at = (day: number, hour: number) => new Date(2026, 11, day, hour).getTime() / 1000
  const programs = () => epgStore.getState().epgTv.flatMap(({ epg }) => epg?.map(({ i }) => i))

  function publishGuide(day: string, dayOfMonth: number) {
    for (const bundle of BUNDLES) {
      const epg = [{ i: `${bundle} ${day}`, s: at(dayOfMonth, 0), e: at(dayOfMonth + 1, 0) }]
      files.set(nameOf(bundle, day), [{ ...channel(bundle, 1), epg }])
    }
  }

  /** Advances the clock minute by minute, as on an open page. */
  async function passMinutes(minutes: number) {
    for (let minute = 0; minute < minutes; minute++) {
      vi.setSystemTime(Date.now() + 60_000)
      await refreshTodaysGuideWhenDue()
    }
  }

  beforeEach(() => {
    vi.setSystemTime(new Date(2026, 11, 30, 20))
    appStore.setState({ product: { bundles: { channels: BUNDLES } } } as never)
    publishGuide('30-12-2026', 30)
  })

  test.each([404, 503, 'no response'])(
    'channels keep their programmes when the result for one file is %s for a moment',
    async response => {
      await refreshTodaysGuide()
      files.set(nameOf('b1', '30-12-2026'), response)
      await reloadEpgChannels()
      expect(programs().sort()).toEqual(['b1 30-12-2026', 'b2 30-12-2026'])
    },
  )

  test.each([
    ['one file of the new day', ['b1']],
    ['the whole new day', BUNDLES],
  ])('%s that is published ten minutes after midnight is in the guide within the hour', async (_, late) => {
    await refreshTodaysGuide()
    publishGuide('31-12-2026', 31)
    for (const bundle of late) files.delete(nameOf(bundle, '31-12-2026'))
    vi.setSystemTime(new Date(2026, 11, 31))
    await passMinutes(10)
    publishGuide('31-12-2026', 31)
    requests.length = 0
    await passMinutes(60)
    expect(programs().sort()).toEqual(['b1 31-12-2026', 'b2 31-12-2026'])
    // Loaded files aren't requested again.
    expect(requests.filter(path => path.includes('_31-12'))).toHaveLength(late.length)
  })

  test('the new day starts with a guide that was loaded in the evening, without requests at midnight', async () => {
    await refreshTodaysGuide()
    publishGuide('31-12-2026', 31)
    await passMinutes(239)
    expect(programs()).toEqual(['b1 30-12-2026', 'b2 30-12-2026'])
    requests.length = 0
    const shown = () => programOnAir(guideOfChannel(epgStore.getState().epgTv, 'b1')?.epg, jitteredNow())?.i
    await passMinutes(1)
    expect(guideOfChannel(epgStore.getState().epgTv, 'b1')?.epg?.at(-1)?.i).toBe('b1 31-12-2026')
    // The clock of open pages is slightly behind, so they still show yesterday's last programme.
    expect(shown()).toBe('b1 30-12-2026')
    await passMinutes(4)
    expect(shown()).toBe('b1 31-12-2026')
    expect(requests).toEqual([])
  })
})
