import { expect, test } from 'vitest'
import { withProgramDetails } from './programDetails'

const wanted = { i: 'p1', n: 'News', d: 'Short', s: 1000, e: 2000 }

test.each([
  ['its own times and texts', { i: 'p1', d: 'Long', s: 1100, e: 2100 }, { ...wanted, d: 'Long', s: 1100, e: 2100 }],
  ['no end', { i: 'p1', d: 'Long', s: 1000, e: null }, { ...wanted, d: 'Long' }],
  ['an end before the start', { i: 'p1', s: 3000, e: 2500 }, wanted],
  ['another programme', { i: 'p2', n: 'Sport', s: 1000, e: 2000 }, wanted],
])('a details file with %s is merged with the programme of the guide', (_, details, program) => {
  expect(withProgramDetails(wanted, [details])).toEqual(program)
})
