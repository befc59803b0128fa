import { expect, test, vi } from 'vitest'
import { retryDelay } from './playbackRetry'

const RESUMED_WITHIN_MS = 30_000
/** The assumed time from a retry to the first frame on a slow television. */
const START_MS = 5000

test('however long an outage was, playback resumes within half a minute after it', () => {
  vi.spyOn(Math, 'random').mockReturnValue(1)
  for (let failures = 0; failures < 50; failures++) {
    expect(retryDelay('responded', failures) + START_MS).toBeLessThan(RESUMED_WITHIN_MS)
    expect(retryDelay('noResponse', failures) + START_MS).toBeLessThan(RESUMED_WITHIN_MS)
  }
})
