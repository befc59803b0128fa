import { expect, test } from 'vitest'
import {
  back,
  backTo,
  canGoBack,
  createRouteState,
  currentRoute,
  navigate,
  push,
  type RouteState,
  replace,
  reset,
} from './routeTree'

const stateWith = (...names: string[]) => reset({ routes: names.map(name => ({ name })) })

// Formats a tree like "Navigator(Home Movie) Movie_Player".
const format = ({ routes }: RouteState): string =>
  routes.map(({ name, state }) => (state ? `${name}(${format(state)})` : name)).join(' ')

test.each([
  ['a menu page opens inside the menu', navigate(stateWith('Home'), 'Movies'), 'Navigator(Home Movies)'],
  [
    'navigating to an open page returns to it',
    navigate(stateWith('Home', 'Movies', 'Movie'), 'Movies'),
    'Navigator(Home Movies)',
  ],
  [
    'a player opens above the menu',
    navigate(stateWith('Home', 'Movie'), 'Movie_Player'),
    'Navigator(Home Movie) Movie_Player',
  ],
  [
    'navigating to a menu page closes the player',
    navigate(push(stateWith('Home'), 'Movie_Player'), 'Movie'),
    'Navigator(Home Movie)',
  ],
  [
    'the first menu page opens a menu above the start',
    navigate(stateWith('Language'), 'Home'),
    'Language Navigator(Home)',
  ],
  ['unknown names are ignored', navigate(stateWith('Home'), 'Nowhere'), 'Navigator(Home)'],
  ['push always adds a page', push(stateWith('Home', 'Movie'), 'Movie'), 'Navigator(Home Movie Movie)'],
  [
    'a nested page opens in a new menu above the player',
    push(push(stateWith('Home'), 'Album_Player'), 'Album', {}, true),
    'Navigator(Home) Album_Player Navigator(Album)',
  ],
  [
    'without a menu in front, a menu page opens one',
    push(stateWith('Album_Player'), 'Album'),
    'Album_Player Navigator(Album)',
  ],
  [
    'a details page replaces a player',
    replace(push(stateWith('Home'), 'Album_Player'), 'Album'),
    'Navigator(Home) Navigator(Album)',
  ],
  ['a page replaces another inside the menu', replace(stateWith('Home', 'Movie'), 'Movies'), 'Navigator(Home Movies)'],
  ['a page of the start replaces the whole menu', replace(stateWith('Home', 'Movie'), 'Login'), 'Login'],
  ['reset to a page of the start', reset({ index: 0, routes: [{ name: 'Loader' }] }), 'Loader'],
  [
    'reset to the page at the index',
    reset({ index: 0, routes: [{ name: 'Home' }, { name: 'Movie' }] }),
    'Navigator(Home)',
  ],
  ['back inside the menu', back(stateWith('Home', 'Movie')), 'Navigator(Home)'],
  ['back from a player', back(push(stateWith('Home'), 'Movie_Player')), 'Navigator(Home)'],
  ['back on the first page does nothing', back(stateWith('Home')), 'Navigator(Home)'],
  ['back to Home', backTo(stateWith('Home', 'Movies', 'Movie'), 'Home'), 'Navigator(Home)'],
])('%s', (_, tree, expected) => {
  expect(tree && format(tree)).toBe(expected)
})

test('returning to an open page updates its parameters, and keeps the pages below', () => {
  const before = push(push(stateWith('Home'), 'Movies'), 'Movie', { contentId: 'a' })
  const after = navigate(before, 'Movie', { contentId: 'b' })
  expect(currentRoute(after)).toMatchObject({ key: currentRoute(before).key, params: { contentId: 'b' } })
  expect(after.routes[0]?.state?.routes[1]).toBe(before.routes[0]?.state?.routes[1])
})

test('`canGoBack` and `backTo` depend on the open pages', () => {
  expect(canGoBack(stateWith('Home'))).toBe(false)
  expect(canGoBack(stateWith('Home', 'Movie'))).toBe(true)
  expect(canGoBack(push(stateWith('Home'), 'Movie_Player'))).toBe(true)
  expect(backTo(createRouteState({ routes: [{ name: 'Movie_Player' }] }), 'Home')).toBeUndefined()
  const home = stateWith('Home')
  expect(backTo(home, 'Home')).toBe(home)
})
