import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { guestCredentials } from './guestAccount'
import {
  broadcastTargets,
  isPrivateAddress,
  listenForTelevisions,
  requestAccountFromPhones,
} from './localNetworkSignIn'

type Listener = (text: string, sender: string) => void

const network = vi.hoisted(() => ({ sent: [] as [string, string][], listener: undefined as Listener | undefined }))
vi.mock('../../../base/host/localNetwork', () => ({
  localNetwork: () => ({
    address: '192.168.1.20',
    gateway: '192.168.1.1',
    open(_port: number, listener: Listener) {
      network.listener = listener
      return {
        send: (text: string, address: string) => network.sent.push([text, address]),
        close: () => {
          network.listener = undefined
        },
      }
    },
  }),
}))

const receive = (message: object | string, sender = '192.168.1.30') =>
  network.listener?.(typeof message === 'string' ? message : JSON.stringify(message), sender)

beforeEach(() => {
  vi.useFakeTimers()
  network.sent.length = 0
  appStore.getState().setApplication({ branding: { appid: 'one' }, settings: { nested_apps: [{ appid: 'two' }] } })
})
afterEach(() => void vi.useRealTimers())

test.each([
  ['192.168.1.20', '192.168.1.1', ['255.255.255.255', '192.168.1.255']],
  ['10.0.7.3', '10.0.0.1', ['255.255.255.255', '10.0.0.255', '10.0.7.255']],
  ['', '0.0.0.0', ['255.255.255.255']],
  ['1.2.3.400', '1.2.3', ['255.255.255.255']],
])('a device at %s with the gateway %s sends its request to %j', (ownAddress, gateway, targets) => {
  expect(broadcastTargets(ownAddress, gateway)).toEqual(targets)
})

test('a television sends its request after a second, then every ten seconds, for ten minutes', () => {
  const stop = requestAccountFromPhones(() => {})
  const requests = () => network.sent.filter(([, address]) => address === '255.255.255.255').length
  vi.advanceTimersByTime(999)
  expect(requests()).toBe(0)
  vi.advanceTimersByTime(1)
  expect(network.sent[0]![0]).toBe('{"type":"authentication","ipaddress":"192.168.1.20"}')
  vi.advanceTimersByTime(20_000)
  expect(requests()).toBe(3)
  vi.advanceTimersByTime(3_600_000)
  expect(requests()).toBeLessThanOrEqual(61)
  stop()
})

test('a television accepts only the first valid response', () => {
  const onAccount = vi.fn()
  const stop = requestAccountFromPhones(onAccount)
  const response = { type: 'login', userid: 'ann', pass: 'geheim', appid: 'two' }
  receive(response)
  vi.advanceTimersByTime(1000)
  receive('no record')
  receive({ ...response, type: 'authentication' })
  receive({ ...response, appid: 'three' })
  receive(response, '192.168.2.30')
  expect(onAccount).not.toHaveBeenCalled()
  receive(response)
  receive(response)
  expect(onAccount.mock.calls).toEqual([[{ userId: 'ann', pass: 'geheim', appId: 'two' }]])
  stop()
})

test('a phone shares its account only with a television in the local network whose request contains its own address', () => {
  authStore.setState({ userId: 'ann', pass: 'geheim', appId: '' })
  const onRequest = vi.fn()
  const stop = listenForTelevisions(onRequest)
  receive({ type: 'authentication', ipaddress: '192.168.1.99' })
  receive({ type: 'authentication', ipaddress: '8.8.8.8' }, '8.8.8.8')
  receive({ type: 'login' })
  expect(onRequest).not.toHaveBeenCalled()
  receive({ type: 'authentication', ipaddress: '192.168.1.30' })
  expect(onRequest).toHaveBeenCalledWith(expect.objectContaining({ address: '192.168.1.30' }))
  stop()
  expect(network.listener).toBeUndefined()
  onRequest.mock.calls[0]![0].allow()
  expect(network.sent).toEqual([['{"type":"login","userid":"ann","pass":"geheim","appid":""}', '192.168.1.30']])
})

test('a phone does not share the account of a guest', () => {
  deviceStore.setState({ uniqueId: 'ab:cd:ef:12' })
  authStore.setState(guestCredentials('ab:cd:ef:12'))
  const onRequest = vi.fn()
  const stop = listenForTelevisions(onRequest)
  receive({ type: 'authentication', ipaddress: '192.168.1.30' })
  expect(onRequest).not.toHaveBeenCalled()
  stop()
})

test.each([
  ['172.16.0.1', true],
  ['172.32.0.1', false],
  ['11.0.0.1', false],
  ['10.1.2', false],
])('%s is a private address: %s', (address, isPrivate) => expect(isPrivateAddress(address)).toBe(isPrivate))
