// Ads and messages of the operator.
import type { Page } from '@playwright/test'
import type { DemoServer } from '../demo/server'
import { phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { openVariant } from './steps/menuSteps'
import { setHomeRails } from './steps/setHomeRails'
import { chooseFirstProfile, pageOfRoute, profileAt, signInAddress } from './steps/signInSteps'

const billboard = (page: Page) => page.getByTestId('castoolaads_button_action_pressable_element')
/** The first promotion has to load the code for promotions. */
const loadTimeout = { timeout: 30_000 }

/** Holds back the catalogue until the returned function is called, so that the loader has time to show its ad. */
async function holdFilms(page: Page): Promise<() => void> {
  let release = () => {}
  const released = new Promise<void>(resolve => (release = resolve))
  await page.route('**/movies/bundles/**', async route => {
    await released
    await route.continue()
  })
  return release
}

const requestCount = ({ requests }: DemoServer, path: string) =>
  requests.filter(request => request.path === path).length

test("on a television the arrow keys reach a billboard and a promo card, and the ad's view is reported once per visit", async ({
  page,
  remote,
  operator,
  signedIn,
  picture,
}) => {
  await setHomeRails(page, ['rectangle_rails', 'castoolaads', 'messages', 'long_rails'])
  await signedIn()
  await remote.expectFocus('home-rail-0-0')
  await expect(billboard(page)).toHaveAttribute('aria-label', 'Ad that suits you', loadTimeout)
  await remote.press('down')
  await remote.expectFocus('home-rail-1-0')
  await expect(page.getByTestId('castoolaads_image_element')).toHaveAttribute('data-loaded')
  await picture('promotion-billboard-tv')
  await remote.press('down')
  await remote.expectFocus('home-rail-2-0')
  await expect(page.getByTestId('promo_Home_pressable_element')).toHaveAttribute(
    'aria-label',
    /^A word from us Mar 5, 2026 The TV guide now/,
  )
  await picture('promotion-card-tv')
  await remote.press('down')
  await remote.expectFocus('home-rail-3-0')
  await remote.press('up', 'up', 'up')
  await remote.expectFocus('home-rail-0-0')
  await expect.poll(() => requestCount(operator, '/ads/seen/display')).toBe(1)

  const shown = page.getByTestId('castoolaads_image_element')
  const first = await shown.getAttribute('src')
  await remote.press('right', 'select')
  await expect(pageOfRoute(page, 'Movie')).toBeVisible()
  await remote.press('back')
  await remote.expectFocus('home-rail-0-1')
  await expect(shown).not.toHaveAttribute('src', first!)
  await expect.poll(() => requestCount(operator, '/ads/seen/display')).toBe(2)
})

test('the loader shows a promotion, and the update card on Home reloads the page', async ({
  page,
  remote,
  picture,
}) => {
  const releaseFilms = await holdFilms(page)
  await page.goto(`${signInAddress('demo')}&packageid=com.velqora.promotions`)
  await expect(page.getByTestId('castoolafullscreen_image_view_container')).toHaveAttribute('data-loaded', loadTimeout)
  await expect(page.getByTestId('loader_countdown_timer_text')).toHaveText('00:05')
  await picture('promotion-loader-tv')
  releaseFilms()
  await chooseFirstProfile(page)
  await expect(page.getByTestId('ota_title_text_label')).toHaveText('A new Velqora is here', loadTimeout)
  await expect(billboard(page)).toHaveCount(2)
  // If the card loads late, the focus is already on the rails below it.
  const install = page.getByTestId('ota_button_action_pressable_element')
  await expect(async () => {
    if ((await install.getAttribute('data-focused')) === null) await remote.press('up')
    await expect(install).toHaveAttribute('data-focused', { timeout: 500 })
  }).toPass()
  await picture('promotion-home-tv')
  const reload = page.waitForEvent('load')
  await remote.press('select')
  await reload
})

test('an ad server that never responds delays neither the start nor Home', async ({ page, operator, remote }) => {
  operator.rule({ path: /^\/ads\//, hang: true })
  await page.goto(`${signInAddress('demo')}&packageid=com.velqora.promotions`)
  await expect(page.getByTestId('loader_countdown_timer_text')).toHaveCount(0)
  await chooseFirstProfile(page)
  await expect(page.getByText('Top picks')).toBeVisible()
  await expect(page.locator('[data-filling]')).toHaveCount(0)
  await expect.poll(remote.focused).toBeTruthy()
})

test('an image that the network blocks is loaded through the proxy, and a billboard without an image disappears', async ({
  page,
  operator,
  signedIn,
  expectedErrors,
  remote,
}) => {
  expectedErrors.push(/-banner\.jpg/)
  const timesProxied = () =>
    operator.requests.filter(({ path, query }) => path === '/proxy/' && query.url?.includes('-banner')).length
  await page.route(/^[^?]*-banner\.jpg/, route => route.abort())
  await setHomeRails(page, ['square_rails', 'castoolaads', 'long_rails'])
  await signedIn()
  await expect(page.getByTestId('castoolaads_image_element')).toHaveAttribute('data-loaded', loadTimeout)
  expect(timesProxied()).toBe(1)

  await page.route(/\/proxy\/.*-banner\.jpg/, route => route.abort())
  const proxyFailure = page.waitForEvent('requestfailed', request => request.url().includes('/proxy/'))
  await page.reload()
  await chooseFirstProfile(page)
  await proxyFailure
  await expect(billboard(page)).toHaveCount(0)
  await remote.expectFocus('home-rail-0-0')
  await remote.press('down')
  await remote.expectFocus('home-rail-2-0')
})

test("the operator's own ad is only shown on its dates, and opens no web page on a television", async ({
  page,
  host,
  remote,
  signedIn,
  picture,
}) => {
  await host.preset('openAddress', { opened: [] })
  const now = Math.floor(Date.now() / 1000)
  await setHomeRails(page, ['rectangle_rails'], {}, ({ screens }) => {
    const { content } = screens!.find(({ type }) => type === 'Home')!
    const ad = { type: 'Ads', image_url: 'https://ads.example/sale.svg', url: 'https://shop.example/sale' }
    const dates = [{ ut_end: now - 60 }, { ut_start: now + 86_400 }, { ut_start: now - 60, ut_end: now + 86_400 }]
    content!.unshift(...dates.map(period => ({ ads: { ...ad, ...period } }) as never))
  })
  const svg =
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 800 100"><rect width="800" height="100" fill="teal"/></svg>'
  await page.route('https://ads.example/**', route => route.fulfill({ contentType: 'image/svg+xml', body: svg }))
  await signedIn()
  const ad = page.getByTestId('ad_pressable_element')
  await expect(ad).toHaveCount(1)
  await remote.expectFocus('home-rail-0-0')
  await expect(ad).toHaveAttribute('data-focused', '')
  await picture('promotion-own-ad')
  await remote.press('select')
  expect(await page.evaluate('hostSwitches.openAddress.opened')).toEqual([])
})

test('a subscriber gets a single reminder of the renewal', async ({ page, picture }) => {
  await page.goto(signInAddress('gracing'))
  await chooseFirstProfile(page)
  await expect(page.getByTestId('message_text_label')).toHaveText('Your subscription renews soon', loadTimeout)
  await page.getByTestId('message_text_label').scrollIntoViewIfNeeded()
  await picture('promotion-renewal-tv')
})

test.describe('on a phone', () => {
  test.use(phone)

  test("a tap on a billboard opens the advertiser's page, and is reported", async ({
    page,
    host,
    operator,
    picture,
  }) => {
    await host.preset('openAddress', { opened: [] })
    const releaseFilms = await holdFilms(page)
    await page.goto(`${signInAddress('demo', '/phone/')}&packageid=com.velqora.promotions`)
    await expect(page.getByTestId('castoolafullscreen_image_view_container')).toHaveAttribute(
      'data-loaded',
      loadTimeout,
    )
    await picture('promotion-loader-phone')
    releaseFilms()
    await expect(profileAt(page, 0)).toBeVisible({ timeout: 15_000 })
    await chooseFirstProfile(page)
    await expect(pageOfRoute(page, 'Home')).toBeVisible()
    await billboard(page).last().scrollIntoViewIfNeeded()
    await expect(page.getByTestId('castoolaads_image_element').last()).toHaveAttribute('data-loaded')
    await picture('promotion-home-phone')
    await billboard(page).last().tap()
    await expect.poll(() => requestCount(operator, '/ads/seen/click')).toBe(1)
    expect(await page.evaluate('hostSwitches.openAddress.opened')).toEqual([
      expect.stringMatching(/\/ads\/offer\.html$/),
    ])
  })

  test("promotions at the top of a page don't overlap its menus", async ({ page, host, picture }) => {
    await openVariant(page, 'promotions', '/phone/')
    await host.call('navigation', 'startAt', 'Series')
    await expect(page.getByTestId('ad_pressable_element').locator('img')).toHaveAttribute('data-loaded')
    await expect(page.getByTestId('grid_view_container').or(page.getByText('Very Small Museums')).first()).toBeVisible()
    await picture('promotion-header-phone')
  })
})
