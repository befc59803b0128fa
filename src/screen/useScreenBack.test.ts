import { expect, test } from 'vitest'
import { backStep } from './useScreenBack'

test.each([
  ['Home', 'Home', {}, 'none'],
  ['Movies', 'Movies', {}, 'back'],
  ['Movies', 'Movies', { canGoBack: false }, 'Home'],
  ['Movies', 'Movies', { isOffline: true }, 'Downloads'],
  ['Downloads', 'Downloads', { isOffline: true }, 'none'],
  ['Search', 'Search', {}, 'none'],
  ['TV Guide', 'TV Guide', {}, 'none'],
  ['Movie', 'Movie Details', {}, 'back'],
  ['Movie', 'Movie Details', { canGoBack: false }, 'none'],
  ['Categories', undefined, {}, 'back'],
])('back on %s, drawn from %s, with %o: %s', (type, screenType, situation, step) => {
  expect(backStep({ type, screenType, isOffline: false, canGoBack: true, ...situation })).toBe(step)
})
