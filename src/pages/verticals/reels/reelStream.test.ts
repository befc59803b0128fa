import { beforeEach, expect, test, vi } from 'vitest'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import type { Reel, ReelEpisode } from '../../../services/verticals/reel'
import { buildVerticalsContent, buildVerticalsStream } from './reelStream'

vi.mock('../../../services/downloads/cachedItems', () => ({
  offlineStreamOf: (id: string) => (id === 'kept' ? { url: 'blob:copy', type: 'video/mp4' } : undefined),
}))

const episode = (_id: string) =>
  ({ _id, name: 'Low water', streams: { url: 'https://a/b.mp4?key=1', url_apple: 'https://a/b.m3u8' } }) as ReelEpisode

beforeEach(() => deviceStore.setState({ model: 'Chrome', cloudBrowser: false }))

test('a downloaded episode plays from the device', () => {
  const stream = { url: 'https://a/b.mp4?key=1', type: 'video/mp4', contentType: 'Verticals' }
  expect(buildVerticalsStream(episode('kept'), 24)).toMatchObject({ url: 'blob:copy', progress: 24 })
  expect(buildVerticalsStream(episode('other'), 0)).toEqual(stream)
  expect(buildVerticalsStream(episode('other'), 24)).toEqual({ ...stream, progress: 24 })
})

test('an Apple device gets its own stream URL', () => {
  deviceStore.setState({ cloudBrowser: true })
  expect(buildVerticalsStream(episode('one'))).toMatchObject({
    url: 'https://a/b.m3u8',
    type: 'application/x-mpegurl',
  })
})

test.each([
  ['Tideway', 'Tideway'],
  [{ name: 'Tideway' }, 'Tideway'],
  [{}, 'No Provider'],
])('reports name the reel, its episode and the provider %j as "%s"', (provider, expected) => {
  const reel = { _id: 'r1', _contentType: 'Verticals', name: 'Harbour', provider } as unknown as Reel
  expect(buildVerticalsContent(reel, episode('one'))).toMatchObject({
    contentType: 'Episode',
    mainType: 'Verticals',
    id: 'r1',
    name: 'Harbour',
    subname: 'Low water',
    provider: expected,
  })
})
