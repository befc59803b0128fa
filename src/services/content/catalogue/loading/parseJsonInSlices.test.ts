import { expect, test } from 'vitest'
import { runInSlices } from '../../../../base/app/performance/timeSlicing'
import { parseJsonInSlices, readJsonInSlices } from './parseJsonInSlices'

const long = Array.from({ length: 3000 }, (_, id) => ({
  id,
  text: `a "quoted\\" [text], with {brackets} ${'x'.repeat(80)}`,
}))

test.each([
  ['long lists', { data: [{ categories: [{ movies: long, position: 3, names: ['a', 'b'] }, { movies: [] }] }] }],
  ['records where lists are expected', { data: [{ categories: [{ parental: { ratings: [1, 2], a: 'b' } }] }] }],
  ['no list at that depth', [1, 'text', null, { a: [] }]],
])('a file with %s gives the same result as JSON.parse', async (_, value) => {
  for (const indent of [undefined, 2])
    expect(await runInSlices(parseJsonInSlices(JSON.stringify(value, null, indent), 6))).toEqual(value)
})

test.each([
  ['one long list', [{ epg: long }]],
  ['many short lists', long.map(member => ({ epg: [member] }))],
])('a file with %s is parsed in several steps', (_, file) => {
  const steps = [...parseJsonInSlices(JSON.stringify(file), 3)]
  expect(steps.length).toBeGreaterThan(2)
})

test.each(['', '<html>', '{"a":', '[{"a":[1,2', '[{"a":["text', '[{"a":[1 2]}]', '[{"a":[1]}'])(
  '%s throws a SyntaxError',
  async text => {
    await expect(runInSlices(parseJsonInSlices(text, 3))).rejects.toThrow(SyntaxError)
  },
)

test('multi-byte characters stay intact at the end of a slice', async () => {
  const file = [{ epg: ['–'.repeat(100_000), 'x'.repeat(100_000), 'é'.repeat(100_000)] }]
  expect(await readJsonInSlices(Response.json(file), () => 3)).toEqual(file)
})
