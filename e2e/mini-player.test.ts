// Background audio on a television, and the menu entry that opens its player.
import type { Page } from '@playwright/test'
import { audioPosition, expectAudible, goToTile, mediaSessionTitle } from './steps/audioSteps'
import { expect, test } from './steps/fixtures'
import { currentPage, openVariant } from './steps/menuSteps'
import { expectPlaying } from './steps/playerSteps'
import { accessibleName } from './steps/railSteps'
import type { Remote } from './steps/remote'
import { expectRoute } from './steps/route'

const ENTRY = 'menuitem-audio-miniplayer'
/**
 * The :visible filter leaves out an entry that is rendered but hidden, so a count of 0 means that
 * the viewer can't see one.
 */
const nowPlaying = (page: Page) => page.locator(`[data-focus-key="${ENTRY}"]:visible`)
const card = (page: Page) => page.getByTestId('mini_player_view_container')

/**
 * The Music page has to be in front, because the tile is looked up there. Waiting for al6-1 means
 * that a caller can navigate away with the song already playing.
 */
async function startAlbum(page: Page, remote: Remote) {
  await goToTile(page, remote, 'Listen while you browse')
  await remote.press('select')
  await expectAudible(page, 'al6-1')
}

/**
 * The focus is tested before a key is sent, so a focus that already matches gets no press.
 * Otherwise the key goes out, and the poll tests the focus again 50 ms later.
 */
const pressUntil = (remote: Remote, key: 'up' | 'left' | 'right', focus: RegExp) =>
  expect
    .poll(async () => focus.test((await remote.focused()) ?? '') || remote.press(key), { intervals: [50] })
    .toBe(true)

/**
 * Left leads from the page into the menu, whichever entry takes the focus there, and up then leads
 * to the audio entry, so that entry has to be above the one entered. Both loops end at once if the
 * focus is already right.
 */
async function openFromSideMenu(remote: Remote) {
  await pressUntil(remote, 'left', /^menuitem-/)
  await pressUntil(remote, 'up', /miniplayer/)
  await remote.press('select')
  await remote.expectFocus('mini-player-stop')
}

test('an entry whose code failed to load appears on the next page', async ({
  page,
  operator,
  remote,
  signedIn,
  host,
  expectedErrors,
}) => {
  expectedErrors.push(/miniPlayerButtons/)
  await signedIn('Music')
  // The rule has to be in place before the album starts, because playing audio is what makes the
  // app ask for the code of the entry.
  const restore = operator.rule({ path: /miniPlayerButtons/, status: 503 })
  await startAlbum(page, remote)
  await host.call('navigation', 'open', 'Home')
  const hasGivenUp = () => operator.requests.some(({ path }) => /crashes/.test(path))
  // A request with "crashes" in its path is the sign that loading has failed for good. Lifting the
  // rule earlier could let a late attempt succeed while Home is still open.
  await expect.poll(hasGivenUp, { timeout: 20_000 }).toBe(true)
  restore()
  await expect(nowPlaying(page)).toHaveCount(0)
  await host.call('navigation', 'open', 'Movies')
  await expect(nowPlaying(page)).toBeAttached()
})

test('the mini player keeps the focus, shows the current song, and stops the music', async ({
  page,
  remote,
  signedIn,
  host,
  picture,
}) => {
  await signedIn('Music')
  await expect(nowPlaying(page)).toHaveCount(0)
  await startAlbum(page, remote)
  await host.call('navigation', 'open', 'Home')
  await expect(nowPlaying(page)).toHaveAccessibleName('Now playing: Late Kitchen, Chairs on Tables')
  await openFromSideMenu(remote)
  await expect(page.locator('.drawer')).not.toHaveAttribute('data-open')
  // The title and the second line are separate elements, and toHaveText joins their text without a
  // space.
  await expect(card(page)).toHaveText('Late KitchenChairs on Tables')
  await picture('mini-player-over-home')
  // Stop is the first button of the card. None of these directions has a target, and the focus
  // must not slip back into the drawer or the page.
  await remote.press('left', 'up', 'down')
  await remote.expectFocus('mini-player-stop')
  // Two steps lead from stop past play/pause to full screen. The third press checks that the focus
  // stays at the right edge.
  await remote.press('right', 'right', 'right')
  await expect(card(page).getByLabel('Full screen')).toHaveAttribute('data-focused')

  const bar = nowPlaying(page).locator('.playing-bars > span').first()
  // Without an animation the optional chaining yields undefined, so the poll goes on until the
  // bars have one in the expected state.
  const expectBarsAnimation = (state: AnimationPlayState) =>
    expect.poll(() => bar.evaluate(element => element.getAnimations()[0]?.playState)).toBe(state)
  // The media key works although the focus was on full screen, and it moves the focus to
  // play/pause, so the select below resumes the song. Called without a name, expectAudible stands
  // for silence.
  await page.keyboard.press('MediaPlayPause')
  await remote.expectFocus('mini-player-playpause')
  await expectAudible(page)
  await expectBarsAnimation('paused')
  await remote.press('select')
  await expectAudible(page, 'al6-1')
  await expectBarsAnimation('running')
  await page.keyboard.press('MediaTrackNext')
  await expectAudible(page, 'al6-2')
  await expect(card(page)).toHaveText(`Late Kitchen${await mediaSessionTitle(page)}`)

  // Back closes the card but leaves the music and its entry alone. Stop, further down, ends both,
  // and with its entry gone the focus falls to the menu entry of the current page.
  await remote.press('back')
  await expect(card(page)).toHaveCount(0)
  await remote.expectFocus(ENTRY)
  await picture('mini-player-drawer-entry')
  await remote.press('select')
  await remote.expectFocus('mini-player-stop')
  await remote.press('select')
  await expectAudible(page)
  await expect(card(page).or(nowPlaying(page))).toHaveCount(0)
  await remote.expectFocus('menuitem-Home')
})

test('the mini player closes with its page, for example when a reminder opens a channel', async ({
  page,
  remote,
  signedIn,
  host,
}) => {
  await signedIn('Music')
  await startAlbum(page, remote)
  await openFromSideMenu(remote)
  await host.call('navigation', 'playTitle', 'Channels', 'ch1')
  await expectPlaying(page)
  await expect(card(page)).toHaveCount(0)
  await remote.expectFocus('player-picture')
})

test('the mini player opens the full player without interrupting the song, and leaving that returns to the page', async ({
  page,
  remote,
  signedIn,
}) => {
  await signedIn('Music')
  await startAlbum(page, remote)
  // Remembered before the menu takes the focus, so that the end of the test can check for the very
  // same tile.
  const pressed = await remote.focused()
  await openFromSideMenu(remote)
  await expect.poll(() => audioPosition(page)).toBeGreaterThan(0.5)
  // The event "emptied" fires when a media element drops its source or loads again. It doesn't
  // bubble, so the listener on the document has to capture it. The title keeps the trace until it
  // is checked below.
  await page.evaluate(() => document.addEventListener('emptied', () => (document.title = 'reloaded'), true))
  await remote.press('right', 'right', 'select')
  await expectRoute(page, 'Album_Player')
  await expect(card(page)).toHaveCount(0)
  await expect(page.locator('[data-route="Album_Player"] [data-focused]')).toHaveCount(1)
  await expectAudible(page, 'al6-1')
  await expect(page).not.toHaveTitle('reloaded')

  await remote.expectFocus('playpause')
  await remote.press('back')
  await expectRoute(page, 'Music')
  await expectAudible(page, 'al6-1')
  await remote.expectFocus(pressed ?? '')
})

test('of two stations pressed quickly the second one plays, and the stop key ends it', async ({
  page,
  remote,
  signedIn,
  host,
}) => {
  await signedIn('Music')
  await goToTile(page, remote, 'On the air')
  // Nothing is awaited between the two stations, so the first may still be loading when the second
  // is chosen. It must not win by arriving late.
  await remote.press('select', 'right', 'select')
  await expectAudible(page, 'ra2')
  await expectRoute(page, 'Music')
  await expect(nowPlaying(page)).toHaveAccessibleName(/^Now playing: Breeze FM, \w/)
  await openFromSideMenu(remote)
  await host.call('keys', 'press', 'stop')
  await expectAudible(page)
  await expect(card(page)).toHaveCount(0)
  await remote.expectFocus('menuitem-Music')

  await host.call('navigation', 'startAt', 'Radio')
  await expect.poll(() => accessibleName(page.locator('[data-route="Radio"] [data-focused]'))).toBe('Linden Radio')
  await remote.press('select')
  await expectRoute(page, 'Radio_Player')
  await expectAudible(page, 'stream')
  const onAir = await page.evaluate(() => navigator.mediaSession.metadata?.artist)
  expect(onAir).toMatch(/\w/)
  await expect(currentPage(page)).toContainText(String(onAir))
})

// The id is the start of the entry's test id and also decides which keys lead to it. Both top
// menus share one, so "topleftmenu" expects top_menu_audio_miniplayer_button_pressable_element.
for (const [variant, id] of [
  ['leftmenu', 'left_menu'],
  ['topmenu', 'top_menu'],
  ['topleftmenu', 'top_menu'],
] as const) {
  test(`the entry in "${variant}" opens the mini player and gets the focus back`, async ({
    page,
    remote,
    host,
    picture,
  }) => {
    await openVariant(page, variant, '/')
    await host.call('navigation', 'startAt', 'Music')
    await startAlbum(page, remote)
    if (id === 'left_menu') await openFromSideMenu(remote)
    else {
      // In a menu at the top the entries are side by side, so up enters it and right runs along
      // it.
      await pressUntil(remote, 'up', /^menuitem-/)
      await pressUntil(remote, 'right', /miniplayer/)
      await remote.press('select')
      await remote.expectFocus('mini-player-stop')
    }
    await expect(nowPlaying(page)).toHaveAttribute('data-testid', `${id}_audio_miniplayer_button_pressable_element`)
    await picture(`mini-player-${variant}`)
    await remote.press('back')
    await remote.expectFocus(ENTRY)
    await expectRoute(page, 'Music')
  })
}

test('a device that turns out to be too slow for background audio stops it and removes its entry', async ({
  page,
  remote,
  signedIn,
  host,
}) => {
  await signedIn('Music')
  await startAlbum(page, remote)
  await expect(nowPlaying(page)).toHaveCount(1)
  await host.call('performance', 'set', { backgroundAudio: false })
  await expect(nowPlaying(page)).toHaveCount(0)
  await expectAudible(page)
})
