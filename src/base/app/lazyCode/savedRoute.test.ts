import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Navigation, startNavigation } from '../routes/navigation'
import { contentStore } from '../stores/contentStore'
import { profileStore } from '../stores/profileStore'
import { searchStore } from '../stores/searchStore'
import { restoreSavedRoute, saveRoute } from './savedRoute'

const stored = vi.hoisted(() => new Map<string, string>())
vi.mock('../../host/stored/storage', () => ({
  browserStorage: {
    get: (key: string) => stored.get(key),
    set: (key: string, text: string) => void stored.set(key, text),
    remove: (key: string) => void stored.delete(key),
  },
}))

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] })
  profileStore.setState({ selectedProfileId: 'anna' })
  startNavigation('Home')
  Navigation.push('Search')
  searchStore.getState().setQuery('harbour')
  contentStore.getState().setMovieNav({ categoryIndex: 2 })
  saveRoute()
  // Simulates the reload of the page.
  startNavigation('Home')
  searchStore.getState().reset()
  contentStore.getState().reset()
})
afterEach(() => void vi.useRealTimers())

const currentPage = () => [
  Navigation.getCurrentRoute()?.name,
  searchStore.getState().query,
  contentStore.getState().movieNav.categoryIndex,
]

test('after an update, the requested page opens with its state', () => {
  restoreSavedRoute()
  expect(currentPage()).toEqual(['Search', 'harbour', 2])
})

test.each([
  ['another profile', () => profileStore.setState({ selectedProfileId: 'ben' })],
  ['the next day', () => vi.setSystemTime(Date.now() + 86_400_000)],
])('%s starts on Home', (_, change) => {
  change()
  restoreSavedRoute()
  expect(currentPage()).toEqual(['Home', '', 0])
})
