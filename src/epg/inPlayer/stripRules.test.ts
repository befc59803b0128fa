import { expect, test } from 'vitest'
import { appStore } from '../../app/stores/appStore'
import type { ContentItem } from '../../schemas/contentItem'
import { adjacentChannelIndex, getSnappedIndex, pressOutcome } from './stripRules'

test.each([
  [0, -1, 4],
  [4, 1, 0],
  [-1, -1, 4],
  [-1, 1, 0],
] as const)('of five channels, from %i a step of %i leads to %i', (index, step, expected) => {
  expect(adjacentChannelIndex(index, step, 5)).toBe(expected)
})

test.each([
  [24, 10, 5, 2],
  [25, 10, 5, 3],
  [900, 10, 5, 4],
  [-30, 10, 5, 0],
  [25, 0, 5, -1],
  [25, 10, 0, -1],
])('a list at %i with rows of %i, %i of them, rests at %i', (offset, size, count, expected) => {
  expect(getSnappedIndex(offset, size, count)).toBe(expected)
})

test.each([
  [{ s: 10, e: 20 }, true, true, 'details'],
  [{ s: 51, e: 90 }, true, true, 'details'],
  [{ s: 40, e: 90 }, true, true, 'choice'],
  [{ s: 40, e: 90 }, false, true, 'live'],
  [{ s: 40, e: 90 }, true, false, 'live'],
  [undefined, true, true, 'live'],
])('at 50, a press on %o with pausing %s and catch-up %s gives %s', (program, pausetv_enabled, catchuptv, expected) => {
  appStore.setState({ product: { services: { catchuptv } } as never })
  const channel = { interactivetv: { pausetv_enabled } } as ContentItem
  expect(pressOutcome({ channel, program, now: 50 })).toBe(expected)
})
