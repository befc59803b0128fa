import { expect, test, vi } from 'vitest'
import { submitTransaction } from './transaction'

const fetchWithTimeout = vi.hoisted(() => vi.fn())
vi.mock('../../app/requests/fetchWithTimeout', async original => ({ ...(await original<object>()), fetchWithTimeout }))

test.each([
  ['{"success":true}', { success: true }],
  ['{"success":false,"reason":"ppv_refused"}', { success: false, reason: 'ppv_refused' }],
  ['{"reason":"ppv_refused"}', { success: false, reason: 'ppv_refused' }],
  ['{"success":"true","reason":"ppv_success"}', 'HTTP 200'],
  ['{"success":false}', 'HTTP 200'],
  ['{"message":"Gateway timeout"}', 'HTTP 504', 504],
  ['null', 'HTTP 200'],
  ['<html>', 'HTTP 502', 502],
])('the answer %s is %o', async (body, expected, status = 200) => {
  fetchWithTimeout.mockResolvedValue(new Response(body, { status }))
  const order = { userId: 'anna', currencyIso3: 'EUR', contentId: 'm1', contentType: 'Movie', reporting: {} }
  expect(await submitTransaction({ ...order, transactionType: 'rental' }).catch(({ message }) => message)).toEqual(
    expected,
  )
})
