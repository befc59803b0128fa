import { expect, test } from 'vitest'
import { type FeedDirection, shouldPreload, shouldPreloadNarrow } from './preloading'

test.each<[number, FeedDirection, string, string]>([
  [10, 'down', '9-15', '10-11'],
  [10, 'up', '5-11', '9-10'],
  [0, 'down', '0-5', '0-1'],
])(
  'at cell %i, after a swipe %s, the cells %s have a player, or %s with few decoders',
  (current, direction, wide, narrow) => {
    const loaded = (rule: typeof shouldPreload) => {
      const indexes = Array.from({ length: 20 }, (_, index) => index).filter(index => rule(index, current, direction))
      expect(indexes.at(-1)! - indexes[0]!).toBe(indexes.length - 1)
      return `${indexes[0]}-${indexes.at(-1)}`
    }
    expect([loaded(shouldPreload), loaded(shouldPreloadNarrow)]).toEqual([wide, narrow])
  },
)
