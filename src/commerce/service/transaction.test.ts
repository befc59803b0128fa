import { expect, test, vi } from 'vitest'
import { setTranslations } from '../../app/texts/texts'
import { submitTransaction } from './transaction'

const fetchWithTimeout = vi.hoisted(() => vi.fn())
vi.mock('../../app/requests/fetchWithTimeout', async original => ({ ...(await original<object>()), fetchWithTimeout }))

const translations = {
  ppv_success: 'Enjoy',
  not_for_you: 'Not for you',
  ppv_refused: 'Refused',
  error_too_often: 'Too often',
}
setTranslations([{ language: 'English', translations }])

test.each([
  ['{"success":true}', { success: true, reason: '' }],
  ['{"success":true,"reason":"ppv_success"}', { success: true, reason: 'Enjoy' }],
  ['{"success":false,"reason":"not_for_you"}', { success: false, reason: 'Not for you' }],
  ['{"reason":"E-104"}', { success: false, reason: 'Refused' }],
  ['{"success":false,"reason":"not_for_you"}', { success: false, reason: 'Not for you' }, 504],
  // Turned away: nothing was done.
  ['{"message":"Bad request"}', { success: false, reason: 'Refused' }, 400],
  ['{"success":false}', { success: false, reason: 'Too often' }, 429],
  ['Unauthorized', { success: false, reason: 'Refused' }, 401],
  ['{}', { success: false, reason: 'Refused' }, 402],
  ['<html>', { success: false, reason: 'Refused' }, 413],
  [
    '{"success":false,"error":"Your card has expired."}',
    { success: false, reason: 'Your card has expired.', mayBePaid: true },
  ],
  // These may have charged.
  ['{"success":false,"error":"Your card has expired."}', 'HTTP 500', 500],
  ['{"success":false,"error":"The operation has timed out."}', 'HTTP 200'],
  ['{"success":false,"error":"socket hang up"}', 'HTTP 200'],
  ['{"success":false}', 'HTTP 409', 409],
  ['{"success":"true"}', 'HTTP 400', 400],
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
