/*
 * Checks the texts beside the seek bar, for films and for a programme in two clock formats, and
 * the fraction of a live bar that has been broadcast.
 */
import { expect, test } from 'vitest'
import { getLiveScrubberProps, getVodScrubberProps, liveEdgeFraction } from './range'
import { timeLabel } from './timeLabel'

/**
 * Built from local time, as the labels are formatted in local time too, so the expected texts
 * don't depend on the machine's time zone.
 */
const start = new Date(2030, 0, 7, 20).getTime() / 1000
const evening = getLiveScrubberProps({ start, end: start + 3600 })

test.each([
  [45, 0, '0:00 / 0:45'],
  [3600, 62.9, '1:02 / 1:00:00'],
  [7200, 3723, '1:02:03 / 2:00:00'],
  [600, 610, '10:00 / 10:00'],
  [600, Number.NaN, '00:00 / 10:00'],
  [0, 5, '\u00a0'],
])('the label of a film of %d s at %d s is "%s"', (duration, position, text) => {
  expect(timeLabel(getVodScrubberProps(duration), position, 'HH:mm')).toBe(text)
})

test.each([
  [600, 'HH:mm', '20:10 / 21:00'],
  [600, 'hh:mm A', '08:10 PM / 09:00 PM'],
  [5000, 'HH:mm', '21:00 / 21:00'],
  // The viewer is behind the live edge, still in the previous programme.
  [-120, 'HH:mm', '19:58 / 21:00'],
])('the label of a programme at %d s is, in the format %s, "%s"', (position, clock, text) => {
  expect(timeLabel(evening, position, clock)).toBe(text)
})

// An edge from the stream wins over the clock, even if it is 0: 900 of 3600 s gives 0.25 although
// the clock is halfway.
test.each([
  [null, start + 1800, 0.5],
  [900, start + 1800, 0.25],
  [0, start + 1800, 0],
  [null, start + 9000, 1],
])(
  'with a live edge of %s from the stream and the clock at %s, the fraction of the bar is %s',
  (edge, now, fraction) => {
    expect(liveEdgeFraction(evening, edge, now)).toBe(fraction)
  },
)
