import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { getAccessToken, getContact } from './providerRequests'

const withProvider = (apiUrl?: string) =>
  appStore.getState().setApplication({ authentication: { idp: { evergent: { apiUrl } } } } as never)

// Gives random delays their average length.
vi.hoisted(() => vi.spyOn(Math, 'random').mockReturnValue(0.5))

beforeEach(() => {
  vi.useFakeTimers()
  withProvider('https://provider.test')
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/** Stubs the responses of the provider, the last of which repeats. Returns a function that counts the requests. */
function stubResponses(...responses: [status: number, body: string][]) {
  const fetch = vi.fn(async () => {
    const [status, body] = (responses.length > 1 ? responses.shift() : responses[0])!
    if (status === 0) throw new TypeError('Failed to fetch')
    return new Response(body, { status })
  })
  vi.stubGlobal('fetch', fetch)
  return () => fetch.mock.calls.length
}

test('a sign-in that was confirmed at the provider survives a short outage', async () => {
  stubResponses([0, ''], [503, '{"error":"Service is restarting"}'], [403, '<html>'], [200, '{"accessToken":"t"}'])
  const token = getAccessToken('code')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await token).toBe('t')
  stubResponses([502, '<html>'], [200, '{"cpCustomerID":"ann","contact":{"externalId":"geheim"}}'])
  const account = getContact('t')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await account).toEqual({ userId: 'ann', pass: 'geheim' })
})

test.each([
  [[400, '{"error":"Unknown code"}'], 1],
  [[200, '{}'], 1],
  [[429, '{"error":"Too many requests"}'], 9],
] as const)('after the response %j, the request for a token is sent %i times', async ([status, body], times) => {
  const countRequests = stubResponses([status, body])
  const token = getAccessToken('code')
  await vi.advanceTimersByTimeAsync(60_000)
  expect([await token, countRequests()]).toEqual([undefined, times])
})

test("a provider without an address isn't sent anything", async () => {
  withProvider()
  const countRequests = stubResponses([200, '{"accessToken":"t"}'])
  const token = getAccessToken('code')
  await vi.advanceTimersByTimeAsync(60_000)
  expect([await token, countRequests()]).toEqual([undefined, 0])
})
