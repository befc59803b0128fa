import { expect, test } from 'vitest'
import { scrollTracker } from '../../../base/app/routes/scrollTracker'
import { createTopBarMemory } from './splitTopBar'

test('a page that was left without the top bar has none when it comes back', () => {
  const enterScreen = createTopBarMemory()
  const isBarShownOn = (routeKey: string) => {
    enterScreen(routeKey)
    return scrollTracker.getAtTop()
  }
  expect(isBarShownOn('movies')).toBe(true)
  scrollTracker.report(300)
  expect(isBarShownOn('a film')).toBe(true)
  expect(isBarShownOn('movies')).toBe(false)
  scrollTracker.report(0)
  expect(isBarShownOn('a film')).toBe(true)
  expect(isBarShownOn('movies')).toBe(true)
})
