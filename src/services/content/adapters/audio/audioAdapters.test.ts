import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Event } from '../../../../base/app/event'
import type { ItemWithLatestEntry } from '../../../../base/app/items/adapterTypes'
import { getContentAdapter } from '../../../../base/app/items/contentAdapters'
import { Navigation } from '../../../../base/app/routes/navigation'
import { appStore } from '../../../../base/app/stores/appStore'
import { setCategories } from '../../../../base/app/stores/catalogue.fixture'
import { contentStore } from '../../../../base/app/stores/contentStore'
import { deviceStore } from '../../../../base/app/stores/deviceStore'
import type { FullProfile } from '../../../../base/app/stores/profileStore'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { registryStore, taskKey } from '../../../downloads/registry'
import { files, requests, stubStorage } from '../../storage.fixture'
import { registerAdapters } from '../registerAdapters'
import { podcastAdapter } from './podcastAdapter'
import { buildPodcastEpisodeDetailsItem, resolvePodcastEpisode } from './podcastEpisode'

const item = (_id: string, more = {}) => ({ _id, ...more }) as ContentItem
const episodes = [{ _id: 'e3', number: 3 }, { _id: 'none' }, { _id: 'e10', number: 10 }, { _id: 'e7', number: 7 }]
const unitOf = (type: string) => (getContentAdapter(type).getNavState() as { subItem?: { _id: string } }).subItem?._id

vi.mock('../../../downloads/metadata', () => ({ readMetadata: async () => item('one', { episodes }) }))

const opened: unknown[] = []
let unsubscribe = () => {}
registerAdapters()

beforeEach(() => {
  stubStorage()
  contentStore.getState().reset()
  opened.length = 0
  for (const step of ['navigate', 'push'] as const)
    vi.spyOn(Navigation, step).mockImplementation(
      (name: string, params?: object) => void opened.push(params ? [name, params] : name),
    )
  unsubscribe = Event.subscribe('openAudioMiniPlayer', ({ type }) => opened.push(`mini ${type}`))
  files.set('albums/details/one_details.json', { _id: 'one', songs: [{ _id: 's1' }, { _id: 's2' }] })
  files.set('podcasts/details/one_details.json', { _id: 'one', episodes })
  files.set('audiobooks/details/one_details.json', { _id: 'one', chapters: [{ _id: 'c1' }] })
})
afterEach(() => unsubscribe())

test.each([
  ['Albums', 'play', 'one', 'Album_Player', 's1'],
  ['Albums', 'openMiniPlayer', 'gone', ['Album', { contentId: 'gone' }], undefined],
  ['Podcasts', 'openMiniPlayer', 'one', 'mini Podcasts', 'e10'],
  ['Audiobooks', 'openMiniPlayer', 'one', 'mini Audiobook', 'c1'],
  ['Audiobooks', 'play', 'one', ['Audiobook', { contentId: 'one' }], undefined],
] as const)('%s: %s() on "%s", whose units are not loaded yet, opens %s', async (type, press, id, route, unit) => {
  getContentAdapter(type)[press](item(id))
  await vi.waitFor(() => expect([opened, unitOf(type)]).toEqual([[route], unit]), 10_000)
})

test('of two presses that are still loading, only the second has an effect', async () => {
  for (const type of ['Albums', 'Podcasts']) getContentAdapter(type).openMiniPlayer(item('one'))
  await vi.waitFor(() => expect(opened).toContain('mini Podcasts'))
  expect(opened).toHaveLength(1)
})

test('a press that is still loading opens no page after the viewer has gone to another one, but still starts the mini player', async () => {
  const front = vi.spyOn(Navigation, 'getCurrentRoute')
  for (const target of ['player', 'mini'] as const) {
    front.mockReturnValue({ name: 'Home', key: 'home' })
    const waiting = podcastAdapter.openEpisode('one', 'e7', target)
    front.mockReturnValue({ name: 'Movies', key: 'movies' })
    await waiting
  }
  front.mockRestore()
  expect(opened).toEqual(['mini Podcasts'])
})

test('a mini player press that finds nothing to play opens the details, unless the viewer has gone to another page', async () => {
  const [albums, podcasts] = ['Albums', 'Podcasts'].map(getContentAdapter)
  vi.spyOn(podcasts!, 'fetchDetails').mockResolvedValue(item('one', { episodes: [] }))
  vi.spyOn(albums!, 'fetchDetails').mockResolvedValue(item('one', { songs: [{ _id: 's1' }] }))
  const latest = item('one', { _latest: { _id: 'withdrawn' } }) as ItemWithLatestEntry
  const front = vi.spyOn(Navigation, 'getCurrentRoute')
  for (const goesTo of ['movies', 'home']) {
    for (const press of [
      () => podcasts!.openMiniPlayer(item('one')),
      () => podcasts!.navigateToLatest(latest, 'mini'),
      () => albums!.navigateToLatest(latest, 'mini'),
    ]) {
      front.mockReturnValue({ name: '', key: 'home' })
      press()
      front.mockReturnValue({ name: '', key: goesTo })
      await new Promise(done => setTimeout(done))
    }
    if (goesTo === 'movies') expect(opened).toEqual([])
  }
  vi.restoreAllMocks()
  expect(opened).toEqual(['Podcast', 'Podcast', 'Album'].map(page => [page, { contentId: 'one' }]))
})

test('an album plays with the other albums of its category, even if another album was opened since', () => {
  const albums = getContentAdapter('Albums')
  const [first, second, stray] = ['a', 'b', 'c'].map(_id => item(_id, { songs: [{ _id: `${_id}1` }] }))
  setCategories(albums.type, [{ items: [first!, second!] }])
  albums.navigateToDetails(second!)
  albums.navigateToDetails(stray!)
  albums.setNavState({ item: second })
  albums.playSubItem(second!.songs![0], 0)
  expect(albums.getNavState()).toMatchObject({ itemList: [{ _id: 'a' }, { _id: 'b' }], itemIndex: 1 })
})

test('a tile with the latest episode opens the show if the episode cannot be loaded, unless another press followed', async () => {
  const press = (_id: string) =>
    podcastAdapter.navigateToLatest(item(_id, { _latest: { _id: 'e7' } }) as ItemWithLatestEntry, 'player')
  press('gone')
  press('lost')
  await vi.waitFor(() => expect(opened).toEqual([['Podcast', { contentId: 'lost' }]]))
})

test('without a connection the latest episode plays only if it is downloaded', async () => {
  deviceStore.setState({ isConnectedToNetwork: false })
  const task = { id: 'e7', parentId: 'one', type: 'Podcasts', owner: '', profiles: [''], status: 'done' as const }
  const tasks = [{ ...task, addedAt: 0, files: [] }]
  registryStore.setState({ tasks, byKey: new Map(tasks.map(task => [taskKey(task), task])) })
  for (const _id of ['e10', 'e7'])
    podcastAdapter.navigateToLatest(item('one', { _latest: { _id } }) as ItemWithLatestEntry, 'player')
  await vi.waitFor(() => expect(opened).toEqual([['Podcast', { contentId: 'one' }], 'Podcast_Player']))
  expect([unitOf('Podcasts'), requests]).toEqual(['e7', []])
})

test('a playlist that must be bought opens its details', () => {
  const payperview = { enable: true, currencies: [{ credits_rented: 1 }] }
  getContentAdapter('Playlists').play(item('one', { _contentType: 'Playlists', payperview, items: [{ _id: 'x' }] }))
  expect(opened).toEqual([['Playlists Details', { contentId: 'one' }]])
})

test('a station or a camera plays with its category, and does not play if it is in none', () => {
  for (const adapter of ['Radios', 'Cams'].map(getContentAdapter)) {
    setCategories(adapter.type, [{ items: [{ _id: 'a' }] }, { items: [{ _id: 'b' }, { _id: 'c' }] }])
    for (const id of ['c', 'stray']) adapter.navigateToDetails(item(id))
    expect(adapter.getNavState()).toMatchObject({ item: { _id: 'c' }, categoryIndex: 1, itemIndex: 1 })
  }
  expect(opened).toEqual(['Radio_Player', 'Cam_Player'])
})

test("the player gets podcast episodes sorted newest first, but the route of an episode's page has the index in the show's file", async () => {
  await podcastAdapter.openEpisode('one', 'e7', 'player')
  const { subItems, subItemIndex } = podcastAdapter.getNavState()
  expect([subItems.map(({ _id }) => _id), subItemIndex]).toEqual([['e10', 'e7', 'e3', 'none'], 1])

  const tile = item('one', { _latest: { _id: 'withdrawn' } }) as ItemWithLatestEntry
  for (const hero of [[{ singles: {} }], [{ details_miracle: {} }]]) {
    const screens = [{ type: 'Podcast Episode', hero }]
    appStore.setState(({ application }) => ({ application: { ...application, screens } }))
    podcastAdapter.navigateToLatest(tile, 'details')
  }
  await vi.waitFor(() => expect(opened).toHaveLength(3))
  expect(opened.slice(1)).toEqual([
    ['Podcast', { contentId: 'one' }],
    ['Podcast_Episode', { contentId: 'one', episodeIndex: 2 }],
  ])
})

test('the progress of each podcast episode is stored, the last played one at the end', () => {
  const newProfile = {} as FullProfile
  for (const [_id, position] of [
    ['e3', 10],
    ['e7', 20],
    ['e3', 30],
  ] as const) {
    const props = { podcastEpisode: { _id, childIndex: 0 } }
    podcastAdapter.handleWatching({ newProfile, data: item('one'), isWatching: false, duration: 99, position, props })
  }
  const children = [
    { _id: 'e7', position: 20 },
    { _id: 'e3', position: 30 },
  ]
  expect(newProfile.watchings?.podcasts).toMatchObject([{ _id: 'one', kind: 'children', children }])
})

test.each([
  ['one', '2', { status: 'ok', episode: { _id: 'held' } }],
  ['one', 0, { status: 'ok', episode: { _id: 'e3' } }],
  ['two', undefined, { status: 'ok', episodeIndex: 0 }],
  ['two', -1, { status: 'no-episode' }],
  ['', 0, { status: 'failed' }],
])('for the show "%s" and the episode index %s, the episode page finds %o', async (contentId, episodeIndex, found) => {
  const navState = { navItem: item('one'), navEpisode: { _id: 'held' }, navEpisodeIndex: 2 }
  const fetchShow = async () => item(contentId, { episodes })
  expect(await resolvePodcastEpisode({ ...navState, contentId, episodeIndex, fetchShow })).toMatchObject(found)
})

test('the page of an episode shows its own artwork, the texts of the show if it has none, and no price', () => {
  const show = item('one', { translations: [{ t: 'Show' }], images: { background: 'show.jpg' }, payperview: {} })
  const page = buildPodcastEpisodeDetailsItem(show, { _id: 'e', translations: [], images: { square: 'own.jpg' } })
  expect(page).toMatchObject({ _id: 'e', translations: [{ t: 'Show' }], images: { widescreen: 'own.jpg', square: '' } })
  expect(page).not.toHaveProperty('payperview')
})
