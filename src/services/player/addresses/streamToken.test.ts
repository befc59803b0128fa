// Checks the player's tokens with the verification of the demo server.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { DemoRequest } from '../../../../demo/http'
import { productTokenKeys, securityFields, signedStreamRoute, VIEWER_IP } from '../../../../demo/media/signedStreams'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { applyStreamSecurity } from '../../account/signIn/streamSecurity'
import { getCatchupTVRecordingStream } from './catchup'
import { getToken, refreshIpAddress } from './streamToken'

const tryFetchIpAddress = vi.hoisted(() => vi.fn())
const hasNetworkChanged = vi.hoisted(() => vi.fn(() => false))
vi.mock('../../account/signIn/deviceLocation', () => ({ tryFetchIpAddress, hasNetworkChanged }))

const route = signedStreamRoute([{ path: /.*/, respond: () => ({ status: 200, body: '' }) }])
const streamOf = (scheme: string) => `https://cdn.test/media/signed/${scheme}/live/one two/index.m3u8`

async function statusOf(address: string) {
  const { pathname, searchParams: query } = new URL(address)
  const path = decodeURIComponent(pathname)
  const [, ...parts] = route.path.exec(path) ?? []
  return (await route.respond({ path, query } as DemoRequest, ...parts))?.status
}

beforeEach(() => {
  applyStreamSecurity({ token: productTokenKeys })
  deviceStore.setState({ ipAddress: '' })
  tryFetchIpAddress.mockReset().mockResolvedValue(VIEWER_IP)
})
afterEach(() => void vi.useRealTimers())

test.each(['ak', 'fl', 'akl'] as const)(
  'a token of the scheme %s is valid for streams of that scheme only',
  async scheme => {
    const signed = await getToken({ security: securityFields(scheme) }, streamOf(scheme))
    expect(await statusOf(signed)).toBe(200)
    expect(await statusOf(signed.replace(`/${scheme}/`, scheme === 'ak' ? '/fl/' : '/ak/'))).toBe(403)
  },
)

test.each<[string, (signed: string) => string, number]>([
  ['token is accepted for catch-up on its channel', signed => getCatchupTVRecordingStream({ s: 1, e: 9 }, signed), 200],
  ['token is accepted in front of a file extension', signed => `${signed}.mp3`, 200],
  ['token is refused in another folder', signed => signed.replace('/live/', '/vod/'), 403],
  ['token with a changed expiry is refused', signed => signed.replace('token=', 'token=9'), 403],
  ['missing token is refused', signed => signed.split('?')[0]!, 403],
])('a %s', async (_, change, status) => {
  expect(await statusOf(change(await getToken({ security: securityFields('fl') }, streamOf('fl'))))).toBe(status)
})

test('a token is valid for one IP address only, and expires after about a day', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const sign = () => getToken({ security: securityFields('ak') }, streamOf('ak'), 'live')
  const signed = await sign()
  expect(await sign()).toBe(signed)
  expect(tryFetchIpAddress).toHaveBeenCalledTimes(1)
  deviceStore.setState({ ipAddress: '198.51.100.1' })
  expect(await statusOf(await sign())).toBe(403)
  hasNetworkChanged.mockReturnValueOnce(true)
  expect(await statusOf(await sign())).toBe(200)
  vi.setSystemTime(Date.now() + 23 * 3_600_000)
  expect(await statusOf(signed)).toBe(200)
  vi.setSystemTime(Date.now() + 3 * 3_600_000)
  expect(await statusOf(signed)).toBe(403)
})

test("a stream that fails is signed for the device's new IP address, which is looked up at most once a minute", async () => {
  vi.useFakeTimers({ toFake: ['Date', 'performance'] })
  const sign = () => getToken({ security: securityFields('ak') }, streamOf('ak'))
  deviceStore.setState({ ipAddress: '198.51.100.1' })
  expect(await statusOf(await sign())).toBe(403)
  tryFetchIpAddress.mockResolvedValueOnce(undefined)
  expect([await refreshIpAddress(), await refreshIpAddress(), await refreshIpAddress()]).toEqual([false, true, false])
  expect(await statusOf(await sign())).toBe(200)
  // Another part of the application has already looked up the new address.
  expect(await refreshIpAddress('198.51.100.1')).toBe(true)
  vi.setSystemTime(Date.now() + 60_000)
  expect(await refreshIpAddress()).toBe(false)
  expect(tryFetchIpAddress).toHaveBeenCalledTimes(3)
})

test.each([undefined, securityFields(undefined), { akamai_token_v3: true, akamai_token: true }])(
  "with %j the address isn't signed, and no IP address is looked up",
  async security => {
    expect(await getToken({ security }, '/a.m3u8')).toBe('/a.m3u8')
    expect(tryFetchIpAddress).not.toHaveBeenCalled()
  },
)
