/*
 * Runs the reachability module against a made-up window whose `navigator` and events the tests
 * control. Each test gets a fresh module through `load`, and then changes reach the listeners by a
 * page event, a refresh or the `report` of the test switch. What the listeners heard shows which
 * changes count as news.
 */
import { afterEach, expect, test, vi } from 'vitest'

afterEach(() => vi.unstubAllGlobals())

/**
 * The window is stubbed before the import because the module reads the connection while it loads.
 * It also keeps its state in module variables, so without the reset one test would inherit that of
 * another.
 */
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
  // `toBe`, not `toEqual`: the module detects a change by comparing records by identity.
  expect(heard.mock.lastCall?.[0]).toBe(first)
  page.navigator.onLine = false
  page.dispatchEvent(new Event('offline'))
  expect(heard).toHaveBeenLastCalledWith({ isInternetReachable: false, type: 'none' })
  stop()
  page.dispatchEvent(new Event('online'))
  expect(heard).toHaveBeenCalledTimes(2)
})

test('the line comes back with an event or another network, not with each look at it', async () => {
  const { page, onReachable, refreshReachability } = await load()
  const heard = vi.fn()
  onReachable(heard)
  refreshReachability()
  expect(heard).not.toHaveBeenCalled()
  // It was lost and found while the page slept.
  page.navigator.onLine = false
  refreshReachability()
  page.navigator.onLine = true
  refreshReachability()
  expect(heard).toHaveBeenCalledTimes(1)
  // An event counts as news even though the record is the same as before; a refresh needs a
  // changed record.
  page.dispatchEvent(new Event('online'))
  expect(heard).toHaveBeenCalledTimes(2)
})

test('of a connection only another network or class of speed is told, not each estimate', async () => {
  const connection = Object.assign(new EventTarget(), { type: 'wifi', effectiveType: '4g' })
  const { onReachability, refreshReachability } = await load({ navigator: { onLine: true, connection } })
  const heard: string[] = []
  onReachability(({ type }) => heard.push(type))
  const change = (facts: object) => Object.assign(connection, facts).dispatchEvent(new Event('change'))
  change({})
  change({ downlink: 3 })
  change({ effectiveType: '2g' })
  change({ type: 'cellular' })
  change({ downlink: 5 })
  refreshReachability()
  // The first "wifi" comes from the empty change, as the speed goes from undefined to "4g"; the
  // second from "2g". The last "cellular" is the direct refresh, which tells the listeners even
  // without a change.
  expect(heard).toEqual(['wifi', 'wifi', 'cellular', 'cellular'])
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
  // Undefined is itself a reported state and doesn't hand back to the browser, whose `onLine` is
  // still true here.
  hostSwitches.reachability.report?.(undefined)
  expect(reachability().isInternetReachable).toBeUndefined()
})
