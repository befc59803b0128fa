/*
 * Checks which neighbours `neighbourCardOf` finds at the edges of a list. Each test writes a
 * navigation state into the shared content store and then asks for cards, so the state must be set
 * before the call. Series are tested across seasons and channels for wrapping around.
 */
import { beforeAll, expect, test } from 'vitest'
import { contentStore } from '../../../../base/app/stores/contentStore'
import { registerAdapters } from '../../../../services/content/adapters/registerAdapters'
import { neighbourCardOf } from './neighbourCard'

const episode = (_id: string, number: number) => ({ _id, name: `Part ${_id}`, number })
/**
 * The last season is empty on purpose: after the final episode of season 2 there must be no next
 * card.
 */
const seasons = [
  { number: 1, episodes: [episode('a', 1), episode('b', 2)] },
  { number: 2, episodes: [episode('c', 1)] },
  { number: 3, episodes: [] },
]

// The adapters have to be registered before the first card is asked for.
beforeAll(registerAdapters)

// The first two columns are indexes from 0, while the titles carry the episodes' own numbers. Row
// [0, 1] is episode b, whose next is c, numbered 1 in the second season.
test.each([
  [0, 0, undefined, '2. Part b'],
  [0, 1, '1. Part a', '1. Part c'],
  [1, 0, '2. Part b', undefined],
])('season %d, episode %d is between "%s" and "%s"', (seasonCategoryIndex, subItemIndex, before, after) => {
  const subItems = seasons[seasonCategoryIndex]!.episodes
  const state = { item: { _id: 's', seasons }, seasonCategoryIndex, subItems, subItemIndex }
  contentStore.getState().setNavigationState('Series', state as never)
  expect([-1, 1].map(step => neighbourCardOf('Series', false, step as 1 | -1)?.title)).toEqual([before, after])
})

test('the list of channels wraps around', () => {
  const itemList = ['one', 'two', 'three'].map((name, at) => ({ _id: name, name, number: at + 1 }))
  // The first channel is current, so a step of -1 has to reach the third.
  contentStore.getState().setNavigationState('Channels', { item: itemList[0], itemList, itemIndex: 0 } as never)
  expect(neighbourCardOf('Channels', false, -1)).toMatchObject({ number: '3', title: 'three', suffix: '_channel' })
})
