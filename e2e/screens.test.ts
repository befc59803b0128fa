import type { Page, Route } from '@playwright/test'
import { AUDIO_PLAYER_ROUTES } from '../src/base/app/routes/audioPlayerRoutes'
import { changeDescriptor } from './steps/changeDescriptor'
import { expect, test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { openScreen } from './steps/menuSteps'
import { accessibleName } from './steps/railSteps'
import { expectRoute } from './steps/route'
import { profileAt } from './steps/signInSteps'
import { stopClock } from './steps/stopClock'

test('Back leads from a page to Home, and from Home to the exit dialog', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn('Movies')
  await expect(page.locator('[data-route="Movies"]')).toBeVisible()
  await remote.press('back')
  await remote.expectFocus('btn-main')
  // While the loader is shown, Back doesn't open the exit dialog.
  await expect(page.getByTestId('loader_focus_target_button')).toHaveCount(0)
  await stopClock(page)

  const exitDialog = page.getByRole('dialog')
  await remote.press('back')
  await remote.expectFocus('modal-yes')
  await expect(exitDialog).toContainText('5 seconds')
  await picture('exit-question')
  await page.clock.runFor(1000)
  await expect(exitDialog).toContainText('4 seconds')
  await remote.press('back')
  await expect(exitDialog).toHaveCount(0)
  await remote.expectFocus('btn-main')

  await remote.press('back')
  await expect(exitDialog).toContainText('5 seconds')
  await remote.press('right')
  await remote.press('select')
  await expect(exitDialog).toHaveCount(0)

  await remote.press('back')
  await page.clock.runFor(4000)
  await expect(exitDialog).toContainText('1 seconds')
  await page.clock.runFor(1000)
  await expect(exitDialog).toHaveCount(0)
  await remote.expectFocus('btn-main')
})

test('"yes" leaves the application', async ({ page, remote, signedIn }) => {
  await page.addInitScript(() => {
    const close = () => {
      document.title = 'Closed'
      return true
    }
    Object.assign(Reflect.get(window, 'hostSwitches'), { exitApp: { close } })
  })
  await signedIn()
  await remote.expectFocus('btn-main')
  // While the loader is shown, Back doesn't open the exit dialog.
  await expect(page.getByTestId('loader_focus_target_button')).toHaveCount(0)
  await remote.press('back')
  await remote.expectFocus('modal-yes')
  await remote.press('select')
  await expect(page).toHaveTitle('Closed')
})

test('on devices where Back is a step in the history, the exit dialog opens as well, and "yes" leaves', async ({
  page,
  remote,
  signedIn,
  host,
}) => {
  await page.addInitScript(() => Object.defineProperty(window, 'PLATFORM', { get: () => 'firetv', set() {} }))
  await signedIn()
  await remote.expectFocus('btn-main')
  await expect(page.getByTestId('loader_focus_target_button')).toHaveCount(0)
  await host.call('navigation', 'showTitle', 'Movies', 'm1')
  await expectRoute(page, 'Movie')
  const goBack = () => page.evaluate(() => history.back())
  await goBack()
  await expectRoute(page, 'Home')
  await remote.expectFocus('btn-main')
  await goBack()
  await remote.expectFocus('modal-yes')
  await remote.press('select')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  // The page removes its history entry, so that the device handles the next Back.
  await expect.poll(() => page.evaluate(() => history.state)).not.toBe('closes')
})

test('a channel covers the whole window, and Back returns to its tile', async ({ page, remote, signedIn, picture }) => {
  await signedIn()
  await expectHomeLoaded(page)
  const focused = page.locator('[data-focused]')
  do await remote.press('down')
  while ((await accessibleName(focused)) !== 'Linden')
  // The accessible name includes the tile's badges.
  await expect(focused).toHaveAccessibleName(/^Linden REPLAY/)
  const tile = await remote.focused()

  await remote.press('select')
  const player = page.locator('[data-route="Channel_Player"]')
  await expectRoute(page, 'Channel_Player')
  await expect(page.locator('[data-focus-key="side-menu"]')).toBeHidden()
  await picture('player')
  await remote.press('back')
  await expect(player).toHaveCount(0)
  await expect.poll(remote.focused).toBe(tile)
})

test('a television ignores a short outage, and restarts after a longer one', async ({
  page,
  remote,
  network,
  signedIn,
}) => {
  await page.clock.install()
  await signedIn()
  await remote.expectFocus('btn-main')
  await page.clock.runFor(5000)

  const notice = page.getByText('Reconnecting...')
  await network(false)
  await page.clock.runFor(3000)
  await network(true)
  await page.clock.runFor(3000)
  await expect(notice).toHaveCount(0)

  await network(false)
  await page.clock.runFor(7000)
  await expect(notice).toBeVisible()
  await remote.expectFocus('modal-restart')
  await network(true)
  await expect(profileAt(page, 0)).toBeVisible()
})

test('a page that is missing in the descriptor shows a message', async ({
  page,
  remote,
  expectedErrors,
  signedIn,
  picture,
}) => {
  expectedErrors.push(/no screen "Education"/)
  await signedIn()
  await remote.expectFocus('btn-main')
  await openScreen(page, 'Education')
  await expect(page.getByText('This page is not available.')).toBeVisible()
  await picture('no-screen')
  await remote.press('back')
  await remote.expectFocus('btn-main')
})

test('screens that are missing or empty in the descriptor cause no broken pages', async ({
  page,
  remote,
  host,
  expectedErrors,
  signedIn,
}) => {
  expectedErrors.push(/no screen "Search"/)
  await changeDescriptor(page, descriptor => {
    const screens = descriptor.screens!.filter(({ type }) => type !== 'Search' && type !== 'Music Player')
    const list = { type: 'Movies', list: 'none' }
    const content = [{ rectangle_rails: { content: { type: 'Content List', list } } }]
    Object.assign(screens.find(({ type }) => type === 'Movies')!, { hero: [], header: [], content })
    Object.assign(descriptor, { screens })
  })
  await signedIn()
  await expectHomeLoaded(page)
  await expect(page.locator('[data-focus-key="menuitem-Home"]')).toBeAttached()
  await expect(page.locator('[data-focus-key="menuitem-Search"]')).toHaveCount(0)
  await openScreen(page, 'Search')
  await expect(page.getByText('This page is not available.')).toBeVisible()
  await openScreen(page, 'Movies')
  await remote.expectFocus('empty-state-button')
  await host.call('navigation', 'playTitle', 'Albums', 'al1')
  await remote.expectFocus('playpause')
})

test('a player without anything to play returns to the page before it', async ({ page, remote, signedIn }) => {
  await signedIn()
  await expectHomeLoaded(page)
  await remote.press('down', 'down')
  await remote.press('right')
  await remote.expectFocus('home-rail-0-1')
  for (const name of AUDIO_PLAYER_ROUTES.filter(name => name !== 'Playlist Audio Player')) {
    await openScreen(page, name)
    await page.evaluate(() => new Promise(requestAnimationFrame))
    await expect(page.locator(`[data-route="${name}"]`)).toHaveCount(0)
    await expect.poll(remote.focused, `after ${name}`).toBe('home-rail-0-1')
  }
  for (const name of ['Playlist Player', 'Playlist Audio Player']) {
    await openScreen(page, name)
    await remote.expectFocus('btn-main')
    await expect(page.locator(`[data-route="${name}"]`)).toHaveCount(0)
  }
})

// Reduces Home to a single list, because the first of several lists to load would take the focus.
const withPlainHome = (page: Page) =>
  page.route('**/app.json', async route => {
    const response = await route.fetch()
    const descriptor = await response.json()
    const home = descriptor.screens.find(({ type }: { type: string }) => type === 'Home')
    Object.assign(home, { hero: [], content: home.content.slice(1, 2) })
    await route.fulfill({ response, json: descriptor })
  })

test('a page that was covered while it loaded takes the focus when it returns and has its content', async ({
  page,
  remote,
  operator,
  signedIn,
}) => {
  await withPlainHome(page)
  operator.rule({ path: 'lists', delay: 2000 })
  await signedIn()
  await remote.expectFocus('home-loader-focus')
  await openScreen(page, 'Movie')
  await expect(page.locator('[data-route="Movie"]')).toBeVisible()
  await remote.press('back')
  await remote.expectFocus('home-rail-0-0')
})

test('a Home that was covered while its hero loaded can be left', async ({ page, remote, signedIn }) => {
  const heldRequest = new Promise<Route>(hold => void page.route(/hero_list/, hold))
  await signedIn()
  await remote.expectFocus('home-loader-focus')
  await expect(page.locator('[data-rail]').first()).toBeAttached()
  await openScreen(page, 'Movie')
  await expect(page.locator('[data-route="Movie"]')).toBeVisible()
  await remote.press('back')
  await remote.expectFocus('home-rail-0-0')
  // Until the loader is gone, a hero takes the focus.
  await expect(page.locator('[data-focus-key="home-loader-focus"]')).toHaveCount(0)
  await (await heldRequest).continue()
  await expect(page.locator('[data-focus-key="btn-main"]')).toBeAttached()
  await remote.expectFocus('home-rail-0-0')
  await remote.press('back')
  await remote.expectFocus('modal-yes')
})

test('a Home without anything to show can be left as well', async ({ page, remote, operator, signedIn }) => {
  await withPlainHome(page)
  operator.rule({ path: 'lists', body: [] })
  await signedIn()
  await remote.expectFocus('empty-state-button')
  await expect(page.getByText('Nothing here yet')).toBeVisible()
  await expect(page.getByRole('progressbar')).toHaveCount(0)
  await remote.press('back')
  await remote.expectFocus('modal-yes')
})

test('a page whose code is late shows a loader, and can be left', async ({
  page,
  remote,
  signedIn,
  expectedErrors,
  picture,
}) => {
  // This test signs in twice.
  test.slow()
  const code = /assets\/Settings/
  expectedErrors.push(code)
  await page.route(code, route => route.abort())
  await signedIn()
  await expectHomeLoaded(page)
  await openScreen(page, 'Settings')
  const settings = page.locator('[data-route="Settings"]')
  await expect(settings.getByRole('progressbar')).toBeVisible()
  await remote.expectFocus('page-loading')
  await picture('late-page')
  await remote.press('back')
  await expect(settings).toHaveCount(0)

  await page.unroute(code)
  let release = () => {}
  const released = new Promise<void>(resolve => (release = resolve))
  await page.route(code, route => released.then(() => route.continue()))
  await openScreen(page, 'Settings')
  await remote.expectFocus('page-loading')
  release()
  await expect(settings.locator('[data-focus-key="menuitem-Logout"]')).toBeVisible()
  await remote.press('back')
  await remote.expectFocus('btn-main')

  await page.unroute(code)
  await page.route(code, route => route.abort())
  await signedIn('Home', '/web/')
  await expectHomeLoaded(page)
  await openScreen(page, 'Settings')
  await page.getByRole('button', { name: 'Back' }).click()
  await expect(settings).toHaveCount(0)
})
