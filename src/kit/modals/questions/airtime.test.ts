/*
 * Checks that the airtime follows the clock format and names the weekday just once.
 */
import { expect, test } from 'vitest'
import { airtime } from './airtime'

/**
 * Months count from 0, so this is 2 March 2026, a Monday, in local time, which `airtime` uses too.
 */
const unixSeconds = (hours: number, minutes: number) => new Date(2026, 2, 2, hours, minutes).getTime() / 1000

test.each([
  ['HH:mm', 'Monday 20:00 - 21:30'],
  ['hh:mm A', 'Monday 08:00 PM - 09:30 PM'],
])('with the clock "%s", the airtime is "%s"', (clock, shown) => {
  expect(airtime({ s: unixSeconds(20, 0), e: unixSeconds(21, 30) }, clock)).toBe(shown)
})
