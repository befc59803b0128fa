import { beforeEach, expect, test, vi } from 'vitest'
import type { ServiceResponse } from '../../../app/requests/serviceResponse'
import { appStore } from '../../../app/stores/appStore'
import { authStore } from '../../../app/stores/authStore'
import { deviceStore } from '../../../app/stores/deviceStore'
import { getStreamParams } from '../../../player/service/addresses/fastParams'
import { getUserIp } from '../signIn/signIn'
import { noAnswer, refusal } from '../signIn/signInResult'
import { guestCredentials, prefilledAccount, publicDeviceId } from './guestAccount'
import { signInAsGuest } from './guestSignIn'
import { registerGuest } from './registration'

vi.mock('../signIn/signIn', () => ({ getUserIp: vi.fn() }))
vi.mock('./registration', () => ({ registerGuest: vi.fn() }))
vi.mock('../signIn/deviceLocation', () => ({ getUserLocation: async () => ({}) }))

const answer = (outcome: ServiceResponse['outcome']) => ({ outcome }) as ServiceResponse

const GUEST = { userId: 'aabbcc', pass: 'ddeeff' }

beforeEach(() => {
  vi.mocked(getUserIp).mockReset().mockResolvedValue({ success: true })
  vi.mocked(registerGuest).mockReset().mockResolvedValue(answer('done'))
  deviceStore.setState({ uniqueId: 'aa:bb:cc:dd:ee:ff' })
  authStore.setState({ userId: 'ann', pass: 'geheim', autoLogin: true })
})

const signedIn = () => vi.mocked(getUserIp).mock.calls.map(([{ username }]) => username)

test.each([
  ['aa:bb:cc:dd:ee:ff', GUEST],
  ['12345', { userId: '12', pass: '345' }],
])('the guest of the device %s', (identity, guest) => expect(guestCredentials(identity)).toEqual(guest))

test.each([
  ['ann', true, 'ann'],
  ['aabbcc', true, ''],
  // Nothing else would let it in again.
  ['aabbcc', false, 'aabbcc'],
])('with %s remembered, and accounts for sale: %s, the sign-in form knows "%s"', (userId, enable_upsell, known) => {
  appStore.getState().setApplication({ settings: { enable_anonymous: true, enable_upsell } })
  authStore.setState({ userId })
  expect(prefilledAccount()).toEqual({ userId: known, pass: known && 'geheim' })
  appStore.getState().setApplication({})
})

test('where guests may watch, advertisers and partners get a lasting id that tells nothing of the device’s own', () => {
  authStore.setState({ userId: 'ann' })
  expect(publicDeviceId()).toBe('aa:bb:cc:dd:ee:ff')
  authStore.setState(GUEST)
  const id = publicDeviceId()
  expect(id).toMatch(/^[\da-f-]{36}$/)
  appStore.getState().setApplication({ settings: { enable_anonymous: true } })
  authStore.setState({ userId: 'ann' })
  expect(publicDeviceId()).toBe(id)
  appStore.getState().setApplication({})

  // It is in no address that the device's own was in.
  authStore.setState(GUEST)
  const params = [{ name: 'a', type: 'UUID' }]
  expect(getStreamParams('/one', 'One', 'c1', 'Channels', { params })).toBe(`/one?a=${id}`)
})

test('a remembered account signs in, and no guest is registered', async () => {
  expect(await signInAsGuest()).toEqual({ success: true })
  expect([signedIn(), vi.mocked(registerGuest).mock.calls]).toEqual([['ann'], []])
})

test('an account that was left makes way for the guest', async () => {
  authStore.setState({ autoLogin: false })
  await signInAsGuest()
  expect(signedIn()).toEqual(['aabbcc'])
})

test('a refused account makes way for a new guest, but not one that nobody could ask about', async () => {
  vi.mocked(getUserIp).mockResolvedValueOnce(noAnswer('error_network'))
  expect(await signInAsGuest()).toMatchObject({ code: 'error_network' })
  expect(authStore.getState()).toMatchObject({ userId: 'ann', pass: 'geheim' })

  vi.mocked(getUserIp).mockResolvedValueOnce(refusal('error_credentials'))
  expect(await signInAsGuest()).toEqual({ success: true })
  expect(signedIn()).toEqual(['ann', 'ann', 'aabbcc'])
  expect(authStore.getState()).toMatchObject({ ...GUEST, autoLogin: true })
})

test('where accounts are sold, a customer who is refused hears why, and is a guest only when he asks for it', async () => {
  appStore.getState().setApplication({ settings: { enable_upsell: true } })
  vi.mocked(getUserIp)
    .mockResolvedValueOnce(refusal('error_expired'))
    .mockResolvedValueOnce(refusal('error_credentials'))
  expect(await signInAsGuest()).toMatchObject({ code: 'error_expired' })
  expect([authStore.getState().userId, vi.mocked(registerGuest).mock.calls]).toEqual(['ann', []])

  expect(await signInAsGuest()).toEqual({ success: true })
  expect(signedIn()).toEqual(['ann', 'aabbcc', 'aabbcc'])
  appStore.getState().setApplication({})
})

test.each([
  ['refused', 'error_auth_unknown'],
  ['unanswered', 'error_network'],
  ['outOfOrder', 'error_outage'],
] as const)('a registration that is %s is told', async (outcome, code) => {
  authStore.setState({ userId: '', pass: '' })
  vi.mocked(registerGuest).mockResolvedValue(answer(outcome))
  expect(await signInAsGuest()).toMatchObject({ code })
  expect([signedIn(), authStore.getState().userId]).toEqual([[], ''])
})

test('a guest who is refused, and whom the service will not register anew, hears why', async () => {
  authStore.setState(GUEST)
  vi.mocked(getUserIp).mockResolvedValueOnce(refusal('error_country'))
  vi.mocked(registerGuest).mockResolvedValue(answer('refused'))
  expect(await signInAsGuest()).toMatchObject({ code: 'error_country' })
})
