/*
 * Checks that the pill loses what the top bar shows, and that an Account which remains moves to
 * the end, once even if it was listed twice.
 */
import { expect, test } from 'vitest'
import { selectSplitPillItems } from './pillRules'

test.each([
  [
    ['Account', 'Home', 'Search', 'Movies'],
    ['Search', 'Account'],
    ['Home', 'Movies'],
  ],
  [['Account', 'Home', 'Account', 'Movies'], [], ['Home', 'Movies', 'Account']],
])('of %o, with %o in the top bar, the pill holds %o', (menus, dropped, shown) => {
  const items = menus.map(menu => ({ menu, name: menu, isOverridden: false }))
  expect(selectSplitPillItems(items, dropped).map(({ menu }) => menu)).toEqual(shown)
})
