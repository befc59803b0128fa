/*
 * Runs menu presses against the real navigation state and compares the stack of pages they leave.
 * Pages are written by name, with an extra screen's type after a colon. Navigation and the auth
 * store are shared by the cases, so each one starts navigation anew and goes home before it pushes
 * its pages.
 */
import { expect, test } from 'vitest'
import { Navigation, startNavigation } from '../../app/routes/navigation'
import { currentStack } from '../../app/routes/routeTree'
import { authStore } from '../../app/stores/authStore'
import { onPress } from './menuPress'

function open(page: string) {
  const [name = '', extraType] = page.split(':')
  Navigation.push(name, extraType ? { extraType } : undefined)
}

// With Home, Movies, Movie and Actor open, a press on Movies goes back twice; with only Home and
// Movie, it replaces Movie. "constructor" must count as an unknown menu, although every plain
// object inherits a property of that name.
test.each([
  ['Home', 'Home', 'Movies', 'Home Movies'],
  ['Home Movies', 'Movies', 'Series', 'Home Series'],
  ['Home Movies', 'Movies', 'Movies', 'Home Movies'],
  ['Home Movies Movie Actor', 'Movies', 'Movies', 'Home Movies'],
  ['Home Movie', 'Movies', 'Movies', 'Home Movies'],
  ['Home Movies Movie', 'Movies', 'Home', 'Home'],
  ['Home', 'Home', 'Account', 'Home Settings'],
  ['Home', 'Home', 'Settings', 'Home'],
  ['Home', 'Home', 'constructor', 'Home ExtraScreen:constructor'],
  ['Home ExtraScreen:Kids', 'Kids', 'Sport', 'Home ExtraScreen:Sport'],
  ['Home ExtraScreen:Kids Movie', 'Movies', 'Kids', 'Home ExtraScreen:Kids'],
  ['Home Movies', 'Movies', 'Switch Profile', 'Profiles'],
])('on the pages %s, with %s active, a press on %s leaves %s', (pages, active, menu, left) => {
  startNavigation('Language')
  authStore.setState({ profiled: true })
  Navigation.goHome()
  pages.split(' ').slice(1).forEach(open)
  onPress(menu, active)
  const { routes } = currentStack(Navigation.getState()!)
  expect(routes.map(({ name, params }) => (params?.extraType ? `${name}:${params.extraType}` : name)).join(' ')).toBe(
    left,
  )
})
