import { afterEach, expect, test, vi } from 'vitest'
import { browserStorage, keyValueStorage } from './storage'

afterEach(() => vi.unstubAllGlobals())

test('each build on an origin has stored data of its own', async () => {
  const texts = new Map<string, string>()
  const localStorage = {
    getItem: (key: string) => texts.get(key) ?? null,
    setItem: (key: string, text: string) => texts.set(key, text),
    removeItem: (key: string) => texts.delete(key),
  }
  const page = { PLATFORM: 'web', localStorage }
  vi.stubGlobal('window', page)
  await keyValueStorage.set('AutoLogin', '')
  page.PLATFORM = 'android'
  expect(browserStorage.get('AutoLogin')).toBeUndefined()
  await keyValueStorage.remove('AutoLogin')
  page.PLATFORM = 'web'
  expect(browserStorage.get('AutoLogin')).toBe('')
})

test('a missing storage rejects', async () => {
  await expect(keyValueStorage.get('AutoLogin')).rejects.toThrow()
  await expect(keyValueStorage.set('AutoLogin', 'true')).rejects.toThrow()
})
