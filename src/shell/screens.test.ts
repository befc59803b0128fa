import { expect, test } from 'vitest'
import { ACCOUNT_ROUTES, MENU_ROUTES, PLAYER_ROUTES, START_ROUTES } from '../base/app/routes/routeNames'
import { getScreenComponent } from '../base/app/routes/screenRegistry'
import { ACCOUNT_PAGES } from '../pages/account/accountPages'
import { ScreensMap } from './navigation/screensMap'
import { initScreens } from './screens'

test('every route has a page', () => {
  initScreens()
  // These two components look up their pages by the name of the route.
  const pagesOf = new Map([
    [getScreenComponent('Home'), ScreensMap],
    [getScreenComponent('Register'), ACCOUNT_PAGES],
  ])
  const routes = [...MENU_ROUTES, ...PLAYER_ROUTES, ...START_ROUTES, ...ACCOUNT_ROUTES]
  const missing = routes.filter(name => {
    const screen = getScreenComponent(name)
    const pages = pagesOf.get(screen)
    return !screen || (pages && !pages[name])
  })
  expect(missing).toEqual([])
})
