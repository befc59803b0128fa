/*
 * Checks which content types show unit numbers, and what is shown when a number is missing.
 */
import { expect, test } from 'vitest'
import { appStore } from '../stores/appStore'
import { registerContentType } from './contentAdapters'
import { displayItemNumber, shouldShowItemNumbers } from './itemNumbers'

test('units show their numbers unless the descriptor turns them off, also for an alias of their type', () => {
  registerContentType({ type: 'Series', playerRoute: 'Series_Player', aliases: [] } as never)
  const shown = () => ['Series', 'Series_Player', 'Albums', 'Movies'].map(shouldShowItemNumbers)
  expect(shown()).toEqual([true, true, true, false])
  appStore.setState({ application: { settings: { show_series_episode_numbers: false } } })
  // Turning the numbers off for series also affects "Series_Player", which resolves to the same
  // type. "Albums" has no value in these settings and stays on; "Movies" has no setting at all.
  expect(shown()).toEqual([false, false, true, false])
})

test.each([
  [0, 4, 0],
  ['7b', 4, '7b'],
  ['', 4, 5],
  [null, 4, 5],
])('a unit with the number %j at index %i shows %j', (number, index, shown) => {
  expect(displayItemNumber(number, index)).toBe(shown)
})
