import { expect, test } from 'vitest'
import { findSubmenuParent, getSubmenuTiles } from './submenus'

const titled = (id: string, language: string, title: string) => ({
  id,
  name: `Name ${id}`,
  translations: [{ language, title }],
})
const kids = {
  name: 'Kids',
  submenus: [
    titled('1', 'Deutsch', 'Tiere'),
    titled('2', 'Deutsch', 'Edit to add your text'),
    titled('3', 'English', 'Songs'),
  ],
}

test('the parent is the first menu with the name that has submenus', () => {
  const without = { name: 'Kids', submenus: [] }
  expect(findSubmenuParent([without], 'Kids')).toBeUndefined()
  expect(findSubmenuParent([without, kids], 'Kids')).toBe(kids)
})

test('a submenu without a title in the language shows its name', () => {
  expect(getSubmenuTiles(kids, 'Deutsch').map(({ screenKey, title }) => [screenKey, title])).toEqual([
    ['Kids/1', 'Tiere'],
    ['Kids/2', 'Name 2'],
    ['Kids/3', 'Name 3'],
  ])
})
