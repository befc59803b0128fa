import { beforeEach, expect, test, vi } from 'vitest'
import type { ServiceResponse } from '../../../base/app/requests/serviceResponse'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { getStreamParams } from '../../player/addresses/fastParams'
import { getUserIp } from '../signIn/signIn'
import { outage, refusal } from '../signIn/signInResult'
import { guestCredentials, prefilledAccount, publicDeviceId } from './guestAccount'
import { signInOrRegisterGuest } from './guestSignIn'
import { registerGuest } from './registration'

vi.mock('../signIn/signIn', () => ({ getUserIp: vi.fn() }))
vi.mock('./registration', () => ({ registerGuest: vi.fn() }))
vi.mock('../signIn/deviceLocation', () => ({ locateDevice: async () => ({}) }))

const responseWith = (outcome: ServiceResponse['outcome']) => ({ outcome }) as ServiceResponse

const GUEST = { userId: 'aabbcc', pass: 'ddeeff' }

beforeEach(() => {
  vi.mocked(getUserIp).mockReset().mockResolvedValue({ success: true })
  vi.mocked(registerGuest).mockReset().mockResolvedValue(responseWith('done'))
  deviceStore.setState({ uniqueId: 'aa:bb:cc:dd:ee:ff' })
  authStore.setState({ userId: 'ann', pass: 'geheim', autoLogin: true })
})

const signedIn = () => vi.mocked(getUserIp).mock.calls.map(([{ username }]) => username)

test.each([
  ['aa:bb:cc:dd:ee:ff', GUEST],
  ['12345', { userId: '12', pass: '345' }],
])('the guest credentials of the device %s', (identity, guest) => expect(guestCredentials(identity)).toEqual(guest))

test.each([
  ['ann', true, 'ann'],
  ['aabbcc', true, ''],
  ['aabbcc', false, 'aabbcc'],
])(
  'with %s stored, and accounts for sale: %s, the sign-in form is prefilled with "%s"',
  (userId, enable_upsell, prefilledId) => {
    appStore.getState().setApplication({ settings: { enable_anonymous: true, enable_upsell } })
    authStore.setState({ userId })
    expect(prefilledAccount()).toEqual({ userId: prefilledId, pass: prefilledId && 'geheim' })
    appStore.getState().setApplication({})
  },
)

test("where guests may watch, advertisers and partners get a permanent id that does not reveal the device's own", () => {
  authStore.setState({ userId: 'ann' })
  expect(publicDeviceId()).toBe('aa:bb:cc:dd:ee:ff')
  authStore.setState(GUEST)
  const id = publicDeviceId()
  expect(id).toMatch(/^[\da-f-]{36}$/)
  appStore.getState().setApplication({ settings: { enable_anonymous: true } })
  authStore.setState({ userId: 'ann' })
  expect(publicDeviceId()).toBe(id)
  appStore.getState().setApplication({})

  // The UUID in a stream URL is this id, too.
  authStore.setState(GUEST)
  const params = [{ name: 'a', type: 'UUID' }]
  expect(getStreamParams('/one', 'One', 'c1', 'Channels', { params })).toBe(`/one?a=${id}`)
})

test('a remembered account signs in, and no guest is registered', async () => {
  expect(await signInOrRegisterGuest()).toEqual({ success: true })
  expect([signedIn(), vi.mocked(registerGuest).mock.calls]).toEqual([['ann'], []])
})

test('after a sign-out, the guest signs in', async () => {
  authStore.setState({ autoLogin: false })
  await signInOrRegisterGuest()
  expect(signedIn()).toEqual(['aabbcc'])
})

test('a refused account is replaced by a new guest, but not without a response from the service', async () => {
  vi.mocked(getUserIp).mockResolvedValueOnce(outage('error_network'))
  expect(await signInOrRegisterGuest()).toMatchObject({ code: 'error_network' })
  expect(authStore.getState()).toMatchObject({ userId: 'ann', pass: 'geheim' })

  vi.mocked(getUserIp).mockResolvedValueOnce(refusal('error_credentials'))
  expect(await signInOrRegisterGuest()).toEqual({ success: true })
  expect(signedIn()).toEqual(['ann', 'ann', 'aabbcc'])
  expect(authStore.getState()).toMatchObject({ ...GUEST, autoLogin: true })
})

test('where accounts are sold, a refused customer sees the reason, and only becomes a guest with a second press', async () => {
  appStore.getState().setApplication({ settings: { enable_upsell: true } })
  vi.mocked(getUserIp)
    .mockResolvedValueOnce(refusal('error_expired'))
    .mockResolvedValueOnce(refusal('error_credentials'))
  expect(await signInOrRegisterGuest()).toMatchObject({ code: 'error_expired' })
  expect([authStore.getState().userId, vi.mocked(registerGuest).mock.calls]).toEqual(['ann', []])

  expect(await signInOrRegisterGuest()).toEqual({ success: true })
  expect(signedIn()).toEqual(['ann', 'aabbcc', 'aabbcc'])
  appStore.getState().setApplication({})
})

test.each([
  ['refused', 'error_auth_unknown'],
  ['noResponse', 'error_network'],
  ['outage', 'error_outage'],
] as const)('a registration with the outcome "%s" returns an error', async (outcome, code) => {
  authStore.setState({ userId: '', pass: '' })
  vi.mocked(registerGuest).mockResolvedValue(responseWith(outcome))
  expect(await signInOrRegisterGuest()).toMatchObject({ code })
  expect([signedIn(), authStore.getState().userId]).toEqual([[], ''])
})

test('a refused guest whom the service does not register again sees the reason of the refusal', async () => {
  authStore.setState(GUEST)
  vi.mocked(getUserIp).mockResolvedValueOnce(refusal('error_country'))
  vi.mocked(registerGuest).mockResolvedValue(responseWith('refused'))
  expect(await signInOrRegisterGuest()).toMatchObject({ code: 'error_country' })
})

test.each(['refused', 'done'] as const)(
  'a refused guest never reads about a wrong password, with a new registration that is %s',
  async outcome => {
    authStore.setState(GUEST)
    vi.mocked(getUserIp).mockResolvedValue(refusal('error_credentials'))
    vi.mocked(registerGuest).mockResolvedValue(responseWith(outcome))
    expect(await signInOrRegisterGuest()).toMatchObject({ code: 'error_auth_unknown' })
  },
)
