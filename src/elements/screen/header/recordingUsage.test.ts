import { expect, test } from 'vitest'
import { recordingUsage } from './recordingUsage'

const recordingOf = (minutes: number) => ({ program: { s: 1000, e: 1000 + minutes * 60 } })

test.each([
  [10, [60, 30], { usedHours: 1.5, percent: 15 }],
  [1, [20], { usedHours: 0.33, percent: 33 }],
  [1, [72], { usedHours: 1.2, percent: 120 }],
  [0, [60], { usedHours: 1, percent: 0 }],
  [5, [], { usedHours: 0, percent: 0 }],
])('with a quota of %i hours, recordings of %j minutes use %o', (hours, minutes, quota) => {
  expect(recordingUsage(hours, minutes.map(recordingOf))).toEqual(quota)
})
