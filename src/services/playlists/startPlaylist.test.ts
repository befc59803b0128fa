import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { Navigation } from '../../base/app/routes/navigation'
import { contentStore } from '../../base/app/stores/contentStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { pressBack } from '../../base/host/input/backKey'
import { documents } from '../../base/host/stored/documents'
import { abandonSignIn } from '../account/signIn/signInGuard'
import { registerAdapters } from '../content/adapters/registerAdapters'
import type { PlaybackQueue } from '../content/playback/PlaybackQueue'
import { files, requests, stubStorage } from '../content/storage.fixture'
import { metadataFileName } from '../downloads/metadata'
import { registryStore, taskKey } from '../downloads/registry'
import { playlistIdOf, restoreAudioPlaylist } from './playingPlaylist'
import { startAudioPlaylist, startVideoPlaylist } from './startPlaylist'

registerAdapters()

const opened: string[] = []
const SONGS = ['so1', 'so2', 'so3', 'so4']
const SOLD = { payperview: { enable: true, currencies: [{ credits_rented: 3 }] } }

beforeEach(() => {
  registryStore.setState({ tasks: [], byKey: new Map() })
  stubStorage()
  abandonSignIn()
  contentStore.getState().reset()
  opened.length = 0
  vi.spyOn(Navigation, 'push').mockImplementation(name => void opened.push(name))
  files.set('albums/details/al1_details.json', { _id: 'al1', songs: SONGS.map(_id => ({ _id })) })
  files.set('albums/details/sold_details.json', { _id: 'sold', songs: [{ _id: 'dear' }], ...SOLD })
  files.set('movies/details/m1_details.json', { _id: 'm1', name: 'Tide' })
  files.set('series/details/s1_details.json', {
    ...{ _id: 's1', name: 'Ferry' },
    seasons: [
      { number: 1, episodes: [{ _id: 'e1' }] },
      { number: 2, episodes: [{ _id: 'e2' }, { _id: 'e3' }] },
    ],
  })
  const playlist = (items: object[]) => ({ items: items.map(item => ({ ...item, addedAt: 1 })), updatedAt: 1 })
  profileStore.getState().setProfile({
    id: 'a1',
    playlists: {
      custom: [],
      default: {
        audio: playlist([
          { type: 'Albums', id: 'sold', all: true },
          { type: 'Albums', id: 'al1', all: true },
          { type: 'Albums', id: 'al1', subId: 'so3' },
          { type: 'Podcasts', id: 'po9', all: true },
          { type: 'Albums', id: 'al9', subId: 'so9' },
        ]),
        video: playlist([
          { type: 'Series', id: 's1', season: 2 },
          { type: 'Movies', id: 'm1' },
        ]),
      },
    },
  })
})

const nav = () => contentStore.getState().playlistNav
const queue = () => nav().queue as PlaybackQueue
const queuedIds = () =>
  queue()
    .entries()
    .map(({ id }) => id)

test('the latest of several starts opens the player, with its start unit first in the queue', async () => {
  await Promise.all([
    startAudioPlaylist('default:audio'),
    startAudioPlaylist('default:audio', { startUnitId: 'so3', shuffle: true }),
  ])
  expect(opened).toEqual(['Playlist Audio Player'])
  expect([queuedIds()[0], queue().current()?.id, nav().launchedShuffled]).toEqual(['so3', 'so3', true])
  expect(queuedIds().sort()).toEqual(['dear', ...SONGS])
})

test("a start doesn't wait for titles that were loaded before", async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  await startAudioPlaylist('default:audio')
  vi.setSystemTime(Date.now() + 3_600_000)
  requests.length = 0
  await startAudioPlaylist('default:audio', { startUnitId: 'so3' })
  vi.useRealTimers()
  expect([requests, queue().current()?.id]).toEqual([[], 'so3'])
})

test.each([
  ['song', 'so1', startAudioPlaylist, 'default:audio', ['so1', 'so2', 'so3', 'so4', 'late']],
  ['film', 'm1', startVideoPlaylist, 'default:video', ['m1', 'late']],
])(
  'a pressed %s starts without waiting for other titles, which are added as they load',
  async (_, id, start, list, all) => {
    const respond = fetch
    vi.stubGlobal('fetch', async (address: string) => {
      if (address.includes('silent')) await new Promise(() => {})
      if (address.includes('late')) await new Promise(resolve => setTimeout(resolve, 5000))
      return respond(address)
    })
    vi.useFakeTimers()
    onTestFinished(() => void vi.useRealTimers())
    files.set('albums/details/lateAlbum_details.json', { _id: 'lateAlbum', songs: [{ _id: 'late' }] })
    files.set('movies/details/late_details.json', { _id: 'late', name: 'Ebb' })
    const items = (type: string, ...ids: string[]) => ({
      items: ids.map(id => ({ type, id, addedAt: 1 })),
      updatedAt: 1,
    })
    const audio = items('Albums', 'silent', 'al1', 'lateAlbum')
    profileStore.getState().setProfile({
      id: 'a1',
      playlists: { custom: [], default: { audio, video: items('Movies', 'silent', 'm1', 'late') } },
    })
    void start(list, { startUnitId: id })
    await vi.advanceTimersByTimeAsync(100)
    expect([opened.length, queuedIds()]).toEqual([1, all.slice(0, -1)])
    await vi.advanceTimersByTimeAsync(6000)
    expect([opened.length, queuedIds(), queue().current()?.id]).toEqual([1, all, id])
  },
)

test('units that must be paid for are skipped, unless they were pressed', async () => {
  await startAudioPlaylist('default:audio')
  expect([queue().current()?.id, queue().peekPreviousPlayable()]).toEqual(['so1', undefined])
  await startAudioPlaylist('default:audio', { startUnitId: 'dear' })
  expect([queue().current()?.id, queue().peekNextPlayable()?.id]).toEqual(['dear', 'so1'])
})

test('a start does nothing if another profile is selected meanwhile', async () => {
  const starting = startAudioPlaylist('default:audio')
  profileStore.getState().setProfile({ id: 'b1' })
  await starting
  await startAudioPlaylist('default:audio')
  await startAudioPlaylist('gone')
  expect(opened).toEqual([])
})

test('Back cancels a start that is still loading, and so does opening another page', async () => {
  const cancelled = startAudioPlaylist('default:audio')
  expect(pressBack()).toBe(true)
  await cancelled
  const front = vi.spyOn(Navigation, 'getCurrentRoute').mockReturnValue({ name: 'Library', key: 'library' })
  const dropped = startVideoPlaylist('default:video')
  front.mockReturnValue({ name: 'Home', key: 'home' })
  await dropped
  front.mockRestore()
  expect(opened).toEqual([])
})

test('without a connection, the downloaded units play', async () => {
  const task = { owner: '', profiles: ['a1'], status: 'done', addedAt: 1, files: [] } as const
  const tasks = [
    { ...task, id: 'so2', parentId: 'al1', type: 'Albums' },
    { ...task, id: 'newest', parentId: 'po9', type: 'Podcasts' },
    { ...task, id: 'oldest', parentId: 'po9', type: 'Podcasts' },
    { ...task, id: 'so9', parentId: 'mix', type: 'Playlists' },
  ]
  const records = new Map<string, object>([
    [metadataFileName({ owner: '', id: 'so2' }), { _id: 'so2' }],
    [metadataFileName({ owner: '', id: 'al1' }), { _id: 'al1', songs: SONGS.map(_id => ({ _id })) }],
    [metadataFileName({ owner: '', id: 'newest' }), { _id: 'newest' }],
    [metadataFileName({ owner: '', id: 'oldest' }), { _id: 'oldest' }],
    [metadataFileName({ owner: '', id: 'po9' }), { _id: 'po9', episodes: [{ _id: 'newest' }, { _id: 'oldest' }] }],
    [metadataFileName({ owner: '', id: 'so9' }), { _id: 'mix-1', item_id: 'so9', parent_name: 'Harbour' }],
    [metadataFileName({ owner: '', id: 'mix' }), { _id: 'mix', name: 'Evening mix', items: [{ _id: 'mix-1' }] }],
  ])
  vi.spyOn(documents, 'read').mockImplementation(async name => JSON.stringify(records.get(name)))
  registryStore.setState({ tasks, byKey: new Map(tasks.map(one => [taskKey(one), one])) })
  deviceStore.setState({ isConnectedToNetwork: false })
  await startVideoPlaylist('default:video')
  expect(opened).toEqual([])
  await startAudioPlaylist('default:audio', { startUnitId: 'so1' })
  expect(queuedIds()).toEqual(['so2', 'oldest', 'newest', 'so9'])
  // A song that was downloaded with the operator's playlist belongs to its album.
  expect(queue().entries().at(-1)?.item).toMatchObject({
    ...{ type: 'Albums', item: { _id: 'so9' } },
    parent: { _id: 'al9', _contentType: 'Albums', name: 'Harbour' },
  })
})

test('a video playlist starts with its requested unit, and the audio playlist before it can be restored', async () => {
  await startAudioPlaylist('default:audio')
  const audio = queue()
  await startVideoPlaylist('default:video', { startUnitId: 'e3' })
  expect(opened.at(-1)).toBe('Playlist Player')
  expect(queuedIds()).toEqual(['e2', 'e3', 'm1'])
  expect(contentStore.getState().seriesNav).toMatchObject({
    ...{ item: { _id: 's1' }, seasonCategoryIndex: 1 },
    ...{ season: { number: 2 }, subItem: { _id: 'e3' }, subItemIndex: 1 },
  })
  expect(playlistIdOf(audio)).toBe('default:audio')
  restoreAudioPlaylist(audio)
  expect([nav().playlistId, nav().queue]).toEqual(['default:audio', audio])
})

test('a shuffled queue contains each unit once, and starts with a random one unless a unit was pressed', async () => {
  const sequences = new Set<string>()
  const firstIds = new Set<string | undefined>()
  for (const startUnitId of Array.from({ length: 240 }, (_, index) => (index % 2 ? 'so2' : undefined))) {
    await startAudioPlaylist('default:audio', { startUnitId, shuffle: true })
    expect(queuedIds().sort()).toEqual(['dear', ...SONGS])
    if (startUnitId) sequences.add(queuedIds().join())
    else firstIds.add(queue().current()?.id)
  }
  expect([...sequences].every(one => one.startsWith('so2'))).toBe(true)
  expect([sequences.size > 6, [...firstIds].sort()]).toEqual([true, SONGS])
})
