/*
 * Checks when an item is available in a country, and that lists drop the items that aren't.
 * `releaseState` gets the time and country as arguments, while `filterReleaseWindow` takes them
 * from the service clock and the stored customer.
 */
import { expect, test } from 'vitest'
import { authStore } from '../stores/authStore'
import { filterReleaseWindow, releaseState } from './releaseWindow'

const scheduled = (start: string, end: string) => ({
  releaseschedule: { schedules: [{ start, end, iso3: 'NLD', country: '' }] },
})

test.each([
  ['1000', '2000', 999, 'HIDDEN'],
  ['1000', '2000', 1000, 'AVAILABLE'],
  [' 1000 ', '2000', 2000, 'AVAILABLE'],
  ['1000', '2000', 2001, 'HIDDEN'],
  ['0', '', 1, 'AVAILABLE'],
  ['soon', '-5', 1, 'AVAILABLE'],
])('an item released from "%s" to "%s" is, at %i, %s', (start, end, now, state) => {
  expect(releaseState(scheduled(start, end), now, 'NLD')).toBe(state)
  // The schedule is for NLD, so another country, or none, leaves the item available at any time.
  expect(releaseState(scheduled(start, end), now, 'BEL')).toBe('AVAILABLE')
  expect(releaseState(scheduled(start, end), now, undefined)).toBe('AVAILABLE')
})

test("lists leave out items that aren't released yet, and of two schedules the first counts", () => {
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } })
  const future = scheduled('99999999999', '')
  const past = scheduled('1', '')
  // The third item has a future and a past schedule; `releaseschedules` goes first, so the item
  // stays in the list.
  const items = [future, past, { ...future, releaseschedules: past.releaseschedule }]
  expect(filterReleaseWindow(items)).toEqual(items.slice(1))
  expect(filterReleaseWindow(undefined)).toEqual([])
})
