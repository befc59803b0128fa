import { expect, test } from 'vitest'
import { appStore } from '../stores/appStore'
import { registerContentType } from './contentAdapters'
import { displayItemNumber, shouldShowItemNumbers } from './itemNumbers'

test('children show their numbers unless the descriptor says otherwise, whatever name the type goes by', () => {
  registerContentType({ type: 'Series', playerRoute: 'Series_Player', aliases: [] } as never)
  const shown = () => ['Series', 'Series_Player', 'Albums', 'Movies'].map(shouldShowItemNumbers)
  expect(shown()).toEqual([true, true, true, false])
  appStore.setState({ application: { settings: { show_series_episode_numbers: false } } })
  expect(shown()).toEqual([false, false, true, false])
})

test.each([
  [0, 4, 0],
  ['7b', 4, '7b'],
  ['', 4, 5],
  [null, 4, 5],
])('the number %j at place %i shows as %j', (number, index, shown) => {
  expect(displayItemNumber(number, index)).toBe(shown)
})
