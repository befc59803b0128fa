import { beforeEach, expect, test, vi } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { contentStore } from '../../../base/app/stores/contentStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { registerAdapters } from '../../content/adapters/registerAdapters'
import { getRecommendedContentByType, getWatchlistRecommendations } from './recommended'
import { addPlay, readRecommendations, type TallyEntry, writeRecommendation } from './tally'

const stored = vi.hoisted(() => new Map<string, string>())
vi.mock('../../../base/host/stored/storage', () => ({
  keyValueStorage: {
    get: async (key: string) => stored.get(key),
    set: async (key: string, text: string) => void stored.set(key, text),
  },
}))

registerAdapters()

const names = (...list: string[]) => list.map(t => ({ l: 'English', t }))
const title = (_id: string, genres: string[], tags: string[] = []) =>
  ({ _id, tags: names(...tags), genres: names(...genres).map(name => [{ l: 'Deutsch', t: 'x' }, name]) }) as ContentItem
const catalogue = (...titles: ContentItem[]) => new Map(titles.map(item => [item._id, item]))
const play = (contentType: string, item: ContentItem) =>
  writeRecommendation({ contentType, tags: item.tags, genres: item.genres })
const idsOf = (items: ContentItem[]) => items.map(({ _id }) => _id)

const films = [
  title('sea', ['Drama'], ['Sea']),
  title('heist', ['Crime']),
  title('ship', ['Comedy'], ['Sea']),
  title('court', ['Crime', 'Drama']),
  title('untold', []),
]

beforeEach(() => {
  stored.clear()
  appStore.setState({ selectedLanguage: 'English' })
  deviceStore.setState({ isConnectedToNetwork: true })
  profileStore.setState({ currentProfile: { id: 'a' } })
  contentStore.setState({ moviesListFlat: catalogue(...films), albumsListFlat: catalogue(title('album', ['Jazz'])) })
})

test('titles like those that a profile has played are recommended, those with the most played names first', async () => {
  expect(await getRecommendedContentByType('Movies')).toEqual([])
  await Promise.all([play('Movies', films[1]!), play('Movies', films[0]!), play('Movies', films[1]!)])
  expect(idsOf(await getRecommendedContentByType('Movies'))).toEqual(['heist', 'court', 'sea', 'ship'])

  profileStore.setState({ currentProfile: { id: 'b' } })
  expect(await getRecommendedContentByType('Movies')).toEqual([])
})

test('albums count for a rail of music, and cameras for none', async () => {
  await play('Albums', title('x', ['Jazz']))
  await play('Cams', title('x', ['Jazz']))
  expect(idsOf(await getRecommendedContentByType('Music'))).toEqual(['album'])
  expect(stored.size).toBe(1)
})

test('a name only counts once per play, and nothing counts offline', async () => {
  await play('Movies', title('x', ['Sea'], ['Sea']))
  deviceStore.setState({ isConnectedToNetwork: false })
  await play('Movies', title('x', ['Sea']))
  expect(await readRecommendations('Movies')).toEqual([])
  deviceStore.setState({ isConnectedToNetwork: true })
  expect(await readRecommendations('Movies')).toEqual([{ name: 'Sea', count: 1 }])
})

test('in a full list of counts, a new name replaces the first one with the lowest count', () => {
  const tally: TallyEntry[] = Array.from({ length: 20 }, (_, at) => ({ name: `${at}`, count: [3, 1, 2, 1][at] ?? 9 }))
  addPlay(tally, 'new')
  expect(tally.slice(0, 4)).toMatchObject([{ name: '0' }, { name: 'new', count: 1 }, { name: '2' }, { name: '3' }])
})

test('titles like the one on the page have a random sequence, which stays the same', async () => {
  vi.spyOn(Math, 'random').mockReturnValueOnce(0.9).mockReturnValueOnce(0.1)
  const seed = { contentType: 'Movies', contentId: 'sea' }
  expect(idsOf(await getWatchlistRecommendations(seed))).toEqual(['court', 'ship'])
  expect(idsOf(await getWatchlistRecommendations(seed))).toEqual(['court', 'ship'])
  expect(await getWatchlistRecommendations({ ...seed, contentId: 'untold' })).toEqual([])
})
