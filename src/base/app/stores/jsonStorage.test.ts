/*
 * Checks how credentials and plain values move between two in-memory storages that replace the
 * device's. Tests write raw JSON texts into the maps, call the functions, then inspect the maps or
 * read back. The tests of failing writes replace `secure.set`, which `beforeEach` doesn't restore,
 * so they come after the test that needs it working.
 */
import { beforeEach, expect, test, vi } from 'vitest'

/**
 * Hoisted because `vi.mock` runs before the imports, and its factories need these objects.
 */
const storages = vi.hoisted(() => {
  const memoryStorage = () => {
    const texts = new Map<string, string>()
    const state = { texts, fails: false }
    const access = async <T>(read: () => T) => {
      if (state.fails) throw new Error('storage')
      return read()
    }
    // Extends `state` itself instead of a copy, so that a test's `fails = true` reaches `access`.
    return Object.assign(state, {
      get: (key: string) => access(() => texts.get(key)),
      set: (key: string, text: string) => access(() => void texts.set(key, text)),
      remove: (key: string) => access(() => void texts.delete(key)),
    })
  }
  return { plain: memoryStorage(), secure: memoryStorage() }
})
vi.mock('../../host/stored/storage', () => ({ keyValueStorage: storages.plain }))
vi.mock('../../host/stored/secureStorage', () => ({ secureStorage: storages.secure }))

import { removeItem, retrieveJson, storeJson } from './jsonStorage'

const { plain, secure } = storages

beforeEach(() => {
  for (const storage of [plain, secure]) {
    storage.texts.clear()
    storage.fails = false
  }
})

test('credentials never stay in plain storage', async () => {
  plain.texts.set('Pass', '"old"')
  expect(await retrieveJson('Pass')).toBe('old')
  expect([plain.texts.has('Pass'), secure.texts.get('Pass')]).toEqual([false, '"old"'])

  plain.texts.set('UserID', '"old"')
  await storeJson('UserID', 'new')
  expect([plain.texts.has('UserID'), await retrieveJson('UserID')]).toEqual([false, 'new'])

  // The secure storage still holds "old" from above, so a removal from only one storage would
  // leave a readable value.
  plain.texts.set('Pass', '"older"')
  await removeItem('Pass')
  expect(await retrieveJson('Pass')).toBe(undefined)
})

test("an old credential is still readable if it can't be moved to the secure storage", async () => {
  plain.texts.set('Pass', '"old"')
  secure.set = vi.fn().mockRejectedValueOnce(new Error('full'))
  // The write fails before the plain copy is removed, so a later read can try the move again.
  expect(await retrieveJson('Pass')).toBe('old')
  expect(plain.texts.has('Pass')).toBe(true)
})

test('if the storage is full, an outdated credential is removed, and a valid one stays', async () => {
  secure.texts.set('UserID', '"anna"')
  secure.set = vi.fn().mockRejectedValue(new Error('full'))
  await storeJson('UserID', 'anna')
  expect(await retrieveJson('UserID')).toBe('anna')
  // The stored "anna" differs from "ben", so it goes, whereas the failed write of an equal value
  // above left it.
  await storeJson('UserID', 'ben')
  expect(await retrieveJson('UserID')).toBe(undefined)
})

test("unreadable values count as missing, and errors aren't thrown", async () => {
  await storeJson('flag', false)
  expect(await retrieveJson('flag')).toBe(false)
  plain.texts.set('damaged', '{')
  expect(await retrieveJson('damaged')).toBe(undefined)
  plain.fails = true
  await storeJson('flag', true)
  // `removeItem` resolves to true even though the removal was rejected.
  expect([await retrieveJson('flag'), await removeItem('flag')]).toEqual([undefined, true])
})
