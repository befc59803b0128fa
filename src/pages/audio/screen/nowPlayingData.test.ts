import { beforeAll, expect, test, vi } from 'vitest'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { AudioContentState, AudioPlayerType } from '../../../services/audio/types'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { deriveAudio } from '../landscape/deriveAudio'
import { getAudioSourceId, nowPlayingCollectionItem, nowPlayingData } from './nowPlayingData'

vi.mock('../../../base/app/texts/texts', () => ({ getTranslation: (key: string) => key }))
beforeAll(() => registerAdapters())

const item = (more: object = {}) => ({ _id: 'c', name: 'Whole', ...more }) as ContentItem
const ada = item({ artist: 'Ada' })

test.each<[AudioPlayerType, AudioContentState, string]>([
  ['Albums', { item: ada, subItem: { number: 4 } }, 'Ada | track 4'],
  ['Albums', { item: item(), subItem: { number: 0 }, subItemIndex: 2 }, ' | track 3'],
  ['Playlist', { entryType: 'Albums', item: ada, subItem: {} }, 'Ada'],
  ['Playlist', { entryType: 'Albums', item: item(), subItem: { number: 4 } }, ''],
  ['Playlist', { entryType: 'Audiobook', item: item({ author: 'Bo' }), subItem: {} }, 'Bo'],
  ['Podcasts', { item: item(), subItem: { number: 7 } }, 'episode 7'],
  ['Podcasts', { item: item(), subItem: {} }, ''],
  ['Playlists', { item: item(), subItem: { parent_name: 'Harbour' } }, 'Harbour'],
  ['Radio', { item: item(), program: null }, 'N/A'],
])('the subtitle of %s, case %#', (type, state, subTitle) => {
  expect(nowPlayingData(type, state, 100)?.subTitle).toBe(subTitle)
})

test('only a podcast episode with an address for video has video', () => {
  const hasVideo = (type: AudioPlayerType, video_url: string) =>
    nowPlayingData(type, { item: item(), entryType: 'Podcasts', subItem: { streams: { video_url } } }, 100)?.hasVideo
  expect([hasVideo('Podcasts', 'a.m3u8'), hasVideo('Playlist', 'a.m3u8')]).toEqual([true, true])
  expect([hasVideo('Podcasts', '  '), hasVideo('Albums', 'a.m3u8')]).toEqual([false, false])
})

test('an entry of a viewer’s playlist favours its own collection, and the key for the last channel doesn’t return to the playlist', () => {
  const state = { item: item(), entryType: 'Audiobook', subItemIndex: 3 } as const
  expect(nowPlayingCollectionItem('Playlist', state)).toMatchObject({ _id: 'c', _contentType: 'Audiobooks' })
  expect(getAudioSourceId('Playlist', state)).toBe('')
  expect(getAudioSourceId('Podcasts', state)).toBe('podcast-c-3')
  expect(getAudioSourceId('Radio', { item: item() })).toBe('radio-c')
})

test('a song of a shuffled album is shown with its track number on the album', () => {
  const songs = [{ _id: 'a' }, { _id: 'b' }, { _id: 'c', name: 'Last' }]
  const list = { subItems: [...songs].reverse(), subItem: songs[2], subItemIndex: 0 }
  const record = { item: item({ artist: 'Ada', songs }), ...list }
  expect(nowPlayingData('Albums', record, 100)?.subTitle).toBe('Ada | track 3')
  expect(deriveAudio(record, 'Albums')).toEqual({ name: 'Last', details: 'Ada | track 3' })
})
