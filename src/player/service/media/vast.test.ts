// Whole answers of an ad server need a browser's parser: see e2e/ad-server.test.ts.
import { expect, test } from 'vitest'
import { vastSeconds } from './vast'

test.each([
  ['00:00:05', undefined, 5],
  ['\n 01:02:03.500 ', undefined, 3723.5],
  ['25%', 20, 5],
  ['25%', undefined, undefined],
  ['soon', 20, undefined],
  [null, 20, undefined],
])('%j of %s s is %s s', (text, whole, seconds) => {
  expect(vastSeconds(text, whole)).toBe(seconds)
})
