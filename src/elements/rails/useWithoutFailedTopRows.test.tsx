import { act } from 'react'
import { expect, test } from 'vitest'
import { mount } from '../../base/app/mount.fixture'
import { Navigation, startNavigation } from '../../base/app/routes/navigation'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { useWithoutFailedTopRows } from './useWithoutFailedTopRows'

const ROWS = ['a', 'b', 'c']
let page: ReturnType<typeof useWithoutFailedTopRows<string>>

function Page() {
  page = useWithoutFailedTopRows(ROWS, String)
  return null
}

test('failed rows at the top are removed until the viewer changes the page', () => {
  startNavigation(ScreenNames.Home)
  mount(<Page />)
  for (const row of ['b', 'a']) act(() => page.onFailure(row))
  expect(page.rows).toEqual(['c'])
  act(() => Navigation.push(ScreenNames.Search))
  expect(page.rows).toEqual(ROWS)
  act(() => page.onFailure('a'))
  act(() => Navigation.goBack())
  expect(page.rows).toEqual(ROWS)
})
