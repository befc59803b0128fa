import { expect, test } from 'vitest'
import { formatUnixDate } from './formatUnixDate'

const newYear = new Date(2026, 0, 1).getTime() / 1000

test.each([
  [newYear, 'Jan 1, 2026'],
  [String(newYear), 'Jan 1, 2026'],
  ['2026-01-01', ''],
  [1e15, ''],
  [undefined, ''],
])('the unix time %s is formatted as "%s"', (seconds, text) => {
  expect(formatUnixDate(seconds, 'll')).toBe(text)
})
