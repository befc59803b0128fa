import { act, useState } from 'react'
import { expect, test } from 'vitest'
import { mount } from '../../base/app/mount.fixture'
import { useReelsViewability } from './useReelsViewability'

let setFeedIndexes: (feedIndexes: readonly number[]) => void
let view: ReturnType<typeof useReelsViewability>

function Page({ all }: { all: readonly number[] }) {
  const [feedIndexes, set] = useState(all)
  setFeedIndexes = next => act(() => set(next))
  view = useReelsViewability('single', feedIndexes)
  return null
}

test.each([
  ['a downloaded reel stays in view', 4, [1, 4], 1, 4],
  ['another reel is replaced by the next downloaded one', 2, [1, 4], 1, 4],
  ['a reel after the last downloaded one is replaced by that', 5, [1, 4], 1, 4],
  ['the index stays if nothing is downloaded', 3, [], 3, 3],
])("offline %s, which doesn't change when the connection is back", (_, from, downloaded, without, after) => {
  const all = [0, 1, 2, 3, 4, 5]
  mount(<Page all={all} />)
  act(() => view.onViewableItemsChanged({ viewableItems: [{ index: from }] }))
  setFeedIndexes(downloaded)
  expect(view.currentIndex).toBe(without)
  setFeedIndexes([...all])
  expect(view.currentIndex).toBe(after)
})
