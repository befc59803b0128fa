import { expect, test } from 'vitest'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { setCategories } from '../../../base/app/stores/catalogue.fixture'
import { contentStore } from '../../../base/app/stores/contentStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { getGridCategoryKey, getGridData, getIsCategoryCustom, returnToGridCategory } from './data'

registerAdapters()

test('a grid shows the items of the current category that match the filter, sorted by number', () => {
  const items = [['Star Three', 3], ['One', 1], ['Star None'], ['Two', 2]].map(
    ([name, number]) => ({ _id: name, _contentType: 'Movies', name, number }) as ContentItem,
  )
  contentStore.setState({ moviesListFlat: new Map(items.map(item => [item._id, item])) })
  const adapter = getContentAdapter('Movies')
  setCategories(adapter.type, [{ items: [] }, { customName: 'Mine', items }])
  expect([getGridData('Movies'), getIsCategoryCustom('Movies')]).toEqual([[], false])

  adapter.setNavState({ categoryIndex: 1 })
  const names = (query?: string) => getGridData('Movies', query).map(({ name }) => name)
  expect([names(), getIsCategoryCustom('Movies')]).toEqual([['Star None', 'One', 'Two', 'Star Three'], true])
  expect(names(' star ')).toEqual(['Star None', 'Star Three'])
  expect(names('star-three')).toEqual(['Star Three'])

  // -1 stands for no category.
  adapter.setNavState({ categoryIndex: -1 })
  setCategories(adapter.type, [{ items }])
  expect(names('STÁR')).toEqual(['Star None', 'Star Three'])
})

test.each([
  ['an id', (category_id: string) => ({ category_id, items: [] })],
  ['only a name', (t: string) => ({ category_id: '', translations: [{ l: 'English', t }], items: [] })],
])("a page returns to its category that has %s, even if the category's index has changed", (_, named) => {
  const adapter = getContentAdapter('Audiobooks')
  setCategories(adapter.type, [named('crime'), named('travel')])
  adapter.setNavState({ categoryIndex: 1 })
  const category = getGridCategoryKey('Audiobooks')

  setCategories(adapter.type, [{ customName: 'Mine', items: [] }, named('crime'), named('travel')])
  adapter.setNavState({ categoryIndex: -1 })
  returnToGridCategory('Audiobooks', category)
  expect(adapter.getNavState()).toMatchObject({ categoryIndex: 2 })

  returnToGridCategory('Audiobooks', 'gone')
  expect(adapter.getNavState()).toMatchObject({ categoryIndex: 2 })
})
