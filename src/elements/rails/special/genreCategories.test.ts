import { beforeEach, expect, test } from 'vitest'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { Navigation, startNavigation } from '../../../base/app/routes/navigation'
import { setCategories } from '../../../base/app/stores/catalogue.fixture'
import { contentStore } from '../../../base/app/stores/contentStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { applyCategoryStyles, getGenreCategoryData, openGenreCategory } from './genreCategories'

registerAdapters()
beforeEach(() => startNavigation('Home'))

const entriesOf = (type: string) => getGenreCategoryData({ content: { list: { type } } } as never)

test("a category without titles has no tile, but counts in the category's index", () => {
  const items = [{ _id: 'm1', _contentType: 'Movies' } as ContentItem]
  contentStore.setState({ moviesListFlat: new Map(items.map(item => [item._id, item])) })
  const categories = [items, [], items].map((items, index) => ({ customName: `Own ${index}`, items }))
  setCategories('Movies', categories)
  const entries = entriesOf('Movies')
  expect(entries.map(({ customName }) => customName)).toEqual(['Own 0', 'Own 2'])

  openGenreCategory('Movies', entries, 1)
  expect(Navigation.getCurrentRoute()?.name).toBe('Movies')
  expect(contentStore.getState().movieNav.categoryIndex).toBe(2)
  const page = Navigation.getCurrentRoute()
  expect(page?.params).toEqual({ category: 'category-2' })

  openGenreCategory('Movies', entries, 0)
  expect(contentStore.getState().movieNav.categoryIndex).toBe(0)
  expect(Navigation.getCurrentRoute()).toBe(page)
})

test('the tile of a season opens its series or updates the open page, and an unknown type has no tiles', () => {
  const seasons = [{ _id: 'one' }, { _id: 'two' }]
  getContentAdapter('Series').setNavState({ item: { _id: 's1' }, seasons } as never)
  openGenreCategory('Seasons', entriesOf('Seasons'), 1)
  expect(contentStore.getState().seriesNav).toMatchObject({ season: seasons[1], seasonCategoryIndex: 1 })
  const page = Navigation.getCurrentRoute()
  expect(page).toMatchObject({ name: 'Seasons', params: { contentId: 's1', seasonId: 'two' } })

  openGenreCategory('Seasons', entriesOf('Seasons'), 0)
  expect(contentStore.getState().seriesNav).toMatchObject({ season: seasons[0], seasonCategoryIndex: 0 })
  expect(Navigation.getCurrentRoute()).toBe(page)
  expect(entriesOf('Postcards')).toEqual([])
})

test('a category takes the first style with its id or one of its names', () => {
  const style = (category: string, name: string, image: string) => ({ category, name, styling: { image } })
  const styles = [style('', '', 'none'), style('c1', '', 'id'), style('', ' KOMÖDIE ', 'name'), style('c2', '', 'late')]
  const categories = [
    { category_id: 'c1' },
    { category_id: 'c2', translations: [{ t: 'Komödie' }] },
    { customName: '' },
  ]
  expect(applyCategoryStyles(categories, styles).map(({ styling }) => styling?.image)).toEqual([
    'id',
    'name',
    undefined,
  ])
})
