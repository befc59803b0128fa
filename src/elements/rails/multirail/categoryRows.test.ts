import { act, createElement } from 'react'
import { expect, test } from 'vitest'
import { mount } from '../../../base/app/mount.fixture'
import { setCategories } from '../../../base/app/stores/catalogue.fixture'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { truncateWithMoreButton, useCategoryRows } from './categoryRows'

const films = (count: number) => Array.from({ length: count }, (_, index) => ({ _id: `m${index}` }))

test('only a category with more than 25 items is truncated, and then starts with the overview button', () => {
  expect(truncateWithMoreButton(films(25))).toEqual(films(25))
  expect(truncateWithMoreButton(films(26))).toEqual([{ type: 'More' }, ...films(25)])
})

const styling = {}
let shown: string[] = []

function Page() {
  shown = useCategoryRows('Series', styling).map(({ key }) => key)
  return null
}

test('the rails of a type appear once it has loaded, even if other types are still missing', () => {
  registerAdapters()
  mount(createElement(Page))
  expect(shown).toEqual([])
  act(() => setCategories('Series', [{ category_id: 'crime', items: [{ _id: 's1' }] }]))
  expect(shown).toEqual(['crime'])
})
