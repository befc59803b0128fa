import { afterEach, expect, test, vi } from 'vitest'
import { addresses } from '../../../base/app/deployment/globals'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { getFastParams, getStreamParams } from './fastParams'

afterEach(() => void vi.unstubAllGlobals())

test.each([
  ['Content Name', 'Movies', 'Late%20&%20Loud'],
  ['Content Name Per Type', 'Series', 'Late%20&%20Loud'],
  ['Content Name Per Type', 'Courses', ''],
  ['Device Make', 'Movies', 'Television'],
  ['App Store ID', 'Movies', '1234'],
  ['IAB Category', 'Movies', 'no%20defined%20yet'],
  ['Output', 'Movies', 'no defined yet'],
  ['String', 'Movies', 'a b'],
  ['GDRP', 'Movies', 'false'],
  ['Add a 0', 'Movies', '0'],
  ['User Country', 'Movies', ''],
  ['Empty', 'Movies', ''],
  ['constructor', 'Movies', ''],
])('the macro "%s" in the address of a title of type %s becomes "%s"', (macro, type, value) => {
  const block = { params: [{ name: 'p', type: macro, value: 'a b' }] }
  expect(getFastParams('/a', block, { id: 'i', name: 'Late & Loud', type, random: 1234 })).toBe(`/a?p=${value}`)
})

test('parameters are appended to those of the address, and share one random number', () => {
  const params = [
    { name: 'a', type: 'Random Number' },
    { name: 'b', type: 'Site Domain' },
  ]
  expect(getStreamParams('/a?t=1', 'One', 'c1', 'Channels', { params })).toMatch(/^\/a\?t=1&a=(\d{4})&b=\1$/)
  expect(getStreamParams('', 'One', 'c1', 'Channels', { params })).toBe('')
})

test('the partner is notified only of its own streams and with a pixel address, and a failure to do so changes nothing', () => {
  const fetch = vi.fn((_url: string) => Promise.reject(new Error('away')))
  vi.stubGlobal('fetch', fetch)
  deviceStore.setState({ uniqueId: 'tv 1' })
  for (const pixel of ['', 'https://pixel.test']) {
    Object.assign(addresses(), { pixel })
    for (const url of ['/own/index.m3u8', '/distrotv/index.m3u8'])
      expect(getStreamParams(url, 'One', 'c1', 'Channels')).toBe(url)
  }
  expect(fetch.mock.calls.map(([url]) => url)).toEqual([
    expect.stringMatching(
      /^https:\/\/pixel\.test\/i\/1\.gif\?r=(\d{4})&e=vplay&u=tv%201&i=\1&v=&f=&m=([^&]*)&p=\2&show=c1&ep=c1$/,
    ),
  ])
})
