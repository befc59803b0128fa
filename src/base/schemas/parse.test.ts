/*
 * Checks how records from outside are reported and corrected. One schema, mixing strict, loose,
 * optional, defaulted, nullable, union and map members, serves all three tests. Values that are no
 * record go through `validateAndLog`, faulty records through `coerce`, and the wording of faults
 * is read from `describeFaults`.
 */
import { expect, test, vi } from 'vitest'
import * as z from 'zod/mini'
import { coerce } from './coerce'
import { keys } from './fieldTypes'
import { describeFaults, validateAndLog } from './parse'

const FilmSchema = z.strictObject({
  _id: z.string(),
  name: z.optional(z.string()),
  year: z.optional(z.number()),
  locked: z.optional(z.boolean()),
  tags: z._default(z.array(z.string()), []),
  images: z.optional(z.looseObject(keys(z.optional(z.string()), 'poster', 'logo'))),
  radius: z.optional(z.union([z.string(), z.number()])),
  note: z.nullish(z.string()),
  titles: z.optional(z.record(z.string(), z.string())),
})

test('a value that is no record at all is only logged', () => {
  vi.spyOn(console, 'debug').mockImplementation(() => {})
  for (const value of [null, undefined, 7, 'film', []]) {
    expect(validateAndLog(FilmSchema, value, 'film')).toBeUndefined()
  }
})

test.each([
  ['a number in the place of a text', { name: 1917, tags: [2, 'war'] }, { name: '1917', tags: ['2', 'war'] }],
  ['null and values of other types', { name: null, tags: 'war', images: [], year: {} }, {}],
  [
    'members of lists and maps',
    { tags: ['war', null, {}], titles: { English: 'One', Dutch: null } },
    { tags: ['war'], titles: { English: 'One' } },
  ],
  ['numbers', { year: '1917' }, { year: '1917' }],
  ['a flag written as text', { locked: 'true' }, { locked: true }],
  ['a flag written as a digit', { locked: '1' }, { locked: true }],
  ['an invalid flag', { locked: 'constructor' }, {}],
  ['null where it is allowed, and unlisted keys', { note: null, extra: null }, { note: null, extra: null }],
  [
    'nested records',
    { images: { poster: false, logo: 'a.png', tile: false } },
    { images: { logo: 'a.png', tile: false } },
  ],
  ['unions', { radius: [] }, {}],
])('an invalid record is corrected: %s', (_, received, expected) => {
  // Taken before the call, so that the last assertion can detect a change to nested lists and maps
  // too.
  const copy = structuredClone(received)
  // `toEqual` treats an undefined key like a missing one. No row has the required `_id`, and a
  // missing `tags` isn't filled with its default.
  expect(coerce(FilmSchema, received)).toEqual(expected)
  expect(received).toEqual(copy)
})

test('faults name their path and never the value', () => {
  const secret = { _id: 'm1', name: 5, tags: ['a', 6], salt: 'secret', radius: null }
  // Both alternatives of `radius` fail at their root, so their distances are both infinite and
  // `closest` keeps the first, string.
  expect(describeFaults(z.safeParse(FilmSchema, secret).error!)).toEqual([
    'name is not of type string',
    'tags[1] is not of type string',
    'radius is not of type string',
    'salt is unknown',
  ])
})
