import { expect, test, vi } from 'vitest'
import { stubPlatform } from '../../base/app/deployment/platform.fixture'

// Lazy components are identified by the name of their export.
vi.mock('../../base/app/lazyCode/lazyComponent', async original => ({
  ...(await original<object>()),
  lazyComponent: (_: unknown, name: string) => Object.defineProperty(() => null, 'name', { value: name }),
}))
// The real module imports the tiles and many services, which is slow.
vi.mock('../rails/Rail', () => ({ Rail: function Rail() {} }))

async function resolverOn(platform: string) {
  stubPlatform(platform)
  const { appStore } = await import('../../base/app/stores/appStore')
  const menus = [
    { name: 'Categories', submenus: [{ name: 'Nature' }] },
    { name: 'Movies', submenus: [] },
  ]
  appStore.getState().setApplication({ menus })
  const { resolveElement } = await import('./elementMap')
  return (kind: string, styling = {}, context = {}) => {
    const element = resolveElement(kind, styling as never, { screenType: 'Home', userId: 'demo', ...context })
    return (
      element && {
        ...element.extraProps,
        ...(element.railType && { tiles: element.railType }),
        name: element.component.name,
      }
    )
  }
}

test.each<[string, object, object | null, object?]>([
  ['rectangle_rails', {}, { name: 'Rail', tiles: 'Rectangle', componentType: 'Rectangle Rails' }],
  ['grid_list_rails', {}, { name: 'GridList_Rails' }],
  [
    'square_multi_rails',
    {},
    { name: 'Multirail', railType: 'square_multi_rails', componentType: 'Square Multi Rails' },
  ],
  ['square_grids', {}, { name: 'Grid', gridType: 'Square', componentType: 'Square Grid' }],
  ['widescreen_grids', { type: 'Playlist Grid' }, { name: 'PlaylistsGrid', componentType: 'Wide Grid' }],
  ['round_grids', {}, null],
  ['filter_rails', {}, { name: 'EpgFilterRail' }],
  ['castoolaads', { data: ['an ad'] }, { name: 'PromotionsCastoolaAds', data: ['an ad'] }],
  ['searchbars', {}, { name: 'SearchBar' }],
  ['searchbars', {}, null, { userId: 'store_review_1' }],
  ['guide_compact', {}, { name: 'TVGuide_Compact' }],
  ['guide_vertical', {}, null],
  ['player_video', {}, null],
])('a television renders %s with %o as %o', async (kind, styling, expected, context) => {
  const resolve = await resolverOn('androidtv')
  expect(resolve(kind, styling, context)).toEqual(expected)
})

test('grids on the page of a menu with submenus show the submenus', async () => {
  const resolve = await resolverOn('androidtv')
  const on = (screenType: string) => (kind: string) => resolve(kind, { type: 'Playlist Grid' }, { screenType })?.name
  const kinds = ['square_grids', 'widescreen_grids', 'rectangle_grids']
  expect(kinds.map(on('Categories'))).toEqual(['SubmenuGrid', 'SubmenuGrid', 'Grid'])
  expect(kinds.map(on('Movies'))).toEqual(['Grid', 'PlaylistsGrid', 'Grid'])
})

test('a phone shows every guide as a vertical one', async () => {
  const resolve = await resolverOn('android')
  const guides = ['guide_horizontal', 'guide_compact', 'guide_vertical']
  expect(new Set(guides.map(kind => resolve(kind)?.name))).toEqual(new Set(['TVGuide_Vertical']))
})
