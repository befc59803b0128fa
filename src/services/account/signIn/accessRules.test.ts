import { afterEach, expect, test, vi } from 'vitest'
import { stubPlatform } from '../../../base/app/deployment/platform.fixture'
import { isWithinDeviceLimit } from './accessRules'

afterEach(() => vi.unstubAllGlobals())

const NO_BROWSER = { web: { osx: false, windows: false } }

test.each([
  ['androidtv', {}, { mediaplayers: { androidtv: false } }, 'ann_qa', false],
  ['androidtv', {}, { mediaplayers: { firetv: false } }, 'ann', true],
  ['vega', {}, { mediaplayers: { firetv: false } }, 'ann', false],
  ['tizen', {}, { smart_tvs: { tizen: false } }, 'ann', false],
  ['android', {}, { phones: { android: false }, tablets: { android: true } }, 'ann', false],
  ['ios', { isTablet: true }, { phones: { ios: false }, tablets: { android: false } }, 'ann', true],
  ['web', { isPwa: true }, NO_BROWSER, 'ann_qa', false],
  ['web', { isPwa: true }, {}, 'ann', true],
  ['web', {}, {}, 'ann', false],
  ['web', {}, { web: { windows: true } }, 'ann', true],
  ['web', {}, NO_BROWSER, 'ann_qa', true],
])('%s %o with the device flags %j allows %s: %s', async (platform, device, flags, username, allowed) => {
  stubPlatform(platform)
  const { allowsThisDeviceType } = await import('./accessRules')
  const { deviceStore } = await import('../../../base/app/stores/deviceStore')
  deviceStore.setState(device)
  expect(allowsThisDeviceType(flags, username)).toBe(allowed)
})

test('an empty tester marker matches no account', async () => {
  stubPlatform('web')
  Object.assign(window, { QaAccountMarker: '' })
  const { allowsThisDeviceType } = await import('./accessRules')
  expect(allowsThisDeviceType(NO_BROWSER, 'ann_qa')).toBe(false)
})

const deviceSeen = (uuid: string, secondsAgo = 0) => ({ uuid, timestamp: Date.now() / 1000 - secondsAgo })
const TOO_LONG = 48 * 3600 + 2

test.each([
  ['the list is full', [deviceSeen('a'), deviceSeen('b')], 2, false],
  ['it is in the full list', [deviceSeen('a'), deviceSeen('own')], 2, true],
  ['one was not seen for two days', [deviceSeen('a'), deviceSeen('b', TOO_LONG)], 2, true],
  [
    'it has not been used for two days itself',
    [deviceSeen('a'), deviceSeen('b'), deviceSeen('own', TOO_LONG)],
    2,
    false,
  ],
  ['one was revoked', [deviceSeen('a'), { ...deviceSeen('b'), logout: true }], 2, true],
  ['the product names no limit', [deviceSeen('a')], 0, false],
  ['it is the first', [], 0, true],
  ['all others were revoked', [{ ...deviceSeen('a'), logout: true }], 0, true],
])('a device is within the limit when %s: %s', (_, devices, maxDevices, isWithin) => {
  expect(isWithinDeviceLimit('own', devices, maxDevices)).toBe(isWithin)
})
