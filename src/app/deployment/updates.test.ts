import { afterEach, expect, test, vi } from 'vitest'
import { findNewVersion, reloadInto } from './updates'

const reload = vi.fn()
const stored = new Map<string, string>()
vi.stubGlobal('window', {
  location: { reload },
  localStorage: {
    getItem: (key: string) => stored.get(key),
    setItem: (key: string, text: string) => stored.set(key, text),
  },
})
vi.stubGlobal('document', { querySelector: () => ({ content: 'old' }) })
vi.stubGlobal('fetch', async () => Response.json({ version: 'new' }))

afterEach(() => vi.useRealTimers())

test('a version that a reload has not brought is offered again, but not at once', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  expect(await findNewVersion()).toBe('new')
  reloadInto('new')
  expect([reload.mock.calls.length, await findNewVersion()]).toEqual([1, undefined])
  vi.advanceTimersByTime(2 * 60 * 60_000)
  expect(await findNewVersion()).toBe('new')
})
