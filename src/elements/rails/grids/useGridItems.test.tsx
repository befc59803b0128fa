import { act, useState } from 'react'
import { expect, test } from 'vitest'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { mount } from '../../../base/app/mount.fixture'
import { CoveredContext, RouteContext } from '../../../base/app/routes/page'
import type { Route, RouteParams } from '../../../base/app/routes/routeTree'
import { setCategories } from '../../../base/app/stores/catalogue.fixture'
import { contentStore } from '../../../base/app/stores/contentStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { useGridItems } from './useGridItems'

registerAdapters()

const shown: string[] = []
let cover: (isCovered: boolean, params?: RouteParams) => void = () => {}

function Grid() {
  const { category, items } = useGridItems('Audiobooks')
  shown.push([category, ...items.map(({ _id }) => _id)].join(' '))
  return null
}

const ROUTE: Route = { key: '1', name: 'Audiobooks' }

function Page() {
  const [{ isCovered, route }, setPage] = useState({ isCovered: false, route: ROUTE })
  cover = (isCovered, params) => setPage({ isCovered, route: params ? { ...route, params } : route })
  return (
    <RouteContext value={route}>
      <CoveredContext value={isCovered}>
        <Grid />
      </CoveredContext>
    </RouteContext>
  )
}

test('a page that comes back shows its own category, unless a genre tile has selected another', () => {
  const books = ['b1', 'b2'].map(_id => ({ _id, _contentType: 'Audiobooks' }) as ContentItem)
  contentStore.setState({ audiobooksListFlat: new Map(books.map(book => [book._id, book])) })
  const adapter = getContentAdapter('Audiobooks')
  const named = (category_id: string, index: number) => ({ category_id, items: books.slice(index, index + 1) })
  setCategories(adapter.type, [named('crime', 0), named('travel', 1)])
  adapter.setNavState({ categoryIndex: 1 })
  mount(<Page />)

  act(() => cover(true))
  act(() => adapter.setNavState({ categoryIndex: 0 }))
  act(() => cover(false))
  expect(new Set(shown)).toEqual(new Set(['travel b2']))
  expect(adapter.getNavState()).toMatchObject({ categoryIndex: 1 })

  act(() => cover(true))
  act(() => {
    adapter.setNavState({ categoryIndex: 0 })
    cover(false, { category: 'crime' })
  })
  expect(shown.at(-1)).toBe('crime b1')
})
