import { beforeEach, expect, test, vi } from 'vitest'

const storages = vi.hoisted(() => {
  const memoryStorage = () => {
    const texts = new Map<string, string>()
    const state = { texts, fails: false }
    const answer = async <T>(read: () => T) => {
      if (state.fails) throw new Error('storage')
      return read()
    }
    return Object.assign(state, {
      get: (key: string) => answer(() => texts.get(key)),
      set: (key: string, text: string) => answer(() => void texts.set(key, text)),
      remove: (key: string) => answer(() => void texts.delete(key)),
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

  plain.texts.set('Pass', '"older"')
  await removeItem('Pass')
  expect(await retrieveJson('Pass')).toBe(undefined)
})

test('an old credential is still read where it cannot be moved', async () => {
  plain.texts.set('Pass', '"old"')
  secure.set = vi.fn().mockRejectedValueOnce(new Error('full'))
  expect(await retrieveJson('Pass')).toBe('old')
  expect(plain.texts.has('Pass')).toBe(true)
})

test('a full device keeps no credential that was to be replaced, and loses none that still holds', async () => {
  secure.texts.set('UserID', '"anna"')
  secure.set = vi.fn().mockRejectedValue(new Error('full'))
  await storeJson('UserID', 'anna')
  expect(await retrieveJson('UserID')).toBe('anna')
  await storeJson('UserID', 'ben')
  expect(await retrieveJson('UserID')).toBe(undefined)
})

test('what cannot be read counts as missing, and no error gets through', async () => {
  await storeJson('flag', false)
  expect(await retrieveJson('flag')).toBe(false)
  plain.texts.set('damaged', '{')
  expect(await retrieveJson('damaged')).toBe(undefined)
  plain.fails = true
  await storeJson('flag', true)
  expect([await retrieveJson('flag'), await removeItem('flag')]).toEqual([undefined, true])
})
