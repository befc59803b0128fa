/*
 * Pins down how durations given as seconds or as clock text are parsed and formatted, including
 * empty and unreadable input.
 */
import { expect, test } from 'vitest'
import {
  formatDuration,
  formatDurationCompact,
  formatMinutes,
  formatRemainingLabel,
  parseDurationToSeconds,
} from './duration'

// "1:02:03" is 3600 + 120 + 3. A fourth part doesn't change the result, and an unreadable part
// makes it NaN, which `toBe` treats as equal to itself.
test.each([
  ['1:02:03', 3723],
  ['2:30', 150],
  [' 90 ', 90],
  ['', 0],
  ['1:x', Number.NaN],
  ['1:2:3:4', 3723],
])('"%s" is %d seconds', (text, seconds) => {
  expect(parseDurationToSeconds(text)).toBe(seconds)
})

// Fractions are cut, so 59.9 gives 59 and 0.9 gives an empty text. Text with colons comes back
// unchanged, while "3725" is read as seconds.
test.each([
  [65, '1:05', '1m', '1m 5s'],
  [59.9, '0:59', '59s', '59s'],
  [600, '10:00', '10m', '10m'],
  ['3725', '1h 2m', '1h 2m', '1h 2m'],
  [0.9, '', '', ''],
  ['soon', '', '', ''],
  ['01:30', '01:30', '01:30', '01:30'],
  ['1:02:05', '1:02:05', '1:02:05', '1:02:05'],
])(
  '%s is formatted as "%s" for songs, as "%s" for other items, and as "%s" in compact form',
  (value, track, item, compact) => {
    expect([formatDuration(value, 'mm:ss'), formatDuration(value, 'hh:mm'), formatDurationCompact(value)]).toEqual([
      track,
      item,
      compact,
    ])
  },
)

test.each([
  [5400, '90m'],
  ['0:45:00', '45m'],
  ['1:30', ''],
  ['', ''],
])('the duration %s in minutes is "%s"', (value, minutes) => {
  expect(formatMinutes(value)).toBe(minutes)
})

// 125 is 2 × 60 + 5; at zero the label is dropped too.
test('a remaining duration has a label', () => {
  expect([formatRemainingLabel(125, 'left'), formatRemainingLabel(0, 'left')]).toEqual(['2m 5s left', ''])
})
