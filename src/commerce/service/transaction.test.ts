import { expect, test, vi } from 'vitest'
import { submitTransaction } from './transaction'

const fetchWithTimeout = vi.hoisted(() => vi.fn())
vi.mock('../../app/fetchWithTimeout', () => ({ fetchWithTimeout }))

test.each([
  ['{"success":true}', { success: true }],
  ['{"success":false,"reason":"ppv_refused"}', { success: false, reason: 'ppv_refused' }],
  ['{"reason":"ppv_refused"}', { success: false, reason: 'ppv_refused' }],
  ['{"success":"true","reason":"ppv_success"}', 'unclear'],
  ['{"success":false}', 'unclear'],
  ['{"message":"Gateway timeout"}', 'unclear'],
  ['null', 'unclear'],
  ['<html>', 'unclear'],
])('the answer %s is %o', async (body, expected) => {
  fetchWithTimeout.mockResolvedValue(new Response(body))
  const order = { userId: 'anna', currencyIso3: 'EUR', contentId: 'm1', contentType: 'Movie', reporting: {} }
  expect(await submitTransaction({ ...order, transactionType: 'rental' }).catch(() => 'unclear')).toEqual(expected)
})
