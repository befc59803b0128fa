import { expect, test } from 'vitest'
import {
  back,
  backTo,
  canGoBack,
  createState,
  currentRoute,
  navigate,
  push,
  type RouteState,
  replace,
  reset,
} from './routeTree'

const open = (...names: string[]) => reset({ routes: names.map(name => ({ name })) })

// "Navigator(Home Movie) Movie_Player"
const shown = ({ routes }: RouteState): string =>
  routes.map(({ name, state }) => (state ? `${name}(${shown(state)})` : name)).join(' ')

test.each([
  ['a page of the menu opens inside it', navigate(open('Home'), 'Movies'), 'Navigator(Home Movies)'],
  ['an open page is returned to', navigate(open('Home', 'Movies', 'Movie'), 'Movies'), 'Navigator(Home Movies)'],
  ['a player fills the window', navigate(open('Home', 'Movie'), 'Movie_Player'), 'Navigator(Home Movie) Movie_Player'],
  ['a menu page leaves the player', navigate(push(open('Home'), 'Movie_Player'), 'Movie'), 'Navigator(Home Movie)'],
  ['the start flow knows no menu', navigate(open('Language'), 'Home'), 'Language Navigator(Home)'],
  ['unknown names lead nowhere', navigate(open('Home'), 'Nowhere'), 'Navigator(Home)'],
  ['push always adds', push(open('Home', 'Movie'), 'Movie'), 'Navigator(Home Movie Movie)'],
  [
    'a player leads on to details',
    push(push(open('Home'), 'Album_Player'), 'Album', {}, true),
    'Navigator(Home) Album_Player Navigator(Album)',
  ],
  ['also without being told to', push(open('Album_Player'), 'Album'), 'Album_Player Navigator(Album)'],
  [
    'replacing a player by details',
    replace(push(open('Home'), 'Album_Player'), 'Album'),
    'Navigator(Home) Navigator(Album)',
  ],
  ['replacing a page', replace(open('Home', 'Movie'), 'Movies'), 'Navigator(Home Movies)'],
  ['replacing everything inside the menu', replace(open('Home', 'Movie'), 'Login'), 'Login'],
  ['resetting to the start flow', reset({ index: 0, routes: [{ name: 'Loader' }] }), 'Loader'],
  [
    'resetting to the page at the index',
    reset({ index: 0, routes: [{ name: 'Home' }, { name: 'Movie' }] }),
    'Navigator(Home)',
  ],
  ['back inside the menu', back(open('Home', 'Movie')), 'Navigator(Home)'],
  ['back from a player', back(push(open('Home'), 'Movie_Player')), 'Navigator(Home)'],
  ['back on the first page', back(open('Home')), 'Navigator(Home)'],
  ['back to Home', backTo(open('Home', 'Movies', 'Movie'), 'Home'), 'Navigator(Home)'],
])('%s', (_, tree, expected) => {
  expect(tree && shown(tree)).toBe(expected)
})

test('a page that is returned to gets the new parameters, and the pages below stay the same', () => {
  const before = push(push(open('Home'), 'Movies'), 'Movie', { contentId: 'a' })
  const after = navigate(before, 'Movie', { contentId: 'b' })
  expect(currentRoute(after)).toMatchObject({ key: currentRoute(before).key, params: { contentId: 'b' } })
  expect(after.routes[0]?.state?.routes[1]).toBe(before.routes[0]?.state?.routes[1])
})

test('what leads back', () => {
  expect(canGoBack(open('Home'))).toBe(false)
  expect(canGoBack(open('Home', 'Movie'))).toBe(true)
  expect(canGoBack(push(open('Home'), 'Movie_Player'))).toBe(true)
  expect(backTo(createState({ routes: [{ name: 'Movie_Player' }] }), 'Home')).toBeUndefined()
  const home = open('Home')
  expect(backTo(home, 'Home')).toBe(home)
})
