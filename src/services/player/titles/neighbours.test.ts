import { beforeAll, beforeEach, expect, test } from 'vitest'
import { contentStore } from '../../../base/app/stores/contentStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { registerAdapters } from '../../content/adapters/registerAdapters'
import { buildSeriesQueue } from '../../content/playback/queueBuilders'
import { type DownloadTask, registryStore, taskKey } from '../../downloads/registry'
import { chooseUnit, neighbourOf } from './neighbours'
import { currentTitle, type VideoType } from './videoTitle'

const items = (...ids: string[]) => ids.map(_id => ({ _id }))
const { setNavigationState, reset } = contentStore.getState()

beforeAll(registerAdapters)
beforeEach(() => {
  reset()
  deviceStore.setState({ isConnectedToNetwork: true })
})

test.each<[VideoType, string, number, string | undefined]>([
  ['Channels', 'abc', 1, 'a'],
  ['Channels', 'abc', -7, 'b'],
  ['Channels', 'a', 1, undefined],
  ['Channels', '', 1, undefined],
  ['Cams', 'abc', 1, 'a'],
  ['Shorts', 'abc', -1, 'b'],
  ['Shorts', 'abc', 1, undefined],
  ['Movies', 'abc', -1, undefined],
])('in the %s list "%s", the neighbour at %d from the last title is %s', (type, list, offset, id) => {
  setNavigationState(type, { itemList: items(...list), itemIndex: list.length - 1 })
  expect(neighbourOf(type, offset)?.unit._id).toBe(id)
})

test('without a connection, the next short is the next downloaded one', () => {
  const tasks = ['a', 'd'].map(id => ({ id, owner: '', profiles: ['one'], status: 'done' }) as unknown as DownloadTask)
  registryStore.setState({ byKey: new Map(tasks.map(task => [taskKey(task), task])) })
  deviceStore.setState({ isConnectedToNetwork: false })
  setNavigationState('Shorts', { itemList: items(...'abcde'), itemIndex: 0 })
  neighbourOf('Shorts', 1)?.choose()
  expect(contentStore.getState().shortNav).toMatchObject({ item: { _id: 'd' }, itemIndex: 3 })
  expect([-1, 1].map(step => neighbourOf('Shorts', step)?.unit._id)).toEqual(['a', undefined])
})

test('the next episode may be in another season, also after an episode was chosen from the list', () => {
  const item = { _id: 's', seasons: [{ episodes: items('a', 'b') }, { episodes: [] }, { episodes: items('c', 'd') }] }
  setNavigationState('Series', { item, queue: buildSeriesQueue(item, 'a') })
  expect(neighbourOf('Series', -1)).toBeUndefined()
  chooseUnit('Series', 1, 0)
  neighbourOf('Series', 1)?.choose()
  expect(currentTitle('Series')).toMatchObject({
    unit: { _id: 'c' },
    child: { childIndex: 0, subChildIndex: 2 },
    season: item.seasons[2],
  })
  expect([-1, 1].map(step => neighbourOf('Series', step)?.unit._id)).toEqual(['b', 'd'])
})
