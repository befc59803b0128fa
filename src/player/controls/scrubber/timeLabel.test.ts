import { expect, test } from 'vitest'
import { getLiveScrubberProps, getVodScrubberProps, liveEdgeFraction } from './scrubberRange'
import { timeLabel } from './timeLabel'

const start = new Date(2030, 0, 7, 20).getTime() / 1000
const evening = getLiveScrubberProps({ start, end: start + 3600 })

test.each([
  [45, 0, '0:00 / 0:45'],
  [3600, 62.9, '1:02 / 1:00:00'],
  [7200, 3723, '1:02:03 / 2:00:00'],
  [600, 610, '10:00 / 10:00'],
  [600, Number.NaN, '00:00 / 10:00'],
  [0, 5, '\u00a0'],
])('a film of %d s at %d s reads "%s"', (duration, position, text) => {
  expect(timeLabel(getVodScrubberProps(duration), position, 'HH:mm')).toBe(text)
})

test.each([
  [600, 'HH:mm', '20:10 / 21:00'],
  [600, 'hh:mm A', '08:10 PM / 09:00 PM'],
  [5000, 'HH:mm', '21:00 / 21:00'],
  // Behind the broadcast, still in the programme before.
  [-120, 'HH:mm', '19:58 / 21:00'],
])('a programme at %d s reads, as %s, "%s"', (position, clock, text) => {
  expect(timeLabel(evening, position, clock)).toBe(text)
})

test.each([
  [null, start + 1800, 0.5],
  [900, start + 1800, 0.25],
  [0, start + 1800, 0],
  [null, start + 9000, 1],
])("with the stream's edge at %s, the clock counts only in its absence", (edge, now, share) => {
  expect(liveEdgeFraction(evening, edge, now)).toBe(share)
})
