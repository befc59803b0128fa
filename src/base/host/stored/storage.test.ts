import { afterEach, expect, test, vi } from 'vitest'
import { inMemoryLocalStorage } from './localStorage.fixture'
import { browserStorage, keyValueStorage } from './storage'

afterEach(() => vi.unstubAllGlobals())

test('each build on an origin has its own stored data', async () => {
  const page = { PLATFORM: 'web', localStorage: inMemoryLocalStorage() }
  vi.stubGlobal('window', page)
  await keyValueStorage.set('AutoLogin', '')
  page.PLATFORM = 'android'
  expect(browserStorage.get('AutoLogin')).toBeUndefined()
  expect(browserStorage.keys()).toEqual([])
  await keyValueStorage.remove('AutoLogin')
  page.PLATFORM = 'web'
  expect(browserStorage.get('AutoLogin')).toBe('')
  expect(browserStorage.keys()).toEqual(['AutoLogin'])
})

test('every call rejects where there is no local storage', async () => {
  await expect(keyValueStorage.get('AutoLogin')).rejects.toThrow()
  await expect(keyValueStorage.set('AutoLogin', 'true')).rejects.toThrow()
})
