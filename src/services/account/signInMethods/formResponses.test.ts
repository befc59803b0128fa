// Tests what the service's responses mean for the forms, and which text the viewer reads.
import { afterEach, expect, test, vi } from 'vitest'
import { faultText, translateReason } from '../../../base/app/requests/serviceResponse'
import { setTranslations } from '../../../base/app/texts/texts'
import { confirmPairing, pollPairing, requestPairingCode } from './pairing'
import { requestPasswordChange, requestVanityCode, verifyVanityCode } from './passwordRequests'
import { registerAccount, requestSignUp } from './registration'

const respondWith = (status: number, body: string) => {
  vi.stubGlobal('fetch', async () => new Response(body, { status }))
}

afterEach(() => vi.unstubAllGlobals())

const FORM = { firstname: '', lastname: '', password: 'geheim', mobile: '', email: 'ann@example.org' }
const FORMS = {
  code: () => verifyVanityCode('ann', '123456'),
  television: () => confirmPairing('ABCDEF', { userId: 'ann', pass: 'geheim' }),
  pairing: async () => (await requestPairingCode('')).response,
  reset: () => requestVanityCode('ann'),
  change: () => requestPasswordChange('ann'),
  registration: () => registerAccount(FORM),
  link: () => requestSignUp('ann@example.org', '', 'ABCDEF'),
}

test.each<[keyof typeof FORMS, number, string, string]>([
  ['code', 200, '{"success":false}', 'wrong'],
  ['code', 200, '{"success":false,"error":"Please call us."}', 'Please call us.'],
  ['code', 400, '{"success":false,"error":"Bad Request"}', 'wrong'],
  ['code', 500, '{"success":false,"error":"Internal Server Error"}', 'Out of order'],
  ['code', 409, '{"success":false}', 'Not accepted'],
  ['code', 422, '{"message":"Unprocessable"}', 'Not accepted'],
  ['code', 401, '{"error":"Unauthorized"}', 'Not accepted'],
  ['code', 429, '{"success":false,"error":"mail_sent_error"}', 'Too often'],
  ['code', 500, '{"error":"Internal Server Error"}', 'Out of order'],
  ['code', 502, '<html>', 'Out of order'],
  ['television', 200, '{"code":400}', 'wrong'],
  ['television', 200, '{"code":200}', 'done'],
  ['television', 422, '{"message":"Unprocessable"}', 'Not accepted'],
  ['television', 200, '{}', 'Out of order'],
  ['television', 200, '{"success":true}', 'Out of order'],
  ['television', 200, '{"success":false,"error":"no_such_key"}', 'wrong'],
  ['television', 200, '{"success":false,"error":"Please call us."}', 'Please call us.'],
  ['pairing', 200, '{"success":false,"error":"Please call us."}', 'Please call us.'],
  ['pairing', 200, '{"success":true}', 'Out of order'],
  ['reset', 500, '{"success":false,"error":"mail_sent_error"}', 'No mail'],
  ['reset', 500, '{"success":false}', 'Out of order'],
  ['change', 200, '{"error":""}', 'done'],
  ['change', 200, '{"success":false}', 'Not accepted'],
  ['change', 200, '{"error":"no_such_key"}', 'Not accepted'],
  ['change', 400, '{"error":"Only once a day."}', 'Only once a day.'],
  ['change', 200, '[]', 'Out of order'],
  ['registration', 409, '{"username":"ann","error":"Conflict"}', 'Not accepted'],
  ['registration', 400, '{"error":{"errors":{"email":{"message":"In use"}}}}', 'In use'],
  ['registration', 200, '{"username":"ann","password":"new"}', 'done'],
  ['link', 200, '{}', 'done'],
  ['link', 200, '{"success":false}', 'Not accepted'],
  ['link', 200, '<html>', 'Out of order'],
  ['link', 403, '{}', 'Not accepted'],
  ['link', 500, '{"error":"mail_sent_error"}', 'No mail'],
])('the form "%s" shows the response %i %s as "%s"', async (form, status, body, text) => {
  const translations = {
    error_refused: 'Not accepted',
    error_too_often: 'Too often',
    error_outage: 'Out of order',
    forgot_vanity_error_mail_sent: 'No mail',
  }
  setTranslations([{ language: 'English', translations }])
  respondWith(status, body)
  const response = await FORMS[form]()
  if (response.outcome === 'done') expect(text).toBe('done')
  else if (response.isDenied && /code|television/.test(form))
    expect(translateReason(response.reason) || 'wrong').toBe(text)
  else expect(faultText(response)).toBe(text)
})

test('the polling for a paired account continues after lost requests and server errors', async () => {
  vi.useFakeTimers()
  const onPaired = vi.fn()
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')))
  pollPairing('ABCDEF', '', { onPaired })
  await vi.advanceTimersByTimeAsync(3000)
  respondWith(503, '<html>')
  await vi.advanceTimersByTimeAsync(3000)
  respondWith(200, '{"userid":"ann","pass":"geheim"}')
  await vi.advanceTimersByTimeAsync(3000)
  vi.useRealTimers()
  expect(onPaired.mock.calls).toEqual([[{ userId: 'ann', pass: 'geheim', appId: undefined }]])
})

test('a code expires once, and the polling ends', async () => {
  vi.useFakeTimers()
  const request = vi.fn(async () => new Response('{}'))
  vi.stubGlobal('fetch', request)
  const onExpired = vi.fn()
  pollPairing('ABCDEF', '', { onPaired() {}, onExpired })
  await vi.advanceTimersByTimeAsync(10 * 60_000)
  expect(onExpired).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(10 * 60_000)
  expect(onExpired).toHaveBeenCalledOnce()
  const requestCount = request.mock.calls.length
  await vi.advanceTimersByTimeAsync(10_000)
  expect(request).toHaveBeenCalledTimes(requestCount)
  vi.useRealTimers()
})
