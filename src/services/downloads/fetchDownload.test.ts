import { expect, test, vi } from 'vitest'
import { profileStore } from '../../base/app/stores/profileStore'
import { fetchDownload } from './fetchDownload'

const FILM = { _id: 'film', streams: { url: 'external', allow_downloads: true } }
const external = {
  external_subtitles: [
    { url: 'https://refuses.test/de.vtt', language: 'Deutsch' },
    { url: 'https://host.test/en.vtt', language: 'English' },
  ],
}
const EPISODE = { _id: 'e1', images: { widescreen: 'https://host.test/e1.jpg' }, streams: { allow_downloads: true } }
const SHOW = { _id: 'show', episodes: [EPISODE] }
let storedLanguage: string | undefined
const savedFiles = vi.hoisted(() => new Map<string, Blob>())

vi.mock('../../base/app/items/contentAdapters', () => ({
  getContentAdapter: (type: string) => ({ fetchDetails: async () => (type === 'Movies' ? FILM : SHOW) }),
}))
vi.mock('../audio/stream', () => ({
  getStreamToken: async () => ({ url: 'https://host.test/e1.m3u8', type: 'application/x-mpegurl' }),
}))
vi.mock('../content/connection/network', () => ({ backgroundReachabilityProbe: async () => true }))
vi.mock('../player/titles/titleStream', () => ({
  streamWithoutAds: async () => ({ url: 'https://host.test/film.m3u8', type: 'application/x-mpegurl', external }),
}))
vi.mock('../../base/host/offline/storedStreams', () => ({
  storedStreams: {
    async store({ audio }: { audio?: string }) {
      storedLanguage = audio
      return 'offline:film'
    },
  },
}))
vi.mock('../../base/host/offline/offlineFiles', () => ({
  offlineFiles: {
    has: () => false,
    addressOf() {},
    saveFile: async (name: string, file: Blob) => void savedFiles.set(name, file),
  },
}))
vi.mock('../../base/host/stored/documents', () => ({
  documents: { read: async () => undefined, write: async () => {} },
}))

test('the subtitles of an externally hosted film are downloaded too, unless their server refuses', async () => {
  let isOffline = true
  vi.stubGlobal('fetch', async (address: string) => {
    const isFailing = address.includes('refuses') || isOffline
    if (address.includes('/en')) isOffline = false
    if (isFailing) throw new TypeError('Failed to fetch')
    return new Response(address)
  })
  const task = { owner: 'anna', id: 'film', type: 'Movies', profiles: ['one'], status: 'queued', addedAt: 0, files: [] }
  const stored = await fetchDownload(task as never, () => {}, new AbortController().signal)
  expect(stored.copy).toEqual({ address: 'offline:film', type: 'application/x-offline-manifest', external })
  expect(stored.files).toEqual([...savedFiles.keys()])
  expect(stored.files).toEqual(['https://host.test/en.vtt'])
})

test('a film is downloaded in the audio language of the profile that has requested it', async () => {
  vi.stubGlobal('fetch', async (address: string) => new Response(address))
  const [one, two] = [
    { id: 'one', audio: 'de' },
    { id: 'two', audio: 'fr' },
  ]
  profileStore.setState({ selectedProfileId: 'two', currentProfile: two, allProfiles: { profiles: [one, two] } })
  const task = { owner: 'anna', id: 'film', type: 'Movies', profiles: ['one', 'two'], files: [] }
  await fetchDownload(task as never, () => {}, new AbortController().signal)
  expect(storedLanguage).toBe('de')
})

test("an episode's image is also downloaded blurred, as the background of the audio player", async () => {
  vi.stubGlobal('fetch', async (address: string) => new Response(address))
  const task = { owner: 'anna', id: 'e1', parentId: 'show', type: 'Podcasts', profiles: ['one'], files: [] }
  const { files } = await fetchDownload(task as never, () => {}, new AbortController().signal)
  expect(files.map(name => [name.includes('e1.jpg'), name.endsWith('&blur')])).toEqual([
    [true, false],
    [true, true],
  ])
})
