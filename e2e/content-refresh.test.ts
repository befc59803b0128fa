import { changeDescriptor } from './steps/changeDescriptor'
import { browser } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { expectRoute } from './steps/route'
import { chooseFirstProfile, signInAddress } from './steps/signInSteps'
import { storedDocument } from './steps/storedDocument'

const TWO_DAYS_MS = 2 * 24 * 3600 * 1000
const STARTED_FILM = /the_harbour_keeps_count/

test('Home refreshes an old catalogue, drops a removed title, and keeps the focus on its title', async ({
  page,
  remote,
  host,
  operator,
  signedIn,
  picture,
}) => {
  await changeDescriptor(page, ({ components }) => {
    for (const dialog of components?.modals ?? []) dialog.background_color = '#ffffff'
  })
  await page.clock.install()
  await signedIn()
  await expectHomeLoaded(page)
  await remote.press('down', 'down')
  await remote.expectFocus('home-rail-0-0')
  await remote.press('right')
  await remote.expectFocus('home-rail-0-1')
  await host.call('navigation', 'open', 'Movies')
  await expectRoute(page, 'Movies')
  await page.clock.setSystemTime(Date.now() + TWO_DAYS_MS)

  operator.requests.length = 0
  operator.rule({ path: 'movies/bundles', delay: 1500 })
  // The new catalogue lacks a film that the viewer has started.
  await page.route(/movies\/bundles\/\w+_bundle_v3/, async route => {
    const response = await route.fetch()
    const text = await response.text()
    await route.fulfill({ response, body: text.replaceAll('"_id":"m1"', '"_id":"new"') })
  })
  const tile = (index: number) => page.locator(`[data-focus-key="home-rail-0-${index}"]`)
  await expect(tile(0)).toHaveAttribute('data-testid', STARTED_FILM)
  const next = (await tile(1).getAttribute('data-testid')) ?? ''
  await host.call('navigation', 'open', 'Home')
  const isRequested = (part: string) => operator.requests.some(({ path }) => path.includes(part))
  await expect.poll(() => isRequested('movies/bundles'), { timeout: 30_000 }).toBe(true)
  await expect(page.getByTestId('reload_text_label')).toHaveText('Getting the latest titles')
  await expect(page.getByTestId('reload_text_label')).toHaveCSS('color', 'rgb(20, 20, 20)')
  await picture('renewal-tv')
  expect(isRequested('auth/login')).toBe(true)
  await expect(page.getByTestId('reload_text_label')).toHaveCount(0)
  await expect(tile(0)).toHaveAttribute('data-testid', next)
  await remote.expectFocus('home-rail-0-0')
  // The hero's list is refreshed too.
  await expect.poll(() => isRequested('hero_list')).toBe(true)
})

test.describe('browser', () => {
  test.use(browser)

  test('after a long sleep, Home loads the new guide as soon as the network is back', async ({
    page,
    host,
    operator,
    signedIn,
    network,
    expectedErrors,
  }) => {
    // After an interrupted request for a bundle, its older name is tried, which the demo lacks.
    expectedErrors.push(/_bundle\.json/)
    await page.clock.install()
    await signedIn('Home', '/web/')
    await expectHomeLoaded(page)
    await network(false)
    await page.clock.setSystemTime(Date.now() + TWO_DAYS_MS)
    await host.call('appState', 'report', 'active')
    await page.clock.runFor(30_000)
    await expect(page.getByTestId('reload_text_label')).toHaveCount(0)
    operator.requests.length = 0
    await network(true)
    await expect.poll(() => operator.requests.some(({ path }) => path.includes('/epg/'))).toBe(true)
  })
})

test("Home retries the new day's guide if it can't be loaded at midnight", async ({
  page,
  host,
  operator,
  signedIn,
  expectedErrors,
}) => {
  expectedErrors.push(/503/)
  const nextDay = new Date(new Date().setHours(24))
  const name = `_${String(nextDay.getDate()).padStart(2, '0')}-${nextDay.getMonth() + 1}-${nextDay.getFullYear()}_`
  const endOutage = operator.rule({ path: name, status: 503 })
  await page.clock.install()
  await signedIn()
  await expectHomeLoaded(page)
  /**
   * Expects a request for the guide. The clock advances in steps, because a retry is only scheduled when the previous
   * request has failed.
   */
  const expectRequest = async () => {
    const isRequested = async () => {
      await page.clock.runFor(20_000)
      return operator.requests.some(({ path }) => path.includes('/epg/'))
    }
    await expect.poll(isRequested).toBe(true)
    operator.requests.length = 0
  }
  operator.requests.length = 0
  await page.clock.setSystemTime(new Date().setHours(24, 1))
  await host.call('appState', 'report', 'active')
  await expectRequest()
  await expectRequest()
  endOutage()
  await expectRequest()
})

test('Home that opens during an outage of the catalogue loads it afterwards, without a press', async ({
  page,
  operator,
  expectedErrors,
}) => {
  // After a failure, an older format of the bundles is requested, which the demo doesn't have.
  expectedErrors.push(/503/, /_bundle\.json/)
  const endOutage = operator.rule({ path: '/bundles/', status: 503 })
  await page.clock.install()
  await page.goto(signInAddress('demo'))
  await chooseFirstProfile(page)
  const channel = page.getByTestId('item_channels_linden_pressable_element')
  await page.clock.runFor(120_000)
  await expect(channel).toHaveCount(0)
  endOutage()
  const countLater = async () => {
    await page.clock.fastForward(60_000)
    return channel.count()
  }
  await expect.poll(countLater, { timeout: 30_000 }).toBeGreaterThan(0)
})

for (const status of [403, 404]) {
  test(`Home says that the catalogue is missing if its files have the status ${status}, and offers to load it again`, async ({
    page,
    remote,
    operator,
    expectedErrors,
  }) => {
    expectedErrors.push(/bundles/)
    const recover = operator.rule({ path: '/bundles/', status })
    await page.goto(signInAddress('demo'))
    await chooseFirstProfile(page)
    const dialog = page.getByTestId('catalogue_missing_modal_view_container')
    await expect(dialog).toContainText('The service isn’t available right now')
    await remote.expectFocus('modal-refresh')
    recover()
    await remote.press('select')
    await chooseFirstProfile(page)
    await expectHomeLoaded(page)
    await expect(dialog).toHaveCount(0)
  })
}

test('a device that was removed from the account signs out, and deletes only itself from the list of devices', async ({
  page,
  host,
}) => {
  await page.clock.install()
  await page.goto(signInAddress('kicked'))
  await chooseFirstProfile(page)
  const document = () => storedDocument(page, 'profiles_v2.json', 'kicked')
  const before = await document()
  await host.call('navigation', 'open', 'Movies')
  await expectRoute(page, 'Movies')
  await page.clock.setSystemTime(Date.now() + TWO_DAYS_MS)
  await host.call('navigation', 'open', 'Home')
  await expect(page.getByTestId('login_show_form')).toBeVisible({ timeout: 30_000 })
  await expect.poll(async () => (await document()).devices.length).toBe(before.devices.length - 1)
  expect((await document()).profiles).toEqual(before.profiles)
})

test('a viewer whose account has expired meanwhile is signed out, and sees the reason', async ({
  page,
  host,
  signedIn,
}) => {
  await page.clock.install()
  await signedIn()
  await host.call('navigation', 'open', 'Movies')
  await expectRoute(page, 'Movies')
  await page.route('**/auth/login', async route => {
    const response = await route.fetch()
    const reply = await response.json()
    await route.fulfill({ response, json: { ...reply, user: { ...reply.user, status: 'expired' } } })
  })
  await page.clock.setSystemTime(Date.now() + TWO_DAYS_MS)
  await host.call('navigation', 'open', 'Home')
  await expect(page.getByText(/^Your subscription has ended/)).toBeVisible({ timeout: 30_000 })
  await expect(page.getByTestId('login_show_form')).toBeVisible()
})

test('the settings contain the legal notice, which the arrow keys scroll', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await page.setViewportSize({ width: 1280, height: 720 })
  await page.route('**/app.json*', async route => {
    const descriptor = await (await route.fetch()).json()
    for (const text of descriptor.authentication.disclaimer.translations.translations) text.t = text.t.repeat(8)
    await route.fulfill({ json: descriptor })
  })
  await signedIn('Settings')
  await page.getByText('Legal notice', { exact: true }).click()
  await expect(page.getByText('This is a demo').first()).toBeVisible()
  await picture('disclaimer-tv')
  await remote.press('right')
  await remote.expectFocus('disclaimer-text')
  const offset = () => page.getByTestId('disclaimer_scroll_view').evaluate(view => view.scrollTop)
  await remote.press('down')
  await expect.poll(offset).toBeGreaterThan(0)
  await remote.press('up')
  await expect.poll(offset).toBe(0)
  await remote.press('left')
  expect(await remote.focused()).toMatch(/^menuitem-/)
})
