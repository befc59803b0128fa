/*
 * Checks the cut of a long category on both sides of its limit.
 */
import { expect, test } from 'vitest'
import { truncateWithMoreButton } from './categoryRows'

const films = (count: number) => Array.from({ length: count }, (_, at) => ({ _id: `m${at}` }))

test('only a category of more than 25 is cut, behind the way to all', () => {
  expect(truncateWithMoreButton(films(25))).toEqual(films(25))
  // The button comes on top of the 25, so only m25 drops out.
  expect(truncateWithMoreButton(films(26))).toEqual([{ type: 'More' }, ...films(25)])
})
