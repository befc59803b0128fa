import { afterEach, expect, test, vi } from 'vitest'
import { stubPlatform } from '../../../app/deployment/platform.fixture'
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
])('%s %o with the flags %j, for %s: %s', async (platform, device, flags, username, allowed) => {
  stubPlatform(platform)
  const { allowsThisDeviceType } = await import('./accessRules')
  const { deviceStore } = await import('../../../app/stores/deviceStore')
  deviceStore.setState(device)
  expect(allowsThisDeviceType(flags, username)).toBe(allowed)
})

test('an empty marker makes nobody a tester', async () => {
  stubPlatform('web')
  Object.assign(window, { QaAccountMarker: '' })
  const { allowsThisDeviceType } = await import('./accessRules')
  expect(allowsThisDeviceType(NO_BROWSER, 'ann_qa')).toBe(false)
})

const seen = (uuid: string, secondsAgo = 0) => ({ uuid, timestamp: Date.now() / 1000 - secondsAgo })
const TOO_LONG = 48 * 3600 + 2

test.each([
  ['the list is full', [seen('a'), seen('b')], 2, false],
  ['it is in the full list', [seen('a'), seen('own')], 2, true],
  ['one was not seen for two days', [seen('a'), seen('b', TOO_LONG)], 2, true],
  ['its own place has lapsed', [seen('a'), seen('b'), seen('own', TOO_LONG)], 2, false],
  ['one was sent away', [seen('a'), { ...seen('b'), logout: true }], 2, true],
  ['the product names no limit', [seen('a')], 0, false],
  ['it is the first', [], 0, true],
  ['it is the only one that was not sent away', [{ ...seen('a'), logout: true }], 0, true],
])('room for a device when %s', (_, devices, most, room) => {
  expect(isWithinDeviceLimit('own', devices, most)).toBe(room)
})
