import { expect, test } from 'vitest'
import { nativeIdentity } from './deviceIdentity'

const MAC = 'a4:5e:60:00:00:01'
const NO_MAC = '02:00:00:00:00:00'

test.each([
  ['AndroidTV', ['id', 'serial', MAC], MAC, true],
  ['AndroidTV', ['id', 'serial', NO_MAC], 'serial', undefined],
  ['AndroidTV', ['id', 'unknown', NO_MAC], 'id', undefined],
  ['AndroidTV', ['Not Set', 'unknown', '0'], '', undefined],
  ['FireTV', ['id', 'serial', MAC], 'id', undefined],
  ['FireTV', ['', 'unknown', MAC], 'unknown', undefined],
  ['FireTV', ['', '', MAC], MAC, undefined],
  ['AppleTV', ['', 'serial', MAC], '', undefined],
  ['Android_Mobile', ['id', 'serial', MAC], 'serial', undefined],
  ['iPad', ['id', 'unknown', MAC], 'id', undefined],
] as const)(
  'the id of %s with the ids %j is "%s"',
  (deviceType, [uniqueId, serialNumber, macAddress], expected, isSetTopBox) => {
    const ids = { uniqueId, serialNumber, macAddress }
    expect(nativeIdentity(deviceType, ids)).toEqual({ deviceType, uniqueId: expected, isSetTopBox })
  },
)
