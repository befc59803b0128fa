import { expect, test } from 'vitest'
import { truncateWithMoreButton } from './categoryRows'

const films = (count: number) => Array.from({ length: count }, (_, index) => ({ _id: `m${index}` }))

test('only a category with more than 25 items is truncated, and then starts with the overview button', () => {
  expect(truncateWithMoreButton(films(25))).toEqual(films(25))
  expect(truncateWithMoreButton(films(26))).toEqual([{ type: 'More' }, ...films(25)])
})
