/*
 * Checks which rows of a page count as hydrated as the focus moves, with fake timers standing in
 * for the pause of a held key.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { RailHydrationStore } from './RailHydrationStore'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const rows = Array.from({ length: 10 }, (_, row) => row)
const hydrated = (store: RailHydrationStore) => rows.filter(row => store.isHydrated(row))

test('rows are hydrated near the focus, and stay so until it is far away', () => {
  const store = new RailHydrationStore(10)
  expect(hydrated(store)).toEqual([0, 1, 2])
  const told: number[] = []
  for (const row of rows) store.subscribe(row, () => told.push(row))
  store.onRailFocused(5)
  expect(hydrated(store)).toEqual([1, 2, 3, 4, 5, 6, 7])
  // Rows 3 to 7 come within two of row 5, and row 0 is five away and drops out. Rows 1 and 2 lie
  // between the distances, so nobody is told.
  expect(told).toEqual([0, 3, 4, 5, 6, 7])
  store.onRailFocused(9)
  expect(hydrated(store)).toEqual([5, 6, 7, 8, 9])
})

test('of the rows that a held key passes only the last one counts, once the key rests', () => {
  const store = new RailHydrationStore(10)
  store.onRailFocused(4, true)
  vi.advanceTimersByTime(100)
  // Starts the 250 ms anew, so row 4 never gets its turn.
  store.onRailFocused(9, true)
  vi.advanceTimersByTime(249)
  expect(hydrated(store)).toEqual([0, 1, 2])
  vi.advanceTimersByTime(1)
  expect(hydrated(store)).toEqual([7, 8, 9])
  store.onRailFocused(0, true)
  store.destroy()
  vi.runAllTimers()
  expect(hydrated(store)).toEqual([7, 8, 9])
})

// A focus outside the page is moved to its nearest row: 9 of five rows becomes 4.
test.each([
  [1, 0, [0]],
  [0, 0, []],
  [5, 9, [2, 3, 4]],
  [5, -3, [0, 1, 2]],
])('%i rows with the focus on row %i begin with %j', (count, focused, expected) => {
  expect(hydrated(new RailHydrationStore(count, focused))).toEqual(expected)
})
