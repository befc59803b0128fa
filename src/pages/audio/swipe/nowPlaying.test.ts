import { expect, test, vi } from 'vitest'
import type { AudioContentState, AudioPlayerType } from '../../../services/audio/types'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { deriveNowPlaying } from './nowPlaying'

vi.mock('../../../base/app/items/storagePrefix', () => ({
  getCorrectStoragePrefix: ({ imageUrl, height }: Record<string, unknown>) => `${imageUrl} ${height}`,
}))
registerAdapters()

const item = {
  _id: 'one',
  name: 'Harbour',
  images: { square: 'cover' },
  songs: [{ name: 'First' }, { name: 'Second' }],
}
const episode = { name: 'Nine', images: { widescreen: 'still' } }

test.each<[string, AudioPlayerType, object, string, string]>([
  ['a shuffled album', 'Albums', { subItem: { name: 'Second' }, subItemIndex: 0 }, 'Second', 'cover 200'],
  ['a station', 'Radio', { program: { n: 'Morning Show' } }, 'Morning Show', 'cover 200'],
  ['a station without a programme', 'Radio', { program: null }, '', 'cover 200'],
  ['an episode in a playlist', 'Playlist', { entryType: 'Podcasts', subItem: episode }, 'Nine', 'still 113'],
])('the slot of %s shows what is playing', (_, type, state, subtitle, image) => {
  const playing = deriveNowPlaying(type, { item, ...state } as AudioContentState)
  expect(playing).toMatchObject({ title: 'Harbour', subtitle, image })
})
