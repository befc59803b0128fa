/*
 * Checks how a trailer setting becomes an autoplay flag and a delay: 0.2 seconds is raised to 1000
 * ms, 40 is lowered to 25,000 ms, and a missing delay uses the given 3000 ms.
 */
import { expect, test } from 'vitest'
import { resolveTrailerBehavior } from './trailerTiming'

test.each([
  [undefined, true, 3000],
  [{ mode: 'never' }, false, 0],
  [{ mode: 'direct' }, true, 500],
  [{ mode: 'delay', delaySeconds: 2.5 }, true, 2500],
  [{ mode: 'delay', delaySeconds: 0.2 }, true, 1000],
  [{ mode: 'delay', delaySeconds: 40 }, true, 25_000],
  [{ mode: 'delay', delaySeconds: null }, true, 3000],
])('the trailer setting %o: autoplay is %s, after %i ms', (setting, autoplay, delayMs) => {
  expect(resolveTrailerBehavior(setting, 3000)).toEqual({ autoplay, delayMs })
})
