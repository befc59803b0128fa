import { expect, test, vi } from 'vitest'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { casting } from '../../../base/host/casting'
import { initializeRegistryCache } from '../../downloads/registry'
import { setOwner } from '../../profiles/owner'
import { fetchStreamStatus, streamWithoutAds, warnIfAddressIsMissing } from './titleStream'

const copy = { address: 'offline:film', type: 'application/x-offline-manifest' }
const task = {
  ...{ id: 'film', type: 'Movies', owner: 'anna', profiles: ['one'], status: 'done', addedAt: 1, files: [] },
  copy,
}
vi.mock('../../../base/host/stored/documents', () => ({ documents: { read: async () => JSON.stringify([task]) } }))
vi.mock('../../../base/host/offline/offlineFiles', () => ({ offlineFiles: { load: async () => {}, invalidate() {} } }))

test('a downloaded film plays from the device, except while casting', async () => {
  setOwner('anna')
  profileStore.setState({ selectedProfileId: 'one' })
  await initializeRegistryCache()
  const film = { _id: 'film', name: 'Film', _contentType: 'Movies', streams: { url: 'https://cdn.test/film.m3u8' } }
  const addressOf = async () => (await streamWithoutAds({ type: 'Movies', item: film as never, unit: film }))?.url
  for (const isConnectedToNetwork of [true, false]) {
    deviceStore.setState({ isConnectedToNetwork })
    expect(await addressOf()).toBe('offline:film')
  }
  vi.spyOn(casting, 'status').mockReturnValue('Chromecast')
  expect(await addressOf()).toBe('https://cdn.test/film.m3u8')
})

test("the server of a plain file counts as available once it responds, even if the page can't read the response", async () => {
  const film = { _id: 'other', _contentType: 'Movies', streams: { url: 'https://cdn.test/film.mp4' } }
  const status = () => fetchStreamStatus({ type: 'Movies', item: film as never, unit: film })
  vi.stubGlobal('fetch', async (_address: string, { mode }: RequestInit) => {
    if (mode !== 'no-cors') throw new TypeError('Failed to fetch')
    return Response.error()
  })
  expect(await status()).toBe(200)
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  expect(await status()).toBe(0)
})

test('a stream that is back counts as available, even if the browser has stored that it was gone', async () => {
  const film = { _id: 'other', _contentType: 'Movies', streams: { url: 'https://cdn.test/film.m3u8' } }
  vi.stubGlobal('fetch', async (_address: string, { cache }: RequestInit) =>
    cache === 'no-cache' ? new Response('#EXTM3U') : new Response('', { status: 410 }),
  )
  expect(await fetchStreamStatus({ type: 'Movies', item: film as never, unit: film })).toBe(200)
})

test.each([
  ['film', 'Movies', { trailer: '/trailer.mp4' }, 'streams.url'],
  ['channel', 'Channels', { urls: { ios_tvos: '/live.m3u8', tizen_webos: '/live.m3u8' } }, 'streams.urls.standard_url'],
  ['trailer', 'Movies', {}, undefined],
  ['playable film', 'Movies', { url: '/film.mp4' }, undefined],
  ['playable channel', 'Channels', { urls: { standard_url: '/live.mpd' } }, undefined],
] as const)(
  'if a %s (%s) with the addresses %j starts, the console names the missing %s, once',
  (id, type, streams, field) => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
    const item = { _id: id, name: 'Linden', streams }
    const title = { type, item: item as never, unit: item, isTrailer: id === 'trailer' }
    warnIfAddressIsMissing(title)
    warnIfAddressIsMissing(title)
    const line = `[operator] "Linden" (_id ${id}) has no stream for this device, which reads ${field}`
    expect(warn.mock.calls).toEqual(field ? [[line]] : [])
    warn.mockRestore()
  },
)
