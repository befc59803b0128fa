import { expect, test, vi } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { contentStore } from '../../../base/app/stores/contentStore'
import { inMemoryLocalStorage } from '../../../base/host/stored/localStorage.fixture'
import { isCatalogueOld } from '../refreshDue'
import { locateDevice, refreshLocation } from './deviceLocation'

test.each([
  ['NL', Infinity, false],
  ['DE', Infinity, true],
  ['DE', 0, true],
])('in %s, a catalogue that was loaded in NL at %d is outdated: %s', async (country, loadedAt, isOld) => {
  vi.stubGlobal('fetch', async () => Response.json({ country, city: 'AACHEN' }))
  appStore.setState({ countryIso2: 'NL' })
  contentStore.setState({ dataLoadedTimestamp: loadedAt })
  await refreshLocation()
  expect([appStore.getState().countryIso2, isCatalogueOld()]).toEqual([country, isOld])
  expect(contentStore.getState().dataLoadedTimestamp > 0).toBe(loadedAt > 0)
})

test('a start waits for the location for five seconds at most, and not at all once one is known', async () => {
  vi.useFakeTimers()
  vi.stubGlobal('window', { localStorage: inMemoryLocalStorage() })
  let isRefusalDue = false
  const startWithin = async (seconds: number) => {
    let country: string | undefined
    void locateDevice(() => true).then(({ soon }) => {
      country = appStore.getState().countryIso2
      void soon.then(() => (isRefusalDue = true))
    })
    await vi.advanceTimersByTimeAsync(seconds * 1000)
    return country
  }
  const respond = () => vi.stubGlobal('fetch', async () => Response.json({ country: 'NL' }))
  const hang = () => vi.stubGlobal('fetch', () => new Promise(() => {}))
  hang()
  expect([await startWithin(4.9), await startWithin(5)]).toEqual([undefined, 'US'])
  // A viewer is only refused for the country once the lookup has had more time.
  expect(isRefusalDue).toBe(false)
  await vi.advanceTimersByTimeAsync(10_000)
  expect(isRefusalDue).toBe(true)
  respond()
  expect(await startWithin(0.1)).toBe('NL')
  hang()
  expect(await startWithin(0.1)).toBe('NL')
  vi.useRealTimers()
  vi.unstubAllGlobals()
})
