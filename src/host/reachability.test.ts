import { afterEach, expect, test, vi } from 'vitest'

afterEach(() => vi.unstubAllGlobals())

async function load(more: object = {}) {
  const page = Object.assign(new EventTarget(), { navigator: { onLine: true }, ...more })
  vi.stubGlobal('window', page)
  vi.resetModules()
  return { page, ...(await import('./reachability')) }
}

test('follows the browser, with one record for as long as nothing changes', async () => {
  const { page, reachability, onReachability, refreshReachability } = await load()
  const first = reachability()
  expect(first).toEqual({ isInternetReachable: true, type: 'unknown' })
  const heard = vi.fn()
  const stop = onReachability(heard)
  refreshReachability()
  expect(heard.mock.lastCall?.[0]).toBe(first)
  page.navigator.onLine = false
  page.dispatchEvent(new Event('offline'))
  expect(heard).toHaveBeenLastCalledWith({ isInternetReachable: false, type: 'none' })
  stop()
  page.dispatchEvent(new Event('online'))
  expect(heard).toHaveBeenCalledTimes(2)
})

test('a test can start the page offline and report changes, whatever the browser says', async () => {
  const preset: { initial: boolean; type: string; report?: (reachable: boolean | undefined) => void } = {
    initial: false,
    type: 'wifi',
  }
  const hostSwitches = { reachability: preset }
  const { page, reachability, onReachability } = await load({ hostSwitches })
  const heard = vi.fn()
  onReachability(heard)
  page.dispatchEvent(new Event('online'))
  expect(reachability()).toEqual({ isInternetReachable: false, type: 'none' })
  hostSwitches.reachability.report?.(true)
  expect(heard).toHaveBeenLastCalledWith({ isInternetReachable: true, type: 'wifi' })
  hostSwitches.reachability.report?.(undefined)
  expect(reachability().isInternetReachable).toBeUndefined()
})
