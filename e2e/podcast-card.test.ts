/*
 * Takes a podcast card through its spotlight, trailer, episode page and player, then checks that
 * focus, route and sound are right at each stop. The first tests steer with a remote control,
 * while the later groups repeat parts of the path with a mouse or by touch. Signing in opens the
 * Podcasts page, so changed records and held requests have to be set up before it. Most key
 * presses are followed by a check of the focus or route, which keeps the next press from arriving
 * too early.
 */
import type { Page } from '@playwright/test'
import { expectAudible, goToTile, leaveWithAudioPlaying, mediaSessionTitle, moveToFirstCard } from './steps/audioSteps'
import { changeRecords } from './steps/changeRecords'
import { expectTrailer, skipTrailerToEnd } from './steps/detailsSteps'
import { browser, phone, rotateDevice, tablet } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { currentPage } from './steps/menuSteps'
import { enterCode } from './steps/parentalCode'
import { expectRoute } from './steps/route'

/**
 * The episode that the first card offers. Card, episode page and media session are all compared
 * with this one title, so it has to match the test catalogue.
 */
const NEWEST = 'The Lighthouse Lens'
const spotlight = (page: Page) => page.getByTestId('interactivecard_spotlight')
/**
 * The id in this test id, po1, is also the one that changePodcast looks for, so a changed record
 * shows up on this card.
 */
const card = (page: Page) => page.getByTestId('interactivecard_card_po1_pressable_element')
/**
 * Reads the application's own focus mark, not the focus of the browser. The locator is strict, so
 * two marked elements at once fail the check as well.
 */
const expectFocusOn = (page: Page, label: string) => expect(page.locator('[data-focused]')).toHaveAccessibleName(label)

test('the spotlight covers its card exactly, returns the focus, and plays the episode', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn('Podcasts')
  await expect(card(page)).toContainText(NEWEST)
  await moveToFirstCard(remote)
  await picture('podcast-cards')
  // Right leads to the second card, which is why the focus has to return to grid-1 after Back.
  await remote.press('right', 'select')
  await expectFocusOn(page, 'Play')
  const copy = spotlight(page).locator('.spotlight-copy')
  // Measuring doesn't wait for a fade to finish, so the copy has to be fully opaque before its box
  // is read.
  await expect(copy).toHaveCSS('opacity', '1')
  // Nothing lies to the right of Play or below it, so neither key may move the focus out of the
  // spotlight.
  await remote.press('right', 'down')
  await expectFocusOn(page, 'Play')
  const spotlightBox = await copy.boundingBox()
  await remote.press('back')
  await expect(spotlight(page)).toHaveCount(0)
  await remote.expectFocus('grid-1')
  const cardBox = await page.locator('[data-focused]').boundingBox()
  // Allows for rounding: edges at 410.6 and 412 differ by 1.4 and pass, but a difference of 2
  // fails. If either box is missing, its side becomes NaN, which is not less than 2, so the check
  // fails then too.
  for (const side of ['x', 'y', 'width', 'height'] as const) {
    expect(Math.abs(Number(spotlightBox?.[side]) - Number(cardBox?.[side])), side).toBeLessThan(2)
  }

  // The focus is still on the second card, so Left is needed to reach the first one.
  await remote.press('left', 'select')
  await expectFocusOn(page, 'Play')
  await picture('podcast-spotlight')
  await remote.press('left')
  await expectFocusOn(page, 'Trailer')
  await remote.press('select')
  await expectRoute(page, 'Trailer_Player')
  await expectTrailer(page, { paused: false, muted: false })
  await expect(page.getByTestId('trailer_overlay_title_text_label')).toHaveText('How It Got Here')
  await expectAudible(page, 'stream')
  // No key closes the player here. The end of the trailer alone has to lead back to the page, with
  // the focus on the card it was started from.
  await skipTrailerToEnd(page)
  await expectRoute(page, 'Podcasts')
  await remote.expectFocus('grid-0')
  await expectAudible(page)

  await remote.press('select')
  await expectFocusOn(page, 'Play')
  // Two presses up from Play reach More info. A single press stops at the button that opens the
  // podcast itself, which the next test uses.
  await remote.press('up', 'up')
  await expectFocusOn(page, 'More info')
  await remote.press('select')
  await expectRoute(page, 'Podcast_Episode')
  await expect(currentPage(page)).toContainText(NEWEST)
  await remote.press('back')
  await remote.expectFocus('grid-0')

  await remote.press('select')
  await expectFocusOn(page, 'Play')
  await remote.press('select')
  await expectRoute(page, 'Podcast_Player')
  await expectAudible(page, 'stream')
  // Reads the title once, without retrying, so it has to come after the check that the stream can
  // be heard.
  expect(await mediaSessionTitle(page)).toBe(NEWEST)
})

test("an episode's page keeps its details while another episode plays", async ({ page, remote, signedIn, picture }) => {
  await signedIn('Podcasts')
  await expect(card(page)).toContainText(NEWEST)
  await moveToFirstCard(remote)
  await remote.press('select')
  await expectFocusOn(page, 'Play')
  await remote.press('up', 'select')
  await expectRoute(page, 'Podcast')
  await expect(page.getByTestId('audiolist_row_play_po1_4_pressable_element')).toHaveAttribute('data-focused')
  await remote.press('select')
  await expectAudible(page, 'stream')
  await leaveWithAudioPlaying(page, remote)
  // A new hash changes the route without reloading the document, so the audio that is playing can
  // carry on.
  await page.evaluate(() => (location.hash = 'Music'))
  await expectRoute(page, 'Music')
  await goToTile(page, remote, 'New episodes')
  await remote.press('select')
  await expectRoute(page, 'Podcast_Episode')
  await expect(page.locator('[data-focused]')).toHaveText(/Play|Continue/)
  await picture('podcast-episode')
  const metadata = currentPage(page).getByTestId(/^miracle_metadata_tag_/)
  // This takes the texts as they are, without waiting. The next check wants a duration such as 42m
  // or 1:05 among them, so an empty list can't slip through and make the later comparison
  // meaningless.
  const before = await metadata.allTextContents()
  expect(before.join()).toMatch(/\d+m|\d:\d\d/)

  // Presses the key again in each round, and gives the title two seconds to change. An extra press
  // does no harm, because any episode other than the newest will do.
  await expect(async () => {
    await page.keyboard.press('MediaTrackPrevious')
    await expect.poll(() => mediaSessionTitle(page), { timeout: 2000 }).not.toBe(NEWEST)
  }).toPass()
  // An array compares the number and order of the texts too, so a tag that is added or lost also
  // counts as a change.
  await expect(metadata).toHaveText(before)
  await remote.press('select')
  await expectRoute(page, 'Podcast_Player')
  await expect.poll(() => mediaSessionTitle(page)).toBe(NEWEST)
})

/** Changes the first podcast in the catalogue. */
const changePodcast = (page: Page, change: object) =>
  changeRecords(page, /\/podcasts\/.*\.json/, (podcast: { _id?: string }) =>
    podcast._id === 'po1' ? { ...podcast, ...change } : podcast,
  )

test('an episode of a locked podcast asks for the code once', async ({ page, remote, signedIn }) => {
  await changePodcast(page, { parental: { enabled: true } })
  await signedIn('Podcasts')
  await expect(card(page)).toContainText(NEWEST)
  await moveToFirstCard(remote)
  await remote.press('select')
  await expectFocusOn(page, 'Play')
  // The trailer's route opens, but the code is asked for before anything plays.
  await remote.press('left', 'select')
  await expectRoute(page, 'Trailer_Player')
  await remote.expectFocus('pin-1')
  await expectAudible(page)
  await remote.press('back')
  await expectRoute(page, 'Podcasts')
  await remote.expectFocus('grid-0')
  await remote.press('select')
  await expectFocusOn(page, 'Play')
  await remote.press('up', 'up', 'select')
  // The episode page opens without a code; only playing needs it. As the code was cancelled at the
  // trailer, it is asked for again here.
  await expectRoute(page, 'Podcast_Episode')
  await expect(page.locator('[data-focused]')).toHaveText('Play')
  await remote.press('select')
  await remote.expectFocus('pin-1')
  await expectAudible(page)
  await enterCode(remote, '6092')
  await expectRoute(page, 'Podcast_Player')
  await expectAudible(page, 'stream')
})

test.describe('in a browser', () => {
  test.use(browser)

  test('an episode outside the subscription shows an offer, and plays nothing', async ({ page, signedIn }) => {
    await changePodcast(page, { upsell: true })
    await signedIn('Podcasts', '/web/')
    await card(page).getByLabel('More info').click()
    await expectRoute(page, 'Podcast_Episode')
    // Without the exact match, any text that merely contains "play" would be found as well.
    await currentPage(page).getByText('Play', { exact: true }).click()
    await expect(page.getByTestId('upsell_main_view_container')).toContainText('Watch more with Plus')
    await expectRoute(page, 'Podcast_Episode')
    expect(await mediaSessionTitle(page)).toBeUndefined()
  })

  test("the card's buttons work with a mouse, and full screen ends with the player", async ({
    page,
    signedIn,
    picture,
  }) => {
    await signedIn('Podcasts', '/web/')
    // Hovering is enough to move the application's focus to a button.
    await card(page).getByLabel('Play', { exact: true }).hover()
    await expectFocusOn(page, 'Play')
    await picture('podcast-cards-browser')
    await card(page).getByLabel('More info').click()
    await expectRoute(page, 'Podcast_Episode')
    await page.keyboard.press('Escape')
    await card(page).getByLabel('Play', { exact: true }).click()
    await expectRoute(page, 'Podcast_Player')
    await expectAudible(page, 'stream')

    const isFullScreen = () => page.evaluate(() => document.fullscreenElement !== null)
    // The second move shifts the pointer by 20 pixels, even if it already stood at the first
    // position.
    await page.mouse.move(400, 300)
    await page.mouse.move(420, 300)
    await page.getByTestId(/^audio_buttonrow_fullscreen_button/).click()
    await expect.poll(isFullScreen).toBe(true)
    // One Escape has to close the player and leave full screen. Leaving is asynchronous, hence the
    // poll.
    await page.keyboard.press('Escape')
    await expectRoute(page, 'Podcasts')
    await expect.poll(isFullScreen).toBe(false)
  })
})

test.describe('on a phone', () => {
  test.use(phone)

  test("the cards don't move when the categories above them load late", async ({ page, signedIn }) => {
    // The promise runs its callback at once, so this placeholder has been replaced by the real
    // resolver before anything calls it.
    let release = () => {}
    const released = new Promise<void>(resolve => {
      release = resolve
    })
    // Holds back the menu's code until release is called. It has to be registered before signing
    // in, or the request could already be through.
    await page.route(/NavigationMenu/, async route => {
      await released
      await route.continue()
    })
    await signedIn('Podcasts', '/phone/')
    await expect(card(page)).toContainText(NEWEST)
    const before = await card(page).boundingBox()
    // Proves that the box was measured without the menu. Otherwise the comparison at the end would
    // show nothing.
    await expect(page.getByTestId('navigation_menu_container')).toHaveCount(0)
    release()
    await expect(page.getByTestId('navigation_menu_container')).toBeVisible()
    // Compares exactly, so even a shift by one pixel fails.
    expect(await card(page).boundingBox()).toEqual(before)
  })

  test("a tap on one of the card's buttons only triggers that button", async ({ page, signedIn, picture }) => {
    await signedIn('Podcasts', '/phone/')
    await expect(card(page)).toContainText(NEWEST)
    await picture('podcast-cards-phone')
    await card(page).getByLabel('More info').tap()
    await expectRoute(page, 'Podcast_Episode')
    await expect(currentPage(page)).toContainText(NEWEST)
    await picture('podcast-episode-phone')
    // No title means that the tap on More info didn't also start the episode.
    expect(await mediaSessionTitle(page)).toBeUndefined()
    await page.keyboard.press('Escape')
    await card(page).getByLabel('Play', { exact: true }).tap()
    await expectRoute(page, 'Podcast_Player')
    await expectAudible(page, 'stream')
  })
})

test.describe('on a tablet', () => {
  test.use(tablet)

  test('a trailer continues while the tablet rotates', async ({ page, signedIn }) => {
    await signedIn('Podcasts', '/phone/')
    await card(page).getByLabel('Trailer').tap()
    await expectTrailer(page, { paused: false, muted: false })
    // The two values only set the number of turns: one away from the starting position, and one
    // back to it.
    for (const _ of ['upright', 'back']) {
      await rotateDevice(page)
      // Long enough for the player to close, which it must not do.
      await page.waitForTimeout(1000)
      await expectRoute(page, 'Trailer_Player')
      await expectTrailer(page, { paused: false, muted: false })
    }
  })
})
