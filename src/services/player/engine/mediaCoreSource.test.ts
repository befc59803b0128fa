import { expect, test, vi } from 'vitest'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { mediaCoreSourceOf } from './mediaCoreSource'
import { buildContentTracks } from './sideLoadedTracks'

const SUBTITLES = 'https://cdn.test/text?film=1&format=vtt'
vi.mock('../../../base/host/offline/offlineFiles', () => ({
  offlineFiles: { addressOf: (name: string) => (name === SUBTITLES ? 'blob:subtitles' : undefined) },
}))

test.each([
  ['offline:film', 'blob:subtitles'],
  ['https://cdn.test/film.m3u8', SUBTITLES],
])('the stream %s has its subtitles from %s, even while the device is online', (url, src) => {
  deviceStore.setState({ isConnectedToNetwork: true })
  const sideLoadedTracks = buildContentTracks({ external_subtitles: [{ url: SUBTITLES }] })
  const stream = { url, type: '', contentType: 'Movies' }
  const { textTracks } = mediaCoreSourceOf(stream, { sideLoadedTracks } as never, { adsEnabled: true })
  expect(textTracks?.map(track => track.src)).toEqual([src])
})

test.each([
  [{ vast: 'due' }, ['own', 'due']],
  [{ vast: '' }, ['own']],
  // No ads play for a title that is loaded again after it has played, or for a downloaded copy.
  [{}, undefined],
])('a stream with %o has the ad tags %o', (more, adTags) => {
  const stream = { url: '', type: '', contentType: 'Channels', ...more }
  expect(mediaCoreSourceOf(stream, { adTag: 'own' } as never, { adsEnabled: true }).adTags).toEqual(adTags)
})
