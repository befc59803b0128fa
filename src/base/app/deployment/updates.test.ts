import { afterEach, expect, test, vi } from 'vitest'
import { getLoadErrorKey } from '../requests/serviceResponse'
import { findNewVersion, reloadToVersion } from './updates'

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

test('a version that a reload failed to load is offered again, but not immediately', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  expect(await findNewVersion()).toBe('new')
  reloadToVersion('new')
  expect([reload.mock.calls.length, await findNewVersion()]).toEqual([1, undefined])
  vi.advanceTimersByTime(2 * 60 * 60_000)
  expect(await findNewVersion()).toBe('new')
})

test("a reload in one tab doesn't hide the new version from other tabs", async () => {
  reloadToVersion('new')
  vi.resetModules()
  const otherTab = await import('./updates')
  expect([await findNewVersion(), await otherTab.findNewVersion()]).toEqual([undefined, 'new'])
})

test('the page reloads to a new version even if the storage is full', () => {
  vi.spyOn(stored, 'set').mockImplementationOnce(() => {
    throw new DOMException('', 'QuotaExceededError')
  })
  reload.mockClear()
  reloadToVersion('newer')
  expect(reload).toHaveBeenCalledOnce()
})

test.each([
  [() => Response.json({}, { status: 503 }), 'error_outage'],
  [() => Promise.reject(new TypeError('Failed to fetch')), 'error_network'],
])('a failed check for updates says whether the service or the network failed', async (respond, text) => {
  vi.stubGlobal('fetch', async () => respond())
  expect(await findNewVersion().catch(getLoadErrorKey)).toBe(text)
})
