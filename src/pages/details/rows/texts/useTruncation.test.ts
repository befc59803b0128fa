import { expect, test } from 'vitest'
import { isTruncated } from './useTruncation'

test.each([
  [[100, 100], false],
  [[100, 100, 70], false],
  [[100, 100, 85], true],
  [[100, 100, 100, 5], true],
])('a text with line widths %j in a box 100 wide, limited to three lines, is truncated: %s', (lines, cut) => {
  expect(isTruncated(lines, 3, 100)).toBe(cut)
})
