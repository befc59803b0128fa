import { expect, test } from 'vitest'
import { probeSecret, probeUrl, redactUrlsInText } from './drmProbe'
import { bufferAhead, isClockStalled, readyStateName } from './playbackDiagnostics'

test('log entries contain no tokens and no keys', () => {
  expect(redactUrlsInText('at "https://a.test/x.m3u8?token=1&k=2" and https://b.test/y')).toBe(
    'at "https://a.test/x.m3u8?<redacted>" and https://b.test/y',
  )
  expect(probeUrl('https://a.test/x?')).toEqual({ present: true, base: 'https://a.test/x', hasQuery: true, length: 17 })
  expect([probeSecret('key'), probeSecret('')]).toEqual([{ present: true, length: 3 }, { present: false }])
})

test.each([
  [4, { ahead: 6, isInside: true }],
  [10.2, { ahead: 0, isInside: true }],
  [10.3, { ahead: 0, isInside: false }],
])('at %d s, with the first 10 s buffered, the buffer is %o', (position, expected) => {
  expect(bufferAhead([{ start: 0, end: 10 }], position)).toEqual(expected)
})

test('a clock only counts as stalled while it should be running', () => {
  expect(isClockStalled({ shouldAdvance: true, wall: 0.5, step: 0.01 })).toBe(true)
  expect(isClockStalled({ shouldAdvance: false, wall: 0.5, step: 0.01 })).toBe(false)
  expect(isClockStalled({ shouldAdvance: true, wall: 0.5, step: undefined })).toBe(false)
  expect([readyStateName(-1), readyStateName(4)]).toEqual(['rs-1', 'HAVE_ENOUGH_DATA'])
})
