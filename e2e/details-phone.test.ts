/*
 * Tests the details pages on a phone, where taps and drags take the place of the remote control.
 * The tests in the loop run once for each of the two page variants, since both must offer the same
 * behaviour; the rest cover single cases such as late logos, very long seasons and programmes on
 * air. `open` signs in and pushes the page, and further calls in a test put more pages on top.
 * Answers of the server are changed through routes, which must be registered before the page that
 * needs them is opened.
 */
import type { Page } from '@playwright/test'
import { test, visibleByTestId, withLongSeason } from './steps/detailsSteps'
import { phone } from './steps/devices'
import { expect } from './steps/fixtures'
import { expectPlaying, leavePlayer, playbackPosition } from './steps/playerSteps'
import { railOf } from './steps/railSteps'
import { expectRoute } from './steps/route'

test.use(phone)

/**
 * Passed with the first `open` of a test; later calls in the same test leave it out.
 */
const build = '/phone/'
const cards = (page: Page) => visibleByTestId(page, /^episode_item_portrait_button/)
const description = (page: Page) => visibleByTestId(page, 'helpers_portrait_description_row_view_container')
const sheet = (page: Page) => page.getByTestId('bottom_sheet')

/**
 * Looks inside the overlay, because the button that opens the list may show the same name. The
 * match is exact, as "Season 1" would otherwise also find "Season 10".
 */
async function chooseSeason(page: Page, name: string) {
  await visibleByTestId(page, 'dropdown_toggle_button_pressable_element').tap()
  await page.locator('.overlay').getByText(name, { exact: true }).tap()
}

/**
 * Sends raw touch events through the DevTools protocol, as Playwright's touchscreen offers taps
 * but no drags; this needs Chromium. The finger moves in two steps, from 300 to 340 and then to
 * 450 for example, so the page sees a movement and not a tap.
 */
async function pullDown(page: Page, from: number, end: 'touchEnd' | 'touchCancel' = 'touchEnd') {
  const finger = await page.context().newCDPSession(page)
  for (const [type, y] of [
    ['touchStart', from],
    ['touchMove', from + 40],
    ['touchMove', from + 150],
  ] as const) {
    await finger.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x: 200, y }] })
  }
  // The protocol requires an empty list here, because no finger is left on the screen.
  await finger.send('Input.dispatchTouchEvent', { type: end, touchPoints: [] })
}

/** Gives each season its own poster and text. */
const withDistinctSeasons = (page: Page) =>
  page.route(/series\/details\//, async route => {
    const series = await (await route.fetch()).json()
    for (const season of series.seasons) {
      season.translations = [{ l: 'English', t: `What happens in season ${season.number}.` }]
      // Season 3 gets m23 and season 1 gets m21, so the address of the poster tells which season
      // the page shows.
      season.images.poster = `m${season.number + 20}-poster.jpg`
    }
    await route.fulfill({ json: series })
  })

// The first value names the test and its pictures, the second selects the page's variant.
for (const [name, variant] of [
  ['miracle', 'apps'],
  ['standard', 'standard'],
] as const) {
  test(`${name}: another season changes poster, text and cards, and a card plays`, async ({ page, open, picture }) => {
    const poster = visibleByTestId(page, 'helpers_portrait_background_image_view_container').locator('img')
    await withDistinctSeasons(page)
    await open('Seasons', 's3', { variant, build })
    await expect(description(page)).toHaveText('What happens in season 3.')
    await expect(poster).toHaveAttribute('src', /m23-poster/)
    // The fourth card is the episode that is being watched, so it has a progress bar.
    await expect(cards(page).nth(3).getByRole('progressbar')).toBeAttached()
    await picture(`details-phone-${name}-series`)
    await chooseSeason(page, 'Season 1')
    await expect(description(page)).toHaveText('What happens in season 1.')
    await expect(poster).toHaveAttribute('src', /m21-poster/)
    await expect(cards(page).first()).toContainText('1. First Frost')
    await cards(page).nth(2).scrollIntoViewIfNeeded()
    await picture(`details-phone-${name}-episodes`)
    await cards(page).nth(2).tap()
    await expectRoute(page, 'Series_Player')
    await expectPlaying(page)
  })

  test(`${name}: a long text opens in a sheet, a short one doesn't`, async ({ page, open, picture }) => {
    await open('Movie', 'm21', { variant, build })
    // The word at the end marks a text that was cut and can be opened. The short text further down
    // must not have it.
    await expect(description(page)).toContainText(/more$/i)
    await expect(railOf(page, 'More films')).toBeAttached()
    await expect(visibleByTestId(page, /^details_back_button/)).toBeInViewport()
    await picture(`details-phone-${name}-film`)
    // Three ways to close the sheet: its button, a tap above it and a pull. They are functions, so
    // each one runs on a sheet that has just been opened, and the pull measures where that sheet
    // is.
    const closings = [
      () => page.getByTestId(/^truncatedtext_modal_close_button/).tap(),
      () => page.touchscreen.tap(200, 20),
      async () => pullDown(page, (await sheet(page).boundingBox())!.y + 100),
    ]
    for (const close of closings) {
      await description(page).tap()
      await expect(sheet(page)).toBeInViewport({ ratio: 0.99 })
      await expect(sheet(page)).toContainText('A Table for the Whole Street')
      await picture('details-phone-sheet')
      // The system may cancel a touch during a drag.
      await pullDown(page, (await sheet(page).boundingBox())!.y + 100, 'touchCancel')
      // The cancelled drag covered the same 150 pixels as the pull that closes the sheet, so the
      // distance alone must not close it.
      await expect(sheet(page)).toBeInViewport({ ratio: 0.99 })
      await close()
      await expect(sheet(page)).toHaveCount(0)
    }

    await open('Movie', 'm13')
    await expect(visibleByTestId(page, 'logo_portrait_media_text')).toHaveText('The Blank Reel')
    await expect(description(page)).not.toContainText(/more$/i)
    await picture(`details-phone-${name}-no-pictures`)
    // The film with the long text was opened before this one and has to appear again.
    await visibleByTestId(page, /^details_back_button/).tap()
    await expect(visibleByTestId(page, 'details_movies_a_table_for_the_whole_street')).toBeVisible()
  })

  test(`${name}: an unpaid film plays its trailer, and shows a badge as soon as it is paid`, async ({
    page,
    remote,
    open,
    picture,
  }) => {
    const badge = visibleByTestId(page, 'helpers_portrait_payperview_view_container_2')
    // One variant rents the film and the other buys it, so the two runs cover both kinds of
    // purchase and both badges.
    const isRented = name === 'miracle'
    await open('Movie', 'm6', { variant, build, account: 'twelve' })
    await visibleByTestId(page, /^detail_button_trailer/).tap()
    await expectRoute(page, 'Movie_Player')
    await expectPlaying(page)
    await leavePlayer(page, remote)

    await expect(badge).toHaveCount(0)
    await visibleByTestId(page, /^detail_button_purchase_option/).tap()
    await page.locator(`[data-focus-key="payperview-${isRented ? 'rent' : 'buy'}"]`).tap()
    await expect(badge).toHaveText(isRented ? /^2 days\s*(left|remaining)$/i : 'Yours to keep')
    await expect(visibleByTestId(page, /^detail_button_play_movie/)).toBeAttached()
    // No step of the test closes the sheet; it has to go away by itself. The badge is checked
    // before that, and the picture is taken after it, when nothing covers the page.
    await expect(sheet(page)).toHaveCount(0, { timeout: 10_000 })
    await badge.scrollIntoViewIfNeeded()
    await picture(`details-phone-${name}-paid`)
  })
}

test("a logo that loads late doesn't move the buttons", async ({ page, open }) => {
  let sendLogo = () => {}
  const logoSent = new Promise<void>(resolve => (sendLogo = resolve))
  // Holds the logo back until `sendLogo` is called, so the page is laid out without it first.
  await page.route(/m60-logo/, route => logoSent.then(() => route.continue()))
  await open('Movie', 'm60', { build })
  const download = visibleByTestId(page, /^download(button)?_download_/)
  await expect(download).toBeVisible()
  // Lets the layout settle before the position is measured, so that a later difference can be put
  // down to the logo.
  await page.waitForTimeout(500)
  const { y } = (await download.boundingBox())!
  sendLogo()
  const logo = visibleByTestId(page, 'logo_portrait_media_logo_image').locator('img')
  // Waits until the logo takes up its space. Comparing any earlier would pass without having
  // tested anything.
  await expect.poll(async () => (await logo.boundingBox())?.height).toBeGreaterThan(60)
  // With a precision of 0, the button may move by less than half a pixel.
  expect((await download.boundingBox())!.y).toBeCloseTo(y, 0)
})

test('a film resumes at its position, and a series plays its own episode after a visit to another one', async ({
  page,
  remote,
  open,
}) => {
  await open('Movie', 'm1', { build })
  await expect(visibleByTestId(page, 'helpers_portrait_progress_row_text_label')).toHaveText(/left$/)
  await visibleByTestId(page, /^detail_button_continue/).tap()
  await expectPlaying(page)
  expect(await playbackPosition(page)).toBeGreaterThan(60)
  await leavePlayer(page, remote)

  await open('Seasons', 's3')
  await expect(visibleByTestId(page, /^detail_button_continue/)).toContainText('Season 3 Episode 4')
  await open('Seasons', 's1')
  await expect(cards(page).first()).toContainText('The Wet Umbrella')
  // Changes the season on the upper page. The page below must keep its own, which is why the list
  // says Season 3 after Back.
  await chooseSeason(page, 'Season 2')
  await visibleByTestId(page, /^details_back_button/).tap()
  await expect(visibleByTestId(page, 'dropdown_text_label')).toHaveText('Season 3')
  await visibleByTestId(page, /^detail_button_continue/).tap()
  await expectRoute(page, 'Series_Player')
  await expectPlaying(page)
  await remote.press('up')
  await expect(visibleByTestId(page, 'player_title_info')).toContainText(/Murder Among the Beans.*3\D+4/)
})

test('a season without episodes still lets the viewer select another season', async ({ page, open }) => {
  await open('Seasons', 's10', { build })
  // This season has no episodes. The list of seasons must stay on the page all the same, or there
  // would be no way to reach the next one.
  await chooseSeason(page, 'Season 3')
  await expect(cards(page)).toHaveCount(0)
  await chooseSeason(page, 'Season 2')
  await expect(cards(page)).toHaveCount(4)
})

test('a very long season only renders the cards near the window, and its last episode plays', async ({
  page,
  open,
}) => {
  // Gives the season 200 episodes, and has to run before the page asks for them.
  await withLongSeason(page, 's2', 200)
  await open('Seasons', 's2', { build })
  await expect(cards(page).first()).toContainText('1. ')
  const list = visibleByTestId(page, 'helpers_portrait_episode_list_view_container_6')
  // Measured at the top and compared after the scroll. An unchanged height shows that the list
  // reserves the room for cards that aren't rendered, so the page doesn't jump while it scrolls.
  const { height } = (await list.boundingBox())!
  await list.evaluate(element => element.scrollIntoView({ block: 'end' }))
  const last = cards(page).filter({ hasText: /^200\. / })
  await expect(last).toBeInViewport()
  // Fewer than 60 of the 200 cards may exist at once, even after a jump to the far end.
  expect(await cards(page).count()).toBeLessThan(60)
  expect((await list.boundingBox())!.height).toBeCloseTo(height, 0)
  await last.tap()
  await expectPlaying(page)
  await page.keyboard.press('ArrowUp')
  await expect(visibleByTestId(page, 'player_title_info')).toContainText('200')
})

test('a programme on air shows its status and its remaining time', async ({ page, open, picture }) => {
  const now = Math.floor(Date.now() / 1000)
  const mt = { ye: '2024', ge: ['Drama', 'Sea', 'Third'] }
  // Began 30 minutes ago and ends in 15. The remaining time below may read 14 minutes as well,
  // since some seconds pass before the check.
  const program = { i: 'own', n: 'Low Tide', d: 'The sea stays out.', s: now - 1800, e: now + 900, p: '12', mt }
  await open('Program', 'ch1', { build, state: { program } })
  // Two of the three genres appear; the third is left out between SEA and 12.
  await expect(visibleByTestId(page, 'helpers_portrait_status_time_view_container')).toHaveText(
    /^2024DRAMASEA12TVLIVE.*RESTART$/,
  )
  await expect(visibleByTestId(page, 'helpers_portrait_progress_row_text_label')).toHaveText(/^1[45]m.* left$/)
  await picture('details-phone-programme')
})

test('a short shows its widescreen image over the poster', async ({ page, open, picture }) => {
  await open('Short', 'sh1', { build })
  // Waits for the mark that the image has loaded, so that the picture isn't taken without it.
  await expect(visibleByTestId(page, 'details_portrait_short_cover_container').locator('[data-loaded]')).toBeVisible()
  // Either button will do, as the label depends on whether the short has been started before.
  await expect(visibleByTestId(page, /^detail_button_(play_short|continue)/)).toBeVisible()
  await picture('details-phone-short')
})

test('in the workbench, a long description expands in place', async ({ page, picture }) => {
  // Goes straight to the workbench page, so neither signing in nor `open` is needed.
  await page.goto('/workbench/controls.html?page=details')
  await expect(page.getByTestId('helpers_portrait_actors_row_text_label')).toContainText(': Ida Brenner, Old Halvard')
  // Measures again at each call, so the same function gives the height before and after the text
  // expands.
  const height = async () => (await description(page).boundingBox())!.height
  const folded = await height()
  await page.getByText('more', { exact: true }).tap()
  await expect(page.getByText('less', { exact: true })).toBeVisible()
  expect(await height()).toBeGreaterThan(folded)
  await picture('details-rows')
})
