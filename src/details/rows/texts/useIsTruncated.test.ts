import { expect, test } from 'vitest'
import { isTruncated } from './useIsTruncated'

test.each([
  [[100, 100], false],
  [[100, 100, 70], false],
  [[100, 100, 85], true],
  [[100, 100, 100, 5], true],
])('lines of %j in a box of 100 with room for three are cut: %s', (lines, cut) => {
  expect(isTruncated(lines, 3, 100)).toBe(cut)
})
