import { expect, test, vi } from 'vitest'
import { fetchDownload } from './fetchDownload'

const FILM = { _id: 'film', streams: { url: 'external', allow_downloads: true } }
const external = {
  external_subtitles: [
    { url: 'https://refuses.test/de.vtt', language: 'Deutsch' },
    { url: 'https://host.test/en.vtt', language: 'English' },
  ],
}
const kept = vi.hoisted(() => new Map<string, Blob>())

vi.mock('../../app/items/contentAdapters', () => ({ getContentAdapter: () => ({ fetchDetails: async () => FILM }) }))
vi.mock('../../content/connection/network', () => ({ defaultReachabilityProbe: async () => true }))
vi.mock('../../player/service/titles/titleStream', () => ({
  bareStreamOf: async () => ({ url: 'https://host.test/film.m3u8', type: 'application/x-mpegurl', external }),
}))
vi.mock('../../host/offline/storedStreams', () => ({
  storedStreams: { store: async () => 'offline:film' },
}))
vi.mock('../../host/offline/keptFiles', () => ({
  keptFiles: { has: () => false, addressOf() {}, keep: async (name: string, file: Blob) => void kept.set(name, file) },
}))
vi.mock('../../host/stored/documents', () => ({ documents: { read: async () => undefined, write: async () => {} } }))

test('the subtitles that another host has for its film come along, as far as it lets us read them', async () => {
  let isLineGone = true
  vi.stubGlobal('fetch', async (address: string) => {
    const breaks = address.includes('refuses') || isLineGone
    if (address.includes('/en')) isLineGone = false
    if (breaks) throw new TypeError('Failed to fetch')
    return new Response(address)
  })
  const task = { owner: 'anna', id: 'film', type: 'Movies', profiles: ['one'], status: 'queued', addedAt: 0, files: [] }
  const stored = await fetchDownload(task as never, () => {}, new AbortController().signal)
  expect(stored.copy).toEqual({ address: 'offline:film', type: 'application/x-offline-manifest', external })
  expect(stored.files).toEqual([...kept.keys()])
  expect(stored.files).toEqual(['https://host.test/en.vtt'])
})
