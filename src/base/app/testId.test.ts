import { expect, test } from 'vitest'
import { a11yProps, testID } from './testId'

test.each([
  [['top_menu', 'search', 'button'], 'top_menu_search_button'],
  [['', null, 'x'], 'unknown_unknown_x'],
  [['__A__', 'Breaking  Néws!', 1.5, Number.NaN], 'a_breaking_n_ws_1_5_unknown'],
  [[], ''],
])('the identifier made of %o is "%s"', (parts, id) => {
  expect(testID(...parts)).toBe(id)
  expect(a11yProps(parts)).toEqual({ testID: id, accessibilityLabel: id })
})
