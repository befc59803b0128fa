import { beforeEach, expect, test, vi } from 'vitest'
import { stubPlatform } from '../../base/app/deployment/platform.fixture'

stubPlatform('androidtv')
const { appStore } = await import('../../base/app/stores/appStore')
const { authStore } = await import('../../base/app/stores/authStore')
const { profileStore } = await import('../../base/app/stores/profileStore')
const { registerAdapters } = await import('../../services/content/adapters/registerAdapters')
const { buildLibraryRailFocusMap } = await import('./focus')
const sections = await import('./sections')
const { toLibrarySection } = await import('./LibrarySection')
const { resolveLibraryMenuStyling } = await import('./menuStyling')
vi.unstubAllGlobals()

const menus = ['Movies', 'Radio', 'Verticals', 'Search', 'Recordings', 'Downloads'].map(name => ({ name }))
const setOperatorSettings = (settings: object, product = {}) => {
  appStore.getState().setApplication({ menus, screens: [{ type: 'Search' }], settings })
  appStore.setState({ product: product as never })
}

beforeEach(registerAdapters)

test('the sections depend on the operator and the subscription, and a television has no downloads', () => {
  setOperatorSettings(
    { allow_favorites: true, allow_playlists: true },
    { services: { recordings: { recordings: true } } },
  )
  expect(sections.getAvailableSections()).toEqual(['all', 'favorites', 'recordings', 'playlists', 'searches'])
  expect(sections.getLibrarySectionGroups().map(({ section }) => section)).toEqual(['favorites', 'recordings'])
  setOperatorSettings({})
  expect(sections.getAvailableSections()).toEqual(['all', 'searches'])
  expect(sections.getLibrarySectionGroups()).toEqual([])
})

test('a section omits titles above the age level of the profile', () => {
  setOperatorSettings({ agerating: { ratings: [{ name: '16', type: 'Young Adults 16+' }] } })
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } })
  const film = (_id: string, rating: string) => ({ _id, name: _id, parental: { ratings: [{ iso3: 'NLD', rating }] } })
  const movies = [film('m1', '16'), film('m2', 'AL')]
  profileStore.setState({
    currentProfile: { parental: { index: 1 }, watchings: { movies }, favorites: { movies } } as never,
  })
  for (const section of ['watchlist', 'favorites'] as const) {
    expect(sections.getLibraryItems(section, 'Movies').map(({ _id }) => _id)).toEqual(['m2'])
  }
})

test('a section has the content types that have a menu', () => {
  setOperatorSettings({ allow_favorites: true })
  const typesOf = (section: Parameters<typeof sections.getLibraryTypes>[0]) =>
    sections.getLibraryTypes(section).map(({ type, gridType }) => `${type} ${gridType}`)
  // Televisions don't list reels.
  expect(typesOf('favorites')).toEqual(['Movies Rectangle', 'Radio Square'])
  for (const section of ['watchlist', 'recordings', 'downloads', 'searches', 'playlists'] as const) {
    expect(typesOf(section)).toEqual([])
  }
})

test.each([
  ['recordings', 'Recordings', 'no_recordings'],
  ['searches', '', 'no_searches'],
  ['favorites', 'Movies', 'favorites_movie_empty'],
  ['downloads', 'Movies', 'downloads_movie_empty'],
  ['watchlist', 'Radio', 'watchlist_radio_empty'],
  ['watchlist', 'Nothing', 'no_content'],
] as const)('the empty section "%s" with the type "%s" shows the text %s', (section, type, key) => {
  expect(sections.getLibraryEmptyKey(section, type)).toBe(key)
})

test('recordings come from the profile, and a profile without lists has no items', () => {
  profileStore.getState().setProfile({ id: 'a', recordings: [{ _id: 'ch1' }] } as never)
  expect(sections.getLibraryItems('recordings', 'Recordings')).toHaveLength(1)
  for (const section of ['favorites', 'watchlist', 'playlists'] as const) {
    expect(sections.getLibraryItems(section, 'Movies')).toEqual([])
  }
})

test('up and down move through all visible rails, across sections', () => {
  const visibleSections = [
    { section: 'favorites', railIds: ['Movies', 'Series'] },
    { section: 'watchlist', railIds: [] },
    { section: 'recordings', railIds: ['Recordings'] },
  ] as const
  const { firstRailFocusKey, byRailId } = buildLibraryRailFocusMap(visibleSections, 'above')
  const [movies, series, recordings] = [
    'library-favorites-Movies',
    'library-favorites-Series',
    'library-recordings-Recordings',
  ]
  expect(firstRailFocusKey).toBe(movies)
  expect(byRailId).toEqual({
    'favorites:Movies': { focusKey: movies, nextFocusUp: 'above', nextFocusDown: series },
    'favorites:Series': { focusKey: series, nextFocusUp: movies, nextFocusDown: recordings },
    'recordings:Recordings': { focusKey: recordings, nextFocusUp: series, nextFocusDown: undefined },
  })
  expect(buildLibraryRailFocusMap([], 'above').firstRailFocusKey).toBeUndefined()
})

test('a route without a valid section opens the favourites', () => {
  expect(['searches', 'all', 'other', undefined].map(toLibrarySection)).toEqual([
    'searches',
    'favorites',
    'favorites',
    'favorites',
  ])
})

test("the pills have the styling of the catalogue's first category menu", () => {
  const menu = (_id: string) => ({ menus: { components: { button: { _id } } } })
  const screens = [
    { type: 'Search', header: [menu('search')] },
    { type: 'Movies', header: [{}], content: [{ kind: 'menus', styling: menu('films').menus }] },
    { type: 'Series', header: [menu('series')] },
  ]
  expect(resolveLibraryMenuStyling(screens as never)?.components?.button?._id).toBe('films')
  expect(resolveLibraryMenuStyling([])).toBeUndefined()
})
