import { expect, test, vi } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { contentStore } from '../../../base/app/stores/contentStore'
import { isCatalogueOld } from '../refreshDue'
import { checkCountryChange } from './deviceLocation'

test.each([
  ['NL', Infinity, false],
  ['DE', Infinity, true],
  ['DE', 0, true],
])('in %s, a catalogue that was loaded in NL at %d is outdated: %s', async (country, loadedAt, isOld) => {
  vi.stubGlobal('fetch', async () => Response.json({ country, city: 'AACHEN' }))
  appStore.setState({ countryIso2: 'NL' })
  contentStore.setState({ dataLoadedTimestamp: loadedAt })
  await checkCountryChange()
  expect([appStore.getState().countryIso2, isCatalogueOld()]).toEqual([country, isOld])
  expect(contentStore.getState().dataLoadedTimestamp > 0).toBe(loadedAt > 0)
})
