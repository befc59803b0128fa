import { expect, test } from 'vitest'
import { createElementRegistry, createPlayerRegistry } from './registries'

test('if an entry has the keys of several layouts, the layout registered first is used', () => {
  const registry = createElementRegistry('test')
  const [first, second, third] = [() => null, () => null, () => null]
  registry.register('singles', first)
  registry.register('sleeks', second)
  expect(registry.resolve({ sleeks: {}, singles: null })).toEqual(['singles', first])
  // Registering a layout again keeps its priority.
  registry.register('singles', third)
  expect(registry.resolve({ sleeks: {}, singles: {} })).toEqual(['singles', third])
  for (const entry of [null, undefined, {}, { other: {} }]) expect(registry.resolve(entry)).toBeNull()
})

test('an unknown player layout is null', () => {
  const registry = createPlayerRegistry('test')
  for (const key of ['', undefined, 'constructor']) expect(registry.get(key)).toBeNull()
})
