/*
 * Checks the descriptor that each package gets from `descriptorOf`, first for faults against the
 * schema and leftover placeholders, then for how one variant differs from the plain package.
 */
import { expect, test } from 'vitest'
import { type AppDescriptor, descriptorFaults } from '../src/base/schemas/descriptor'
import { descriptorOf } from './descriptor'
import { readData } from './files'

/**
 * Read before the tests are defined, because `test.each` needs the list at that point. A new
 * variant is thus tested without a change here.
 */
const packages = Object.keys(await readData<object>('descriptor/variants.json'))

test.each(packages)('the descriptor of %s is valid', async packageId => {
  const descriptor = await descriptorOf(packageId, 'http://localhost:4000')
  expect(descriptorFaults(descriptor)).toEqual([])
  // The application itself replaces {title} in the headings of some rails.
  const placeholders = JSON.stringify(descriptor)
    .replaceAll('{title}', '')
    .match(/\{\w+\}/g)
  // `match` returns null, not an empty array, if nothing is found.
  expect(placeholders, 'placeholders of colours and URLs that were not replaced').toBeNull()
})

// The navigator must differ while the screens stay equal. "toString" exists on every plain object,
// so the last check ensures that a lookup by package doesn't return inherited members.
test('a variant only changes the keys that it names', async () => {
  const read = async (packageId: string) => (await descriptorOf(packageId, 'http://localhost:4000')) as AppDescriptor
  const plain = await read('com.velqora.apps')
  const split = await read('com.velqora.splitmenu')
  expect(plain.navigators?.television?.type).toBe('Drawer')
  expect(split.navigators?.television?.type).toBe('Split Menu')
  expect(split.screens).toEqual(plain.screens)
  expect(await read('toString')).toBeUndefined()
})
