import { expect, test } from 'vitest'
import { computeScrollTarget } from './scrollTarget'

const row = { itemWidth: 200, itemSeperatorSize: 0, viewportWidth: 900, scrollableWidth: 1100, totalItemCount: 10 }

test.each([
  [{ scrollOffset: 0 }, 1, { kind: 'index', index: 3 }],
  [{ scrollOffset: 600 }, -1, { kind: 'start' }],
  [{ scrollOffset: 1100 }, 1, { kind: 'end' }],
  [{ scrollOffset: 200, viewportWidth: 250 }, 1, { kind: 'index', index: 2 }],
  [{ scrollOffset: 0, scrollableWidth: 0 }, 1, undefined],
  [{ scrollOffset: 0, itemWidth: 0 }, 1, undefined],
] as const)('a row with %j scrolls in direction %i to %j', (metrics, direction, target) => {
  expect(computeScrollTarget({ ...row, ...metrics }, direction)).toEqual(target)
})

const banners = { ...row, itemWidth: 300, itemSeperatorSize: 20, viewportWidth: 1000, scrollableWidth: 2220 }

test.each([
  [0, 1, { kind: 'offset', x: 330 }],
  [330, -1, { kind: 'offset', x: 10 }],
  [10, -1, { kind: 'start' }],
  [1930, 1, { kind: 'offset', x: 2220 }],
] as const)('centred banners scroll from %i in direction %i to %j', (scrollOffset, direction, target) => {
  const centred = { alignment: 'center', paddingStart: 40 } as const
  expect(computeScrollTarget({ ...banners, scrollOffset }, direction, centred)).toEqual(target)
})
