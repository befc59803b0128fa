// Tests what a press on an item opens.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { ItemWithLatestEntry } from '../../../base/app/items/adapterTypes'
import { getContentAdapter, getSubItemAdapter, hasContentAdapter } from '../../../base/app/items/contentAdapters'
import { Navigation } from '../../../base/app/routes/navigation'
import { authStore } from '../../../base/app/stores/authStore'
import { contentStore } from '../../../base/app/stores/contentStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import type { FullProfile } from '../../../base/app/stores/profileStore'
import { toastStore } from '../../../base/app/stores/toastStore'
import { pressBack } from '../../../base/host/input/backKey'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { registryStore, taskKey } from '../../downloads/registry'
import { markParentalApproved } from '../../player/parentalApproval'
import { cancelPendingMiniPlayerPresses } from '../playback/miniPlayerPress'
import { files, requests, stubStorage } from '../storage.fixture'
import { registerAdapters } from './registerAdapters'

vi.mock('../../downloads/metadata', () => ({ readMetadata: async () => details }))

registerAdapters()
const movies = getContentAdapter('Movie_Player')
const series = getContentAdapter('Seasons')

const steps: unknown[] = []
const opened: string[] = []

beforeEach(() => {
  for (const step of ['navigate', 'push'] as const)
    vi.spyOn(Navigation, step).mockImplementation(
      (...args: unknown[]) => void steps.push([step, ...args.filter(Boolean)]),
    )
  vi.stubGlobal('window', Object.assign(new EventTarget(), { open: (address: string) => opened.push(address) }))
  steps.length = 0
  opened.length = 0
  contentStore.getState().reset()
  stubStorage()
})
afterEach(() => void vi.unstubAllGlobals())

const film = { _id: 'm1', _contentType: 'Movies' } as ContentItem

test('an adapter is found by the names of its type, its routes and its menu', () => {
  expect(['Movies', 'movies', 'Movie'].map(getContentAdapter)).toEqual([movies, movies, movies])
  expect([getContentAdapter('CatchupTV_Player').type, hasContentAdapter('MOVIES')]).toEqual(['Channels', false])
  expect(() => getContentAdapter('')).toThrow('No content adapter registered for type: ""')
})

test('a press on a film opens its details or its player', () => {
  movies.onItemPress(film, 'details')
  movies.onItemPress(film, 'player')
  expect(steps).toEqual([
    ['push', 'Movie', { contentId: 'm1' }],
    ['navigate', 'Movie_Player'],
  ])
  expect(contentStore.getState().movieNav.item).toBe(film)
})

test('a title that is only left in a list of the profile opens its details page, or shows a message if its type has none', async () => {
  const channels = getContentAdapter('Channels')
  await contentStore.getState().setBundlesByConfig('Movies', { categories: [{ movies: [{ _id: 'm2' }] }] })
  movies.onItemPress(film, 'player')
  movies.onGridItemPress(film, 0, 'Movies')
  expect(steps).toEqual(Array(2).fill(['push', 'Movie', { contentId: 'm1' }]))
  expect(toastStore.getState().current).toBeNull()
  channels.onItemPress({ _id: 'ch1', _contentType: 'Channels' } as ContentItem, 'player')
  expect(toastStore.getState().current?.messageKey).toBe('title_unavailable')
  expect(steps).toHaveLength(2)
})

test('a film with a deeplink opens in the other application, but its trailer plays here', () => {
  const elsewhere = { ...film, streams: { deeplink: 'https://example.com/m1' } } as ContentItem
  movies.play(elsewhere)
  expect([opened, steps, contentStore.getState().movieNav.item]).toEqual([['https://example.com/m1'], [], null])
  movies.play(elsewhere, { startType: 'trailer' })
  expect(steps).toEqual([['navigate', 'Movie_Player', { startType: 'trailer' }]])
})

test('a locked film with a deeplink opens in the other application only after the parental code', () => {
  const locked = {
    ...film,
    parental: { enabled: true },
    streams: { deeplink: 'https://example.com/m1' },
  } as ContentItem
  movies.play(locked)
  expect([opened, steps]).toEqual([[], [['push', 'Movie', { contentId: 'm1' }]]])
  markParentalApproved('m1')
  movies.play(locked)
  expect(opened).toEqual(['https://example.com/m1'])
})

const episodes = (...ids: string[]) => ids.map(_id => ({ _id, name: _id }))
const soon = { schedules: [{ iso3: 'NLD', start: String(Date.now()) }] }
const details = {
  _id: 's1',
  seasons: [
    { _id: 'hidden', episodes: episodes('e0'), releaseschedule: soon },
    { _id: 'one', episodes: episodes('e1', 'e2') },
    { _id: 'two', episodes: episodes('e3') },
  ],
}
const latest = (_id?: string) => ({ _id: 's1', _latest: { _id } }) as ItemWithLatestEntry

test.each([
  [
    'the newest episode opens',
    'e3',
    'details',
    ['push', 'Seasons', { contentId: 's1', seasonId: 'two', episodeId: 'e3' }],
  ],
  ['the newest episode plays', 'e3', 'player', ['navigate', 'Series_Player']],
  ['an episode of a hidden season opens the series', 'e0', 'player', ['push', 'Seasons', { contentId: 's1' }]],
  ['without a newest episode the series opens', undefined, 'player', ['push', 'Seasons', { contentId: 's1' }]],
] as const)('%s', async (_what, id, target, step) => {
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } })
  files.set('series/details/s1_details.json', details)
  await series.navigateToLatest(latest(id), target)
  expect(steps).toEqual([step])
})

test('a press that was superseded while it loaded does nothing', async () => {
  files.set('series/details/s1_details.json', details)
  const press = series.navigateToLatest(latest('e3'), 'player')
  cancelPendingMiniPlayerPresses()
  await press
  expect(steps).toEqual([])
})

test('the back key cancels a press that is still loading, and does so once', async () => {
  files.set('series/details/s1_details.json', details)
  const press = series.navigateToLatest(latest('e3'), 'details')
  expect([pressBack(), pressBack()]).toEqual([true, false])
  await press
  expect(steps).toEqual([])
})

test('a press that is still loading does nothing after the viewer has gone to another page', async () => {
  files.set('series/details/s1_details.json', details)
  const front = vi.spyOn(Navigation, 'getCurrentRoute').mockReturnValue({ name: 'Home', key: 'Home-1' })
  const press = series.navigateToLatest(latest('e3'), 'player')
  front.mockReturnValue({ name: 'Movies', key: 'Movies-2' })
  await press
  front.mockRestore()
  expect(steps).toEqual([])
})

test('without a connection the newest episode only opens the details of its series', async () => {
  deviceStore.setState({ isConnectedToNetwork: false })
  await series.navigateToLatest(latest('e3'), 'player')
  expect(steps).toEqual([['push', 'Seasons', { contentId: 's1' }]])
})

test('without a connection a downloaded newest episode plays', async () => {
  deviceStore.setState({ isConnectedToNetwork: false })
  const task = { id: 'e3', parentId: 's1', type: 'Series', owner: '', profiles: [''], status: 'done' as const }
  const tasks = [{ ...task, addedAt: 0, files: [] }]
  registryStore.setState({ tasks, byKey: new Map(tasks.map(task => [taskKey(task), task])) })
  await series.navigateToLatest(latest('e3'), 'player')
  expect([steps, requests]).toEqual([[['navigate', 'Series_Player']], []])
  expect(contentStore.getState().seriesNav.subItem?._id).toBe('e3')
})

test('an episode plays from the open series, with a queue of all seasons', () => {
  const item = series.prepareItem(details)
  series.playSubItem(undefined, 0)
  series.setNavState({ item, seasonCategoryIndex: 1 })
  series.playSubItem(undefined, 1, { startType: 'continue' })
  series.playSubItem(undefined, 7)
  const { season, subItem, subItemIndex, subItems, queue } = contentStore.getState().seriesNav
  expect([season?._id, subItem?._id, subItemIndex, subItems.length]).toEqual(['one', 'e2', 1, 2])
  expect(queue).toMatchObject({ order: [{ id: 'e0' }, { id: 'e1' }, { id: 'e2' }, { id: 'e3' }], currentIdx: 2 })
  expect(steps).toEqual([['navigate', 'Series_Player', { startType: 'continue' }]])
})

test('a series stores the progress of each episode, the last played one at the end', () => {
  const newProfile: FullProfile = {}
  const watch = (_id: string, position: number) =>
    series.handleWatching({
      newProfile,
      data: { _id: 's1' },
      isWatching: false,
      duration: 100,
      position,
      props: { episode: { _id, childIndex: 0, subChildIndex: 1 } },
    })
  watch('e1', 10)
  watch('e2', 20)
  watch('e1', 30)
  expect(newProfile.watchings?.series).toMatchObject([
    { _id: 's1', kind: 'children', children: [{ _id: 'e2' }, { _id: 'e1', subChildIndex: 1, position: 30 }] },
  ])
})

const child = { _id: 'c', parent_id: 'p', parent_name: 'Parent' }

test.each([
  ['series-episodes', { grandparent_id: 'g' }, ['push', 'Seasons', { contentId: 'g', seasonId: 'p', episodeId: 'c' }]],
  ['series-episodes', {}, undefined],
  ['Season', {}, ['push', 'Seasons', { contentId: 'p', seasonId: 'c' }]],
  ['CourseLesson', {}, ['push', 'Course', { contentId: 'p', episodeId: 'c' }]],
])('a card of %s with %j opens %j', (name, more, step) => {
  const adapter = getSubItemAdapter(name)
  adapter.playFromCard(adapter.prepareItem({ ...child, ...more }))
  expect(steps).toEqual(step ? [step] : [])
})

test('an episode or a song keeps only the valid fields of its schema', () => {
  const songs = getSubItemAdapter('album-songs')
  const song = songs.prepareItem({ ...child, images: null, artist: '', streams: {} })
  expect([song.images, 'streams' in song, songs.getSubtitle(song)]).toEqual([undefined, false, 'Parent'])
  const images = { square: 'a.jpg', widescreen: null }
  expect(songs.prepareItem({ ...child, _id: 17, name: ['Song'], duration: 930, images })).toEqual({
    _contentType: 'AlbumSong',
    _id: '17',
    duration: '930',
    parent_id: 'p',
    parent_name: 'Parent',
    images: { square: 'a.jpg' },
  })
  expect(songs.prepareItem(null)).toEqual({ _contentType: 'AlbumSong', _id: '' })
})
