import { expect, test, vi } from 'vitest'
import { setTranslations } from '../../base/app/texts/texts'
import { submitTransaction } from './transaction'

const fetchWithTimeout = vi.hoisted(() => vi.fn())
vi.mock('../../base/app/requests/fetchWithTimeout', async original => ({
  ...(await original<object>()),
  fetchWithTimeout,
}))

const translations = {
  ppv_success: 'Enjoy',
  not_for_you: 'Not for you',
  ppv_refused: 'Refused',
  refused: 'Refused',
  error_too_often: 'Too often',
}
setTranslations([{ language: 'English', translations }])

test.each([
  ['{"success":true}', { success: true, reason: '' }],
  ['{"success":true,"reason":"ppv_success"}', { success: true, reason: 'Enjoy' }],
  ['{"success":true}', { success: true, reason: '' }, 504],
  ['{"success":false,"reason":"not_for_you"}', { success: false, reason: 'Not for you' }],
  ['{"success":false,"reason":"not_for_you","error":"E402"}', { success: false, reason: 'Not for you' }, 504],
  ['{"success":false}', { success: false, reason: 'Refused' }],
  ['{"success":false,"reason":"","error":null}', { success: false, reason: 'Refused' }, 502],
  ['{"success":false}', { success: false, reason: 'Too often' }, 429],
  // The service hasn't processed a request that it refuses by the status.
  ['Unauthorized', { success: false, reason: 'Refused' }, 401],
  ['', { success: false, reason: 'Refused' }, 403],
  ['{}', { success: false, reason: 'Refused' }, 402],
  // With any of these responses, the order may have been charged.
  ['{"success":false,"reason":"Not at night."}', 'HTTP 200'],
  ['{"success":false,"reason":"Refused"}', 'HTTP 200'],
  ['{"success":false,"reason":"Gateway Timeout"}', 'HTTP 504', 504],
  ['{"success":false,"error":"Your payment is being processed."}', 'HTTP 200'],
  ['{"success":false,"message":"timeout of 10000ms exceeded"}', 'HTTP 400', 400],
  ['{"success":"false","reason":"not_for_you"}', 'HTTP 200'],
  ['{"success":"true","reason":"ppv_success"}', 'HTTP 200'],
  ['{"reason":"not_for_you"}', 'HTTP 200'],
  ['{"message":"timeout of 10000ms exceeded"}', 'HTTP 400', 400],
  ['{}', 'HTTP 408', 408],
  ['null', 'HTTP 200'],
  ['<html>', 'HTTP 401', 401],
])('the response %s returns %o', async (body, expected, status = 200) => {
  fetchWithTimeout.mockResolvedValue(new Response(body, { status }))
  const order = { userId: 'anna', currencyIso3: 'EUR', contentId: 'm1', contentType: 'Movie', reporting: {} }
  expect(await submitTransaction({ ...order, transactionType: 'rental' }).catch(({ message }) => message)).toEqual(
    expected,
  )
})
