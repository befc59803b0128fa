/*
 * Checks that reading JSON in slices gives the same values as JSON.parse, pauses on large files
 * and rejects broken ones. Most tests run the generator directly, while the last goes through a
 * Response and so covers the decoding of bytes too.
 */
import { expect, test } from 'vitest'
import { runSync } from '../../../app/performance/timeSlicing'
import { parseJsonInSlices, readJsonInSlices } from './parseJsonInSlices'

/**
 * Over 300,000 characters as JSON, so it spans several parts of 100,000. The quotes, commas and
 * brackets inside the text must not be taken for structure.
 */
const long = Array.from({ length: 3000 }, (_, id) => ({
  id,
  text: `a "quoted\\" [text], with {brackets} ${'x'.repeat(80)}`,
}))

test.each([
  ['long lists', { data: [{ categories: [{ movies: long, position: 3, names: ['a', 'b'] }, { movies: [] }] }] }],
  ['records where lists are expected', { data: [{ categories: [{ parental: { ratings: [1, 2], a: 'b' } }] }] }],
  ['nothing so deep', [1, 'text', null, { a: [] }]],
])('a file with %s reads as JSON.parse reads it', (_, value) => {
  for (const indent of [undefined, 2])
    expect(runSync(parseJsonInSlices(JSON.stringify(value, null, indent), 6))).toEqual(value)
})

test.each([
  ['one long list', [{ epg: long }]],
  ['many short lists', long.map(member => ({ epg: [member] }))],
])('a file with %s is read in many steps', (_, file) => {
  // Spreading collects the pauses, not the result. A long list pauses at its commas, short ones
  // only at a closing bracket once enough text has passed.
  const steps = [...parseJsonInSlices(JSON.stringify(file), 3)]
  expect(steps.length).toBeGreaterThan(2)
})

test.each(['', '<html>', '{"a":', '[{"a":[1,2', '[{"a":["text', '[{"a":[1 2]}]', '[{"a":[1]}'])(
  '%s is no JSON',
  text => {
    expect(() => runSync(parseJsonInSlices(text, 3))).toThrow(SyntaxError)
  },
)

test('letters of several bytes stay whole where the file is cut', async () => {
  // A dash takes three bytes and ten bytes precede the first, so the cut at 200,000 falls one byte
  // into a dash.
  const file = [{ epg: ['–'.repeat(100_000), 'x'.repeat(100_000), 'é'.repeat(100_000)] }]
  expect(await readJsonInSlices(Response.json(file), () => 3)).toEqual(file)
})
