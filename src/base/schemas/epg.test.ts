/*
 * Checks which channel rows and programmes survive `coerceGuide`, and which of its two lists
 * `genresOfProgram` picks.
 */
import { expect, test } from 'vitest'
import { coerceGuide, genresOfProgram } from './epg'

test('a guide only keeps rows with a channel, and programmes with valid times', () => {
  // Only the last entry passes. Without an end, `Number(e)` is NaN and 100 < NaN is false, just as
  // 200 < 100 is.
  const epg = [
    { i: 'no start', s: null, e: 200 },
    { i: 'no end', s: 100 },
    { i: 'backwards', s: 200, e: 100 },
    { i: 'not a time', s: 'noon', e: 200 },
    { i: 'fits', s: 100, e: 200 },
  ]
  const rows = coerceGuide([{ i: 'one', epg }, { i: 'two' }, { n: 'No channel', epg }])
  expect(rows.map(row => [row.i, row.epg?.map(({ i }) => i)])).toEqual([
    ['one', ['fits']],
    ['two', []],
  ])
})

// An empty `mt.ge` counts as missing, because its length of 0 is falsy, so the second row falls
// back to `ge`.
test.each([
  [{ ge: ['News'], mt: { ge: ['Politics'] } }, ['Politics']],
  [{ ge: ['News'], mt: { ge: [], ye: '2026' } }, ['News']],
  [{ ge: ['News'] }, ['News']],
  [{}, []],
])('the programme %j has the genres %j', (program, genres) => {
  expect(genresOfProgram(program)).toEqual(genres)
})
