import { expect, test, vi } from 'vitest'
import { retryDelay } from './playbackRetry'

const BACK_WITHIN_MS = 30_000
/** What a weak television takes from its try to the picture. */
const START_MS = 5000

test('however long an outage was, the picture is back half a minute after it', () => {
  vi.spyOn(Math, 'random').mockReturnValue(1)
  for (let failures = 0; failures < 50; failures++) {
    expect(retryDelay('answered', failures) + START_MS).toBeLessThan(BACK_WITHIN_MS)
    expect(retryDelay('silent', failures) + START_MS).toBeLessThan(BACK_WITHIN_MS)
  }
})
