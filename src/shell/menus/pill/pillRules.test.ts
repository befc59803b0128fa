import { expect, test } from 'vitest'
import { selectSplitPillItems } from './pillRules'

test.each([
  [
    ['Account', 'Home', 'Search', 'Movies'],
    ['Search', 'Account'],
    ['Home', 'Movies'],
  ],
  [['Account', 'Home', 'Account', 'Movies'], [], ['Home', 'Movies', 'Account']],
])('of the entries %o, with %o in the top bar, the pill has %o', (menus, topBarMenus, shown) => {
  const items = menus.map(menu => ({ menu, name: menu, isOverridden: false }))
  expect(selectSplitPillItems(items, topBarMenus).map(({ menu }) => menu)).toEqual(shown)
})
