/*
 * Operates the landscape audio player with a remote control, and in the browser tests with a
 * mouse, for albums, playlists, stations, podcasts and audiobooks. The helpers open a tile from a
 * rail and walk the focus along the row of buttons, and the tests then compare the audible source,
 * the shown names and the focus. Sources such as al2-1 name an album and its song, so an
 * expectation states exactly which title is heard. Network rules, changed records and a controlled
 * clock are set up before the step they influence, and later steps rely on the title and position
 * that earlier ones left behind.
 */
import type { Page } from '@playwright/test'
import {
  audibleSources,
  audioPosition,
  expectAudible,
  goToTile,
  leaveWithAudioPlaying,
  setExitBehavior,
  skipAudioToEnd,
} from './steps/audioSteps'
import { changeRecords } from './steps/changeRecords'
import { countRenders } from './steps/countRenders'
import { browser } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { pressBrowserBack } from './steps/menuSteps'
import { enterCode } from './steps/parentalCode'
import { focused } from './steps/railSteps'
import type { Remote } from './steps/remote'
import { expectRoute } from './steps/route'
import { setCatalogueList, setHomeRails } from './steps/setHomeRails'
import { chooseFirstProfile } from './steps/signInSteps'

const ALBUMS = 'Albums of the week'

const title = (page: Page) => page.getByTestId('audio_landscape_text_label_9')
const subTitle = (page: Page) => page.getByTestId('audio_landscape_text_label_10')
const time = (page: Page) => page.getByTestId('player_time_label')
const row = (page: Page) => page.getByTestId('audio_button_row')
const button = (page: Page, key: string) => row(page).locator(`[data-focus-key="${key}"]`)
const prompt = (page: Page) => page.getByText('Keep listening?')

/**
 * Reads the keys in document order, which is also the order in which left and right move through
 * the row. The helper goToButton depends on this.
 */
const buttons = (page: Page) =>
  row(page)
    .locator('[data-focus-key].pressable')
    .evaluateAll(all => all.map(element => element.getAttribute('data-focus-key')))
/**
 * Compares the complete list, so a missing, additional or misplaced button fails. It polls because
 * the row can change after a title has started.
 */
const expectButtons = (page: Page, names: string) => expect.poll(() => buttons(page)).toEqual(names.split(' '))

/**
 * The index counts from 0, so 1 opens the second tile, which is al2 among the albums.
 */
async function open(page: Page, remote: Remote, rail: string, index = 0) {
  await goToTile(page, remote, rail, index)
  await remote.press('select')
}

async function goToButton(page: Page, remote: Remote, key: string) {
  await expect(button(page, key)).toBeVisible()
  // The distance below is only right if the focus is in the row. A focus elsewhere would be looked
  // up as -1 and lead to the wrong button.
  await expect(row(page).locator('[data-focused]')).toHaveCount(1)
  const all = await buttons(page)
  // With "back previous playpause next shuffle", going from playpause to shuffle gives 4 - 2 = 2,
  // two presses to the right. Going to back gives 0 - 2 = -2, two presses to the left. A result of
  // 0 presses nothing.
  const steps = all.indexOf(key) - all.indexOf((await remote.focused()) ?? '')
  await remote.press(...Array(Math.abs(steps)).fill(steps > 0 ? 'right' : 'left'))
  await remote.expectFocus(key)
}

async function pressButton(page: Page, remote: Remote, key: string) {
  await goToButton(page, remote, key)
  await remote.press('select')
}

test('the player of an album has buttons, the next song, a list of songs and a seek bar', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn('Music')
  await open(page, remote, ALBUMS, 1)
  await expectAudible(page, 'al2-1')
  await remote.expectFocus('playpause')
  await expect(focused(page)).toHaveAttribute('aria-label', 'Pause')
  await expect(page.getByTestId('audio_landscape_text_label_8')).toHaveText('Night Bus')
  // Requires a character of a name before the separator, so an empty artist fails.
  await expect(subTitle(page)).toHaveText(/\w \| Song 1$/)
  await expectButtons(page, 'back previous playpause next shuffle repeat rewind forward favorite list')
  await expect(time(page)).toHaveText(/^0:0[1-9] \/ /)
  // The disc must not turn by a CSS animation, whose name would appear here.
  const disc = page.getByTestId('audio_spinning_disc').locator('> *')
  // An animation started by a script is printed as "[object Animation]", one from a style sheet as
  // "[object CSSAnimation]". The list also requires that there is exactly one.
  expect(await disc.evaluate(element => element.getAnimations().map(String))).toEqual(['[object Animation]'])

  await remote.press('right')
  const card = page.getByTestId('audio_landscape_next_container')
  await expect(card).toContainText('| Song 2')
  // Keeps the announced name before moving on, as the card shows the song after it as soon as the
  // next one plays.
  const announced = await card.getByTestId('audio_landscape_text_label').innerText()
  await picture('audio-album')
  await remote.press('select')
  await expect(title(page)).toHaveText(announced)
  await expectAudible(page, 'al2-2')
  await expect(card).toContainText('| Song 3')

  await pressButton(page, remote, 'shuffle')
  // The card announces the song that follows in the order of the album, and goes away once shuffle
  // is on.
  await expect(card).toHaveCount(0)
  await remote.press('right', 'select', 'select')
  await picture('audio-repeat')
  await expect(button(page, 'shuffle')).toHaveAttribute('aria-pressed', 'true')
  await pressButton(page, remote, 'list')
  await remote.expectFocus('song-1')
  // The focus starts on the second song. One press up reaches the first, and the other must stay
  // there instead of leaving the list.
  await remote.press('left', 'right', 'up', 'up')
  await remote.expectFocus('song-0')
  await picture('audio-songs')
  await remote.press('back')
  await remote.expectFocus('list')
  // Back has closed only the list. The question would show that the press had also reached the
  // player behind it.
  await expect(prompt(page)).toHaveCount(0)
  await remote.press('select')
  await remote.expectFocus('song-1')
  // Eight presses from the second song are more than the list has left, so the focus must stop at
  // the eighth and last one.
  await remote.press(...Array(8).fill('down'))
  await remote.expectFocus('song-7')
  await expect(focused(page)).toBeInViewport({ ratio: 0.9 })
  await remote.press('select')
  await expectAudible(page, 'al2-8')
  await expect(row(page).locator('[data-focused]')).toHaveCount(1)
  // Choosing a song from the list turns shuffle off, although it was on when the list was opened.
  await expect(button(page, 'shuffle')).toHaveAttribute('aria-pressed', 'false')

  await remote.press('up')
  await remote.expectFocus('scrubber')
  await remote.press('right', 'right', 'right')
  await expect.poll(() => audioPosition(page)).toBeGreaterThanOrEqual(30)
  // Seeking stays within the song and leaves it playing. Select on the seek bar then pauses it, as
  // the next check shows.
  await expectAudible(page, 'al2-8')
  await remote.press('select')
  await expectAudible(page)
  // The media key has to work while the seek bar has the focus, and it takes the focus to the play
  // button.
  await page.keyboard.press('MediaPlayPause')
  await expectAudible(page, 'al2-8')
  await remote.expectFocus('playpause')
})

test('long names end before the list of songs', async ({ page, remote, signedIn }) => {
  // Repeats the names in the details of this album 20 times, and leaves records without a name
  // alone. It must be in place before the album is requested.
  await changeRecords<{ name?: string; artist?: string }>(page, /al2_details\.json/, record =>
    record.name ? { ...record, name: Array(20).fill(record.name).join(', ') } : record,
  )
  await signedIn('Music')
  await open(page, remote, ALBUMS, 1)
  await remote.expectFocus('playpause')
  await pressButton(page, remote, 'list')
  await remote.expectFocus('song-0')
  const list = await page.getByTestId('audio_landscape_view_container_10').boundingBox()
  for (const text of [title(page), page.getByTestId('audio_landscape_text_label_8')]) {
    await expect(text).toContainText(', ')
    const { x, width } = (await text.boundingBox())!
    // The right edge of each text has to lie left of the list, so a long name can't run underneath
    // it.
    expect(x + width).toBeLessThan(list!.x)
  }
})

test('leaving the player asks whether the audio continues or stops', async ({
  page,
  remote,
  signedIn,
  host,
  picture,
}) => {
  await setExitBehavior(page, 'ask')
  await signedIn('Music')
  await open(page, remote, ALBUMS)
  await expect(title(page)).toHaveText('Low Tide')
  await expect(subTitle(page)).toHaveText('The Tidewater Band | Song 1')
  await remote.press('back')
  await expect(prompt(page)).toBeVisible()
  await picture('audio-leaving')
  // The first Back opens the question and the second one closes it. The viewer stays in the
  // player, and the audio goes on, which the position confirms.
  await remote.press('back')
  await remote.expectFocus('playpause')
  await expect.poll(() => audioPosition(page)).toBeGreaterThan(1)
  await leaveWithAudioPlaying(page, remote)
  await expect(focused(page)).toHaveText('Keep listening')
  await remote.press('select')
  await expectRoute(page, 'Music')
  await expectAudible(page, 'al1-1')

  // The position is read while the audio plays in the background. A player that started the song
  // anew on opening would fall below it.
  const before = await audioPosition(page)
  // The focus is still on the tile of the album, so this opens the same title again.
  await remote.press('select')
  await expect(title(page)).toHaveText('Low Tide')
  expect(await audioPosition(page)).toBeGreaterThanOrEqual(before)
  await pressButton(page, remote, 'back')
  await page.getByText('Stop playing').click()
  await expectRoute(page, 'Music')
  await expectAudible(page)

  await open(page, remote, 'Playlists')
  await expectAudible(page, 'al6-1')
  await expectButtons(page, 'back playpause next rewind forward favorite list')
  await pressButton(page, remote, 'list')
  await remote.expectFocus('song-0')
  await picture('audio-playlist')
  // The stop key ends the audio and leaves the player at once. It asks nothing, even though the
  // exit behaviour is "ask".
  await host.call('keys', 'press', 'stop')
  await expectRoute(page, 'Music')
  await expectAudible(page)
})

for (const { behavior, backgroundAudio, audible } of [
  { behavior: 'continue', backgroundAudio: true, audible: ['al1-1'] },
  { behavior: 'stop', backgroundAudio: true, audible: [] },
  { behavior: 'continue', backgroundAudio: false, audible: [] },
] as const) {
  test(`the exit behaviour "${behavior}" with background audio ${backgroundAudio ? 'on' : 'off'} asks nothing`, async ({
    page,
    remote,
    signedIn,
    host,
  }) => {
    await host.preset('performance', { flags: { heroMode: 'static', pageTransitions: false, backgroundAudio } })
    await setExitBehavior(page, behavior)
    await signedIn('Music')
    await open(page, remote, ALBUMS)
    await expectAudible(page, 'al1-1')
    await remote.press('back')
    await expectRoute(page, 'Music')
    // Read once without polling, right after the route has changed, so the audio must already be
    // in its final state.
    expect(await audibleSources(page)).toEqual(audible)
  })
}

test('a locked album asks for the parental code, and an unpaid one shows its offer', async ({
  page,
  remote,
  signedIn,
  host,
}) => {
  await signedIn('Music')
  await open(page, remote, ALBUMS, 1)
  await expectAudible(page, 'al2-1')
  // Seven presses lead from the first to the eighth song of al2. The eighth press goes on to al3,
  // which is locked and asks for the code.
  for (let song = 1; song <= 8; song++) await host.call('keys', 'press', 'channelUp')
  await remote.expectFocus('pin-1')
  await remote.press('back')
  await expect(button(page, 'unlock')).toBeVisible()
  expect(await audibleSources(page)).toEqual([])
  // Dismissing the code left the player open and silent. Pressing play asks for the code once
  // more, so the viewer isn't stuck.
  await pressButton(page, remote, 'playpause')
  await enterCode(remote, '6092')
  await expectAudible(page, 'al3-1')
  await expect(button(page, 'unlock')).toHaveCount(0)
  await leaveWithAudioPlaying(page, remote)

  // Fetches the record of the album, so the player can be opened with it directly, without a tile.
  const paid = await (await page.request.get('/storage/eu/demo-main/albums/details/al4_details.json')).json()
  await host.call('navigation', 'push', 'Album_Player', undefined, { item: { ...paid, _contentType: 'Albums' } })
  await expect(page.getByText('Rent or buy')).toBeVisible()
  // The offer appears over the page from before, not over an empty player, and the audio that was
  // already playing isn't interrupted.
  await expectRoute(page, 'Music')
  expect(await audibleSources(page)).toEqual(['al3-1'])
})

test('a station shows its programme, and the buttons cycle through the stations', async ({
  page,
  remote,
  signedIn,
  host,
  picture,
}) => {
  await signedIn('Radio')
  await expect(page.locator('[data-rail]:visible [data-focused]')).toHaveCount(1)
  await remote.press('select')
  await expect(title(page)).toHaveText('Linden Radio')
  await expectButtons(page, 'back previous playpause next favorite')
  await expect(time(page)).toHaveText(/\d:\d\d.* \/ /)
  await expect(subTitle(page)).not.toHaveText('N/A')
  // A station has no seek bar above the buttons, so the focus stays where it is.
  await remote.press('up')
  await remote.expectFocus('playpause')
  await picture('audio-radio')
  await pressButton(page, remote, 'previous')
  // This station has no programme data, so the player shows a placeholder instead of a programme,
  // and no time at all.
  await expect(subTitle(page)).toHaveText('N/A')
  await expect(time(page)).toHaveCount(0)
  await pressButton(page, remote, 'next')
  await expect(title(page)).toHaveText('Linden Radio')
  // The key returns to the station that was heard before the current one, independent of the order
  // of the stations.
  await host.call('keys', 'press', 'previousChannel')
  await expect(subTitle(page)).toHaveText('N/A')
  // The key works like the button: it marks the station and moves the focus there.
  await host.call('keys', 'press', 'bookmark')
  await remote.expectFocus('favorite')
  await expect(focused(page)).toHaveAttribute('aria-pressed', 'true')

  // A player that was closed and opened again has no previous station.
  await leaveWithAudioPlaying(page, remote)
  await expectRoute(page, 'Radio')
  await remote.press('select')
  await expect(title(page)).toHaveText('Linden Radio')
  await host.call('keys', 'press', 'previousChannel')
  // Moving the focus after the key press gives a wrong change of the station time to happen before
  // the name is checked.
  await goToButton(page, remote, 'next')
  await expect(title(page)).toHaveText('Linden Radio')

  // A player that is stopped from a page above it closes, so Back skips it.
  await host.call('navigation', 'push', 'Movie', { contentId: 'm1' })
  await expectRoute(page, 'Movie')
  await host.call('keys', 'press', 'stop')
  await expectAudible(page)
  // The player lay between the two pages. It was removed when the audio stopped, so Back leads
  // straight to the page with the stations.
  await remote.press('back')
  await expectRoute(page, 'Radio')
})

test('of two stations that are pressed quickly the second one plays, and the page stays open', async ({
  page,
  remote,
  signedIn,
  operator,
}) => {
  await signedIn('Music')
  // Holds back the playlists of the streams for 600 ms, so the second station is chosen while the
  // first one is still loading.
  operator.rule({ path: '.m3u8', delay: 600 })
  await goToTile(page, remote, 'On the air')
  await remote.press('select', 'right', 'select')
  await expectAudible(page, 'ra2')
  // A position beyond 1.5 seconds lies well after the delay, so a late answer for the first
  // station would have had its effect by now.
  await expect.poll(() => audioPosition(page)).toBeGreaterThan(1.5)
  expect(await audibleSources(page)).toEqual(['ra2'])
  await expectRoute(page, 'Music')
})

test('a podcast with video hides its controls, and changes to its cover without interrupting the audio', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn('Music')
  await open(page, remote, 'Podcasts')
  await expectAudible(page, 'stream')
  const video = page.getByTestId('portal-audio-player-theoplayer-destination').locator('video').first()
  await expect(video).toBeVisible()
  await remote.press('down')
  await expectButtons(page, 'back hide previous playpause rewind forward speed favorite switch list settings')
  await picture('audio-video')
  // Without any key press the controls hide by themselves over the video.
  await expect(row(page)).toHaveCount(0, { timeout: 10_000 })
  // The first press only brings the controls back. It must not act on the button that gets the
  // focus, which is why the stream is still audible.
  await remote.press('select')
  await remote.expectFocus('playpause')
  expect(await audibleSources(page)).toEqual(['stream'])
  await pressButton(page, remote, 'settings')
  await expect(page.getByTestId('player_settings')).toContainText('Subtitles')
  await remote.press('back')
  await remote.expectFocus('settings')

  // Both events would mean that the element was paused or lost its source. They are reported as
  // errors, so an interruption too short for the later position check is still noticed.
  await video.evaluate(element => {
    for (const name of ['pause', 'emptied'])
      element.addEventListener(name, () => console.error(`The audio was interrupted: ${name}`))
  })
  await pressButton(page, remote, 'switch')
  // The video leaves its place in the player while its sound goes on, so the check is on this
  // container only.
  await expect(video).toHaveCount(0)
  await expect(page.getByTestId('audio_landscape_image_element_2')).toBeVisible()
  const before = await audioPosition(page)
  // The position has to grow after the change, which rules out a source that is audible by its
  // state but stands still.
  await expect.poll(() => audioPosition(page)).toBeGreaterThan(before + 0.5)
  await picture('audio-podcast')
})

test('podcast episodes have a list, resume at their position, and offer the next episode', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn('Music')
  await open(page, remote, 'Podcasts')
  await expectAudible(page, 'stream')
  await remote.press('down')
  await pressButton(page, remote, 'list')
  await remote.expectFocus('episodes-back')
  await remote.press('down')
  await remote.expectFocus('list-item-0')
  await expect(focused(page)).toContainText('Latest')
  await expect(page.getByTestId('podcastepisodes_latest_badge')).toHaveCount(1)
  // The list begins with the newest episode, so three steps to the right of the first item lead to
  // the oldest one, po1-1.
  await remote.press('right', 'right', 'right', 'select')
  await expectAudible(page, 'po1-1')
  await expect(title(page)).toHaveText('The Teaspoon')
  await pressButton(page, remote, 'speed')
  await expect(focused(page)).toHaveText('1.25x')
  await pressButton(page, remote, 'forward')
  // Together with the press above these are four, and at 30 seconds each they reach 120.
  await remote.press('select', 'select', 'select')
  await expect.poll(() => audioPosition(page)).toBeGreaterThanOrEqual(120)

  await pressButton(page, remote, 'next')
  await expectAudible(page, 'po1-2')
  await pressButton(page, remote, 'list')
  await remote.expectFocus('episodes-back')
  // The list opens at the episode that is playing, the third item, so the badge on the first one
  // is scrolled out of view.
  await expect(page.getByTestId('podcastepisodes_latest_badge')).not.toBeInViewport()
  await remote.press('down')
  await remote.expectFocus('list-item-2')
  await remote.press('right')
  // The episode was left in the middle, so its tile states the remaining time.
  await expect(focused(page)).toContainText(/13m.* left/)
  await picture('audio-episodes')
  await remote.press('select')
  await expectAudible(page, 'po1-1')
  // The episode resumes where it was left. A start from the beginning would fall far below 120
  // seconds.
  expect(await audioPosition(page)).toBeGreaterThanOrEqual(120)

  // Ten seconds before the end the offer appears and takes the focus, even though the row of
  // buttons is hidden.
  await page.locator('#audio-player-root-view video').evaluate((element: HTMLVideoElement) => {
    element.currentTime = element.duration - 10
  })
  await remote.expectFocus('next-episode')
  await expect(row(page)).toHaveCount(0)
  await picture('audio-next-episode')
  await remote.press('select')
  await expectAudible(page, 'po1-2')
  await remote.expectFocus('playpause')
})

test('an audiobook has a list of chapters, and its running time causes no render', async ({
  page,
  remote,
  signedIn,
  host,
  picture,
}) => {
  // The counter has to be installed before the application loads, so it comes before the sign-in.
  const renderCount = await countRenders(page)
  await signedIn('Music')
  await open(page, remote, 'Read to you')
  await expectAudible(page, 'ab1-1')
  // The page re-renders once more after its start, which must happen before the renders are counted.
  await page.clock.fastForward(5000)
  await host.call('navigation', 'push', 'Audiobook_Player')
  await expect(title(page)).toHaveText('An Island Too Many')
  await expectButtons(page, 'back playpause next rewind forward speed favorite list')
  // The lookahead rejects 0:00, so the check waits until the time is running.
  await expect(time(page)).toHaveText(/^0:(?!00)/)
  const before = await renderCount()
  expect(before).toBeGreaterThan(0)
  // Reads the shown time first and then waits until it differs, twice in a row. The text has
  // therefore changed two times when the renders are compared.
  for (let second = 0; second < 2; second++) await expect(time(page)).not.toHaveText(await time(page).innerText())
  // The same count means that the time reaches the screen without a render, which would otherwise
  // happen every second.
  expect(await renderCount()).toBe(before)

  await skipAudioToEnd(page)
  await expectAudible(page, 'ab1-2')
  await picture('audio-book')
  await pressButton(page, remote, 'list')
  // The second chapter is playing, so the list opens with the focus on index 1.
  await remote.expectFocus('text-item-1')
  await remote.press('up')
  await remote.expectFocus('text-item-list-back')
  await remote.press('down', 'down', 'right')
  await remote.expectFocus('text-item-2')
  await picture('audio-chapters')
  await remote.press('select')
  await expectAudible(page, 'ab1-3')
  await remote.expectFocus('list')
})

test('a television that loses its network resumes the audio when it returns, unless the viewer has stopped it', async ({
  page,
  remote,
  signedIn,
  host,
  network,
}) => {
  // The clock must be installed before the application starts its timers, so that fastForward can
  // skip their waiting times later.
  await page.clock.install()
  await signedIn('Music')
  await open(page, remote, ALBUMS)
  await expectAudible(page, 'al1-1')
  // Lets only the audio files fail, while the rest of the application is still online. The song
  // that is playing has its data already, so the next one is requested to cause the error.
  await page.route('**/*.mp3', route => route.abort('internetdisconnected'))
  await page.keyboard.press('MediaTrackNext')
  await expect(page.getByText('We couldn’t play this')).toBeVisible({ timeout: 15_000 })
  await network(false)
  await page.clock.fastForward(7000)
  // Gives the application time to notice that the network is lost.
  await page.waitForTimeout(2000)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await page.clock.fastForward(60_000)
  await remote.expectFocus('modal-restart')
  await expect(button(page, 'next')).toHaveCount(0)
  // The files must be reachable again before the network is reported as back, or the automatic
  // attempt would fail once more.
  await page.unroute('**/*.mp3')
  await network(true)
  // The song that failed to load is resumed, not the one that was last heard.
  await expectAudible(page, 'al1-2')
  await expect(title(page)).toHaveText('Second Wind')
  await expect(button(page, 'next')).toBeVisible()
  await expect(row(page).locator('[data-focused]')).toHaveCount(1)

  // The same loss of the network again, but now the viewer presses stop before it returns.
  await network(false)
  await page.clock.fastForward(7000)
  await host.call('keys', 'press', 'stop')
  await expect(page.getByText('Reconnecting...')).toBeVisible()
})

test.describe('in a browser', () => {
  test.use(browser)

  test("the mouse seeks and selects songs, and resizing the window doesn't interrupt the audio", async ({
    page,
    signedIn,
    picture,
  }) => {
    await setExitBehavior(page, 'ask')
    await signedIn('Music', '/web/')
    await page
      .locator('[data-rail]:visible')
      .getByRole('button', { name: /Night Bus/ })
      .first()
      .click()
    await expectAudible(page, 'al2-1')
    // A click lands in the middle of the element, so it seeks to about half of the song.
    await page.getByTestId('player_scrubber').click()
    await expect.poll(() => audioPosition(page)).toBeGreaterThan(60)
    await expectAudible(page, 'al2-1')
    await page.setViewportSize({ width: 1100, height: 700 })
    await button(page, 'list').click()
    await picture('audio-browser')
    // Both values are read without polling. A player that was rebuilt for the new size would be
    // silent for a moment or start again from 0.
    expect(await audibleSources(page)).toEqual(['al2-1'])
    expect(await audioPosition(page)).toBeGreaterThan(60)
    await page.locator('[data-focus-key="song-2"]').click()
    await expectAudible(page, 'al2-3')

    await pressBrowserBack(page)
    const choices = page.getByRole('button', { name: /^(Keep listening|Stop playing)$/ })
    await expect(choices).toHaveCount(2)
    // In a window this small the question has to rearrange itself, so that both answers stay
    // completely visible.
    await page.setViewportSize({ width: 400, height: 600 })
    for (const choice of await choices.all()) await expect(choice).toBeInViewport({ ratio: 1 })
  })
})

test("quick presses never play two titles at once, nor one whose name isn't shown", async ({
  page,
  remote,
  signedIn,
  host,
  operator,
  expectedErrors,
}) => {
  // Triples the time limit, because this test goes through many loads and waits in one session.
  test.slow()
  // These errors in the console fail the test.
  await page.addInitScript(() =>
    setInterval(() => {
      // An element counts as audible if it plays, isn't muted and has enough data to go on. One
      // that is still loading is left out, as it makes no sound yet.
      const audible = [...document.querySelectorAll('video')].filter(
        element => !element.paused && !element.muted && element.readyState >= 3,
      )
      if (audible.length > 1) console.error(`${audible.length} elements are audible`)
      // Takes the number of the song from the address, so "al2-5.mp3" gives "5" and has to be
      // shown as "Song 5". Other sources give no number and skip the comparison.
      const song = /al\d-(\d)\.mp3/.exec(audible[0]?.currentSrc ?? '')?.[1]
      const shownName = document.querySelector('[data-testid="audio_landscape_text_label_10"]')?.textContent
      if (song && shownName && !shownName.endsWith(`Song ${song}`))
        console.error(`Song ${song} plays under "${shownName}"`)
    }, 100),
  )
  // Gives the home page a rail with a single live channel, which the preview near the end of this
  // test needs.
  await setHomeRails(page, ['player_rails'], {
    content: { type: 'Content List', list: { type: 'Channels', list: 'live' } },
  })
  await setCatalogueList(page, 'live', ['ch1'])
  await signedIn('Music')
  await open(page, remote, ALBUMS)
  await expectAudible(page, 'al1-1')
  // A delay of 400 ms keeps the songs loading while further presses arrive. The rule returns the
  // function that removes it.
  const removeDelay = operator.rule({ path: '.mp3', delay: 400 })
  await goToButton(page, remote, 'next')
  // Two presses reach the end of al1, the third one goes on to al2, and the rest continue there.
  await remote.press(...Array(10).fill('select'))
  await expect(page.getByTestId('audio_landscape_text_label_8')).toHaveText('Night Bus')
  // Builds the source from the last character of the subtitle, so "Song 8" becomes "al2-8". The
  // check accepts whichever song is shown, as long as exactly this one is heard.
  const shownSong = async () => `al2-${(await subTitle(page).innerText()).slice(-1)}`
  await expect.poll(async () => (await audibleSources(page)).join() === (await shownSong())).toBe(true)
  const song = await shownSong()
  removeDelay()

  const film = await (await page.request.get('/storage/eu/demo-main/movies/details/m9_details.json')).json()
  // Leaves a seek of 30 seconds under way when the film opens on top in the next step.
  await pressButton(page, remote, 'forward')
  await host.call('navigation', 'push', 'Movie_Player', undefined, { item: film })
  await expectAudible(page, 'stream')
  // A pending seek of the audio player must not move the film.
  const filmPosition = () =>
    page
      .locator('[data-route="Movie_Player"] video')
      .first()
      .evaluate((element: HTMLVideoElement) => element.currentTime)
  await expect.poll(filmPosition).toBeGreaterThan(1.5)
  // The limit lies below those 30 seconds, so a seek that landed in the film would exceed it.
  expect(await filmPosition()).toBeLessThan(25)
  await host.call('keys', 'press', 'stop')
  await expectRoute(page, 'Album_Player')
  await expect(button(page, 'playpause')).toHaveAttribute('aria-label', 'Play')
  await pressButton(page, remote, 'playpause')
  await expectAudible(page, song)
  // The seek belongs to the song and is still in effect after the film, so the position wasn't
  // lost while the film played.
  expect(await audioPosition(page)).toBeGreaterThanOrEqual(30)

  await leaveWithAudioPlaying(page, remote)
  await host.call('navigation', 'push', 'Movie', { contentId: 'm9' })
  const preview = page.locator('[data-route="Movie"] video')
  await expect
    .poll(() => preview.evaluate((element: HTMLVideoElement) => element.currentTime), { timeout: 15_000 })
    .toBeGreaterThan(0)
  await page.setViewportSize({ width: 1280, height: 720 })
  // The preview on the page is running by now, yet only the song is heard, so the preview has to
  // be silent.
  expect(await audibleSources(page)).toEqual([song])
  await host.call('navigation', 'startAt', 'Home')
  // Here it is the other way round: the preview on the home page has sound, so the song must give
  // way to it.
  await expect(page.locator('.tile-preview[data-playing] video')).toHaveJSProperty('muted', false)
  await expectAudible(page, 'stream')
  await host.call('navigation', 'startAt', 'Music')

  await open(page, remote, 'Read to you')
  await expectAudible(page, 'ab1-1')
  await host.call('navigation', 'push', 'Audiobook_Player')
  await pressButton(page, remote, 'forward')
  await remote.press('select')
  await expect.poll(() => audioPosition(page)).toBeGreaterThanOrEqual(60)
  // Any other error in the console would still fail the test, so only the one that the aborted
  // requests cause is allowed.
  expectedErrors.push(/ERR_INTERNET_DISCONNECTED/)
  await page.route('**/*.mp3', route => route.abort('internetdisconnected'))
  await pressButton(page, remote, 'next')
  await expect(page.getByText('We couldn’t play this')).toBeVisible({ timeout: 15_000 })
  // After the failure the button offers to play, so the player doesn't pretend that something is
  // running.
  await expect(button(page, 'playpause')).toHaveAttribute('aria-label', 'Play')
  await page.unroute('**/*.mp3')
  // Reports the connection directly, without a real loss of the network. The chapter that failed
  // must then start without a key press.
  await host.call('reachability', 'report', true)
  await expectAudible(page, 'ab1-2')
  await pressButton(page, remote, 'previous')
  await expectAudible(page, 'ab1-1')

  await page.reload()
  await chooseFirstProfile(page)
  await host.call('navigation', 'startAt', 'Music')
  await open(page, remote, 'Read to you')
  await expectAudible(page, 'ab1-1')
  // The two presses of forward had brought the chapter to at least 60 seconds. After the reload
  // nothing is left in memory, so the position must have been stored.
  expect(await audioPosition(page)).toBeGreaterThanOrEqual(60)
})
