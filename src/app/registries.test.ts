import { expect, test } from 'vitest'
import { createElementRegistry, createPlayerRegistry } from './registries'

test('an entry that names several layouts gets the one registered first', () => {
  const registry = createElementRegistry('test')
  const [first, second, third] = [() => null, () => null, () => null]
  registry.register('singles', first)
  registry.register('sleeks', second)
  expect(registry.resolve({ sleeks: {}, singles: null })).toEqual(['singles', first])
  // Registered again, a layout keeps its place.
  registry.register('singles', third)
  expect(registry.resolve({ sleeks: {}, singles: {} })).toEqual(['singles', third])
  for (const entry of [null, undefined, {}, { other: {} }]) expect(registry.resolve(entry)).toBeNull()
})

test('an unknown player layout gives null', () => {
  const registry = createPlayerRegistry('test')
  for (const key of ['', undefined, 'constructor']) expect(registry.get(key)).toBeNull()
})
