import { expect, test } from 'vitest'
import { formatUnixDate } from './formatUnixDate'

test.each([
  [1767225600, 'Jan 1, 2026'],
  ['1767225600', 'Jan 1, 2026'],
  ['2026-01-01', ''],
  [1e15, ''],
  [undefined, ''],
])('the unix time %s is formatted as "%s"', (seconds, text) => {
  expect(formatUnixDate(seconds, 'll')).toBe(text)
})
