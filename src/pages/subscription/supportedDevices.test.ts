import { expect, test } from 'vitest'
import { getSupportedDeviceGroups } from './supportedDevices'

test.each([
  [undefined, {}],
  [{ phones: { ios: false, android: 'no', windows: 0 }, web: { osx: '' } }, {}],
  [
    { phones: { android: 1 }, tablets: { android: ' YES ' } },
    { phones: ['Android'], tablets: ['Android'] },
  ],
  [{ mediaplayers: { appletv: false, tvos: 'yes', roku: true } }, { mediaplayer: ['Roku', 'AppleTV'] }],
  [
    { web: { windows: 'True' }, smart_tvs: { webos: '1' } },
    { smarttv: ['LG WebOS'], desktop: ['Windows'] },
  ],
])('the flags %o support the devices %o', (devices, expected) => {
  const groups = getSupportedDeviceGroups(devices).map(({ labelKey, devices }) => [labelKey, devices])
  expect(groups).toEqual(Object.entries(expected))
})
