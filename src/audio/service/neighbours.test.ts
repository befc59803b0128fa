import { expect, test, vi } from 'vitest'
import { deviceStore } from '../../app/stores/deviceStore'
import { registerAdapters } from '../../content/adapters/registerAdapters'
import { files, requests, stubStorage } from '../../content/storage.fixture'
import type { ContentItem } from '../../schemas/contentItem'
import { audioStore } from './audioStore'
import { adjacentAlbum } from './neighbours'

registerAdapters()

test.each([
  ['one is broken', 1, 'al2', 2],
  ['the service is ill', 600, undefined, 2],
])('of 600 albums, when %s, the next one is %s', async (_, broken, next, asked) => {
  vi.useFakeTimers()
  stubStorage(['Music'])
  const itemList = Array.from({ length: 601 }, (_, at) => ({ _id: `al${at}`, _contentType: 'Albums' }) as ContentItem)
  for (const [at, { _id }] of itemList.entries()) {
    const songs = [{ _id: `${_id}-1`, name: 'Song', streams: { url: 'song.mp3' } }]
    files.set(`albums/details/${_id}_details.json`, at > 0 && at <= broken ? 503 : { _id, songs })
  }
  audioStore.setState({ type: 'Albums', contentState: { item: itemList[0], itemList } as never })
  deviceStore.setState({ isConnectedToNetwork: true })
  const looking = adjacentAlbum(1)
  await vi.advanceTimersByTimeAsync(60_000)
  expect((await looking)?.item?._id).toBe(next)
  expect(new Set(requests).size).toBe(asked)
  vi.useRealTimers()
})
