import { expect, test, vi } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { DEFAULT_LOCATION } from '../signIn/deviceLocation'
import { rememberCredentials } from '../signIn/rememberAccount'
import {
  confirmsRegistration,
  isEmail,
  parseError,
  registerAccount,
  registerGuest,
  requiredContact,
  requiredUsernameField,
  validateRegistrationForm,
} from './registration'

const FORM = { firstname: '', lastname: '', password: 'geheim', mobile: '', email: '' }

test.each([
  ['ann@example.org', true],
  ['a.b_c%+-1@x.co.nl', true],
  ['a..b@x.nl', false],
  ['a.@x.nl', false],
  ['.a@x.nl', false],
  ['a@x.n', false],
  ['a@-x.nl', false],
  ['a b@x.nl', false],
  ['a@x.nl\n', false],
])('%j is an email address: %s', (text, isValid) => expect(isEmail(text)).toBe(isValid))

test('a very long email address is checked quickly', () => {
  const start = performance.now()
  isEmail(`${'a'.repeat(50_000)}@${'b-'.repeat(50_000)}`)
  expect(performance.now() - start).toBeLessThan(1000)
})

test.each([
  [{ password: '' }, 'email', 'filloutform'],
  [{}, 'email', 'email_register_error'],
  [{ email: 'a..b@x.nl' }, 'mobile', 'email_register_error'],
  [{}, 'mobile', 'filloutform'],
  [{ mobile: '06' }, 'mobile', undefined],
  [{ email: 'ann@x.nl' }, 'email', undefined],
  [{}, undefined, undefined],
] as const)('the form %j with the user name field %s returns the error %s', (form, identity, errorKey) =>
  expect(validateRegistrationForm({ ...FORM, ...form }, identity)).toBe(errorKey),
)

test.each([
  [true, true, 'email'],
  [true, false, 'email'],
  [false, true, 'mobile'],
  [false, false, undefined],
])(
  'the user name field of a cart that requires an email address (%s) or a phone number (%s)',
  (mandatory_email, mandatory_phone, identity) => {
    expect(requiredUsernameField(requiredContact({ customer: { mandatory_email, mandatory_phone } })!)).toBe(identity)
  },
)

test.each([
  ['Taken', 'Taken'],
  [{ errors: { first_name: { message: 'Too long' }, email: { message: 'In use' } } }, 'In use'],
  [{ errors: { city: { message: 'Where?' } } }, ''],
  [undefined, ''],
])('the error %j is shown as "%s"', (error, text) => expect(parseError(error)).toBe(text))

test('a new account is requested with the form, this device and its location', async () => {
  const fetchMock = vi.fn(async (..._: unknown[]) => Response.json({ success: true }))
  vi.stubGlobal('fetch', fetchMock)
  vi.stubGlobal('window', { PlaceholderMobile: '0031655500100' })
  deviceStore.setState({ model: 'TV', uniqueId: 'id' })
  appStore.setState({ city: 'Delft', country: 'Netherlands', iso2: 'NL' })
  appStore.getState().setApplication({ settings: { register_cart: { id: 'free', name: '' } } })
  await registerAccount({ ...FORM, email: 'ann@x.nl' })
  vi.unstubAllGlobals()
  expect((fetchMock.mock.calls[0]![1] as { body: string }).body).toBe(
    '{"cart_id":"free","email":"ann@x.nl","mobile":"0031655500100","firstname":"","lastname":"","password":"geheim",' +
      '"model":"TV","uuid":"id","city":"Delft","country":"Netherlands","iso2":"NL"}',
  )
})

test.each([
  [{ success: true }, true],
  [{ username: 'ben', password: 'geheim' }, true],
  [{ success: false }, false],
  [{ message: 'Internal Server Error' }, false],
  [{ username: 'ben', error: 'Taken' }, false],
])('the response %j means a new account: %s', (response, isAccount) =>
  expect(confirmsRegistration(response)).toBe(isAccount),
)

test('a guest without a known location is registered in the United States', async () => {
  const fetchMock = vi.fn(async (..._: unknown[]) => Response.json({ success: true }))
  vi.stubGlobal('fetch', fetchMock)
  vi.stubGlobal('window', {})
  appStore.setState(DEFAULT_LOCATION)
  await registerGuest({ userId: 'aabbcc', pass: 'ddeeff' })
  vi.unstubAllGlobals()
  const { city, country, iso2 } = JSON.parse((fetchMock.mock.calls[0]![1] as { body: string }).body)
  expect([city, country, iso2]).toEqual(['New York', 'United States', 'US'])
})

test('incomplete credentials do not change the stored account', () => {
  authStore.setState({ userId: 'ann', pass: 'geheim', autoLogin: false })
  rememberCredentials('', 'new')
  rememberCredentials('ben', '')
  expect(authStore.getState()).toMatchObject({ userId: 'ann', pass: 'geheim', autoLogin: false })
})
