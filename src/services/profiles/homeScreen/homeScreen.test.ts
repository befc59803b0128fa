import { beforeEach, expect, test, vi } from 'vitest'
import { contentStore } from '../../../base/app/stores/contentStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { homeScreen } from '../../../base/host/homeScreen'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { WatchingEntry } from '../../../base/schemas/watchings'
import { registerAdapters } from '../../content/adapters/registerAdapters'
import { startTvHomeScreenSync } from './homeScreen'
import {
  generateWatchNextChannelProps,
  generateWatchNextMovieProps,
  generateWatchNextSerieProps,
  toTvHomeScreenTile,
} from './homeScreenEntries'
import { launchIdOf, parseIntentExtra, parseLaunchParameters } from './launchParameters'
import { updateTvHomeScreen, watchingsByType } from './updateTvHomeScreen'

const stored = vi.hoisted(() => new Map<string, string>())
vi.mock('../../../base/host/stored/storage', () => ({
  browserStorage: {
    get: (key: string) => stored.get(key),
    set: (key: string, text: string) => stored.set(key, text),
  },
}))

registerAdapters()

const film = (_id: string) => ({ _id, name: _id, images: { poster: 'p.m3u8' } }) as ContentItem
const watched = (_id: string, position: number, duration = 1000) =>
  ({ _id, kind: 'scalar', progress: { duration, position } }) as WatchingEntry

const now = Math.floor(Date.now() / 1000)
const program = (_id: string, position: number) => ({
  _id,
  n: _id,
  s: now - 500,
  e: now + 3500,
  duration: 4000,
  position,
})

beforeEach(() => {
  stored.clear()
  contentStore.setState({
    moviesListFlat: new Map(['m1', 'm2', 'm3'].map(id => [id, film(id)])),
    seriesListFlat: new Map([['s1', { _id: 's1', name: 's1' } as ContentItem]]),
    channelsListFlat: new Map([['c1', { _id: 'c1', name: 'c1', interactivetv: {} } as ContentItem]]),
  })
})

const show = (watchings: object) => updateTvHomeScreen(watchingsByType({ watchings }))
const launchIds = async () => {
  const rail = await homeScreen.getRailByName('Continue watching')
  const ids = (entries: { intent_uri: string }[]) =>
    entries.map(({ intent_uri }) => launchIdOf(parseLaunchParameters(parseIntentExtra(intent_uri))))
  return [ids(await homeScreen.getProgramsInRail(rail?._id ?? '')), ids(await homeScreen.getWatchNextTiles())]
}

test('the home screen shows what a profile watches, and nothing twice', async () => {
  const series = [{ _id: 's1', kind: 'children', children: [{ _id: 'e1', childIndex: 2, subChildIndex: 0 }] }]
  const channels = [
    { _id: 'c1', kind: 'programs', programs: [program('p1', 120), program('p2', 200), program('p3', 60)] },
  ]
  await show({ movies: [watched('m1', 500), watched('gone', 500), { _id: 'm2', kind: 'none' }], series, channels })
  expect(await launchIds()).toEqual([
    ['c1', 'm1', 'm2', 's1'],
    ['m1', 's1', 'c1', 'c1'],
  ])
  await show({
    movies: [watched('m1', 500), watched('m3', 500)],
    channels: [{ _id: 'c1', programs: [program('p2', 200)] }],
  })
  expect(await launchIds()).toEqual([
    ['c1', 'm1', 'm3'],
    ['m1', 'c1', 'm3'],
  ])
  await show({})
  expect(await launchIds()).toEqual([[], []])
})

test('the Watch Next row has the position that was reached, and only titles to continue', async () => {
  const series = (_id: string) => [
    { _id: 's1', kind: 'children', children: [{ _id, childIndex: 2, subChildIndex: 0 }] },
  ]
  const positions = async () =>
    (await homeScreen.getWatchNextTiles()).map(entry => ({ last_playback_position_millis: 0, ...entry }))
  await show({ movies: [watched('m1', 500), watched('m2', 500), watched('m3', 500)], series: series('e1') })
  const [, before] = await positions()
  await show({ movies: [watched('m1', 700), watched('m2', 500), watched('m3', 990)], series: series('e2') })
  const after = await positions()
  expect(after).toContainEqual(before)
  expect(after.map(entry => entry.last_playback_position_millis)).toEqual([500_000, 700_000, 0])
})

test("the home screen shows the selected profile's titles, keeps them while another is being chosen, and is empty after a sign-out", async () => {
  const stop = startTvHomeScreenSync()
  const store = profileStore.getState()
  const choose = (id: string, film: string) => store.setProfile({ id, watchings: { movies: [watched(film, 500)] } })
  const waitForTitles = (...ids: string[]) => vi.waitFor(async () => expect((await launchIds())[0]).toEqual(ids))
  store.setAllProfiles({ profiles: [{ id: 'a' }, { id: 'b' }] })
  choose('a', 'm1')
  await waitForTitles('m1')
  store.setProfile(null)
  choose('b', 'm2')
  await waitForTitles('m2')
  store.reset()
  await waitForTitles()
  stop()
})

test.each([
  [120, undefined],
  [121, 'continues'],
  [949, 'continues'],
  [950, undefined],
  [0, 'listed'],
])('the Watch Next entry of a film at %i of 1000 seconds is %s', (position, outcome) => {
  const entry = generateWatchNextMovieProps(film('m1'), watched('m1', position))
  expect(entry && ('last_playback_position_millis' in entry ? 'continues' : 'listed')).toBe(outcome)
})

test('the Watch Next entry of a series has its trailer', () => {
  const series = { _id: 's1', streams: { trailer: '/t.m3u8' } } as ContentItem
  expect(generateWatchNextSerieProps(series, { _id: 's1' })).toMatchObject({ preview_video_uri: '/t.m3u8' })
})

test('a programme is shown from two minutes and three per cent on, and streams are not used as images', () => {
  const channel = { _id: 'c1', name: 'One' } as ContentItem
  expect(generateWatchNextChannelProps(channel, program('p1', 120))).toMatchObject({
    title: 'p1',
    start_time_utc_millis: (now - 500) * 1000,
  })
  expect(generateWatchNextChannelProps(channel, program('p1', 119))).toBeUndefined()
  expect(toTvHomeScreenTile('Movies', film('m1'))).toMatchObject({
    poster_art_uri: undefined,
    poster_art_aspect_ratio: 5,
  })
})

test.each([
  [null, undefined],
  ['no JSON', undefined],
  ['["m1"]', undefined],
  ['{"movieId":{"$ne":1}}', undefined],
  ['{"movieId":"m1","channelId":"c1"}', 'c1'],
])('the parameters %s open %s', (text, id) => expect(launchIdOf(parseLaunchParameters(text))).toBe(id))
