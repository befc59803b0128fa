import { beforeEach, expect, test } from 'vitest'
import { contentStore } from '../../../base/app/stores/contentStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { registerAdapters } from '../../content/adapters/registerAdapters'
import { buildPlaylistQueue } from '../../content/playback/queueBuilders'
import type { PlaylistUnit } from '../../playlists/hydration'
import {
  jumpToVideoPlaylistEntry,
  playlistNeighbour,
  resolvePlaylistEntryInfo,
  setVideoPlaylistLoop,
  videoPlaylistQueue,
} from './videoPlaylist'

const film = (id: string, more?: object): PlaylistUnit => {
  const item = { _id: id, name: id, _contentType: 'Movies', ...more } as PlaylistUnit['parent']
  return { id, parentId: id, type: 'Movies', item, parent: item, entryKey: id }
}
const episode = (id: string, series: PlaylistUnit['parent']): PlaylistUnit => ({
  ...film(id),
  type: 'Series',
  parent: series,
})
const SERIES = {
  _id: 's',
  name: 'Night Bus',
  _contentType: 'Series',
  seasons: [{ episodes: [{ _id: 'e1' }] }, { episodes: [{ _id: 'e2' }, { _id: 'e3' }] }],
} as unknown as PlaylistUnit['parent']

const play = (units: PlaylistUnit[], currentId?: string) =>
  contentStore.setState(({ playlistNav }) => ({
    playlistNav: { ...playlistNav, queue: buildPlaylistQueue(units, currentId) },
  }))
const nextId = (mayRepeat?: boolean) => playlistNeighbour(1, mayRepeat)?.unit._id

registerAdapters()
beforeEach(() => {
  contentStore.getState().reset()
  deviceStore.setState({ isConnectedToNetwork: true })
})

test('titles outside the subscription are skipped, and the last title has no next one', () => {
  play([film('a'), film('b', { upsell: true }), film('c')], 'a')
  expect(nextId()).toBe('c')
  playlistNeighbour(1)?.choose()
  expect([nextId(true), playlistNeighbour(-1)?.unit._id]).toEqual([undefined, 'a'])
})

test('a looped playlist starts over, even with a single title, but its buttons only lead to other titles', () => {
  play([film('a'), film('b')], 'b')
  setVideoPlaylistLoop(true)
  expect(nextId()).toBe('a')
  play([film('a')])
  setVideoPlaylistLoop(true)
  expect([nextId(), nextId(true)]).toEqual([undefined, 'a'])
})

test('choosing an episode in a playlist selects its season', () => {
  play([film('a'), episode('e3', SERIES)], 'a')
  jumpToVideoPlaylistEntry('e3')
  expect(contentStore.getState().seriesNav).toMatchObject({
    item: { _id: 's' },
    seasonCategoryIndex: 1,
    subItemIndex: 1,
  })
  expect(resolvePlaylistEntryInfo(videoPlaylistQueue()!.current()!)).toMatchObject({
    title: 'e3',
    subtitle: 'Night Bus',
  })
  expect(resolvePlaylistEntryInfo(videoPlaylistQueue()!.peekById('a')!).subtitle).toBeUndefined()
})
