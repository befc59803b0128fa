import { afterEach, expect, test, vi } from 'vitest'
import { getCachedPresignedUrl, setPresignedPair } from './presignedCache'

afterEach(() => vi.useRealTimers())

const SIGNED = 'https://s/f?X-Amz-Date=20240101T000000Z&X-Amz-Expires=3600'
const BARE = 'https://s/f'

test.each([
  [SIGNED, BARE, 55],
  [BARE, SIGNED, 55],
  [BARE, BARE, 5],
])('the presigned URLs %s and %s are used for %i minutes', (get, put, minutes) => {
  vi.useFakeTimers({ now: Date.UTC(2024, 0, 1) })
  setPresignedPair('ann', 'profiles_v2.json', get, put)
  vi.advanceTimersByTime(minutes * 60_000 - 1)
  expect(getCachedPresignedUrl('ann', 'profiles_v2.json', 'put')).toBe(put)
  expect(getCachedPresignedUrl('ben', 'profiles_v2.json', 'put')).toBeUndefined()
  vi.advanceTimersByTime(1)
  expect(getCachedPresignedUrl('ann', 'profiles_v2.json', 'get')).toBeUndefined()
})
