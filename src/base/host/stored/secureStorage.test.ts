/*
 * Exercises the encrypted storage with the runtime's own cryptography and a map instead of
 * IndexedDB. `loadPage` imports the module anew, which drops its cached key and session values but
 * keeps the map, so a second call acts as a reload or as another tab.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

// An in-memory database, whose content survives the reload of a page.
const database = vi.hoisted(() => new Map<string, unknown>())
vi.mock('idb-keyval', () => ({
  createStore: () => undefined,
  get: async (key: string) => database.get(key),
  set: async (key: string, value: unknown) => void database.set(key, value),
  del: async (key: string) => void database.delete(key),
  // Reads and writes in one step, as a transaction would; the agreement on a single key depends on
  // this.
  update: async (key: string, updater: (old: unknown) => unknown) => void database.set(key, updater(database.get(key))),
}))

async function loadPage() {
  vi.resetModules()
  return (await import('./secureStorage')).secureStorage
}

beforeEach(() => {
  database.clear()
  // An empty object is enough, because the module only checks that `indexedDB` exists before it
  // chooses the database over memory.
  vi.stubGlobal('indexedDB', {})
})
afterEach(() => vi.unstubAllGlobals())

test('a secret survives a reload, and is never stored in clear text', async () => {
  const storage = await loadPage()
  await storage.set('Pass', 'geheim€')
  expect(await (await loadPage()).get('Pass')).toBe('geheim€')
  const { data } = database.get('value:Pass') as { data: ArrayBuffer }
  expect(new TextDecoder().decode(data)).not.toContain('geheim')
  expect((database.get('key') as CryptoKey).extractable).toBe(false)

  await storage.remove('Pass')
  expect(await storage.get('Pass')).toBeUndefined()
})

test('simultaneous calls and tabs share one key', async () => {
  const [one, other] = [await loadPage(), await loadPage()]
  // The calls of `one` share a pending key, while `other` may generate its own and must then adopt
  // the key stored first. Otherwise the later page couldn't decrypt every value.
  await Promise.all([one.set('UserID', 'demo'), one.set('Pass', 'a'), other.set('Token', 'b')])
  const later = await loadPage()
  expect(await Promise.all(['UserID', 'Pass', 'Token'].map(later.get))).toEqual(['demo', 'a', 'b'])
})

test('a value that can not be decrypted, or belongs to another name, counts as missing', async () => {
  const storage = await loadPage()
  await storage.set('UserID', 'demo')
  database.set('value:Pass', database.get('value:UserID'))
  expect(await storage.get('Pass')).toBeUndefined()
  // Only a new page notices this, because the loaded one still holds the key in memory.
  database.delete('key')
  expect(await (await loadPage()).get('UserID')).toBeUndefined()
})

test('without encryption, secrets last as long as the page and are never written', async () => {
  vi.stubGlobal('crypto', {})
  const storage = await loadPage()
  await storage.set('Pass', 'demo')
  expect(await storage.get('Pass')).toBe('demo')
  expect(database.size).toBe(0)
  expect(await (await loadPage()).get('Pass')).toBeUndefined()
})
