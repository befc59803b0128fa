/*
 * Runs the reachability module against a fake window, whose events and `navigator` the tests drive
 * by hand. The module takes its first state while it loads and keeps it in module variables, so
 * each test starts with `load`, which stubs the window first and then imports a new copy.
 */
import { afterEach, expect, test, vi } from 'vitest'

afterEach(() => vi.unstubAllGlobals())

async function load(more: object = {}) {
  // `more` replaces `navigator` as a whole, so a test that passes one has to repeat `onLine`.
  const page = Object.assign(new EventTarget(), { navigator: { onLine: true }, ...more })
  vi.stubGlobal('window', page)
  vi.resetModules()
  return { page, ...(await import('./reachability')) }
}

test('the state follows the browser, and stays the same record while nothing changes', async () => {
  const { page, reachability, onReachability, refreshReachability } = await load()
  const first = reachability()
  expect(first).toEqual({ isInternetReachable: true, type: 'unknown' })
  const listener = vi.fn()
  const stop = onReachability(listener)
  refreshReachability()
  expect(listener.mock.lastCall?.[0]).toBe(first)
  page.navigator.onLine = false
  page.dispatchEvent(new Event('offline'))
  expect(listener).toHaveBeenLastCalledWith({ isInternetReachable: false, type: 'none' })
  stop()
  page.dispatchEvent(new Event('online'))
  // The refresh and the offline event make two calls; the online event comes after `stop` and adds
  // none.
  expect(listener).toHaveBeenCalledTimes(2)
})

test('the connection counts as restored after an event or a changed state, not after each refresh', async () => {
  const { page, onReachable, refreshReachability } = await load()
  const listener = vi.fn()
  onReachable(listener)
  refreshReachability()
  expect(listener).not.toHaveBeenCalled()
  // No event is dispatched here, so only the comparison in `refreshReachability` can reveal the
  // loss and the return of the connection.
  page.navigator.onLine = false
  refreshReachability()
  page.navigator.onLine = true
  refreshReachability()
  expect(listener).toHaveBeenCalledTimes(1)
  page.dispatchEvent(new Event('online'))
  expect(listener).toHaveBeenCalledTimes(2)
})

test('a new estimate of the connection counts only if the network or its speed class has changed', async () => {
  const connection = Object.assign(new EventTarget(), { type: 'wifi', effectiveType: '4g' })
  const { onReachability, refreshReachability } = await load({ navigator: { onLine: true, connection } })
  const types: string[] = []
  onReachability(({ type }) => types.push(type))
  const change = (facts: object) => Object.assign(connection, facts).dispatchEvent(new Event('change'))
  change({})
  change({ downlink: 3 })
  change({ effectiveType: '2g' })
  change({ type: 'cellular' })
  change({ downlink: 5 })
  refreshReachability()
  // The first event counts because the speed class goes from undefined to "4g". The two `downlink`
  // events add nothing, "2g" and "cellular" add one entry each, and the final refresh notifies
  // even without a change.
  expect(types).toEqual(['wifi', 'wifi', 'cellular', 'cellular'])
})

test('a test can start the page offline and report changes, whatever the browser says', async () => {
  const preset: { initial: boolean; type: string; report?: (reachable: boolean | undefined) => void } = {
    initial: false,
    type: 'wifi',
  }
  const hostSwitches = { reachability: preset }
  const { page, reachability, onReachability } = await load({ hostSwitches })
  const listener = vi.fn()
  onReachability(listener)
  page.dispatchEvent(new Event('online'))
  expect(reachability()).toEqual({ isInternetReachable: false, type: 'none' })
  hostSwitches.reachability.report?.(true)
  expect(listener).toHaveBeenLastCalledWith({ isInternetReachable: true, type: 'wifi' })
  // Undefined is a reported state of its own, and doesn't bring back the browser's `onLine`, which
  // is still true.
  hostSwitches.reachability.report?.(undefined)
  expect(reachability().isInternetReachable).toBeUndefined()
})
