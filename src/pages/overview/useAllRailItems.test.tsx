import { act } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { mount } from '../../base/app/mount.fixture'
import { findScreen } from '../../base/app/routes/currentScreen'
import { Navigation } from '../../base/app/routes/navigation'
import { appStore } from '../../base/app/stores/appStore'
import { setCategories } from '../../base/app/stores/catalogue.fixture'
import { type FullProfile, profileStore } from '../../base/app/stores/profileStore'
import type { RailDescriptor } from '../../base/schemas/descriptor/rail'
import { getTitle } from '../../elements/rails/frame/railHeaderLines'
import { withListType } from '../../elements/rails/multirail/categoryRows'
import { type OverviewParams, openOverviewPage } from '../../elements/rails/press/headButtons'
import { registerAdapters } from '../../services/content/adapters/registerAdapters'
import { files, stubStorage } from '../../services/content/storage.fixture'
import { useAllRailItems } from './useAllRailItems'

registerAdapters()

const film = (_id: string) => ({ _id, _contentType: 'Movies', name: _id })
const railOf = (type: string, list: object = {}) =>
  ({ type: 'Wide Rails', content: { type, list: { type: 'Movies', ...list } } }) as RailDescriptor
const top = railOf('Content List', { list: 'top' })
const tonight = railOf('Content List', { list: 'tonight' })
const favourites = railOf('Favorites')
const categories = { type: 'Wide Multi Rails', content: { list: { enable_overview: true } } } as RailDescriptor

beforeEach(() => {
  stubStorage(['Movies'])
  const screens = [
    { type: 'Home', content: [{ widescreen_rails: top }, null, { widescreen_rails: tonight }] },
    { type: 'Movies', content: [{ widescreen_multi_rails: categories }] },
    { type: 'Movie', content: [{ widescreen_rails: favourites }] },
  ]
  const { application, setApplication } = appStore.getState()
  setApplication({ ...application, screens, settings: { enable_favorites: true } })
  const all = { category_id: 'all', items: ['m1', 'm2', 'm3'].map(film) }
  setCategories('Movies', [all, { customName: 'Mine', items: [film('m3')] }])
  profileStore.setState({ currentProfile: { favorites: { movies: ['m1', 'm3'] } } as unknown as FullProfile })
  files.set('movies/lists/top_list.json', [{ items: [{ _id: 'm2' }, { _id: 'm1' }] }])
  files.set('movies/lists/tonight_list.json', [{ items: [{ _id: 'm3' }] }])
})

let shown: ReturnType<typeof useAllRailItems>
function Page({ params }: { params: OverviewParams }) {
  shown = useAllRailItems(params)
  return null
}

/** Opens the overview page of a rail, after a restart of the application. */
async function openOverview(rail: object, styling: RailDescriptor) {
  const push = vi.spyOn(Navigation, 'push').mockReturnValue(undefined)
  openOverviewPage({ ...rail, styling: { ...styling, data: [], dynamicTitle: 'For you' } } as never)
  mount(<Page params={JSON.parse(JSON.stringify(push.mock.lastCall?.[1]))} />)
  await act(() => new Promise(resolve => setTimeout(resolve, 20)))
}

test.each([
  ['a list', { styling: top, screen: 'Home' }, ['m2', 'm1']],
  ['another list of the same page', { styling: tonight, screen: 'Home' }, ['m3']],
  ['the favourites on the page of one of them', { styling: favourites, screen: 'Movie', contentId: 'm1' }, ['m3']],
  [
    'a category',
    { styling: withListType(categories, 'Movies'), screen: 'Movies', category: { key: 'all' } },
    ['m1', 'm2', 'm3'],
  ],
  ['a list that the operator has removed', { styling: railOf('Content List', { list: 'old' }), screen: 'Home' }, []],
])('the overview of %s has all items, also after a restart of the application', async (_, rail, ids) => {
  await openOverview(rail, rail.styling)
  expect(shown.items?.map(({ _id }) => _id)).toEqual(ids)
})

test('of several rails with the same list, the page shows the one that was pressed', async () => {
  const named = (title: string) => railOf('Content List', { list: 'top', title: [{ language: 'English', title }] })
  const titles = ['Top picks', 'Watch on the go', 'Seen by all']
  const content = titles.map(title => ({ widescreen_rails: named(title) }))
  appStore.getState().setApplication({ ...appStore.getState().application, screens: [{ type: 'Home', content }] })
  const rails = findScreen(appStore.getState().application, 'Home')!.content!
  for (const [index, { styling }] of rails.entries()) {
    await openOverview({ screen: 'Home' }, styling)
    expect(getTitle(shown.rail)).toBe(titles[index])
  }
})
