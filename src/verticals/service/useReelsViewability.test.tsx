import { act, useState } from 'react'
import { expect, test } from 'vitest'
import { mount } from '../../app/mount.fixture'
import { useReelsViewability } from './useReelsViewability'

let setPlaces: (places: readonly number[]) => void
let seen: ReturnType<typeof useReelsViewability>

function Page({ all }: { all: readonly number[] }) {
  const [places, set] = useState(all)
  setPlaces = next => act(() => set(next))
  seen = useReelsViewability('single', places)
  return null
}

test.each([
  ['a downloaded reel stays in view', 4, [1, 4], 1, 4],
  ['another one gives way to the next that was downloaded', 2, [1, 4], 1, 4],
  ['or to the last one', 5, [1, 4], 1, 4],
  ['where there is none the place is kept', 3, [], 3, 3],
])('without a connection %s, and it stays so when there is one again', (_, from, downloaded, without, after) => {
  const all = [0, 1, 2, 3, 4, 5]
  mount(<Page all={all} />)
  act(() => seen.onViewableItemsChanged({ viewableItems: [{ index: from }] }))
  setPlaces(downloaded)
  expect(seen.currentIndex).toBe(without)
  setPlaces([...all])
  expect(seen.currentIndex).toBe(after)
})
