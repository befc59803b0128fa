// Casting to another device, with a simulated receiver.
import type { Page } from '@playwright/test'
import { expectAudible, setExitBehavior } from './steps/audioSteps'
import { browser } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { expectPaused, expectPlaying, playbackPosition, setDirectPlayHome } from './steps/playerSteps'

test.use(browser)

const button = (page: Page, key: string) => page.locator(`[data-focus-key="${key}"]`)
const notice = (page: Page) => page.getByTestId('player_notice')

async function playFilm(page: Page) {
  await page
    .getByTestId(/^item_movies_.*_pressable_element/)
    .first()
    .click()
  await expectPlaying(page)
  await page.mouse.move(600, 300)
}

test('the receiver takes over the film, follows the controls, and returns the film at its position', async ({
  page,
  signedIn,
  host,
  picture,
}) => {
  await host.preset('casting', { receivers: ['Chromecast'] })
  await setDirectPlayHome(page, 'Movies', ['m18'])
  await signedIn('Home', '/web/')
  await playFilm(page)
  await button(page, 'casting').click()
  await expect(notice(page)).toHaveText('Playing on another screen')
  // The local film must pause while the receiver plays, or both would run.
  await expectPaused(page)
  await picture('player-casting')
  // Asks the simulated receiver afresh on each call. The result can be undefined, which is why the
  // first uses are optional.
  const receiverState = () =>
    host.call('casting', 'shown') as Promise<{ url: string; position: number; paused: boolean } | undefined>
  await expect.poll(async () => (await receiverState())?.paused).toBe(false)
  expect((await receiverState())?.url).toContain('.m3u8')

  await page.mouse.move(610, 300)
  await button(page, 'forward').click()
  await expect.poll(async () => (await receiverState())!.position).toBeGreaterThan(29)
  await expect.poll(async () => (await receiverState())!.paused).toBe(false)
  // Accepts 0:30 to 0:49. The local film is paused, so the label has to follow the receiver's
  // position.
  await expect(page.getByTestId('player_time_label')).toHaveText(/^0:[34]\d /)
  await page.mouse.move(620, 300)
  await button(page, 'playpause').click()
  await expect.poll(async () => (await receiverState())!.paused).toBe(true)
  await button(page, 'playpause').click()
  await expect.poll(async () => (await receiverState())!.paused).toBe(false)

  await host.call('casting', 'disconnect')
  await expectPlaying(page)
  // The local film was paused near its start, so a position above 29 must have come back from the
  // receiver.
  expect(await playbackPosition(page)).toBeGreaterThan(29)
  await expect(notice(page)).toHaveCount(0)
})

test('without a receiver a message is shown, and the film continues', async ({ page, signedIn }) => {
  await setDirectPlayHome(page, 'Movies', ['m18'])
  await signedIn('Home', '/web/')
  await playFilm(page)
  // No receivers were preset in this test, so the search comes up empty and the film must not stay
  // paused.
  await button(page, 'casting').click()
  await expect(page.getByRole('status').filter({ hasText: 'No devices found.' })).toBeVisible()
  await expectPlaying(page)
})

test('the receiver plays one song after another, and the music returns when it disconnects', async ({
  page,
  signedIn,
  host,
}) => {
  await host.preset('casting', { receivers: ['Chromecast'] })
  // With this setting, leaving the player ends the music, which the last step relies on.
  await setExitBehavior(page, 'stop')
  await signedIn('Home', '/web/')
  await host.call('navigation', 'playTitle', 'Albums', 'al1')
  await expectAudible(page, 'al1-1')
  await button(page, 'cast').click()
  const receiverState = () => host.call('casting', 'shown') as Promise<{ url: string; paused: boolean } | undefined>
  // The polled value is false while the receiver is paused, so the URL counts only during
  // playback. The dot after the song keeps 'al1-1.' from matching a name such as al1-10.
  const expectOnReceiver = (song: string) =>
    expect
      .poll(async () => !(await receiverState())?.paused && (await receiverState())?.url, { timeout: 20_000 })
      .toContain(song)
  await expectOnReceiver('al1-1.')
  await expectAudible(page)
  // Two songs, because the receiver must also report the end of those after the first.
  for (const next of ['al1-2.', 'al1-3.']) {
    // Seeking needs the song's duration.
    await expect(page.getByTestId('player_scrubber').locator('.scrubber-thumb')).toBeAttached()
    // A click at 98.5% of the bar leaves little to play: 3 seconds of a 200-second song. The song
    // then ends by itself and the next must follow.
    const { x, y, width, height } = (await page.getByTestId('player_scrubber').boundingBox())!
    await page.mouse.click(x + width * 0.985, y + height / 2)
    await expectOnReceiver(next)
  }
  await host.call('casting', 'disconnect')
  // The page handed over al1-1 but has to take back al1-3, the song the receiver had reached.
  await expectAudible(page, 'al1-3')

  await button(page, 'cast').click()
  await expectAudible(page)
  // Going back while casting must clear the receiver too, not just close the player on the page.
  await button(page, 'back').click()
  await expect.poll(receiverState).toBeUndefined()
})
