import { expect, test } from 'vitest'
import { Navigation, startNavigation } from '../../base/app/routes/navigation'
import { currentStack } from '../../base/app/routes/routeTree'
import { authStore } from '../../base/app/stores/authStore'
import { onPress } from './press'

function open(page: string) {
  const [name = '', extraType] = page.split(':')
  Navigation.push(name, extraType ? { extraType } : undefined)
}

test.each([
  ['Home', 'Movies', 'Home Movies'],
  ['Home Movies', 'Series', 'Home Series'],
  ['Home Movies', 'Movies', 'Home Movies'],
  ['Home Movies Movie Actor', 'Movies', 'Home Movies'],
  ['Home Movie', 'Movies', 'Home Movies'],
  // Pages of another type are open above the menu's page.
  ['Home Movies Series Seasons', 'Movies', 'Home Movies'],
  ['Home Favorites Movie', 'Favorites', 'Home Favorites'],
  ['Home Movies Movie', 'Home', 'Home'],
  ['Home', 'Account', 'Home Settings'],
  ['Home', 'Settings', 'Home'],
  ['Home', 'constructor', 'Home ExtraScreen:constructor'],
  ['Home ExtraScreen:Kids', 'Sport', 'Home ExtraScreen:Sport'],
  ['Home ExtraScreen:Kids Movie', 'Kids', 'Home ExtraScreen:Kids'],
  ['Home Movies', 'Switch Profile', 'Profiles'],
])('with the open pages %s, a press on the menu entry %s results in %s', (pages, menu, result) => {
  startNavigation('Language')
  authStore.setState({ profiled: true })
  Navigation.goHome()
  pages.split(' ').slice(1).forEach(open)
  onPress(menu)
  const { routes } = currentStack(Navigation.getState()!)
  expect(routes.map(({ name, params }) => (params?.extraType ? `${name}:${params.extraType}` : name)).join(' ')).toBe(
    result,
  )
})
