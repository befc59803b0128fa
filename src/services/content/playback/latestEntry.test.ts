import { expect, test } from 'vitest'
import { findChildIndexByIdOrNumber } from './latestEntry'

const children = [{ _id: 'a' }, { _id: 'b', number: 2 }, { _id: 'c', number: '3' }]

test.each([
  [{ id: 'c', number: 2 }, 2],
  [{ id: 'x', number: '2' }, 1],
  [{ number: 3 }, 2],
  [{ id: 'x' }, -1],
  [{ id: '', number: '' }, -1],
  [undefined, -1],
])('%j finds the child with the index %i', (query, index) => {
  expect(findChildIndexByIdOrNumber(children, query)).toBe(index)
  expect(findChildIndexByIdOrNumber(undefined, query)).toBe(-1)
})
