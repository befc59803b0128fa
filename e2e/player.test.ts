import type { Page } from '@playwright/test'
import { brightestPixel } from './steps/brightestPixel'
import { changeRecords } from './steps/changeRecords'
import { browser, phone, rotateDevice } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { pressBrowserBack } from './steps/menuSteps'
import { PAGE_OPENERS } from './steps/pageOpeners'
import { enterCode } from './steps/parentalCode'
import {
  expectPaused,
  expectPlaying,
  expectWatched,
  interruptPlayback,
  leavePlayer,
  playbackPosition,
  setDirectPlayHome,
  video,
} from './steps/playerSteps'
import { changeProfiles } from './steps/profilePicker'
import { expectFocusOn, railOf } from './steps/railSteps'
import type { Remote } from './steps/remote'
import { expectRoute } from './steps/route'
import { settledFocusBox } from './steps/settledFocusBox'

const row = (page: Page) => page.getByTestId('player_button_row')
const labels = (page: Page) =>
  row(page)
    .getByRole('button')
    .evaluateAll(buttons => buttons.map(element => element.getAttribute('aria-label')))
const timeLabel = (page: Page) => page.getByTestId('player_time_label')
const button = (page: Page, key: string) => page.locator(`[data-focus-key="${key}"]`)

async function pressFirstTile(remote: Remote) {
  await remote.expectFocus('home-rail-0-0')
  await remote.press('select')
}

async function showControls(remote: Remote) {
  await remote.expectFocus('player-picture')
  await remote.press('select')
  await remote.expectFocus('playpause')
}

test('the controls appear with a key press, stay while the film is paused, and hide automatically', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await setDirectPlayHome(page, 'Movies', ['m18'])
  await signedIn()
  await pressFirstTile(remote)
  await expectPlaying(page)
  await expect(row(page)).toHaveCount(0)

  await showControls(remote)
  expect(await labels(page)).toEqual(['Back', 'Hide', 'Rewind', 'Pause', 'Forward', 'Favorite', 'Settings'])
  await expect(timeLabel(page)).toHaveText(/^0:0\d \/ 1:\d\d:00$/)
  await picture('player-film')
  await remote.press('select')
  await expectPaused(page)
  await expect(button(page, 'playpause')).toHaveAttribute('aria-label', 'Play')
  await page.waitForTimeout(5500)
  await remote.press('select')
  await expectPlaying(page)
  await expect(row(page)).toHaveCount(0)

  await showControls(remote)
  await remote.press('back')
  await remote.expectFocus('player-picture')
  await remote.press('back')
  await remote.expectFocus('home-rail-0-0')
  await expect(page.locator('video')).toHaveCount(0)
})

test('the progress bar seeks with thumbnails, and the film resumes at its position after leaving it or closing the page', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await setDirectPlayHome(page, 'Movies', ['m22'])
  await signedIn()
  await pressFirstTile(remote)
  await expectPlaying(page)
  await showControls(remote)
  await remote.press('up')
  await remote.expectFocus('scrubber')
  await remote.press('right', 'right')
  await expect(timeLabel(page)).toHaveText(/^0:2\d /)
  await expect(page.getByTestId('player_thumbnail')).toHaveCount(5)
  await page.keyboard.down('ArrowRight')
  await expect(timeLabel(page)).toHaveText(/^([2-9]|\d\d):/)
  await page.keyboard.up('ArrowRight')
  await expect.poll(() => playbackPosition(page)).toBeGreaterThan(100)
  await expectPaused(page)
  await picture('player-thumbnails')
  const position = await playbackPosition(page)
  await remote.press('select')
  await expectPlaying(page)
  await expect(page.getByTestId('player_thumbnail')).toHaveCount(0)

  await remote.press('back', 'back')
  await pressFirstTile(remote)
  await expectPlaying(page)
  expect(Math.abs((await playbackPosition(page)) - position - 3)).toBeLessThan(5)

  await showControls(remote)
  await remote.press('right', 'select')
  await expect.poll(() => playbackPosition(page)).toBeGreaterThan(position + 9)
  await signedIn()
  await pressFirstTile(remote)
  await expectPlaying(page)
  expect(await playbackPosition(page)).toBeGreaterThan(position + 9)
})

test('subtitles, their style and the audio language are kept for the next film', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await setDirectPlayHome(page, 'Movies', ['m18', 'm22'])
  await signedIn()
  await pressFirstTile(remote)
  await expectPlaying(page)
  await showControls(remote)
  await remote.press('right', 'right', 'right')
  await remote.expectFocus('settings')
  await remote.press('select')
  await remote.expectFocus('back')
  const chosen = page.getByRole('radio', { checked: true })
  await expect(chosen).toHaveText(['Fit', 'Off', 'Off', 'English'])

  await remote.press('right', 'right', 'down', 'down', 'select')
  await expect(page.getByTestId('player_subtitles')).not.toHaveText('')
  await remote.press('right', 'right', 'down', 'select')
  await expect(chosen).toHaveText(['Fit', 'Deutsch', 'Off', 'Deutsch'])
  await picture('player-settings')
  await remote.press('right', 'select')
  await remote.expectFocus('back-button')
  await remote.press('down', 'down', 'select', 'right', 'down', 'down', 'select')
  await expect(chosen).toHaveText(['Aa (Large)', 'Aa (Light)'])
  await picture('player-subtitle-style')
  for (const key of ['back', 'settings']) {
    await remote.press('back')
    await remote.expectFocus(key)
  }

  await signedIn()
  await remote.expectFocus('home-rail-0-0')
  await remote.press('right', 'select')
  await expectPlaying(page)
  const line = page.getByTestId('player_subtitles').locator('span')
  await expect(line).not.toHaveText('')
  await expect(line).toHaveCSS('color', 'rgb(0, 0, 0)')
  await showControls(remote)
  const distanceToBar = async () => {
    const text = await page.getByTestId('player_subtitles').boundingBox()
    const bar = await page.getByTestId('player_scrubber').boundingBox()
    return text && bar ? bar.y - text.y - text.height : undefined
  }
  await expect.poll(distanceToBar).toBeGreaterThan(0)
  await remote.press('right', 'right', 'right', 'select')
  await expect(chosen).toHaveText(['Fit', 'Deutsch', 'Off', 'Deutsch'])
})

test("the episode list doesn't move, however long its texts are", async ({ page, remote, signedIn }) => {
  type Season = { number: number; episodes?: object[] }
  await changeRecords<Season>(page, /series\/details\/s1_/, season => {
    const t = 'It is a long story. '.repeat(season.number === 1 ? 20 : 1)
    const episodes = season.episodes?.map(episode => ({ ...episode, translations: [{ l: 'English', t }] }))
    return episodes ? { ...season, episodes } : season
  })
  await setDirectPlayHome(page, 'Series', ['s1'])
  await signedIn()
  await pressFirstTile(remote)
  await expectPlaying(page)
  await showControls(remote)
  await remote.press('right', 'right', 'right', 'right', 'right', 'select')
  await remote.expectFocus('close-btn')
  const seasons = button(page, 'seasons-selector-0')
  // The panel slides in, so it is measured when it has come to rest.
  await settledFocusBox(page)
  const { y } = (await seasons.boundingBox())!
  await remote.press('down', 'right', 'select')
  await expect(button(page, 'seasons-selector-1')).toHaveAttribute('aria-pressed', 'true')
  expect((await seasons.boundingBox())!.y).toBeCloseTo(y, 0)
})

test('another episode can be chosen from the list, and the next one starts automatically', async ({
  page,
  remote,
  signedIn,
  host,
  picture,
}) => {
  const info = page.getByTestId('player_title_info')
  await host.preset('guard', { ms: 600_000 })
  await setDirectPlayHome(page, 'Series', ['s1'])
  await signedIn()
  await pressFirstTile(remote)
  await expectPlaying(page)
  await showControls(remote)
  await expect(info).toContainText('S1 E1')
  await remote.press('right', 'right', 'right', 'right', 'right')
  await remote.expectFocus('list')
  await remote.press('select')
  await remote.expectFocus('close-btn')
  await expectPaused(page)
  await remote.press('back')
  await remote.expectFocus('list')
  await expectPlaying(page)

  await remote.press('select')
  await remote.expectFocus('close-btn')
  await remote.press('down', 'down', 'right')
  await remote.expectFocus('mini-list-1')
  await expect(page.getByTestId('player_mini_list')).toContainText('S1 E2')
  await picture('player-episodes')
  await remote.press('select')
  await expect(info).toContainText('S1 E2')
  await expectPlaying(page)

  await expect.poll(() => playbackPosition(page)).toBeGreaterThan(0.5)
  await video(page).evaluate((element: HTMLVideoElement) => {
    element.currentTime = element.duration - 4
  })
  await remote.expectFocus('next-episode')
  // This button takes the focus automatically. An OK press that was meant for the controls must not skip the end.
  await remote.press('select')
  await expect(button(page, 'next-episode')).toHaveText(/^Next episode in [1-4]$/)
  await picture('player-next-episode')
  // While the episode is paused, the countdown to the next one is paused as well.
  await interruptPlayback(page)
  await expect(button(page, 'playpause')).toBeVisible()
  await picture('player-next-episode-paused')
  const countdown = await button(page, 'next-episode').innerText()
  await page.waitForTimeout(2500)
  await expect(button(page, 'next-episode')).toHaveText(countdown)
  await host.call('keys', 'press', 'play')
  await expectPlaying(page)
  await interruptPlayback(page)
  await expect(button(page, 'playpause')).toBeVisible()
  await remote.press('right', 'left', 'right', 'select')
  await expect(page.getByTestId('player_next_episode')).toHaveCount(0)
  await expectPlaying(page)
  await showControls(remote)
  await expect(info).toContainText('S1 E3')
})

for (const [type, id] of [
  ['Movies', 'm18'],
  // The viewer can't pause this channel.
  ['Channels', 'ch2'],
] as const) {
  test(`a phone call pauses playback and shows the controls, where OK resumes it: ${type}`, async ({
    page,
    remote,
    signedIn,
  }) => {
    await setDirectPlayHome(page, type, [id])
    await signedIn()
    await pressFirstTile(remote)
    await expectPlaying(page)
    await remote.expectFocus('player-picture')
    await interruptPlayback(page)
    await remote.expectFocus('playpause')
    expect(await labels(page)).toContain('Play')
    await page.waitForTimeout(5500)
    await remote.press('select')
    await expectPlaying(page)
    await expect(row(page)).toHaveCount(0)

    // Controls that are already open move the focus to Play as well, unless the viewer has chosen another button.
    const first = type === 'Channels' ? 'back' : 'playpause'
    await remote.press('select')
    await remote.expectFocus(first)
    await interruptPlayback(page)
    await remote.expectFocus('playpause')
    await remote.press('select')
    await expectPlaying(page)
    await remote.expectFocus(type === 'Channels' ? 'hide' : 'playpause')
    await remote.press('right', 'left', 'left')
    const chosen = (await page.locator('[data-focused]').getAttribute('data-focus-key')) ?? ''
    await interruptPlayback(page)
    await expect(button(page, 'playpause')).toHaveAttribute('aria-label', 'Play')
    await remote.expectFocus(chosen)
  })
}

test('watching a film is reported when it ends, unless it was only for seconds', async ({
  page,
  remote,
  signedIn,
  operator,
}) => {
  const reports = () => operator.requests.filter(({ path }) => path.endsWith('/contentConsumption'))
  await setDirectPlayHome(page, 'Movies', ['m18'])
  await signedIn()
  for (const seconds of [0, 21]) {
    await pressFirstTile(remote)
    await expectPlaying(page)
    await expectWatched(page, seconds)
    await remote.press('back')
  }
  await remote.expectFocus('home-rail-0-0')
  await expect.poll(reports).toHaveLength(1)
})

test('a locked film asks for the code once', async ({ page, remote, signedIn }) => {
  await setDirectPlayHome(page, 'Movies', ['m2'])
  await signedIn()
  await pressFirstTile(remote)
  await enterCode(remote, '6092')
  await expectPlaying(page)
})

test('the trailer of an unpaid film plays, and saves no playback position', async ({
  page,
  remote,
  signedIn,
  host,
}) => {
  await signedIn()
  await expectHomeLoaded(page)
  await host.call('navigation', 'push', 'Movie', { contentId: 'm6' })
  await expectFocusOn(page, /Rent or buy/)
  await host.call('navigation', 'push', 'Movie_Player', { startType: 'trailer' })
  await expectPlaying(page)
  await showControls(remote)
  await remote.press('up', 'right', 'right', 'select')
  await expect(timeLabel(page)).toHaveText(/^0:2\d \/ 0:4\d$/)
  await leavePlayer(page, remote)
  await expectFocusOn(page, /Rent or buy/)
  await remote.press('back')
  await expect(railOf(page, 'Continue watching').getByRole('button').first()).toHaveAccessibleName(/The Harbour/)
})

test('an ad plays before the film, and can be skipped after a while', async ({ page, remote, signedIn, picture }) => {
  await setDirectPlayHome(page, 'Movies', ['m14'])
  await signedIn()
  await pressFirstTile(remote)
  await expect(page.getByTestId('player_ad_progress')).toContainText('1 / 1')
  await remote.expectFocus('skip-ad')
  await picture('player-ad')
  await remote.press('select')
  await expectPlaying(page)
  await expect(page.getByTestId('player_ad_progress')).toHaveCount(0)
})

test('a protected film plays to its end, and then returns to Home', async ({ page, remote, signedIn }) => {
  await setDirectPlayHome(page, 'Movies', ['m16'])
  await signedIn()
  await pressFirstTile(remote)
  await expectPlaying(page)
  await video(page).evaluate((element: HTMLVideoElement) => {
    element.currentTime = element.duration - 1
  })
  await expectRoute(page, 'Home')
  await remote.expectFocus('home-rail-0-0')
})

test('a stream that fails shows an error, can be retried, and can be left', async ({
  page,
  remote,
  signedIn,
  operator,
  expectedErrors,
  picture,
}) => {
  expectedErrors.push(/500/)
  await setDirectPlayHome(page, 'Movies', ['m18'])
  await signedIn()
  const restoreStream = operator.rule({ path: 'master.m3u8', status: 500 })
  await pressFirstTile(remote)
  await expect(page.getByTestId('player_error')).toContainText('ERROR - 1001')
  await remote.expectFocus('playpause')
  await picture('player-error')
  await remote.press('back')
  await pressFirstTile(remote)
  await expect(page.getByTestId('player_error')).toBeVisible()
  restoreStream()
  await remote.press('select')
  await expectPlaying(page)
})

test("a stream that was signed for the device's former IP address is requested again automatically", async ({
  page,
  remote,
  signedIn,
  operator,
  expectedErrors,
}) => {
  expectedErrors.push(/403/)
  operator.rule({ path: 'ip.php', body: { ip: '198.51.100.1' }, times: 1 })
  await setDirectPlayHome(page, 'Movies', ['m18'])
  await signedIn()
  await pressFirstTile(remote)
  await expectPlaying(page)
  expect(operator.requests.filter(({ path }) => path.endsWith('ip.php'))).toHaveLength(2)
})

test.describe('in a browser', () => {
  test.use(browser)

  async function playFilm(page: Page, signedIn: (screen: string, build: '/web/') => Promise<void>) {
    await setDirectPlayHome(page, 'Movies', ['m18'])
    await signedIn('Home', '/web/')
    await page
      .getByTestId(/^item_movies_.*_pressable_element/)
      .first()
      .click()
    await expectPlaying(page)
  }

  test('the mouse shows the controls, previews thumbnails on the progress bar, and seeks when it is released', async ({
    page,
    signedIn,
    picture,
  }) => {
    await playFilm(page, signedIn)
    await page.mouse.move(600, 300)
    const bar = (await page.getByTestId('player_scrubber').boundingBox())!
    await page.mouse.move(bar.x + bar.width / 4, bar.y + bar.height / 2)
    await expect(page.getByTestId('player_thumbnail')).toHaveCount(5)
    await page.mouse.down()
    await page.mouse.move(bar.x + bar.width / 2, bar.y)
    await picture('player-browser')
    expect(await playbackPosition(page)).toBeLessThan(30)
    await page.mouse.up()
    await expect.poll(() => playbackPosition(page)).toBeGreaterThan(2000)
    await button(page, 'back').click()
    await expectRoute(page, 'Home')
  })

  test("subtitles keep their brightness behind the player's controls", async ({ page, signedIn }) => {
    await changeProfiles(page, profiles => profiles.map(profile => ({ ...profile, subtitles: 'en' })))
    await playFilm(page, signedIn)
    const line = page.getByTestId('player_subtitles').locator('span')
    await video(page).evaluate((film: HTMLVideoElement) => {
      film.currentTime = 20
    })
    await expect(line).not.toHaveText('')
    await page.keyboard.press('Space')
    await expectPaused(page)
    await expect(page.getByTestId('player_scrubber')).toBeVisible()
    await expect.poll(() => brightestPixel(line)).toBeGreaterThan(240)
  })

  test("the space bar pauses even after an arrow key, and the browser's back button leaves the player at once", async ({
    page,
    remote,
    signedIn,
  }) => {
    await playFilm(page, signedIn)
    await remote.press('up')
    await remote.expectFocus('playpause')
    await remote.press('back')
    await remote.expectFocus('player-picture')
    await page.keyboard.press('Space')
    await expectPaused(page)
    await page.mouse.move(600, 300)
    await remote.expectFocus('playpause')
    await pressBrowserBack(page)
    await expectRoute(page, 'Home')
  })
})

test.describe('on a phone', () => {
  test.use(phone)

  test('a tap shows the controls, and another tap hides them', async ({ page, signedIn, picture }) => {
    await setDirectPlayHome(page, 'Series', ['s1'])
    await signedIn('Home', '/phone/')
    await page
      .getByTestId(/^item_series.*_pressable_element/)
      .first()
      .tap()
    await expectPlaying(page)
    await page.touchscreen.tap(200, 300)
    await expect(row(page)).toBeVisible()
    await picture('player-phone')
    await page.touchscreen.tap(200, 300)
    await expect(row(page)).toHaveCount(0)
  })

  test('the settings show all choices of a long list, in portrait and in landscape', async ({
    page,
    signedIn,
    picture,
  }) => {
    const languages = ['fr', 'it', 'es', 'nl', 'da', 'sv', 'fi', 'pl', 'cs', 'pt', 'el', 'hu', 'ro', 'tr', 'uk']
    await changeRecords(page, /\/movies\/.*\.json/, (record: { external_subtitles?: object[] }) => {
      const subtitles = record.external_subtitles
      return subtitles
        ? {
            ...record,
            external_subtitles: [...subtitles, ...languages.map(iso2 => ({ ...subtitles[1], language: iso2, iso2 }))],
          }
        : record
    })
    await signedIn('Home', '/phone/')
    await PAGE_OPENERS.Movie_Player(page)
    await expectPlaying(page)
    await page.touchscreen.tap(200, 300)
    await page.locator('[data-focus-key="settings"]').tap()
    const settings = page.getByTestId('player_settings')
    await expect(settings.getByText('Українська')).toBeAttached()
    const caption = settings.locator('[data-focus-key="cc-option-1"]')
    await caption.scrollIntoViewIfNeeded()
    await expect(caption).toBeInViewport({ ratio: 0.99 })
    await expect(page.getByTestId('player_subtitles')).toHaveCSS('font-size', '14px')
    await picture('player-settings-phone')
    await rotateDevice(page)
    await expect(caption).toBeInViewport({ ratio: 0.99 })
    await picture('player-settings-phone-turned')
  })
})
