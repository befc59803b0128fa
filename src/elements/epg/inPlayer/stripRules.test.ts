import { expect, test } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { adjacentChannelIndex, getSnappedIndex, pressOutcome } from './stripRules'

test.each([
  [0, -1, 4],
  [4, 1, 0],
  [-1, -1, 4],
  [-1, 1, 0],
] as const)('in a list of five channels, a step from index %i by %i leads to index %i', (index, step, expected) => {
  expect(adjacentChannelIndex(index, step, 5)).toBe(expected)
})

test.each([
  [24, 10, 5, 2],
  [25, 10, 5, 3],
  [900, 10, 5, 4],
  [-30, 10, 5, 0],
  [25, 0, 5, -1],
  [25, 10, 0, -1],
])(
  'a list scrolled to %i, with rows of the size %i and %i of them, snaps to row %i',
  (offset, size, count, expected) => {
    expect(getSnappedIndex(offset, size, count)).toBe(expected)
  },
)

test.each([
  [{ s: 10, e: 20 }, true, true, 'details'],
  [{ s: 51, e: 90 }, true, true, 'details'],
  [{ s: 40, e: 90 }, true, true, 'choice'],
  [{ s: 40, e: 90 }, false, true, 'live'],
  [{ s: 40, e: 90 }, true, false, 'live'],
  [undefined, true, true, 'live'],
])(
  'at the time 50, pressing %o with pausing %s and catch-up %s results in "%s"',
  (program, pausetv_enabled, catchuptv, expected) => {
    appStore.setState({ product: { services: { catchuptv } } as never })
    const channel = { interactivetv: { pausetv_enabled } } as ContentItem
    expect(pressOutcome({ channel, program, now: 50 })).toBe(expected)
  },
)
