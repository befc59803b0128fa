import { expect, test } from 'vitest'
import { activeMenuOf, computeActiveScrollOffset } from './activeEntry'
import { computeCenterPad } from './topBar/topBarRow'

test.each([
  ['Movie', undefined, 'Movies'],
  ['Settings', undefined, 'Account'],
  ['Seasons', undefined, undefined],
  ['Audiobook', undefined, 'Audiobooks'],
  ['Overview', undefined, undefined],
  ['ExtraScreen', 'Kids/42', 'Kids'],
  ['ExtraScreen', 'Sport/1', undefined],
])('on the page "%s" (%s), the active menu entry is %s', (name, extraType, menu) => {
  expect(activeMenuOf({ key: '', name, params: { extraType } }, ['Home', 'Movies', 'Audiobooks', 'Kids'])).toBe(menu)
})

test('a row is centred if it fits into the window, and otherwise scrolls to its active button', () => {
  expect([computeCenterPad(900, 300, 60), computeCenterPad(600, 500, 200), computeCenterPad(900, 0)]).toEqual([
    270, 0, 0,
  ])
  expect([20, 460, 900].map(x => computeActiveScrollOffset(x, 80, 300, 1000))).toEqual([0, 350, 700])
  expect(computeActiveScrollOffset(200, 80, 300, 280)).toBe(0)
})
