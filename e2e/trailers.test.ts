/*
 * Checks the trailers of films as a muted preview behind the details page, as a full trailer with
 * sound and controls on that same page, and in the player's own route. Changes to the descriptor
 * and presets of the host come before the page is opened. After that, the tests tell the forms
 * apart by the state of the video (paused, muted, position), by the overlay and by the route. Key
 * presses act on whatever has the focus, so the tests first wait for the focus where it matters.
 * The groups at the end use a mouse and a touch screen instead of the remote control.
 */
import type { Page } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import {
  expectTrailer,
  moveToButton,
  skipTrailerToEnd,
  test,
  trailerState,
  trailerVideo,
  visibleByTestId,
} from './steps/detailsSteps'
import { browser, rotateDevice, tablet } from './steps/devices'
import { expect } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { enterCode } from './steps/parentalCode'
import { expectPlaying, leavePlayer, playbackPosition, video } from './steps/playerSteps'
import { expectFocusOn, focused } from './steps/railSteps'
import type { Remote } from './steps/remote'
import { expectRoute } from './steps/route'

/**
 * Tells requests for trailers from those for films, both to prove that nothing was loaded too
 * early and that the player got the right file.
 */
const TRAILER_FILES = /\/media\/vod\/\w+\/45\//
const overlay = (page: Page) => page.getByTestId('trailer_overlay')
const controls = (page: Page) => page.getByTestId('trailer_controls_view_inner')
/**
 * Matches by prefix, so a count of zero excludes every kind of toast.
 */
const toast = (page: Page) => page.getByTestId(/^toast_/)
const secondsIn = async (page: Page) => (await trailerState(page)).currentTime

const enableDirectPreview = (page: Page) =>
  changeDescriptor(page, ({ screens }) => {
    // Replaces the whole trailer setting of the screen, and throws if the descriptor has no such
    // screen.
    screens!.find(({ type }) => type === 'Movie Details')!.trailer = { mode: 'direct' }
  })

/** Moves from the first button of a standard page to the one for the trailer, and presses it. */
async function pressTrailer(page: Page, remote: Remote) {
  // Without this wait, the first keys could be lost or move the focus from somewhere else.
  await expect(visibleByTestId(page, /_button_row$/).locator('[data-focused]')).toBeVisible()
  await moveToButton(page, remote, 'Trailer')
  await remote.press('select')
}

test('a preview plays behind the miracle page, pauses while it is scrolled away, and plays only once', async ({
  page,
  remote,
  open,
  picture,
}) => {
  await enableDirectPreview(page)
  await open('Movie', 'm41')
  await expectTrailer(page, { paused: false, muted: true })
  await expect(overlay(page)).toHaveCSS('opacity', '1')
  await picture('trailer-preview')

  await remote.press('down')
  await moveToButton(page, remote, 'Turn trailer sound on')
  await remote.press('select')
  await expectFocusOn(page, 'Turn trailer sound off')
  await expectTrailer(page, { paused: false, muted: false })

  // Scrolling away only pauses and hides the preview: the overlay stays in the document with
  // opacity 0, and playing resumes on the way back. At the end of the trailer, however, the
  // overlay is removed.
  await remote.press('down', 'down')
  await expectTrailer(page, { paused: true })
  await expect(overlay(page)).toHaveCSS('opacity', '0')
  await remote.press('up', 'up')
  await expectTrailer(page, { paused: false })

  await skipTrailerToEnd(page)
  await expect(overlay(page)).toHaveCount(0)
  await expect(focused(page)).toBeVisible()
  // A count of zero passes at once, so the pause gives an unwanted second run the time to start.
  await page.waitForTimeout(1000)
  await expect(overlay(page)).toHaveCount(0)
  await remote.press('down', 'down')
  // Proves that the page has really scrolled before the keys lead back up. That return starts a
  // new run, which is muted again although the sound had been turned on.
  await expect(visibleByTestId(page, 'miracle_buttons_container')).not.toBeInViewport()
  await remote.press('up', 'up')
  await expectTrailer(page, { paused: false, muted: true })
})

test('the full trailer continues its preview, hides its controls, and returns to the page', async ({
  page,
  remote,
  host,
  open,
  picture,
}) => {
  // Ten minutes, which is longer than the test, so the second of the two quick presses falls
  // within the guard's time even on a slow machine.
  await host.preset('guard', { ms: 600_000 })
  await enableDirectPreview(page)
  await open('Movie', 'm41')
  await expectTrailer(page, { paused: false, muted: true })
  // A handle stays bound to this one element, whereas a locator would also find a successor. If it
  // is still connected later, the full trailer has taken over the preview's video instead of
  // loading a new one.
  const preview = await trailerVideo(page).elementHandle()
  await remote.press('down')
  await moveToButton(page, remote, 'Trailer')
  // A second OK must not press Back, which gets the focus when the trailer starts.
  await remote.press('select', 'select')
  await remote.expectFocus('back')
  await expectTrailer(page, { paused: false, muted: false })
  expect(await preview!.evaluate(element => element.isConnected)).toBe(true)
  await expect(page.locator('.trailer-page')).toHaveCSS('opacity', '0')
  await expect(controls(page)).toBeInViewport({ ratio: 0.99 })
  await picture('trailer-controls')

  await remote.press('left', 'down', 'right')
  await remote.expectFocus('rewind')
  await expect(controls(page)).not.toBeInViewport({ timeout: 8000 })
  // While the controls are hidden, a key only brings them back. So the focus must still be on
  // `rewind` and not one button further.
  await remote.press('right')
  await remote.expectFocus('rewind')
  await expect(controls(page)).toBeInViewport()

  await remote.press('back')
  await expectFocusOn(page, 'Trailer')
  await expectRoute(page, 'Movie')
  await expect(page.locator('.trailer-page')).toHaveCSS('opacity', '1')
  await expectTrailer(page, { paused: false, muted: true })
})

test("pausing and seeking in a trailer don't affect the film after it", async ({
  page,
  remote,
  host,
  open,
  operator,
  picture,
}) => {
  await open('Movie', 'm41', { variant: 'nopreviews' })
  await expectFocusOn(page, 'Play movie')
  // The absence of a request can't be awaited, so a preview gets 700 ms in which it would have
  // started to load.
  await page.waitForTimeout(700)
  expect(operator.requests.filter(({ path }) => TRAILER_FILES.test(path))).toEqual([])
  await pressTrailer(page, remote)
  await expectTrailer(page, { paused: false, muted: false })
  await expect(trailerVideo(page)).toHaveCSS('object-fit', 'cover')

  // If the trailer loaded so slowly that the controls are hidden, the first key shows them again.
  await remote.press('left', 'right', 'right', 'select')
  await remote.expectFocus('play')
  await expectTrailer(page, { paused: true })
  // Read while the trailer is paused, so that the position can't move on before the seek.
  const from = await secondsIn(page)
  await remote.press('up')
  await remote.expectFocus('scrubber')
  await remote.press('right', 'right')
  // If the pause was at second 3, the position must now be beyond 22. The limit of `from + 28`
  // below leaves some seconds for playback until the next pause.
  await expect.poll(() => secondsIn(page)).toBeGreaterThan(from + 19)
  // The seek also ends the pause.
  await expectTrailer(page, { paused: false })
  await host.call('keys', 'press', 'playPause')
  await expectTrailer(page, { paused: true })
  const position = Math.floor(await secondsIn(page))
  expect(position).toBeLessThan(from + 28)
  // The position is at least 19 here, so it has two digits and needs no padding after `0:`.
  await expect(page.getByTestId('player_time_label')).toHaveText(`0:${position} / 0:45`)
  await picture('trailer-sought')
  await remote.hold('left', 1000)
  await expect.poll(() => secondsIn(page)).toBeLessThan(5)

  await remote.press('back')
  await expect(overlay(page)).toHaveCount(0)
  // The film then has to play from near its beginning, with sound, and fitted into the screen by
  // `contain`, where the trailer used `cover`.
  await remote.press('left', 'left', 'select')
  await expectPlaying(page)
  await expect(video(page)).toHaveCSS('object-fit', 'contain')
  await expect(video(page)).toHaveJSProperty('muted', false)
  expect(await playbackPosition(page)).toBeLessThan(8)
})

test('the title over a trailer stays readable in a light theme', async ({ page, remote, open }) => {
  await changeDescriptor(page, ({ theme, screens = [] }) => {
    // White backgrounds and a dark title are the colours that the page would pass on. The title
    // over the trailer has to stay white regardless.
    Object.assign(theme!.app!, { background_color1: '#ffffff', background_color2: '#ffffff' })
    const hero = screens.find(({ type }) => type === 'Movie Details')!.hero!
    for (const entry of hero) if (entry?.details_top) entry.details_top.texts = { title_color: '#101010' }
  })
  await open('Movie', 'm41', { variant: 'nopreviews' })
  await pressTrailer(page, remote)
  await expect(page.getByTestId('trailer_overlay_title_text_label')).toHaveCSS('color', 'rgb(255, 255, 255)')
})

test('a page that is covered ends its trailer, and plays its preview when it returns', async ({
  page,
  remote,
  open,
}) => {
  await open('Movie', 'm41', { variant: 'standard' })
  await pressTrailer(page, remote)
  await expectTrailer(page, { paused: false, muted: false })
  await open('Movie', 'm45')
  await expect(visibleByTestId(page, 'details_movies_nine_camels')).toBeVisible()
  // This counts the videos of the whole document, so the covered page must have removed its
  // trailer and not just paused it.
  await expect(page.locator('video')).toHaveCount(0)
  await expect(visibleByTestId(page, /_button_row$/).getByLabel(/trailer/i)).toHaveCount(0)
  await expect(visibleByTestId(page, /_button_row$/).locator('[data-focused]')).toBeVisible()
  await remote.press('left')
  await expect(focused(page)).toHaveAttribute('data-focus-key', /^menuitem-/)

  // The first key returns from the menu to the page, and the second leaves it. The page below then
  // shows its muted preview, not the full trailer that was playing when it was covered.
  await remote.press('right', 'back')
  await expectTrailer(page, { paused: false, muted: true })
  await expect(controls(page)).toHaveCount(0)
  await expect(visibleByTestId(page, /_button_row$/).locator('[data-focused]')).toBeVisible()
})

test('a missing trailer causes an error message when it is pressed, but not as a preview', async ({
  page,
  remote,
  open,
  expectedErrors,
}) => {
  expectedErrors.push(/404/)
  // The wait begins before the page opens, because the response could otherwise arrive unnoticed.
  const trailerResponse = page.waitForResponse(/withdrawn/)
  await open('Movie', 'm46', { variant: 'standard' })
  await trailerResponse
  await expect(overlay(page)).toHaveCount(0, { timeout: 15_000 })
  // The preview has failed by now, so this shows that its failure stays silent.
  await expect(toast(page)).toHaveCount(0)
  await pressTrailer(page, remote)
  await expect(toast(page)).toContainText('That did not work', { timeout: 15_000 })
  await expectFocusOn(page, 'Trailer')
})

test('locked films and slow devices have no preview, and the trailer of a locked film asks for the code', async ({
  page,
  remote,
  host,
  open,
}) => {
  await open('Movie', 'm2', { variant: 'standard' })
  await expectFocusOn(page, 'Play movie')
  await page.waitForTimeout(1000)
  await expect(overlay(page)).toHaveCount(0)
  await pressTrailer(page, remote)
  await enterCode(remote, '6092')
  await remote.expectFocus('back')
  await expectTrailer(page, { paused: false, muted: false })
  await remote.press('left', 'select')
  await expectFocusOn(page, 'Trailer')
  // Entering the code for the trailer doesn't unlock a preview: none starts once the trailer is
  // closed.
  await expect(overlay(page)).toHaveCount(0)

  await host.call('performance', 'set', { detailTrailerAutoplay: false })
  await open('Movie', 'm41')
  await expectFocusOn(page, 'Play movie')
  await page.waitForTimeout(1000)
  await expect(overlay(page)).toHaveCount(0)
  // The page is already open, so the preview has to start on this change alone, without another
  // visit.
  await host.call('performance', 'set', { detailTrailerAutoplay: true })
  await expectTrailer(page, { paused: false, muted: true })
})

test('the hero plays the trailer of an unpaid film', async ({ page, remote, signedIn, operator }) => {
  await page.route(/\/movies\/lists\/.*\.json/, async route => {
    // Turns the address of a list into that of a film's details: `/movies/lists/a.json` becomes
    // `/movies/details/m6_details.json`. Each list then consists of this film alone, which puts it
    // into the hero.
    const film = await page.request.get(
      route
        .request()
        .url()
        .replace(/lists\/.*/, 'details/m6_details.json'),
    )
    await route.fulfill({ json: [{ items: [await film.json()] }] })
  })
  await signedIn()
  await expect(focused(page)).toHaveText('Rent or buy')
  await moveToButton(page, remote, 'Watch trailer')
  await remote.press('select')
  await expectRoute(page, 'Movie_Player')
  await expectPlaying(page)
  // The route also plays films, so only the requested file proves that this was the trailer.
  expect(operator.requests.some(({ path }) => TRAILER_FILES.test(path))).toBe(true)
  await remote.press('up')
  await expect(page.getByTestId('player_title_info')).toContainText(/Trailer.*Juno Hale/)
  await leavePlayer(page, remote)
  await expectFocusOn(page, 'Watch trailer')
})

test('the page of a trailer closes at once if it has no URL', async ({ page, host, signedIn }) => {
  await signedIn()
  await expectHomeLoaded(page)
  // Opened without parameters, the page has no URL to play.
  await host.call('navigation', 'open', 'Trailer_Player')
  await expect(toast(page)).toContainText('That did not work')
  await expectHomeLoaded(page)
})

test.describe('in a browser', () => {
  test.use(browser)

  test('the mouse starts a trailer from a scrolled page, and seeks in it', async ({ page, open, picture }) => {
    await open('Movie', 'm41', { variant: 'standard', build: '/web/' })
    await expectTrailer(page, { paused: false, muted: true })
    await picture('details-standard-browser')
    // The page is scrolled by 60 pixels first, yet the trailer must fill the window and not sit 60
    // pixels too high.
    await visibleByTestId(page, /^details_movies/).evaluate(element => element.scrollTo({ top: 60 }))
    await page.getByLabel('Trailer', { exact: true }).click()
    await expect(trailerVideo(page)).toBeInViewport({ ratio: 0.99 })
    await page.setViewportSize({ width: 1600, height: 900 })
    // Long enough for the page to be remounted, which must not happen.
    await page.waitForTimeout(1000)
    await expectTrailer(page, { paused: false, muted: false })
    expect(await trailerVideo(page).boundingBox()).toEqual({ x: 0, y: 0, width: 1600, height: 900 })
    await picture('trailer-resized')
    await page.getByTestId('player_scrubber').click()
    // A click hits the middle of the scrubber, which is 22.5 seconds in a trailer of 45.
    await expect.poll(() => secondsIn(page)).toBeGreaterThan(21)
    await controls(page).getByLabel('Back', { exact: true }).click()
    await expect(controls(page)).toHaveCount(0)
  })
})

test.describe('on a tablet', () => {
  test.use(tablet)

  test('rotating ends the preview of a miracle page until that is scrolled to its top', async ({ page, open }) => {
    await enableDirectPreview(page)
    await open('Movie', 'm41', { build: '/phone/' })
    await expectTrailer(page, { paused: false, muted: true })
    await rotateDevice(page)
    await expect(overlay(page)).toHaveCount(0)
    // The second turn restores the first orientation, which must not be enough to bring the
    // preview back.
    await rotateDevice(page)
    await page.waitForTimeout(1000)
    await expect(overlay(page)).toHaveCount(0)
    // Five pixels still count as the top. Unlike 0, this position also causes a scroll event if
    // the page is already at its top.
    await visibleByTestId(page, 'miracle_scroll_view_container').evaluate(element => element.scrollTo({ top: 5 }))
    await expectTrailer(page, { paused: false, muted: true })
  })

  test('a tap toggles the controls, and rotating to portrait ends the trailer, which then opens in a player', async ({
    page,
    open,
    picture,
  }) => {
    await open('Movie', 'm41', { variant: 'standard', build: '/phone/' })
    const soundButton = page.getByLabel(/^Turn trailer sound/)
    await expect(soundButton).toHaveCount(1)
    await page.getByLabel('Trailer', { exact: true }).tap()
    await expectTrailer(page, { paused: false, muted: false })
    await expect(controls(page)).toBeInViewport({ ratio: 0.99 })
    await picture('trailer-tablet')
    await page.touchscreen.tap(500, 300)
    // Each tap has to take effect before the next one, or two taps could cancel each other out
    // unnoticed.
    await expect(controls(page)).not.toBeInViewport()
    await page.touchscreen.tap(500, 300)
    await expect(controls(page)).toBeInViewport({ ratio: 0.99 })

    // Upright, the page has neither a video nor a button for its sound, so the same trailer button
    // now leads to the player's route.
    await rotateDevice(page)
    await expect(page.getByTestId('standard_portrait_secondary_buttons')).toBeVisible()
    await expect(page.locator('video')).toHaveCount(0)
    await expect(soundButton).toHaveCount(0)
    await expect(page.getByRole('navigation').first()).toBeInViewport()
    await picture('details-tablet-upright')
    await page.getByLabel('Trailer', { exact: true }).tap()
    await expectRoute(page, 'Movie_Player')
    await expectPlaying(page)
  })
})
