import { afterEach, expect, test, vi } from 'vitest'
import { replaceAdMacros } from './adMacros'

afterEach(() => void vi.useRealTimers())

const context = { asset: 'https://a.example/ad.mp4?x=1&y', adTime: 3.25, filmTime: 3725, width: 1920, height: 1080 }

test.each([
  ['c=[CACHEBUSTING]', /^c=\d{8}$/],
  ['t=[TIMESTAMP]', 't=2026-12-29T12%3A00%3A00.000Z'],
  ['e=[ERRORCODE]', 'e=400'],
  ['[ADPLAYHEAD],[CONTENTPLAYHEAD],[MEDIAPLAYHEAD]', '00%3A00%3A03.250,01%3A02%3A05.000,01%3A02%3A05.000'],
  ['%5BPLAYERSIZE%5D%5bBREAKPOSITION%5d', '1920%2C10801'],
  ['[ASSETURI]', 'https%3A%2F%2Fa.example%2Fad.mp4%3Fx%3D1%26y'],
  ['[WEATHER]&i[0]=%5BWEATHER%5D', '[WEATHER]&i[0]=%5BWEATHER%5D'],
])('the address %s becomes %s', (address, expected) => {
  vi.useFakeTimers({ now: Date.UTC(2026, 11, 29, 12) })
  expect(replaceAdMacros(address, { ...context, errorCode: 400 })).toEqual(
    expected instanceof RegExp ? expect.stringMatching(expected) : expected,
  )
})

test('the macro for an error code stays in the address if there is no error', () =>
  expect(replaceAdMacros('[ERRORCODE]', context)).toBe('[ERRORCODE]'))
