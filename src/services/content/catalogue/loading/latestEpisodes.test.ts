import { beforeEach, expect, test } from 'vitest'
import { contentStore } from '../../../../base/app/stores/contentStore'
import { files, requests, stubStorage } from '../../storage.fixture'
import { getLatestMap, refreshLatestEpisodes } from './latestEpisodes'

const FILE = 'podcasts/latest/latest.json'

beforeEach(() => {
  stubStorage()
  contentStore.getState().reset()
})

test('the file is loaded once', async () => {
  files.set(FILE, [
    { id: 'po1', latest: { _id: 'e8', name: 'Eight' } },
    { id: 'po1', latest: { _id: 'e9', name: 'Nine', duration: 930, images: { square: null } } },
    { id: 'po2' },
    { id: 'po3', latest: { _id: 'e7' } },
    null,
  ])
  const [one, other] = await Promise.all([getLatestMap('Podcasts'), getLatestMap('Podcasts')])
  expect([...one!].map(([id, { name }]) => [id, name])).toEqual([['po1', 'Nine']])
  expect(other).toBe(one)
  await getLatestMap('Podcasts')
  expect(requests).toEqual([FILE])
  expect(contentStore.getState().podcastLatest.get('po1')).toMatchObject({ _id: 'e9' })
})

test.each([
  ['missing', 404],
  ['empty', []],
  ['of another shape', { po1: { _id: 'e9', name: 'Nine' } }],
])('a file that is %s returns nothing, and is requested again', async (_, file) => {
  files.set(FILE, file)
  expect(await getLatestMap('Podcasts')).toBeNull()
  expect(await getLatestMap('Podcasts')).toBeNull()
  expect(requests).toHaveLength(2)
  expect(contentStore.getState().latestEpisodes.size).toBe(0)
})

test('cached episodes are refreshed with the catalogue, and stay if the file cannot be loaded', async () => {
  await refreshLatestEpisodes()
  expect(requests).toEqual([])
  files.set(FILE, [{ id: 'po1', latest: { _id: 'e8', name: 'Eight' } }])
  await getLatestMap('Podcasts')
  files.set(FILE, 'no response')
  await refreshLatestEpisodes()
  expect((await getLatestMap('Podcasts'))?.get('po1')?.name).toBe('Eight')
  files.set(FILE, [{ id: 'po1', latest: { _id: 'e9', name: 'Nine' } }])
  await refreshLatestEpisodes()
  expect((await getLatestMap('Podcasts'))?.get('po1')?.name).toBe('Nine')
})

test('an unknown type has no newest episodes', async () => {
  expect(await getLatestMap('Nonsense')).toBeNull()
  expect(requests).toEqual([])
})
