import { beforeEach, expect, test, vi } from 'vitest'
import { Navigation } from '../../base/app/routes/navigation'
import { contentStore } from '../../base/app/stores/contentStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { registerAdapters } from '../content/adapters/registerAdapters'
import type { PlaybackQueue } from '../content/playback/PlaybackQueue'
import { files, stubStorage } from '../content/storage.fixture'
import { playArtistAlbums } from './artistPlayback'

registerAdapters()
const albums = ['one', 'gone', 'two', 'sold'].map(_id => ({ _id }))
const songs = (...ids: string[]) => ids.map(_id => ({ _id, name: _id }))
const opened: string[] = []

beforeEach(() => {
  stubStorage()
  contentStore.getState().reset()
  opened.length = 0
  vi.spyOn(Navigation, 'push').mockImplementation(name => void opened.push(name))
  files.set('albums/details/one_details.json', { _id: 'one', songs: songs('a', 'b') })
  files.set('albums/details/two_details.json', { _id: 'two', songs: songs('b', 'c', 'd') })
  files.set('albums/details/empty_details.json', { _id: 'empty', songs: [] })
})

const queued = () => (contentStore.getState().playlistNav.queue as PlaybackQueue).entries().map(({ id }) => id)

test('albums play one after another with each song once, and shuffled playback can start with any song', async () => {
  await playArtistAlbums(albums)
  expect([queued(), opened]).toEqual([['a', 'b', 'c', 'd'], ['Playlist Audio Player']])
  const firstSongs = new Set<string | undefined>()
  for (const _ of Array(60)) {
    await playArtistAlbums([albums[0]!, albums[2]!], true)
    firstSongs.add((contentStore.getState().playlistNav.queue as PlaybackQueue).current()?.id)
    expect(queued().sort()).toEqual(['a', 'b', 'c', 'd'])
  }
  expect(firstSongs.size).toBe(4)
  expect(contentStore.getState().playlistNav).toMatchObject({ playlistId: 'ephemeral:artist', launchedShuffled: true })
})

test('nothing opens if no album has a song', async () => {
  await playArtistAlbums([{ _id: 'empty' }, { _id: 'gone' }])
  expect(opened).toEqual([])
})

test("albums that one profile started don't play after a switch to another profile", async () => {
  profileStore.setState({ profileStripped: { id: 'ann' } as never })
  const playing = playArtistAlbums(albums)
  profileStore.setState({ profileStripped: { id: 'ben' } as never })
  await playing
  expect(opened).toEqual([])
})

test('playback starts with the first album that needs no payment', async () => {
  const payperview = { enable: true, currencies: [{ credits_rented: 1 }] }
  files.set('albums/details/sold_details.json', { _id: 'sold', payperview, songs: songs('x') })
  await playArtistAlbums([{ _id: 'sold' }, { _id: 'one' }])
  expect((contentStore.getState().playlistNav.queue as PlaybackQueue).current()?.id).toBe('a')
})
