import { act, createElement, useState } from 'react'
import { afterEach, expect, test, vi } from 'vitest'
import { mount } from '../../../base/app/mount.fixture'
import { CoveredContext } from '../../../base/app/routes/page'
import { contentStore } from '../../../base/app/stores/contentStore'
import { epgStore } from '../../../base/app/stores/epgStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { fetchContentList } from '../../../services/content/catalogue/contentLists'
import { getHeroData, useHeroData } from './heroData'
import { sanitizeHeroStyling } from './heroStyling'

vi.mock('../../../services/content/catalogue/contentLists', () => ({ fetchContentList: vi.fn() }))
afterEach(() => vi.useRealTimers())

const listed = (list: string) => ({ type: 'Content List', list: { type: 'Mixed', list } })

test('a hero keeps channels only while they are on air, and puts slides at their positions', async () => {
  vi.useFakeTimers({ now: 1000_000 })
  const guide = (i: string, s: number, e: number) => ({ i, epg: [{ s, e }] })
  epgStore.setState({ epgTv: [guide('ending', 0, 1000), guide('over', 0, 999)] })
  const channels = ['ending', 'over', 'unknown'].map(_id => ({ _id, _contentType: 'Channels' }))
  vi.mocked(fetchContentList).mockResolvedValue([...channels, { _id: 'film', _contentType: 'Movies' }] as never)
  const slides = [
    { url: 'a', position: 1 },
    { url: '', position: 0 },
    { url: 'b', position: 9 },
  ]
  const items = await getHeroData({ content: listed('x'), slides })
  expect(items.map(({ _id }) => _id)).toEqual(['ending', 'slide-1-0', 'film', 'slide-9-1'])
})

test('a list that never loads counts as empty after ten seconds', async () => {
  vi.useFakeTimers()
  vi.mocked(fetchContentList).mockReturnValue(new Promise(() => {}))
  const items = getHeroData({ content: listed('x') })
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await items).toEqual([])
})

const shown = vi.fn()

type Styling = Pick<Parameters<typeof getHeroData>[0], 'slides' | 'scheduler'>

function Hero(styling: Styling) {
  const { data } = useHeroData({ content: listed('x'), ...styling })
  shown(data?.map(({ _id }) => _id))
  return null
}

test('each load of the catalogue reloads the list, and an empty result keeps the current items', async () => {
  const load = (dataLoadedTimestamp: number, ...ids: string[]) => {
    vi.mocked(fetchContentList).mockResolvedValue(ids.map(_id => ({ _id, _contentType: 'Movies' })) as never)
    return act(async () => contentStore.setState({ dataLoadedTimestamp }))
  }
  await load(1, 'old')
  mount(createElement(Hero))
  await load(2, 'old')
  expect(shown).toHaveBeenLastCalledWith(['old'])
  await load(3, 'new')
  expect(shown).toHaveBeenLastCalledWith(['new'])
  await load(4)
  expect(shown).toHaveBeenLastCalledWith(['new'])
})

test('a hero gets its channels as soon as the guide has loaded', async () => {
  epgStore.getState().reset()
  const items = [
    { _id: 'channel', _contentType: 'Channels' },
    { _id: 'film', _contentType: 'Movies' },
  ]
  vi.mocked(fetchContentList).mockResolvedValue(items as never)
  await act(async () => void mount(createElement(Hero)))
  expect(shown).toHaveBeenLastCalledWith(['film'])
  await act(async () => epgStore.setState({ epgTv: [{ i: 'channel', epg: [{ s: 0, e: 9e9 }] }] }))
  expect(shown).toHaveBeenLastCalledWith(['channel', 'film'])
})

let cover = (_isCovered = true) => {}

function Page(styling: Styling) {
  const [isCovered, set] = useState(false)
  cover = (isCovered = true) => set(isCovered)
  return createElement(CoveredContext, { value: isCovered }, createElement(Hero, styling))
}

test('a hero shows only in its scheduled period, but never appears or disappears on a visible page', async () => {
  vi.useFakeTimers({ now: 1000_000 })
  vi.mocked(fetchContentList).mockResolvedValue([{ _id: 'film', _contentType: 'Movies' }] as never)
  const scheduler = { start: 1060, end: 1200 }
  await act(async () => void mount(createElement(Page, { scheduler })))
  const shownAfter = async (minutes: number, isCovered: boolean) => {
    await act(async () => vi.advanceTimersByTimeAsync(minutes * 60_000))
    await act(async () => cover(isCovered))
    return shown.mock.lastCall?.[0]
  }
  expect(await shownAfter(0, false)).toEqual([])
  expect(await shownAfter(2, false)).toEqual([])
  expect(await shownAfter(0, true)).toEqual(['film'])
  expect(await shownAfter(0, false)).toEqual(['film'])
  expect(await shownAfter(3, false)).toEqual(['film'])
  expect(await shownAfter(0, true)).toEqual([])
  expect(await shownAfter(0, false)).toEqual([])
})

test('a hero with nothing but slides requests its titles again when the viewer leaves the page', async () => {
  vi.mocked(fetchContentList).mockResolvedValue([])
  await act(async () => void mount(createElement(Page, { slides: [{ url: 'a', position: 9 }] })))
  expect(shown).toHaveBeenLastCalledWith(['slide-9-0'])
  vi.mocked(fetchContentList).mockResolvedValue([{ _id: 'film', _contentType: 'Movies' }] as never)
  await act(async () => cover())
  expect(shown).toHaveBeenLastCalledWith(['film', 'slide-9-0'])
})

test('the list is reloaded when another device has lowered the age level', async () => {
  const setAgeLevel = (index: number, _id: string) => {
    vi.mocked(fetchContentList).mockResolvedValue([{ _id, _contentType: 'Movies' }] as never)
    return act(async () => profileStore.setState({ currentProfile: { parental: { index } } as never }))
  }
  await setAgeLevel(4, 'for all ages')
  mount(createElement(Hero))
  await setAgeLevel(1, 'for children')
  expect(shown).toHaveBeenLastCalledWith(['for children'])
})

test.each([
  [0, 'small'],
  ['0', 'small'],
  [1, 'all'],
  [3, undefined],
  [5, 'all'],
])('a profile with the parental index %j gets the list %s', (index, list) => {
  profileStore.setState({ currentProfile: { parental: { index } } as never })
  const override = { content_age_ratings: { kids: listed('small'), '16+': null } }
  expect(sanitizeHeroStyling({ content: listed('all'), override }).content.list?.list).toBe(list)
})
