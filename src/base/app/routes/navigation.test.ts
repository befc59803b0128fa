import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { authStore } from '../stores/authStore'
import { navigationStore } from '../stores/navigationStore'
import { Navigation, startNavigation } from './navigation'
import { clearNavHistory, getNavHistory } from './navigationHistory'

let stop = () => {}
beforeEach(() => {
  vi.useFakeTimers({ now: 1000 })
  clearNavHistory()
  stop = startNavigation('Language')
})
afterEach(() => {
  authStore.getState().reset()
  stop()
  vi.useRealTimers()
})

test('navigation calls before `startNavigation` are ignored', () => {
  stop()
  Navigation.navigate('Home')
  Navigation.goBack()
  Navigation.goHome()
  expect(Navigation.getCurrentRoute()).toBeUndefined()
  expect(Navigation.canGoBack()).toBe(false)
  expect(getNavHistory()).toEqual([])
})

test('the history contains the last ten navigation steps', () => {
  Navigation.navigate('Home')
  Navigation.push('Movie', { contentId: 0 })
  Navigation.push('Movie', { contentId: '' })
  Navigation.goBack()
  expect(getNavHistory()).toEqual([
    { screen: 'Home', at: 1000 },
    { screen: 'Movie', itemId: '0', at: 1000 },
    { screen: 'Movie', at: 1000 },
    { screen: 'Movie', back: true, at: 1000 },
  ])
  for (let step = 0; step < 12; step++) Navigation.push('Movie', { contentId: step })
  expect(getNavHistory().map(({ itemId }) => itemId)).toEqual(['2', '3', '4', '5', '6', '7', '8', '9', '10', '11'])
})

test('`goHome` returns to Home or opens it, but not before a profile is chosen', () => {
  Navigation.navigate('Sharing')
  Navigation.goHome()
  expect(Navigation.getState()?.routes.map(({ name }) => name)).toEqual(['Language'])

  authStore.setState({ profiled: true })
  Navigation.navigate('Home')
  Navigation.navigate('Movies')
  const { key } = Navigation.getState()?.routes[1]?.state?.routes[0] ?? {}
  Navigation.goHome()
  expect(Navigation.getCurrentRoute()?.key).toBe(key)
  const steps = getNavHistory().length
  Navigation.goHome()
  expect(getNavHistory()).toHaveLength(steps)

  Navigation.navigate('Movie_Player')
  Navigation.goHome()
  expect(Navigation.getState()?.routes).toHaveLength(1)
  expect(Navigation.getCurrentRoute()?.name).toBe('Home')
})

test('on a television, `isNavigating` stays true until half a second after the last navigation', () => {
  Navigation.navigate('Home')
  vi.advanceTimersByTime(300)
  Navigation.navigate('Movies')
  vi.advanceTimersByTime(400)
  expect(navigationStore.getState().isNavigating).toBe(true)
  vi.advanceTimersByTime(100)
  expect(navigationStore.getState().isNavigating).toBe(false)
})
