import { expect, test, vi } from 'vitest'
import { deviceStore } from '../../base/app/stores/deviceStore'
import type { ContentItem } from '../../base/schemas/contentItem'
import { registerAdapters } from '../content/adapters/registerAdapters'
import { files, requests, stubStorage } from '../content/storage.fixture'
import { adjacentAlbum } from './adjacentAudio'
import { audioStore } from './audioStore'

registerAdapters()

test.each([
  ['skips one that can’t be loaded', 1, 'al2', 2],
  ['ends after two that can’t be loaded', 600, undefined, 2],
])('the search for the next album %s', async (_, broken, next, requestCount) => {
  vi.useFakeTimers()
  stubStorage(['Music'])
  const itemList = Array.from({ length: 601 }, (_, at) => ({ _id: `al${at}`, _contentType: 'Albums' }) as ContentItem)
  for (const [at, { _id }] of itemList.entries()) {
    const songs = [{ _id: `${_id}-1`, name: 'Song', streams: { url: 'song.mp3' } }]
    files.set(`albums/details/${_id}_details.json`, at > 0 && at <= broken ? 503 : { _id, songs })
  }
  audioStore.setState({ type: 'Albums', contentState: { item: itemList[0], itemList } as never })
  deviceStore.setState({ isConnectedToNetwork: true })
  const search = adjacentAlbum(1)
  await vi.advanceTimersByTimeAsync(60_000)
  expect((await search)?.item?._id).toBe(next)
  expect(new Set(requests).size).toBe(requestCount)
  vi.useRealTimers()
})
