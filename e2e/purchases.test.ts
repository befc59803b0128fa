import type { Page, Route } from '@playwright/test'
import type { DemoServer } from '../demo/server'
import { changeDescriptor } from './steps/changeDescriptor'
import { BROWSER_AND_PHONE, browser, phone, rotateDevice, tablet } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { enterCode, lockFilm } from './steps/parentalCode'
import { expectPlaying, setDirectPlayHome } from './steps/playerSteps'
import { expectFocusOn, focused, goToRail } from './steps/railSteps'
import type { Remote } from './steps/remote'
import { expectRoute } from './steps/route'
import { type Build, chooseFirstProfile, signInAddress } from './steps/signInSteps'

const ORDERS = /\/payperview\//
const offer = (page: Page) => page.getByTestId('payperview_modal_view_container')
const balance = (page: Page) => page.getByTestId('payperview_wallet_text')
const result = (page: Page) => page.getByTestId('payperview_result')
const tile = (page: Page, name: string) => page.getByRole('button', { name }).first()
const ordersAt = (operator: DemoServer) => operator.requests.filter(({ path }) => ORDERS.test(path)).length

/** Opens a Home with this title alone, for an account with 12 credits in its wallet. */
async function openHomeWith(page: Page, type: 'Movies' | 'Channels', id: string, build: Build = '/') {
  await setDirectPlayHome(page, type, [id])
  await page.goto(signInAddress('twelve', build))
  await chooseFirstProfile(page)
}

/** Presses the focused element, which has to open an offer. */
async function openOffer(remote: Remote) {
  await remote.press('select')
  await remote.expectFocus('payperview-rent')
}

async function openOfferOfTile(page: Page, remote: Remote, name = 'Corner Flag') {
  await expectFocusOn(page, name)
  await openOffer(remote)
}

/** The service processes the order, but its response never arrives. */
const loseResponses = (page: Page, afterOrder: () => unknown = () => {}) =>
  page.route(ORDERS, async route => {
    await route.fetch()
    afterOrder()
    await route.abort()
  })

test('a channel is rented only once however often OK is pressed, and still plays after a restart', async ({
  page,
  remote,
  operator,
  picture,
}) => {
  await openHomeWith(page, 'Channels', 'ch6')
  await openOfferOfTile(page, remote)
  await expect(balance(page)).toHaveText('12')
  await expect(page.getByTestId('payperview_wallet_badge')).toHaveCSS('background-color', 'rgb(255, 165, 0)')
  await expect(focused(page)).toContainText('Available for 2 days')
  await picture('offer-tv')

  const order = page.waitForRequest(ORDERS)
  await remote.press('select', 'select', 'select')
  expect((await order).url()).toMatch(/\/payperview\/rent\?client=Demo&deployment=Main&service=\w+$/)
  expect((await order).postDataJSON()).toMatchObject({
    username: 'twelve',
    currency: 'EUR',
    content_id: 'ch6',
    content_type: 'Channel',
    reporting: { ci: 'twelve', content: [] },
  })
  await expect(result(page)).toHaveText('All set. Enjoy.')
  await remote.press('select')
  await expect(balance(page)).toHaveText('7')
  await picture('offer-tv-paid')
  await expectRoute(page, 'Channel_Player')
  await expectPlaying(page)

  await page.reload()
  await chooseFirstProfile(page)
  await expectFocusOn(page, 'Corner Flag')
  await remote.press('select')
  await expectPlaying(page)
  expect(ordersAt(operator)).toBe(1)
})

test("an order that exceeds the credits isn't sent, and the dialog shows how many are missing", async ({
  page,
  remote,
  operator,
  picture,
}) => {
  await openHomeWith(page, 'Channels', 'ch6')
  await openOfferOfTile(page, remote)
  await remote.press('right', 'select')
  await remote.expectFocus('payperview-close')
  await expect(page.getByTestId(/^payperview_(your_balance|required|missing)_value$/)).toHaveText(['12', '20', '8'])
  await picture('offer-tv-insufficient')
  await remote.press('select')
  await expect(offer(page)).toHaveCount(0)
  await expectFocusOn(page, 'Corner Flag')
  expect(ordersAt(operator)).toBe(0)
})

test('if an order gets no response, the wallet is checked, and the payment is pending until that succeeds', async ({
  page,
  remote,
  operator,
  expectedErrors,
  picture,
}) => {
  expectedErrors.push(/ERR_FAILED|503/)
  await openHomeWith(page, 'Channels', 'ch6')
  let restoreSignIn = () => {}
  await loseResponses(page, () => (restoreSignIn = operator.rule({ path: '/auth/login', status: 503 })))
  await openOfferOfTile(page, remote)
  await remote.press('select')
  await expect(result(page)).toContainText('still confirming')
  await picture('offer-tv-pending')

  await remote.press('back')
  await openOfferOfTile(page, remote)
  await expect(result(page)).toContainText('still confirming')
  await remote.press('select')
  restoreSignIn()
  await expect(balance(page)).toHaveText('7', { timeout: 15_000 })
  await expectRoute(page, 'Channel_Player')
  expect(ordersAt(operator)).toBe(1)
})

test('if the connection is lost during an order, the payment is checked, and never reported as not charged', async ({
  page,
  remote,
  operator,
  expectedErrors,
  picture,
}) => {
  expectedErrors.push(/ERR_FAILED/)
  await openHomeWith(page, 'Channels', 'ch6')
  let completeOrder = async () => {}
  await page.route(ORDERS, async route => {
    const request = route.request()
    completeOrder = async () => void (await page.request.post(request.url(), { data: request.postDataJSON() }))
    await route.abort()
  })
  await openOfferOfTile(page, remote)
  await remote.press('select')
  await expect(result(page)).toContainText('still confirming')
  await picture('offer-tv-looked-into')
  await remote.press('select', 'right', 'select')
  await completeOrder()
  await expect(result(page)).toHaveText('All set. Enjoy.', { timeout: 15_000 })
  await expect(balance(page)).toHaveText('7')
  await expectRoute(page, 'Channel_Player')
  expect(ordersAt(operator)).toBe(1)
})

test('an order that the service refuses shows a message, and can be repeated', async ({
  page,
  remote,
  operator,
  expectedErrors,
  picture,
}) => {
  expectedErrors.push(/402/)
  await openHomeWith(page, 'Channels', 'ch6')
  operator.rule({ path: ORDERS, status: 402, body: { success: false, reason: 'ppv_refused' }, times: 1 })
  await openOfferOfTile(page, remote)
  await remote.press('select')
  await expect(result(page)).toHaveText('Your payment was declined. You weren’t charged.')
  await picture('offer-tv-refused')
  await remote.press('back')
  await openOfferOfTile(page, remote)
  await remote.press('select')
  await expect(result(page)).toHaveText('All set. Enjoy.')
  await expect(balance(page)).toHaveText('7')
})

test('a title that was paid for just before a restart plays after it', async ({ page, remote, operator }) => {
  await openHomeWith(page, 'Movies', 'm6')
  let isCharged = false
  await page.route(ORDERS, async route => (isCharged = (await route.fetch()).ok()))
  await openOfferOfTile(page, remote, 'The Slow Orbit of Juno Hale')
  await remote.press('right', 'select')
  await expect.poll(() => isCharged).toBe(true)

  await page.reload()
  await chooseFirstProfile(page)
  await expect(page.getByText('All set. Enjoy.')).toBeVisible()
  await expectFocusOn(page, 'The Slow Orbit of Juno Hale')
  await remote.press('select')
  await expectPlaying(page)
  expect(ordersAt(operator)).toBe(1)
})

test("a second tab waits for the order of the first one, and doesn't repeat it", async ({ page, remote, operator }) => {
  await openHomeWith(page, 'Channels', 'ch6')
  const second = await page.context().newPage()
  await second.addInitScript(() => Object.assign(window, { hostSwitches: { guard: { ms: 0 } } }))
  await openHomeWith(second, 'Channels', 'ch6')
  await expectFocusOn(second, 'Corner Flag')
  await second.keyboard.press('Enter')
  await expect(focused(second)).toHaveAttribute('data-focus-key', 'payperview-rent')

  const heldOrder = new Promise<Route>(hold => void page.route(ORDERS, hold))
  await openOfferOfTile(page, remote)
  await remote.press('select')
  const order = await heldOrder
  await second.keyboard.press('Enter')
  await expect.poll(() => second.evaluate('navigator.locks.query().then(({ pending }) => pending.length)')).toBe(1)
  await order.continue()
  await expect(result(second)).toHaveText('All set. Enjoy.')
  await expect(balance(second)).toHaveText('7')
  expect(ordersAt(operator)).toBe(1)
})

test("an offer that is closed after the payment doesn't start playback", async ({ page, remote }) => {
  await page.clock.install()
  await openHomeWith(page, 'Channels', 'ch6')
  await openOfferOfTile(page, remote)
  await remote.press('select')
  await expect(result(page)).toBeVisible()
  await remote.press('back')
  await expect(offer(page)).toHaveCount(0)
  await page.clock.runFor(6000)
  await expectRoute(page, 'Home')
  await remote.press('select')
  await expectRoute(page, 'Channel_Player')
})

test("a code that was entered before paying isn't requested again", async ({ page, remote, signedIn }) => {
  await lockFilm(page, 'm6')
  await signedIn()
  await goToRail(page, remote, 'Press play tonight', 'The Slow Orbit of Juno Hale')
  await remote.press('select')
  await enterCode(remote, '6092')
  await remote.expectFocus('payperview-rent')
  await remote.press('select')
  await expect(result(page)).toHaveText('All set. Enjoy.', { timeout: 15_000 })
  await expectRoute(page, 'Movie_Player')
  await expectPlaying(page)
})

test('a film that is rented from the hero starts playing', async ({ page, remote, signedIn }) => {
  await page.route(/movies\/lists\/hero_list\.json/, async route => {
    const details = await route.fetch({
      url: route
        .request()
        .url()
        .replace(/lists\/.*/, 'details/m6_details.json'),
    })
    await route.fulfill({ json: [{ items: [await details.json()] }] })
  })
  await signedIn()
  await expect(focused(page)).toHaveText('Rent or buy')
  await openOffer(remote)
  await remote.press('select')
  await expect(result(page)).toHaveText('All set. Enjoy.', { timeout: 15_000 })
  await expectRoute(page, 'Movie_Player')
  await expectPlaying(page)
})

test("a second OK doesn't rent the film, and buying it leaves its page open with the focus on Play", async ({
  page,
  remote,
  host,
  signedIn,
  picture,
}) => {
  await host.preset('guard', { ms: 600_000 })
  await signedIn()
  await host.call('navigation', 'push', 'Movie', { contentId: 'm6' })
  await expect(focused(page)).toHaveText('Rent or buy')
  await openOffer(remote)
  await remote.press('select', 'right', 'select')
  await expect(balance(page)).toHaveText('15')
  await expect(offer(page)).toHaveCount(0)
  await expectRoute(page, 'Movie')
  await expect(focused(page)).toHaveText(/^Play/)
  await expect(page.getByText('Yours to keep')).toBeVisible()
  await picture('offer-tv-bought-page')
  // Right after the offer has closed automatically, a press may have been meant for it, and doesn't start the film.
  await page.waitForTimeout(400)
  await remote.press('select')
  await expectPlaying(page)
})

test('a channel that is rented inside the player starts playing there', async ({ page, remote, picture }) => {
  await openHomeWith(page, 'Channels', 'ch1')
  await remote.expectFocus('home-rail-0-0')
  await remote.press('select')
  await expectPlaying(page)
  await page.keyboard.type('6')
  await expect(page.getByText('Rent or buy this title to watch it.')).toBeVisible()
  await remote.press('select')
  await remote.expectFocus('playpause')
  await openOffer(remote)
  await expect(offer(page)).toContainText('Corner Flag')
  await picture('offer-tv-player')
  await remote.press('select')
  await expect(result(page)).toBeVisible()
  await expect(offer(page)).toHaveCount(0)
  await expectPlaying(page)
  await expect(page.getByText('Rent or buy this title to watch it.')).toHaveCount(0)
})

test("an offer closes automatically if its code can't be loaded, or without a price in the viewer's currency", async ({
  page,
  remote,
  expectedErrors,
}) => {
  expectedErrors.push(/ERR_FAILED/, /no price in NOK/)
  await openHomeWith(page, 'Channels', 'ch6')
  await page.route(/\/Offer-[^/]*\.js/, route => route.abort(), { times: 1 })
  await expectFocusOn(page, 'Corner Flag')
  await remote.press('select')
  await expect(page.getByText('We could not reach the service.')).toBeVisible()
  await openOfferOfTile(page, remote)

  await page.route(/auth\/login/, async route => {
    await route.fulfill({ body: (await (await route.fetch()).text()).replace('"EUR"', '"NOK"') })
  })
  await remote.press('select')
  await expect(page.getByText('This offer isn’t available for your account.')).toBeVisible()
  await expect(offer(page)).toHaveCount(0)
  await expectFocusOn(page, 'Corner Flag')
})

const upsell = (page: Page) => page.getByTestId('upsell_main_view_container')

/** A film in Home's rails that isn't part of the demo's subscription. */
const UNSUBSCRIBED_FILM = 'Apples for the Ferryman'

/** Simulates a purchase in the shop: films that were only on offer become part of the subscription. */
const buyInShop = (page: Page) =>
  page.route(/\/products\/\w+_product\.json/, async route => {
    const product = await (await route.fetch()).json()
    product.bundles.movies.push(...product.upsell_bundles.movies.splice(0))
    await route.fulfill({ json: product })
  })

test('a title outside the subscription leads to the shop, and opens after a purchase there', async ({
  page,
  remote,
  operator,
  signedIn,
  picture,
}) => {
  await signedIn()
  await goToRail(page, remote, 'Press play tonight', UNSUBSCRIBED_FILM)
  await remote.press('select')
  await expectFocusOn(page, 'Refresh')
  await expect(upsell(page)).toContainText('Watch more with Plus')
  await expect(upsell(page).getByRole('img', { name: /\/store\/upgrade$/ })).toBeVisible()
  await expect(upsell(page).locator('[data-loaded]')).toBeVisible()
  await picture('upsell-tv')
  await remote.press('back')
  await expectFocusOn(page, UNSUBSCRIBED_FILM)
  await remote.press('select')
  await expectFocusOn(page, 'Refresh')
  await buyInShop(page)
  operator.requests.length = 0
  operator.rule({ path: 'auth/login', delay: 1000, times: 1 })
  await remote.press('select', 'select')
  await expect(page.getByTestId('loader_activity_indicator')).toBeVisible()
  await picture('upsell-tv-refresh')
  await chooseFirstProfile(page)
  expect(operator.requests.filter(({ path }) => path.includes('auth/login'))).toHaveLength(1)
  await goToRail(page, remote, 'Press play tonight', UNSUBSCRIBED_FILM)
  await remote.press('select')
  await expectRoute(page, 'Movie_Player')
})

test.describe('in a browser', () => {
  test.use(browser)

  test('screen readers announce the title and price of an offer, and the focus stays on an enabled button', async ({
    page,
    remote,
  }) => {
    await openHomeWith(page, 'Movies', 'm6', '/web/')
    await page.keyboard.press('Tab')
    await openOfferOfTile(page, remote, 'The Slow Orbit of Juno Hale')
    await expect(page.getByRole('dialog', { name: /^The Slow Orbit of Juno Hale .*12.* Rent or buy/ })).toBeVisible()
    await expect(page.getByRole('button', { name: /^Rent .*3 credits$/ })).toBeFocused()
    // A screen reader may miss a text whose live region appears together with it.
    await expect(offer(page).getByRole('status')).toBeAttached()
    await remote.press('select')
    await expect(offer(page).getByRole('status')).toHaveText('All set. Enjoy.')
    await expect(offer(page).locator(':focus')).toBeEnabled()
  })

  test("a double click on a film's button opens the offer, and doesn't close it again", async ({ page, host }) => {
    await host.preset('guard', { ms: 600 })
    await openHomeWith(page, 'Movies', 'm6', '/web/')
    await host.call('navigation', 'push', 'Movie', { contentId: 'm6' })
    await page.getByRole('button', { name: 'Rent or buy' }).dblclick()
    await expect(balance(page)).toHaveText('12')
  })
})

test.describe('on a phone', () => {
  test.use(phone)

  test('a film is rented by touch in a bottom sheet, which Back closes', async ({ page, remote, picture }) => {
    await openHomeWith(page, 'Movies', 'm6', '/phone/')
    const rent = page.getByRole('button', { name: /^Rent .*3 credits$/ })
    await tile(page, 'The Slow Orbit of Juno Hale').tap()
    await expect(page.getByTestId('bottom_sheet').filter({ has: rent })).toBeVisible()
    await page.touchscreen.tap(200, 60)
    await expect(offer(page).locator('[data-loaded]')).toBeVisible()
    await picture('offer-phone')
    await remote.press('back')
    await expect(offer(page)).toHaveCount(0)

    await tile(page, 'The Slow Orbit of Juno Hale').tap()
    await rent.tap()
    await expect(balance(page)).toHaveText('9')
    await picture('offer-phone-paid')
    await expectRoute(page, 'Movie_Player')
    await expectPlaying(page)
  })

  test("screen readers announce that the credits don't suffice", async ({ page }) => {
    await openHomeWith(page, 'Movies', 'm7', '/phone/')
    await tile(page, 'The Clockmaker of Sarn').tap()
    const rent = page.getByRole('button', { name: /^Rent .*99 credits$/ })
    await expect(rent).toBeVisible()
    const liveRegions = await page.getByRole('dialog').getByRole('status').elementHandles()
    await rent.tap()
    await expect(offer(page)).toContainText('Missing')
    const announcements = await Promise.all(liveRegions.map(region => region.textContent()))
    expect(announcements.join()).toContain('Not enough credit')
  })

  test("all dialogs fit a browser's page that stays in portrait while the phone is rotated", async ({
    page,
    picture,
  }) => {
    await setDirectPlayHome(page, 'Channels', ['ch7', 'ch1'])
    await page.goto(signInAddress('twelve', '/web/'))
    await chooseFirstProfile(page)
    await rotateDevice(page)
    await tile(page, 'Podium').tap()
    await expect(upsell(page)).toContainText('Watch more with Plus')
    await expect(upsell(page)).toBeInViewport({ ratio: 1 })
    await picture('upsell-phone-sideways')
    await page.keyboard.press('Escape')
    await tile(page, 'Linden').tap()
    await expectPlaying(page)
    await page.keyboard.type('5')
    const code = page.getByTestId('parental_content_container')
    await expect(code).toBeInViewport({ ratio: 1 })
    await picture('code-phone-sideways')
    await page.getByTestId('parental_cancel_button_pressable_element').tap()
  })

  test('over the player, the code and the offer are dialogs that fit the screen', async ({ page, host, picture }) => {
    await openHomeWith(page, 'Channels', 'ch1', '/phone/')
    await tile(page, 'Linden').tap()
    await expectPlaying(page)
    await page.keyboard.type('5')
    await expect(page.getByTestId('parental_content_container')).toBeInViewport({ ratio: 1 })
    await page.getByTestId('parental_cancel_button_pressable_element').tap()
    await page.setViewportSize({ width: 839, height: 412 })
    await page.keyboard.type('6')
    await expect(page.getByTestId('player_notice')).toContainText('Rent or buy')
    const purchase = page.locator('[data-focus-key="purchase"]')
    if (!(await purchase.isVisible())) await page.touchscreen.tap(200, 120)
    await purchase.tap()
    await expect(offer(page)).toBeInViewport({ ratio: 1 })
    await expect(page.getByTestId('bottom_sheet')).toHaveCount(0)
    await picture('offer-phone-player')
    // The offer stays open while the application is in the background.
    await host.call('appState', 'report', 'background')
    await host.call('appState', 'report', 'active')
    await page.getByRole('button', { name: /^Rent .*5 credits$/ }).tap()
    await expect(offer(page)).toHaveCount(0)
    await expectPlaying(page)
  })

  test('the bottom sheet shows how many credits are missing', async ({ page, picture }) => {
    await openHomeWith(page, 'Channels', 'ch6', '/phone/')
    await tile(page, 'Corner Flag').tap()
    await page.getByRole('button', { name: /^Buy .*20 credits$/ }).tap()
    await expect(page.getByTestId('payperview_missing_value')).toHaveText('8')
    await picture('offer-phone-insufficient')
    await page.getByTestId('payperview_close_button_pressable_element').tap()
    await expect(offer(page)).toHaveCount(0)
  })
})

for (const [name, device, build] of BROWSER_AND_PHONE) {
  test.describe(`the shop (${name})`, () => {
    test.use(device)

    test('opens outside the application, and a title bought there plays after a refresh', async ({
      page,
      host,
      picture,
    }) => {
      await host.preset('openAddress', { opened: [] })
      await openHomeWith(page, 'Movies', 'm8', build)
      await tile(page, UNSUBSCRIBED_FILM).click()
      await expect(upsell(page).locator('[data-loaded]')).toBeVisible()
      await picture(`upsell-${name}`)
      await upsell(page).getByRole('button', { name: 'More info' }).click()
      await expect(upsell(page).getByRole('button', { name: 'Refresh' })).toBeVisible()
      expect(await page.evaluate('hostSwitches.openAddress.opened')).toEqual([
        expect.stringMatching(/\/store\/upgrade$/),
      ])
      await buyInShop(page)
      await upsell(page).getByRole('button', { name: 'Refresh' }).click()
      await chooseFirstProfile(page)
      await tile(page, UNSUBSCRIBED_FILM).click()
      await expectRoute(page, 'Movie_Player')
    })
  })
}

test.describe('on a tablet', () => {
  test.use(tablet)

  for (const source of ['hero', 'film', 'person'] as const) {
    test(`an offer that was opened from a ${source} stays open while the tablet rotates`, async ({
      page,
      host,
      signedIn,
    }) => {
      const film = 'The Slow Orbit of Juno Hale'
      await changeDescriptor(page, ({ screens = [] }) => {
        const rails = screens.flatMap(({ type, content = [] }) =>
          /^(Movie|Actor) Details$/.test(type ?? '') ? content : [],
        )
        for (const rail of rails) Object.assign(rail.rectangle_rails!.content!, { play_directly: true })
      })
      await page.route(/\/movies\/lists\/.*\.json/, async route => {
        const address = route.request().url()
        const details = await page.request.get(address.replace(/lists\/.*/, 'details/m6_details.json'))
        await route.fulfill({ json: [{ items: [await details.json()] }] })
      })
      await signedIn('Home', '/phone/')
      if (source === 'film') await host.call('navigation', 'push', 'Movie', { contentId: 'm41' })
      if (source === 'person') await host.call('navigation', 'showPerson', 'Actor', 'actors', 'Thandi Marokane')
      if (source === 'hero') await page.getByText('Rent or buy').first().tap()
      else await tile(page, film).tap()
      await expect(offer(page)).toBeVisible()
      await rotateDevice(page)
      // Gives the page time to change to its portrait layout.
      await page.waitForTimeout(1000)
      await expect(offer(page)).toBeInViewport({ ratio: 1 })
    })
  }
})
