import { expect, onTestFinished, test, vi } from 'vitest'
import { contentStore } from '../../base/app/stores/contentStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { registerAdapters } from '../content/adapters/registerAdapters'
import { files, stubStorage } from '../content/storage.fixture'
import { setOwner } from '../profiles/owner'
import { addToPlaylists, resolvePlaylist } from './playlists'

const ids = Array.from({ length: 100 }, (_, index) => `al${index}`)

test.each<[string, catalogue: string[], outcome: string]>([
  ['while none of its albums can be found', [], 'limit_reached'],
  ['while all of its albums are available', ids, 'limit_reached'],
  ['while one album is missing, which is then ignored', ids.slice(1), 'added'],
  ['while one album is missing that still has details', ids.slice(0, -1), 'limit_reached'],
])('a full playlist keeps its albums %s', async (_, catalogue, outcome) => {
  registerAdapters()
  stubStorage()
  files.set('albums/details/al99_details.json', { _id: 'al99' })
  onTestFinished(() => void vi.unstubAllGlobals())
  const load = (albums: string[]) =>
    contentStore.getState().setBundlesByConfig('Albums', { categories: [{ albums: albums.map(_id => ({ _id })) }] })
  contentStore.getState().reset()
  if (catalogue.length > 0) await load([...catalogue, 'new', 'newer'])
  setOwner('demo')
  const items = ids.map((id, index) => ({ type: 'Albums', id, all: true, addedAt: index + 1 }))
  const none = { items: [], updatedAt: 0 }
  profileStore.getState().setProfile({
    id: 'a1',
    playlists: { custom: [], default: { audio: { items, updatedAt: 1 }, video: none } },
  })
  const add = async (id: string) => {
    const results = await addToPlaylists({ type: 'Albums', id, all: true }, ['default:audio'])
    return results['default:audio']
  }
  expect(await add('new')).toBe(outcome)
  expect(await add('newer')).toBe('limit_reached')
  expect(resolvePlaylist('default:audio')?.items).toEqual(expect.arrayContaining(items))
})
