/*
 * Checks `withAlpha` at alpha 0.5 with hex of three, four, six and eight digits and with rgb
 * notations, and that whatever cannot be read comes out fully transparent.
 */
import { expect, test } from 'vitest'
import { withAlpha } from './withAlpha'

test.each([
  ['#abc', 'rgba(170, 187, 204, 0.5)'],
  ['#abcd', 'rgba(170, 187, 204, 0.5)'],
  [' #1A2b3c ', 'rgba(26, 43, 60, 0.5)'],
  ['#1a2b3cff', 'rgba(26, 43, 60, 0.5)'],
  ['rgba(10, 20, 30.7, 0.2)', 'rgba(10, 20, 30, 0.5)'],
  ['RGB(10,20,30)', 'rgba(10, 20, 30, 0.5)'],
  ['rgb(10, 20)', 'rgba(0, 0, 0, 0)'],
  ['#12345', 'rgba(0, 0, 0, 0)'],
  ['blue', 'rgba(0, 0, 0, 0)'],
  [undefined, 'rgba(0, 0, 0, 0)'],
])('%s at half strength is %s', (color, result) => {
  expect(withAlpha(color, 0.5)).toBe(result)
})
