/*
 * Drives the floating audio bar and the portrait player with a real mouse and real touches, in
 * browser, zoomed, tablet and phone layouts. A typical test signs in, finds the first tile of a
 * rail, starts it, and then compares what is heard with what the bar or the player shows. What is
 * heard comes from the audio steps, while the small locator helpers below address the interface by
 * test id, role or accessible name. The tests build on their own earlier steps: a song reached by
 * one swipe is the starting point of the next check, so steps can't be reordered freely.
 */
import type { Locator, Page } from '@playwright/test'
import { expectAudible } from './steps/audioSteps'
import { browser, phone, rotateDevice, tablet } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { expectPlaying, interruptPlayback } from './steps/playerSteps'
import { railOf } from './steps/railSteps'
import { expectRoute } from './steps/route'
import { createTouchInput } from './steps/touchInput'

/**
 * Completes the test id of the element that reacts to a press, so 'audio_volume_button' finds
 * 'audio_volume_button_pressable_element'.
 */
const pressable = (page: Page, id: string) => page.getByTestId(`${id}_pressable_element`)
const bar = (page: Page) => pressable(page, 'audio_controls_bar_button')
const barButton = (page: Page, name: string) => pressable(page, `audio_controls_${name}_button`)
const inBar = (page: Page) => page.getByTestId('audio_controls_now_playing')
const title = (page: Page) => page.getByTestId('audio_portrait_image_title_text_label')
/**
 * Matches the whole accessible name, because the default is a substring match that ignores case,
 * with which 'Play' would also find longer names that contain it.
 */
const button = (scope: Locator | Page, name: string) => scope.getByRole('button', { name, exact: true })
/**
 * Takes the last video in the document, since a page can hold others before it. The tests read
 * time, volume and speed straight from this element instead of trusting the labels.
 */
const engine = (page: Page) => page.locator('video').last()
const position = (page: Page) => engine(page).evaluate((element: HTMLVideoElement) => element.currentTime)

/** Scrolls down until the rail is rendered, and returns its first tile. */
async function firstTile(page: Page, rail: string): Promise<Locator> {
  // The loop below needs at least one rendered rail to scroll to, so this waits for the page to
  // have content.
  await expect(page.locator('[data-rail]:visible').first()).toBeVisible()
  // The key must end in "-0", which is the index of the first tile. A key that ends in "-10"
  // doesn't match.
  const tile = railOf(page, rail).locator('[data-focus-key$="-0"]')
  // Scrolling to the last rendered rail can cause further rails to render, so this repeats until
  // the wanted one exists. The short timeout of 300 ms keeps a failed pass brief. The loop has no
  // time limit by default, so a rail that never comes ends in the timeout of the test.
  await expect(async () => {
    await page.locator('[data-rail]:visible').last().scrollIntoViewIfNeeded()
    await expect(tile).toBeAttached({ timeout: 300 })
  }).toPass()
  // Puts the tile in the middle of the screen's height, away from the edge where the bar floats
  // over the page. The rail itself scrolls sideways no further than needed.
  await tile.evaluate(element => element.scrollIntoView({ block: 'center', inline: 'nearest' }))
  return tile
}

/** Returns a function that converts a share of the element's width (0 is the left edge) into a point on the element. */
async function pointsOn(element: Locator) {
  // The box is measured once, so the points are wrong if the element moves afterwards. An element
  // that isn't visible has no box, and the destructuring then throws. With x = 20 and a width of
  // 300, a share of 0.5 gives 170.
  const { x, y, width, height } = (await element.boundingBox())!
  return (share: number): [number, number] => [x + share * width, y + height / 3]
}

/** Swipes to the next title (1) or to the previous one (-1). */
async function swipe(page: Page, direction: 1 | -1): Promise<void> {
  // For 1 the finger goes from 0.85 of the width to 0.15, that is to the left. For -1 it goes from
  // 0.15 to 0.85.
  const pointAt = await pointsOn(page.getByTestId('audio_swipe_track'))
  await (await createTouchInput(page)).swipe(pointAt(0.5 + 0.35 * direction), pointAt(0.5 - 0.35 * direction))
}

/** Drags over an element, and lifts the finger without stopping first. */
async function flick(page: Page, element: Locator, from: number, to: number): Promise<void> {
  const [finger, pointAt] = [await createTouchInput(page), await pointsOn(element)]
  await finger.drag(pointAt(from), pointAt(to), 4)
  await finger.lift()
}

test.describe('in a browser', () => {
  test.use(browser)

  test('the audio bar controls the album, and leads to its player and back', async ({ page, signedIn, picture }) => {
    await signedIn('Music', '/web/')
    await (await firstTile(page, 'Albums of the week')).click()
    await expectAudible(page, 'al1-1')
    // The bar is absent while the full player is open, and appears once Back has left it with the
    // audio still playing.
    await expect(bar(page)).toHaveCount(0)
    await button(page, 'Back').click()
    // The album and the song are separate elements whose texts are joined without a space:
    // "Harbour" and "Low Tide".
    await expect(inBar(page)).toHaveText('HarbourLow Tide')
    await expect(barButton(page, 'previous')).toBeDisabled()
    // Accepts 0:01 to 0:59 but not 0:00, so it passes only after the displayed time has moved on.
    await expect(page.getByTestId('audio_progress_text')).toHaveText(/^0:(0[1-9]|[1-5]\d)$/)
    await picture('audio-bar-browser')

    await barButton(page, 'next').click()
    await expectAudible(page, 'al1-2')
    // A drag changes the song without pressing the bar.
    const track = (await page.getByTestId('audio_swipe_track').boundingBox())!
    // The mouse moves from 90 % of the width to 10 %, the same direction as a swipe to the next
    // title. The intermediate steps make it a drag instead of a single jump.
    await page.mouse.move(track.x + track.width * 0.9, track.y + 20)
    await page.mouse.down()
    await page.mouse.move(track.x + track.width * 0.1, track.y + 20, { steps: 4 })
    await page.mouse.up()
    await expectAudible(page, 'al1-3')
    await expect(inBar(page)).toHaveText('HarbourHome Port')
    for (const name of ['shuffle', 'repeat', 'favorite']) {
      await barButton(page, name).click()
      await expect(barButton(page, name)).toHaveAttribute('aria-pressed', 'true')
    }
    // The position must be clearly above zero before the pause. Otherwise the later comparison
    // with pausedAt couldn't tell a kept position from a restart.
    await expect.poll(() => position(page)).toBeGreaterThan(0.5)
    await barButton(page, 'pause').click()
    // Without a source name this step expects silence.
    await expectAudible(page)
    // A click on the duration leaves the page as it is, while the click on the title further down
    // opens the player.
    await page.getByTestId('audio_duration_text').click()
    await expectRoute(page, 'Music')

    const pausedAt = await position(page)
    await inBar(page).click()
    await expectRoute(page, 'Album_Player')
    await expect(bar(page)).toHaveCount(0)
    // The audio is paused, so its position stands still and can be compared exactly. Opening the
    // player must neither reload the song nor start it.
    expect(await position(page)).toBe(pausedAt)
    await button(page, 'Play').click()
    await button(page, 'Back').click()
    await expectAudible(page, 'al1-3')
    // Stopping ends the audio session as a whole: the bar goes away together with the sound,
    // unlike after a pause.
    await barButton(page, 'stop').click()
    await expect(bar(page)).toHaveCount(0)
    await expectAudible(page)
  })

  test('a click on the speaker mutes, and its slider opens without moving a button', async ({ page, signedIn }) => {
    await signedIn('Music', '/web/')
    await (await firstTile(page, 'Listen while you browse')).click()
    const speaker = pressable(page, 'audio_volume_button')
    const slider = page.getByTestId('audio_volume_slider')
    const icons = bar(page).locator('svg')
    // Rounds to whole pixels, so differences below a pixel don't count as a moved button.
    const iconPositions = () => icons.evaluateAll(all => all.map(icon => Math.round(icon.getBoundingClientRect().x)))
    // Waits for the complete set of icons, because positions that are read while some are missing
    // would differ later for that reason alone.
    await expect(icons).toHaveCount(10)
    const before = await iconPositions()
    await speaker.hover()
    await expect.poll(async () => (await slider.boundingBox())!.width).toBeGreaterThan(0)
    // The slider has a width above zero as soon as it begins to open. Waiting for its animations
    // makes sure that the icons and the slider are measured in their final places.
    await slider.evaluate(element => Promise.all(element.getAnimations().map(({ finished }) => finished)))
    expect(await iconPositions()).toEqual(before)

    const { x, y, width } = (await slider.boundingBox())!
    // Rounds to one decimal, so the click at a third of the slider, about 0.33, is read as 0.3.
    const volume = () => engine(page).evaluate((element: HTMLVideoElement) => Math.round(element.volume * 10) / 10)
    await page.mouse.click(x + width / 3, y + 5)
    await expect.poll(volume).toBe(0.3)
    await speaker.click()
    await expect.poll(volume).toBe(0)
    // The second click restores the volume from before the muting, 0.3, and not the full volume.
    await speaker.click()
    await expect.poll(volume).toBe(0.3)
    // A drag to the end of the slider mutes, too, and the audio that is started after a stop is audible again.
    await page.mouse.move(x + width / 3, y + 5)
    await page.mouse.down()
    // Ends 20 pixels to the left of the slider, so the pointer has left it and the volume must
    // stop at 0.
    await page.mouse.move(x - 20, y + 5, { steps: 4 })
    await page.mouse.up()
    await expect.poll(volume).toBe(0)
    // The slider lies in the bar, whose press opens the player. The unchanged route shows that the
    // drag didn't count as such a press.
    await expectRoute(page, 'Music')
    await barButton(page, 'stop').click()
    // The drag passed through lower values on its way to 0, yet the volume from before it, 0.3, is
    // the one that returns.
    await expect.poll(volume).toBe(0.3)
  })
})

test.describe('in a browser at a zoom of 200 %', () => {
  // A window of 1440 by 900 pixels at a zoom of 200 % has 720 by 450 CSS pixels, with two device
  // pixels for each of them in both directions.
  test.use({ ...browser, viewport: { width: 720, height: 450 }, deviceScaleFactor: 2 })

  test('the audio bar leaves out buttons in favour of the title, and the full player has them', async ({
    page,
    signedIn,
    picture,
  }) => {
    // Zooming changes the inner size of a window but not its outer size, so the outer size is set
    // to the unzoomed one: 1440 / 720 = 2. The script applies to documents loaded after this call,
    // so it has to come before the sign-in.
    await page.addInitScript(() => Object.assign(window, { outerWidth: 1440, outerHeight: 900 }))
    await signedIn('Music', '/web/')
    for (const [rail, texts] of [
      ['Listen while you browse', 'Late KitchenChairs on Tables'],
      ['On the air', /^Linden Radio/],
    ] as const) {
      await (await firstTile(page, rail)).click()
      await expect(inBar(page)).toHaveText(texts)
      // A line whose content is wider than its box is cut off. The function runs in the page, so
      // it can't use variables of the test.
      const isCutOff = (lines: Element[]) => lines.some(line => line.scrollWidth > line.clientWidth)
      expect(await inBar(page).locator('.text').evaluateAll(isCutOff)).toBe(false)
      for (const name of ['previous', 'pause', 'next', 'stop', 'fullscreen']) {
        await expect(barButton(page, name)).toBeInViewport({ ratio: 1 })
      }
    }
    await picture('audio-bar-narrow')
    // The bar gives up this button for the title, so the viewer must find it in the full player,
    // which is checked next.
    await expect(barButton(page, 'favorite')).toHaveCount(0)
    await barButton(page, 'fullscreen').click()
    for (const name of ['Favorite', 'Cast']) await expect(button(page, name)).toBeVisible()
  })
})

test.describe('on a tablet', () => {
  test.use({ ...tablet, deviceScaleFactor: 1 })

  test('the audio bar has fewer buttons in portrait, and hides during a video', async ({
    page,
    signedIn,
    remote,
    picture,
  }) => {
    await signedIn('Music', '/phone/')
    await (await firstTile(page, 'Listen while you browse')).tap()
    await expect(barButton(page, 'shuffle')).toBeVisible()
    await picture('audio-bar-tablet')
    const volume = page.getByTestId('audio_volume_slider')
    // The finger ends at half of the slider's width, which gives the value 50.
    await flick(page, volume, 0.1, 0.5)
    await expect(volume).toHaveAttribute('aria-valuenow', '50')
    await barButton(page, 'pause').tap()
    await expectAudible(page)
    await barButton(page, 'play').tap()
    await rotateDevice(page)
    // The buttons depend on the orientation, but the queue must survive the rotation: the next
    // press leads to the second title of the same list.
    await expect(barButton(page, 'shuffle')).toHaveCount(0)
    await barButton(page, 'next').tap()
    await expectAudible(page, 'al6-2')

    // Changing the hash navigates within the running application. Loading a new address would
    // discard the audio whose bar is checked below.
    await page.evaluate(() => {
      location.hash = 'Cams'
    })
    await expectRoute(page, 'Cams')
    await page
      .locator('[data-focus-key$="-0"]:visible', { has: page.locator('img') })
      .last()
      .tap()
    await expectRoute(page, 'Cam_Player')
    await expect(bar(page)).toBeHidden()
    await remote.press('back')
    // The bar offers "play", so the audio that the video displaced comes back paused and doesn't
    // start by itself.
    await expect(barButton(page, 'play')).toBeVisible()
  })
})

test.describe('on a phone', () => {
  test.use({ ...phone, deviceScaleFactor: 1 })

  test('the player of an album has swipes, a sticky bar and a list of songs', async ({ page, signedIn, picture }) => {
    await signedIn('Music', '/phone/')
    await (await firstTile(page, 'Albums of the week')).tap()
    await expectAudible(page, 'al1-1')
    await expect(title(page)).toHaveText('Low Tide')
    await picture('audio-phone-top')
    // A tap directly after a flick counts.
    const heart = pressable(page, 'audio_portrait_favorite_button')
    // There is deliberately no wait between the flick and the tap, as the tap has to count while
    // the movement may still be running out.
    await flick(page, page.getByTestId('player_scrubber'), 0.1, 0.4)
    await heart.tap()
    await expect(heart).toHaveAttribute('aria-pressed', 'true')
    await flick(page, page.getByTestId('audio_swipe_track'), 0.9, 0.1)
    await heart.tap()
    // The second tap undoes the first one, so a tap that was lost after the flick would leave the
    // heart pressed.
    await expect(heart).toHaveAttribute('aria-pressed', 'false')
    await expectAudible(page, 'al1-2')
    await expect(title(page)).toHaveText('Second Wind')
    // The full ratio requires the cover to have come to rest in its place, not halfway through the
    // swipe.
    await expect(page.getByTestId('audio_portrait_image_element')).toBeInViewport({ ratio: 1 })

    await button(page, 'Next').tap()
    await expectAudible(page, 'al1-3')
    // The last song is followed by the next album.
    const others = page.getByTestId('audio_portrait_more_view_container')
    // The names are matched as substrings. The album that is playing is left out of the list, so
    // the two names change places after the swipe to the next album.
    const other = (name: string) => others.getByRole('button', { name })
    await expect(other('Night Bus')).toHaveCount(1)
    await expect(other('Harbour')).toHaveCount(0)
    await expect(page.getByTestId('audio_portrait_swipe_peek_image_element')).toHaveCount(3)
    await swipe(page, 1)
    await expectAudible(page, 'al2-1')
    await expect(other('Harbour')).toHaveCount(1)
    await expect(other('Night Bus')).toHaveCount(0)

    const sticky = page.getByTestId('audio_portrait_sticky_bar_view_container')
    const column = page.getByTestId('audio_portrait_page')
    const scrollDown = () => column.evaluate(element => element.scrollTo(0, element.scrollHeight))
    await expect(sticky).toBeHidden()
    // A vertical drag that begins on the seek bar scrolls the page instead of seeking.
    const { x, y, width, height } = (await page.getByTestId('player_scrubber').boundingBox())!
    // Starts at 90 % of the seek bar. If the drag were taken as seeking, the position would end
    // near 0.9 of the duration, which the limit of 0.5 below detects.
    const [end, middle] = [x + 0.9 * width, y + height / 2]
    await (await createTouchInput(page)).swipe([end, middle], [end, middle - 200])
    await expect.poll(() => column.evaluate(element => element.scrollTop)).toBeGreaterThan(100)
    expect(
      await engine(page).evaluate((element: HTMLVideoElement) => element.currentTime / element.duration),
    ).toBeLessThan(0.5)
    await scrollDown()
    await expect(sticky.getByText(await title(page).innerText())).toBeVisible()
    await picture('audio-phone-scrolled')
    // This button lies within the sticky bar but only pauses. A tap on the bar itself, further
    // down, returns to the top of the page, where the bar hides.
    await pressable(page, 'audio_portrait_sticky_play_pause_button').tap()
    await expectAudible(page)
    await pressable(page, 'audio_portrait_sticky_bar_button').tap()
    await expect(sticky).toBeHidden()

    await scrollDown()
    // The names of the songs in the list begin with their number, so this is the seventh song.
    // Choosing it also scrolls the page back to the cover.
    await page.getByRole('button', { name: /^7\. / }).tap()
    await expectAudible(page, 'al2-7')
    await expect(page.getByTestId('audio_portrait_image_element')).toBeInViewport({ ratio: 1 })

    await other('Harbour').tap()
    await expectRoute(page, 'Album')
    // Opening the page of another album doesn't touch the audio: the bar still names the one that
    // is playing.
    await expect(inBar(page)).toContainText('Night Bus')
    await expect(bar(page).getByRole('button')).toHaveCount(3)
    await pressable(page, 'audiostandard_portra_text_fade_with_context_arrow_left_button_action').tap()
    await expectRoute(page, 'Music')
  })

  test('the audio bar cycles through the stations, and pages leave space for it', async ({
    page,
    host,
    signedIn,
    picture,
  }) => {
    await signedIn('Music', '/phone/')
    await (await firstTile(page, 'On the air')).tap()
    await expect(inBar(page)).toContainText('Linden Radio')
    // A live station has no end to measure against, so the bar has no progress to fill.
    await expect(page.getByTestId('audio_progress_fill')).toHaveCount(0)
    await swipe(page, 1)
    await expectAudible(page, 'ra2')
    await expect(inBar(page)).toContainText('Breeze FM')
    await expect(inBar(page)).toBeInViewport()
    await expectRoute(page, 'Music')

    await host.call('navigation', 'push', 'Switch Profile')
    const name = page.getByText('Anna')
    const nameBottom = () => name.boundingBox().then(box => box!.y + box!.height)
    // The bar is measured once and stays where it is, while the position of the name is polled
    // until the new page has settled above it.
    await expect.poll(nameBottom).toBeLessThan((await bar(page).boundingBox())!.y)
    await host.call('navigation', 'open', 'Music')

    const last = await firstTile(page, 'Read to you')
    await expect(async () => {
      // The target is far beyond the height of the page, and the browser limits it to the end. The
      // scroll is repeated in every pass because the page may still grow, and both boxes are then
      // measured afresh.
      await last.evaluate(element => element.closest('.scrolls-y')?.scrollTo(0, 1e6))
      const [tile, floating] = [(await last.boundingBox())!, (await bar(page).boundingBox())!]
      expect(tile.y + tile.height).toBeLessThan(floating.y)
    }).toPass({ timeout: 5000 })
    await last.tap()
    await expectAudible(page, 'ab1-1')
    await picture('audio-bar-phone')
    await inBar(page).tap()
    await expect(title(page)).toHaveText('An Island Too Many')
    await pressable(page, 'player_audiobook_chapter_button_ab1_2').tap()
    await expectAudible(page, 'ab1-2')
    await picture('audio-phone-book')
  })

  test('stations and playlists have different buttons, and casting needs a receiver', async ({
    page,
    signedIn,
    picture,
  }) => {
    const transport = page.getByTestId('audio_portrait_controls_view_container').getByRole('button')
    await signedIn('Music', '/phone/')
    await (await firstTile(page, 'Playlists')).tap()
    await expectAudible(page, 'al6-1')
    await expect(transport).toHaveCount(3)
    // The playlist starts with its first title, so there is nothing to go back to.
    await expect(button(page, 'Previous')).toBeDisabled()
    await expect(pressable(page, 'audio_portrait_favorite_button')).toBeVisible()
    await pressable(page, 'audio_portrait_casting_button').tap()
    await expect(page.getByText('No devices found.')).toBeVisible()
    const second = page.getByTestId('audio_portrait_list').getByRole('button').nth(1)
    await second.tap()
    // Waits for the title to change before it is read below. Otherwise the comparison could use
    // the title of the first song.
    await expect(title(page)).not.toHaveText('Chairs on Tables')
    await expect(second).toContainText(await title(page).innerText())
    await button(page, 'Back').tap()

    // The helper firstTile only scrolls down, so the page returns to its first rail before a rail
    // is sought that may lie higher up.
    await page.evaluate(() => document.querySelector('[data-rail]')?.scrollIntoView())
    await (await firstTile(page, 'On the air')).tap()
    await expect(inBar(page)).toContainText('Linden Radio')
    await inBar(page).tap()
    await expect(title(page)).toHaveText('Linden Radio')
    await expect(transport).toHaveCount(3)
    // A station has no songs to choose from, so the list is missing, although the number of
    // transport buttons is the same as for a playlist.
    await expect(page.getByTestId('audio_portrait_list')).toHaveCount(0)
    await swipe(page, 1)
    await expectAudible(page, 'ra2')
    await expect(title(page)).toHaveText('Breeze FM')
    await expect(page.getByTestId('audio_portrait_image_element')).toBeInViewport({ ratio: 1 })
    await picture('audio-phone-station')
  })

  test('a podcast episode with video plays in the page and in full screen', async ({
    page,
    signedIn,
    remote,
    picture,
  }) => {
    await signedIn('Music', '/phone/')
    await (await firstTile(page, 'Podcasts')).tap()
    await expectAudible(page, 'stream')
    // Limits the search to the portrait page, because the video moves to another container in full
    // screen and may leave its place here.
    const inPage = page.getByTestId('audio_portrait_page').locator('video')
    const toggle = pressable(page, 'audio_player_toggle_mode_button')
    await expect(inPage).toBeVisible()
    await expect(button(page, 'Download')).toBeVisible()
    await picture('audio-phone-video')
    await toggle.tap()
    await expect(inPage).toHaveCount(0)
    await expect(page.getByTestId('audio_portrait_image_element')).toBeVisible()
    await toggle.tap()

    await pressable(page, 'audio_player_expand_orientation_button').tap()
    await rotateDevice(page)
    const screen = page.getByTestId('audio_full_screen')
    const controls = page.getByTestId('audio_full_screen_controls')
    const cover = screen.getByTestId('audio_full_screen_cover')
    await expect(screen.locator('video')).toBeVisible()
    await expect(cover).toHaveCount(0)
    // Nobody touches the screen, so the controls must hide by themselves. The timeout leaves room
    // for their delay.
    await expect(controls).toBeHidden({ timeout: 10_000 })
    await page.touchscreen.tap(400, 120)
    await expect(controls).toContainText('The Lighthouse Lens')
    // An interruption brings back the controls that the viewer has hidden.
    await page.touchscreen.tap(400, 120)
    await expect(controls).toHaveCount(0)
    // The interruption pauses the playback, so the viewer needs the controls again without having
    // to tap for them.
    await interruptPlayback(page)
    await button(controls, 'Play').tap()
    await expectAudible(page, 'stream')
    await button(controls, 'Play').tap()
    await button(controls, 'Speed 1x').tap()
    await expect(engine(page)).toHaveJSProperty('playbackRate', 1.25)
    await picture('audio-phone-full-screen')
    await button(controls, 'Settings').tap()
    await expect(page.getByTestId('player_settings')).toBeVisible()
    // A tap in the corner, outside the settings, closes them and leaves the controls usable.
    await page.touchscreen.tap(10, 10)
    await button(controls, 'Episodes').tap()
    await expect(controls).toHaveCount(0)
    await picture('audio-phone-full-screen-episodes')
    await remote.press('back')
    await button(controls, 'Play').tap()

    // Near its end, the previous episode offers this one.
    await page.keyboard.press('MediaTrackPrevious')
    await expectAudible(page, 'po1-3')
    // The loading of the image must have ended, or the picture below could show an empty cover.
    await expect(cover).toHaveJSProperty('complete', true)
    await expect(cover).toBeVisible()
    await picture('audio-phone-full-screen-cover')
    // Jumps to ten seconds before the end, where the offer of the next episode appears, instead of
    // waiting for the whole episode.
    await engine(page).evaluate((element: HTMLVideoElement) => {
      element.currentTime = element.duration - 10
    })
    await screen.getByTestId('audio_player_next_episode_button').tap()
    await expectAudible(page, 'stream')

    await remote.press('back')
    await rotateDevice(page)
    await expect(screen).toHaveCount(0)
    await expect(inPage).toBeVisible()
    await expectAudible(page, 'stream')
    // The speed was chosen in full screen for this player, and it still applies after two changes
    // of the episode and the return to the page.
    await expect(button(page, 'Speed 1.25x')).toHaveText('1.25x')
    await pressable(page, 'player_podcast_episode_button_po1_2').scrollIntoViewIfNeeded()
    await picture('audio-phone-episodes')
    await pressable(page, 'player_podcast_episode_button_po1_2').tap()
    await expectAudible(page, 'po1-2')
    // This episode has no video, so there is nothing to switch between.
    await expect(toggle).toHaveCount(0)
  })

  test('an episode in full screen closes for the channel of a reminder, and for a new page', async ({
    page,
    signedIn,
    host,
  }) => {
    const screen = page.getByTestId('audio_full_screen')
    // Polls a value that the host keeps in the page, since the lock follows the change of the
    // player with a delay.
    const expectOrientationLock = (orientation: string) =>
      expect.poll(() => page.evaluate('hostSwitches.orientation.lock')).toBe(orientation)
    const enterFullScreen = async () => {
      await host.call('navigation', 'playTitle', 'Podcasts', 'po1')
      await pressable(page, 'audio_player_expand_orientation_button').tap()
      await expect(screen.locator('video')).toBeVisible()
      await expectOrientationLock('landscape')
    }
    await signedIn('Home', '/phone/')
    await enterFullScreen()
    // A channel takes over the screen from outside the player, as a reminder does. The full screen
    // must go away, or it would cover the channel.
    await host.call('navigation', 'playTitle', 'Channels', 'ch1')
    await expectPlaying(page)
    await expect(screen).toHaveCount(0)

    await host.call('navigation', 'startAt', 'Home')
    await expect(bar(page)).toBeVisible()
    await enterFullScreen()
    await expect(bar(page)).toHaveCount(0)
    // Pushing a page is the second way out of full screen. The episode goes on in the bar, and the
    // lock must return to portrait for the new page.
    await host.call('navigation', 'push', 'Movie', { contentId: 'm3' })
    await expect(bar(page)).toBeVisible()
    await expect(screen).toHaveCount(0)
    await expectOrientationLock('portrait-up')
  })
})
