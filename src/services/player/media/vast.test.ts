// Complete responses are tested in e2e/ad-server.test.ts.
import { expect, onTestFinished, test, vi } from 'vitest'
import { fetchAds, parseVastTime } from './vast'

test.each([
  ['00:00:05', undefined, 5],
  ['\n 01:02:03.500 ', undefined, 3723.5],
  ['25%', 20, 5],
  ['25%', undefined, undefined],
  ['soon', 20, undefined],
  [null, 20, undefined],
])('the VAST time %j in an ad of %s s is %s s', (text, whole, seconds) => {
  expect(parseVastTime(text, whole)).toBe(seconds)
})

test('an HTTPS page requests ads over HTTPS', async () => {
  const fetch = vi.fn(async () => new Response('', { status: 404 }))
  vi.stubGlobal('fetch', fetch)
  vi.stubGlobal('location', { protocol: 'https:' })
  onTestFinished(() => void vi.unstubAllGlobals())
  expect(await fetchAds(['http://ads.test/vast'], { width: 1920, height: 1080 })).toEqual([])
  expect(fetch).toHaveBeenCalledWith('https://ads.test/vast', expect.anything())
})
