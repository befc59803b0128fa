// Video previews in tiles.
import type { Page } from '@playwright/test'
import { browser, phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { expectPlaying, leavePlayer } from './steps/playerSteps'
import { expectFocusOn, focused } from './steps/railSteps'
import { setCatalogueList, setHomeRails } from './steps/setHomeRails'
import { pageOfRoute } from './steps/signInSteps'

const DIRECT_TRAILER = { trailer: { mode: 'direct' } }
/**
 * Images share this path with the streams, so the check that uses it has to leave out the .jpg
 * files.
 */
const STREAMS = /\/media\//

/**
 * Matches only a video inside the focused tile, and only once its preview is marked as playing.
 * The next locator counts videos on the whole page, and so also finds one that was left behind in
 * another tile.
 */
const playingPreview = (page: Page) => focused(page).locator('.tile-preview[data-playing] video')
const videos = (page: Page) => page.locator('video')
const card = (page: Page) => page.getByTestId('morphing_card_view_container')

/** Lets the page react to the last key within two frames, and then advances its timers. */
const advanceTimers = async (page: Page, ms: number) => {
  // The outer callback only requests the next frame, so the promise settles in the second one. If
  // the clock ran on sooner, the tile might not have set its timer yet, and the time would pass
  // without effect. The clock has to be installed before this is called.
  await page.evaluate(() => new Promise(done => requestAnimationFrame(() => requestAnimationFrame(done))))
  await page.clock.runFor(ms)
}

test("a channel plays in its tile until a dialog opens, the application is hidden, or the channel's player opens", async ({
  page,
  remote,
  host,
  signedIn,
  picture,
}) => {
  await setHomeRails(page, ['player_rails'], {
    content: { type: 'Content List', list: { type: 'Channels', list: 'live' } },
  })
  // Reduces the list to two channels in a fixed order, so the focus starts on Linden and one press
  // to the right reaches Buzzer.
  await setCatalogueList(page, 'live', ['ch1', 'ch11'])
  await signedIn()
  await expectFocusOn(page, 'Linden')
  await expect(playingPreview(page)).toHaveJSProperty('muted', false)
  await picture('preview-channel')

  // Holding the key opens a dialog, whereas the short press further down opens the player. The
  // video has to leave the page, not just pause.
  await remote.hold('select', 900)
  await expect(page.getByText('Cancel')).toBeVisible()
  await expect(videos(page)).toHaveCount(0)
  // The stream of the next channel needs a token.
  await remote.press('back')
  await expectFocusOn(page, 'Linden')
  await remote.press('right')
  await expectFocusOn(page, 'Buzzer')
  await expect(playingPreview(page)).toBeAttached()
  // One video in all means that Linden's preview was removed when Buzzer's began.
  await expect(videos(page)).toHaveCount(1)
  await host.call('appState', 'report', 'background')
  await expect(videos(page)).toHaveCount(0)
  await host.call('appState', 'report', 'active')

  await remote.press('left')
  await expect(playingPreview(page)).toBeAttached()
  await remote.press('select')
  await expect(pageOfRoute(page, 'Channel_Player')).toBeAttached()
  await expectPlaying(page)
  await expect(videos(page)).toHaveCount(1)
  // Together with the single video above, this shows that the remaining one belongs to the player
  // and not to a tile.
  await expect(page.locator('.tile-preview')).toHaveCount(0)
  await leavePlayer(page, remote)
})

test("if the code for previews can't be loaded, tiles keep their images and Home its rails", async ({
  page,
  remote,
  operator,
  signedIn,
  expectedErrors,
}) => {
  expectedErrors.push(/ERR_FAILED/)
  // Has to be in place before signing in, because Home may ask for this code as soon as a tile has
  // the focus.
  await page.route('**/PreviewVideo*.js', route => route.abort())
  await setHomeRails(page, ['player_rails'], {
    content: { type: 'Content List', list: { type: 'Channels', list: 'live' } },
  })
  await setCatalogueList(page, 'live', ['ch1', 'ch11'])
  await signedIn()
  await expectFocusOn(page, 'Linden')
  // Waits for the report of the failed load. Only then do the key press and the focus check show
  // that Home survived it.
  await expect.poll(() => operator.requests.filter(({ path }) => /crashes/.test(path)).length).toBeGreaterThan(0)
  await remote.press('right')
  await expectFocusOn(page, 'Buzzer')
})

test('no stream is requested while the focus passes a tile, or for a locked or unpaid channel', async ({
  page,
  remote,
  host,
  operator,
  signedIn,
  picture,
}) => {
  // Installed before the page loads, so that the timers of the page run on this clock from the
  // start.
  await page.clock.install()
  await setHomeRails(page, ['player_rails'], {
    content: { type: 'Content List', list: { type: 'Channels', list: 'live' } },
  })
  // The order matters: the focus rests on ch6 first, then passes ch1 without stopping, and rests
  // on ch5, which shows the lock.
  await setCatalogueList(page, 'live', ['ch6', 'ch1', 'ch5'])
  await signedIn()
  await expectFocusOn(page, 'Corner Flag')
  await advanceTimers(page, 3000)
  await remote.press('right', 'right')
  await advanceTimers(page, 3000)
  const lock = page.getByTestId('player_Home_lock_view_container')
  await expect(lock).toBeVisible()
  await picture('preview-locked')

  // With previews switched off, even ch1, which was only passed before, must stay without a video
  // when the focus rests on it.
  await host.call('performance', 'set', { railVideoPreviews: false })
  await remote.press('left')
  await advanceTimers(page, 3000)
  await expect(lock).toHaveCount(0)
  await expect(videos(page)).toHaveCount(0)
  // Looks at the requests of the whole test, so a stream that was requested and dropped again
  // would still be found. Comparing with an empty list makes a failure show which requests were
  // sent.
  expect(operator.requests.filter(({ path }) => STREAMS.test(path) && !path.endsWith('.jpg'))).toEqual([])
})

test('a poster expands, plays its trailer, and shrinks again when that ends', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await setHomeRails(page, ['morphing_rails'], DIRECT_TRAILER)
  await signedIn()
  // The first trailer has to load the player's code.
  await expect(playingPreview(page)).toBeAttached({ timeout: 30_000 })
  const widthOf = async (box = card(page)) => (await box.boundingBox())!.width
  // The expected ratio is 2.655, and one decimal place allows a difference of less than 0.05. A
  // poster 200 pixels wide therefore has to grow to about 531. The poll repeats the measurement
  // while the width is still changing.
  await expect.poll(async () => (await widthOf()) / (await widthOf(focused(page)))).toBeCloseTo(1.77 * 1.5, 1)
  await picture('preview-trailer')

  // After ten quick steps, only the last poster may be expanded, with the only video, and the rail
  // must have scrolled far enough to show it whole.
  await remote.repeat('right', 10)
  await expect(playingPreview(page)).toBeAttached()
  await expect(card(page)).toHaveCount(1)
  await expect(card(page)).toBeInViewport({ ratio: 0.99 })
  await expect(videos(page)).toHaveCount(1)

  // Jumps to just before the end, so a trailer of 30 seconds continues at 29.8 and ends by itself.
  // The poster then has to shrink although the focus stays on it.
  await playingPreview(page).evaluate((video: HTMLVideoElement) => {
    video.currentTime = video.duration - 0.2
  })
  await expect(card(page)).toHaveCount(0)
  await expect(videos(page)).toHaveCount(0)
})

test('the artwork stays visible if the browser refuses to play audio', async ({ page, signedIn }) => {
  // Runs before the page's own scripts, so every video gets the changed prototype. Setting
  // autoplay does nothing, and play is rejected with the error that browsers use when they block
  // sound.
  await page.addInitScript(() => {
    Object.defineProperty(HTMLMediaElement.prototype, 'autoplay', { set() {} })
    HTMLMediaElement.prototype.play = function () {
      this.dataset.refused = ''
      return Promise.reject(new DOMException('No sound yet', 'NotAllowedError'))
    }
  })
  await setHomeRails(page, ['morphing_rails'], DIRECT_TRAILER)
  await signedIn()
  // The mark shows that playing was really attempted. Without this wait, the opacity could be
  // checked before the refusal.
  await expect(page.locator('video[data-refused]')).toBeAttached()
  await expect(page.locator('.tile-preview')).toHaveCSS('opacity', '0')
  await expect(page.getByTestId('morphing_backdrop_image_element')).toBeVisible()
})

test('a poster shrinks when the mouse pointer leaves it, and expands again when it returns', async ({
  page,
  signedIn,
}) => {
  // Without trailers, the test covers only the expanding and shrinking, and doesn't depend on a
  // video.
  await setHomeRails(page, ['morphing_rails'], { trailer: { mode: 'never' } })
  await signedIn('Home', '/web/')
  const poster = page.getByTestId('morphing_view_container').nth(4)
  for (let time = 0; time < 2; time++) {
    await poster.hover()
    // Moves the pointer within the poster, which must keep it expanded.
    await poster.hover({ position: { x: 20, y: 20 } })
    await expect(poster.locator('[data-open]')).toBeVisible()
    await page.mouse.move(900, 1000)
    await expect(card(page)).toHaveCount(0)
  }
})

test.describe('in a browser', () => {
  test.use(browser)

  const preview = (page: Page) => page.locator('.tile-preview[data-playing]')
  // The last rails only make the page long enough to scroll.
  const setFilmRails = (page: Page, ...kinds: string[]) =>
    setHomeRails(page, [...kinds, 'rectangle_rails', 'widescreen_rails', 'square_rails'], {
      ...DIRECT_TRAILER,
      content: { type: 'Content List', list: { type: 'Movies', list: 'top' } },
    })

  for (const [kind, container] of [
    ['player_rails', 'player_Home_view_container'],
    ['morphing_rails', 'morphing_view_container'],
  ] as const) {
    test(`with a mouse, a preview in ${kind} plays only while the pointer is on its tile`, async ({
      page,
      remote,
      signedIn,
    }) => {
      await setFilmRails(page, kind)
      await signedIn('Home', '/web/')
      const tile = page.getByTestId(container).nth(1).getByRole('button')
      await tile.hover({ position: { x: 20, y: 60 } })
      // The first trailer has to load the player's code.
      await expect(preview(page)).toBeAttached({ timeout: 30_000 })
      // Chromium reports no mouse movement when the page scrolls under the pointer.
      await page.mouse.wheel(0, 600)
      await expect(videos(page)).toHaveCount(0)
      await page.mouse.wheel(0, -600)
      await expect(preview(page)).toBeAttached()
      await page.mouse.move(1270, 5)
      await expect(videos(page)).toHaveCount(0)

      await tile.click({ position: { x: 20, y: 60 } })
      await expect(pageOfRoute(page, 'Movie')).toBeVisible()
      // Parks the pointer in a corner, so that after Back the tile has the focus but not the
      // pointer.
      await page.mouse.move(1270, 5)
      await remote.press('back')
      await expect(tile).toHaveAttribute('data-focused')
      // A count of zero would pass at once. The pause gives a delayed preview the time to appear.
      await page.waitForTimeout(2000)
      await expect(videos(page)).toHaveCount(0)
      await tile.hover({ position: { x: 20, y: 60 } })
      await expect(preview(page)).toBeAttached()
    })
  }

  test('with the keyboard, a preview follows the focus, wherever the mouse pointer is', async ({
    page,
    remote,
    signedIn,
  }) => {
    await setFilmRails(page, 'player_rails', 'morphing_rails')
    await signedIn('Home', '/web/')
    // Leaves the pointer on the first tile, so the preview has to follow the key press and not the
    // pointer.
    await page.getByTestId('player_Home_view_container').first().getByRole('button').hover()
    await remote.press('right')
    await expect(playingPreview(page)).toBeAttached({ timeout: 30_000 })
    await page.mouse.move(1270, 5)
    await page.keyboard.press('Tab')
    await expect(focused(page).getByTestId('morphing_card_view_container')).toBeVisible()
    await expect(playingPreview(page)).toBeAttached()
    // Scrolling the focused tile out of view stops its preview too, although the focus hasn't
    // moved.
    await page.mouse.wheel(0, 2000)
    await expect(videos(page)).toHaveCount(0)
  })
})

test('a slow device shows wide tiles instead of posters that expand', async ({ page, host, signedIn }) => {
  // Set before signing in, so that Home is built with the flag from the beginning.
  await host.preset('performance', { flags: { tileMorphing: false } })
  await setHomeRails(page, ['morphing_rails'])
  await signedIn()
  await expect(page.getByTestId('widescreen_main_view_container').first()).toBeVisible()
  // Only means something after the wide tiles are visible, since an empty page has no posters
  // either.
  await expect(page.getByTestId('morphing_view_container')).toHaveCount(0)
})

test.describe('on a phone', () => {
  test.use(phone)

  test('a tile that was tapped neither expands nor plays', async ({ page, remote, signedIn }) => {
    await page.clock.install()
    await setHomeRails(page, ['morphing_rails'], DIRECT_TRAILER)
    await signedIn('Home', '/phone/')
    const poster = page.getByTestId('morphing_view_container').nth(1).getByRole('button')
    await poster.tap()
    await expect(pageOfRoute(page, 'Movie')).toBeVisible()
    // Back puts the focus on the poster again. With a remote control that would expand it, but
    // here the three seconds on the clock must change nothing.
    await remote.press('back')
    await expect(poster).toHaveAttribute('data-focused')
    await advanceTimers(page, 3000)
    await expect(card(page)).toHaveCount(0)
    await expect(videos(page)).toHaveCount(0)
  })
})
