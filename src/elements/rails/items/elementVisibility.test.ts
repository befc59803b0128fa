import { afterEach, expect, test, vi } from 'vitest'
import { stubPlatform } from '../../../base/app/deployment/platform.fixture'
import type { ScreenElement } from '../../../base/schemas/descriptor/elements'

vi.mock('../frame/scheduledRails', () => ({ isScheduledRailFocused: ({ _id }: { _id?: string }) => _id === 'focused' }))

afterEach(() => void vi.unstubAllGlobals())

const of = (type?: string, source = 'Content List') => ({ content: { type: source, list: { type } } })
const films = of('Movies')
const past = { start: 1, end: 99 }
const onlyBoxes = { stb: { android: true }, mediaplayers: { androidtv: false } }

type Case = [what: string, kind: string, styling: object, isShown: boolean, other?: Record<string, string | boolean>]

test.each<Case>([
  ['a type with a menu', 'square_rails', films, true],
  ['a type without a menu', 'square_rails', of('Series'), false],
  ['a mixed list', 'mixed_rails', of('MixedContent'), true],
  ['games on a television', 'square_rails', of('Games'), false],
  ['games in a browser', 'square_rails', of('Games'), true, { platform: 'web' }],
  ['downloads on a television', 'square_rails', of('Movies', 'Downloads'), false],
  ['favourites', 'square_rails', of('Movies', 'Favorites'), true],
  ['favourites that are switched off', 'square_rails', of('Movies', 'Favorites'), false, { allow_favorites: false }],
  ['the watchlist that is switched off', 'square_rails', of('Movies', 'Watched'), false, { allow_watchlist: false }],
  ['begun titles without a watchlist', 'square_rails', of('Movies', 'Continue'), true, { allow_watchlist: false }],
  ['applications on their launcher', 'square_rails', of(undefined, 'AppsAndroidTV'), true],
  ['applications elsewhere', 'square_rails', of(undefined, 'AppsAndroidTV'), false, { platform: 'firetv' }],
  ['no schedule', 'square_rails', { ...films, scheduler: { start: 0, end: 0 } }, true],
  ['the last second of a schedule', 'square_rails', { ...films, scheduler: { start: 1, end: 100 } }, true],
  ['a schedule without an end', 'square_rails', { ...films, scheduler: { start: 1, end: 0 } }, false],
  ['a schedule that has ended', 'square_rails', { ...films, scheduler: past }, false],
  [
    'an ended schedule while the viewer is in the rail',
    'square_rails',
    { ...films, scheduler: past, _id: 'focused' },
    true,
  ],
  [
    'an ended schedule in a browser',
    'square_rails',
    { ...films, scheduler: past, _id: 'focused' },
    false,
    { platform: 'web' },
  ],
  ['a multirail', 'square_multi_rails', {}, true],
  ['a multirail that has ended', 'square_multi_rails', { scheduler: past }, false],
  ['a multirail for other devices', 'square_multi_rails', { devices: onlyBoxes }, false],
  ['a multirail for other ages', 'square_multi_rails', { age_ratings: { '7+': false } }, false],
  ['a genre rail for other ages', 'genre_rails', { ...films, age_ratings: { '7+': false } }, false],
  ['a genre rail for this age', 'genre_rails', { ...films, age_ratings: { kids: false } }, true],
  ['an ad that has expired', 'ads', { ut_end: 99 }, false],
  ['an ad that has not begun', 'ads', { ut_start: 101 }, false],
  ['an ad without an end', 'ads', { ut_start: 100, ut_end: 0 }, true],
  ['a grid, whatever its schedule', 'square_grids', { scheduler: { start: 1, end: 2 } }, true],
  ['people, who have no menu', 'actors_rails', { type: 'Actors Rails' }, true],
  ['people for a reviewer', 'actors_rails', { type: 'Actors Rails' }, false, { isReview: true }],
  ['previews for a reviewer', 'player_rails', films, false, { isReview: true }],
  ['advertisements for a reviewer', 'ads', {}, false, { isReview: true }],
  ['a device that is switched off', 'ads', { devices: onlyBoxes }, false],
  ['a device that is switched off with a string', 'ads', { devices: { mediaplayers: { androidtv: 'false' } } }, false],
  ['a device without a switch', 'ads', { devices: onlyBoxes }, true, { platform: 'tizen' }],
  ['a set-top box that is switched on', 'ads', { devices: onlyBoxes }, true, { isSetTopBox: true }],
  ['a set-top box without a switch', 'ads', { devices: {} }, false, { isSetTopBox: true }],
])('the visibility of an element with %s', async (_, kind, styling, isShown, other = {}) => {
  const { platform = 'androidtv', isReview = false, isSetTopBox = false, ...settings } = other
  stubPlatform(String(platform))
  const { appStore } = await import('../../../base/app/stores/appStore')
  const { deviceStore } = await import('../../../base/app/stores/deviceStore')
  const { profileStore } = await import('../../../base/app/stores/profileStore')
  const { isElementAllowed } = await import('./elementVisibility')
  appStore.setState({ application: { settings: { allow_favorites: true, allow_watchlist: true, ...settings } } })
  profileStore.setState({ currentProfile: { parental: { index: 1 } } as never })
  deviceStore.setState({ isSetTopBox: Boolean(isSetTopBox) })
  const menus = [{ name: 'Movies' }, { name: 'Games' }]
  const viewing = { screenName: 'Home', isReview: Boolean(isReview), menus, now: 100 }
  expect(isElementAllowed({ kind, styling } as ScreenElement, viewing)).toBe(isShown)
})
