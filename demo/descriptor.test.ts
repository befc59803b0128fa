import { expect, test } from 'vitest'
import { type AppDescriptor, descriptorFaults } from '../src/schemas/descriptor'
import { descriptorOf } from './descriptor'
import { readData } from './files'

const packages = Object.keys(await readData<object>('descriptor/variants.json'))

test.each(packages)('%s has a sound descriptor', async packageId => {
  const descriptor = await descriptorOf(packageId, 'http://localhost:4000')
  expect(descriptorFaults(descriptor)).toEqual([])
  // The application itself puts a title into the heading of some rails.
  const names = JSON.stringify(descriptor)
    .replaceAll('{title}', '')
    .match(/\{\w+\}/g)
  expect(names, 'names of colours and addresses that nothing replaced').toBeNull()
})

test('a variant changes what it names and nothing else', async () => {
  const read = async (packageId: string) => (await descriptorOf(packageId, 'http://localhost:4000')) as AppDescriptor
  const plain = await read('com.velqora.apps')
  const split = await read('com.velqora.splitmenu')
  expect(plain.navigators?.television?.type).toBe('Drawer')
  expect(split.navigators?.television?.type).toBe('Split Menu')
  expect(split.screens).toEqual(plain.screens)
  expect(await read('toString')).toBeUndefined()
})
