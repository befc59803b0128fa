import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { getAccessToken, getContact } from './providerRequests'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** Gives how often it was asked. The last answer is that to all further requests. */
function answer(...answers: [status: number, body: string][]) {
  const fetch = vi.fn(async () => {
    const [status, body] = (answers.length > 1 ? answers.shift() : answers[0])!
    if (status === 0) throw new TypeError('Failed to fetch')
    return new Response(body, { status })
  })
  vi.stubGlobal('fetch', fetch)
  return () => fetch.mock.calls.length
}

test('a short outage of the provider costs nobody the sign-in that was confirmed there', async () => {
  answer([0, ''], [503, '{"error":"Service is restarting"}'], [403, '<html>'], [200, '{"accessToken":"t"}'])
  const token = getAccessToken('code')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await token).toBe('t')
  answer([502, '<html>'], [200, '{"cpCustomerID":"ann","contact":{"externalId":"geheim"}}'])
  const account = getContact('t')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await account).toEqual({ userId: 'ann', pass: 'geheim' })
})

test.each([
  [[400, '{"error":"Unknown code"}'], 1],
  [[200, '{}'], 1],
  [[503, '<html>'], 31],
] as const)('the answer %j ends it after %i requests', async ([status, body], times) => {
  const timesAsked = answer([status, body])
  const token = getAccessToken('code')
  await vi.advanceTimersByTimeAsync(60_000)
  expect([await token, timesAsked()]).toEqual([undefined, times])
})
