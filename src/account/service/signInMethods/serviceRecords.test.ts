// What an answer means doesn't depend on its status, as long as it says anything.
import { afterEach, expect, test, vi } from 'vitest'
import { pollPairing } from './pairing'
import { requestPasswordChange, requestVanityCode, verifyVanityCode } from './passwordRequests'
import { requestSignUp } from './registration'

const answer = (status: number, body: string) => {
  vi.stubGlobal('fetch', async () => new Response(body, { status }))
}

afterEach(() => vi.unstubAllGlobals())

test.each([
  ['a refusal', '{"success":false,"error":"customer_not_found"}', { success: false, error: 'customer_not_found' }],
  ['a refusal without a reason', '{"success":false}', { success: false, error: '' }],
  ['a fault of its own', '{"message":"Internal server error"}', undefined],
  ['no record', '[]', undefined],
  ['a page', '<html>', undefined],
])('a service out of order that answers a wish for a code with %s', async (_, body, reply) => {
  answer(500, body)
  expect(await requestVanityCode('ann').catch(() => undefined)).toEqual(reply)
})

test('a fault of the service makes no code a wrong one', async () => {
  answer(502, '{"message":"Bad gateway"}')
  await expect(verifyVanityCode('ann', '123456')).rejects.toThrow()
  answer(500, '{"success":false}')
  expect(await verifyVanityCode('ann', '123456')).toEqual({ success: false })
})

test.each([
  [500, '{"error":"change_refused"}', 'change_refused'],
  [500, '{"error":""}', ''],
  [500, '{}', 'rejected'],
  [200, '{}', undefined],
])('a wish for another password, answered with %i and %s', async (status, body, key) => {
  answer(status, body)
  expect(await requestPasswordChange('ann').catch(() => 'rejected')).toBe(key)
})

test('nobody waits for a link that was not sent', async () => {
  answer(500, '{"error":"mail_sent_error"}')
  await expect(requestSignUp('ann@example.org', '', 'ABCDEF')).rejects.toThrow()
})

test('the wait for a paired account outlasts lost requests and faults of the service', async () => {
  vi.useFakeTimers()
  const onPaired = vi.fn()
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  pollPairing('ABCDEF', '', { onPaired })
  await vi.advanceTimersByTimeAsync(3000)
  answer(503, '<html>')
  await vi.advanceTimersByTimeAsync(3000)
  answer(200, '{"userid":"ann","pass":"geheim"}')
  await vi.advanceTimersByTimeAsync(3000)
  vi.useRealTimers()
  expect(onPaired.mock.calls).toEqual([[{ userId: 'ann', pass: 'geheim', appId: undefined }]])
})

test('a code runs out once, and is not asked for any more', async () => {
  vi.useFakeTimers()
  const request = vi.fn(async () => new Response('{}'))
  vi.stubGlobal('fetch', request)
  const onRunOut = vi.fn()
  pollPairing('ABCDEF', '', { onPaired() {}, onRunOut })
  await vi.advanceTimersByTimeAsync(10 * 60_000)
  expect(onRunOut).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(10 * 60_000)
  expect(onRunOut).toHaveBeenCalledOnce()
  const asked = request.mock.calls.length
  await vi.advanceTimersByTimeAsync(10_000)
  expect(request).toHaveBeenCalledTimes(asked)
  vi.useRealTimers()
})
