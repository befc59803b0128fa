import type { Page } from '@playwright/test'
import type { ReceivedDescriptor } from '../src/base/schemas/descriptor'
import { phone, resizeFullScreen, rotateDevice } from './steps/devices'
import { expect, test } from './steps/fixtures'
import {
  expectPaused,
  expectPlaying,
  interruptPlayback,
  playbackPosition,
  setDirectPlayHome,
  video,
} from './steps/playerSteps'
import { changeProfiles } from './steps/profilePicker'
import type { Remote } from './steps/remote'
import { expectRoute } from './steps/route'

const button = (page: Page, key: string) => page.locator(`[data-focus-key="${key}"]`)
const card = (page: Page) => page.getByTestId('player_step_card')

async function playFirstTile(page: Page, remote: Remote) {
  await remote.expectFocus('home-rail-0-0')
  await remote.press('select')
  await expectPlaying(page)
}

const withPlayerLayout =
  (layout: string) =>
  ({ screens }: ReceivedDescriptor) => {
    for (const { content } of screens!) {
      for (const { player_video } of content ?? []) if (player_video) player_video.type = layout
    }
  }

test('the sleek layout has one bar, and its next and previous buttons preview the episode that they lead to', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await setDirectPlayHome(page, 'Series', ['s1'], withPlayerLayout('Video Player Sleek'))
  await signedIn()
  await playFirstTile(page, remote)
  await remote.press('up')
  await remote.expectFocus('playpause')
  await expect(page.getByTestId('player_layout_sleek')).toContainText('S1 E1')
  await picture('player-sleek')
  await remote.press('right')
  await remote.expectFocus('next')
  await expect(card(page)).toContainText('2. ')
  await picture('player-sleek-card')
  await remote.press('select')
  await expect(page.getByTestId('player_title_info')).toContainText('S1 E2')
  await expectPlaying(page)
  await expect(card(page)).toContainText('3. ')
  await remote.press('left')
  await expect(card(page)).toHaveCount(0)
  await remote.press('up', 'right', 'right', 'select')
  await expect.poll(() => playbackPosition(page)).toBeGreaterThan(15)
})

for (const [layout, control, way] of [
  ['Video Player Standard', 'forward', 'right'],
  ['Video Player Sleek', 'scrubber', 'up'],
] as const) {
  test(`when a seek with "${control}" has failed, OK retries: ${layout}`, async ({
    page,
    remote,
    signedIn,
    operator,
    expectedErrors,
  }) => {
    expectedErrors.push(/403/)
    await setDirectPlayHome(page, 'Movies', ['m18'], withPlayerLayout(layout))
    await signedIn()
    await playFirstTile(page, remote)
    await video(page).evaluate((film: HTMLVideoElement) => {
      film.currentTime = 1200
    })
    await expectPlaying(page)
    await remote.press('select')
    await remote.expectFocus('playpause')
    await remote.press(way)
    await remote.expectFocus(control)
    const endFailure = operator.rule({ path: '/media/', status: 403 })
    const key = control === 'scrubber' ? 'right' : 'select'
    await remote.press(key, key, key, key)
    await expect(page.getByTestId('player_error')).toBeVisible()
    await remote.expectFocus('playpause')
    endFailure()
    await remote.press('select')
    await expectPlaying(page)
    expect(Math.abs((await playbackPosition(page)) - 1200)).toBeGreaterThan(20)
  })
}

test('the intro can be skipped with one press', async ({ page, remote, signedIn, picture }) => {
  await setDirectPlayHome(page, 'Movies', ['m24'])
  await signedIn()
  await playFirstTile(page, remote)
  await remote.expectFocus('skip-intro')
  await expect(button(page, 'skip-intro')).toHaveText('Skip intro')
  await picture('player-skip-intro')
  await remote.press('select')
  await expect.poll(() => playbackPosition(page)).toBeGreaterThan(30)
  await expect(button(page, 'skip-intro')).toHaveCount(0)
})

test.describe('on a phone', () => {
  test.use(phone)

  test("the button that skips the intro doesn't cover the subtitles", async ({ page, signedIn, picture }) => {
    await changeProfiles(page, profiles => profiles.map(profile => ({ ...profile, subtitles: 'en' })))
    await setDirectPlayHome(page, 'Movies', ['m24'])
    await signedIn('Home', '/phone/')
    await page
      .getByTestId(/^item_movies.*_pressable_element/)
      .first()
      .tap()
    await expectPlaying(page)
    const line = page.getByTestId('player_subtitles').locator('span')
    await expect(button(page, 'skip-intro')).toBeVisible()
    await expect(line).not.toHaveText('')
    await page.touchscreen.tap(200, 300)
    await button(page, 'playpause').tap()
    await expectPaused(page)
    // Between two subtitles there is nothing to measure, so the film moves on until there is one.
    await expect(async () => {
      if (!(await page.getByTestId('player_subtitles').textContent())) {
        await video(page).evaluate((film: HTMLVideoElement) => {
          film.currentTime += 1
        })
      }
      await expect(line).not.toHaveText('', { timeout: 1000 })
    }).toPass()
    await picture('player-skip-intro-phone')
    const distance = async () => {
      const skip = await button(page, 'skip-intro').boundingBox()
      const text = await line.boundingBox()
      return skip && text && Math.max(text.y - skip.y - skip.height, skip.y - text.y - text.height)
    }
    await expect.poll(distance).toBeGreaterThanOrEqual(0)
  })
})

test('a television without any input asks whether the viewer is still watching, and then stops playback', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await setDirectPlayHome(page, 'Movies', ['m18'], ({ settings }) =>
    Object.assign(settings!, { sleep_mode_setting: 240 }),
  )
  await page.clock.install()
  await signedIn()
  await playFirstTile(page, remote)
  const prompt = page.getByTestId('player_sleep_prompt_modal_view_container')
  await page.clock.fastForward('04:00:00')
  await expect(prompt).toContainText('Are you still watching?')
  await picture('player-sleep-prompt')
  await remote.press('back')
  await expect(prompt).toHaveCount(0)
  await expectPlaying(page)
  await page.clock.fastForward('04:00:00')
  await expect(prompt).toBeVisible()
  await page.clock.runFor(11_000)
  await expectRoute(page, 'Home')
})

test('the debug mode shows how long the start of playback took', async ({ page, remote, signedIn, picture }) => {
  await page.addInitScript(() => Object.assign(window, { debug: { startTimes: true, playback: true, drm: true } }))
  const lines: string[] = []
  page.on('console', message => lines.push(message.text()))
  await setDirectPlayHome(page, 'Movies', ['m18'])
  await signedIn()
  await playFirstTile(page, remote)
  const chart = page.getByTestId('player_start_chart')
  await expect(chart).toContainText(/Duration until first frame: \d/)
  await expect(chart).toContainText('Ip aquisition duration: 0.00s/0ms')
  await picture('player-start-chart')
  await remote.expectFocus('debug-exit-button')
  await remote.press('select')
  await expect(chart).toHaveCount(0)
  await expect.poll(() => lines.some(line => line.includes('sample ct='))).toBe(true)
  expect(lines.some(line => line.startsWith('[drm] engine:startPlayer'))).toBe(true)
})

test.describe("in a phone's browser", () => {
  test.use(phone)

  for (const [layout, name, isIPhone] of [
    ['Video Player Standard', 'player-web-phone', false],
    ['Video Player Sleek', 'player-web-phone-sleek', true],
  ] as const) {
    test(`the controls of "${layout}" are below the video, and overlay it in full screen`, async ({
      page,
      signedIn,
      picture,
    }) => {
      // On iPhones, pages don't have the Fullscreen API.
      if (isIPhone) {
        await page.addInitScript(() => {
          for (const name of ['requestFullscreen', 'webkitRequestFullscreen'])
            Reflect.deleteProperty(Element.prototype, name)
        })
      }
      const turnsWithDevice = () => page.locator('html[data-turns-with-device]').count()
      await setDirectPlayHome(page, 'Series', ['s1'], withPlayerLayout(layout))
      await signedIn('Home', '/web/')
      await page
        .getByTestId(/^item_series.*_pressable_element/)
        .first()
        .tap()
      await expectPlaying(page)
      await expect(page.getByTestId('player_layout_phone')).toContainText('S1 E1')
      await picture(name)
      await button(page, 'playpause').tap()
      await expectPaused(page)
      // The page doesn't rotate with the phone, so the progress bar is vertical in the window, with its start at the
      // bottom.
      await rotateDevice(page)
      const bar = (await page.getByTestId('player_scrubber').boundingBox())!
      expect(bar.height).toBeGreaterThan(bar.width)
      await page.touchscreen.tap(bar.x + bar.width / 2, bar.y + 0.75 * bar.height)
      const played = () => video(page).evaluate((film: HTMLVideoElement) => film.currentTime / film.duration)
      await expect.poll(played).toBeCloseTo(0.25, 1)
      await button(page, 'settings').tap()
      const option = page.getByTestId('player_settings').getByRole('radio').first()
      await expect.poll(async () => (await option.boundingBox())?.height).toBeGreaterThan(200)
      await picture(`${name}-sideways-settings`)
      await page.keyboard.press('Escape')
      await rotateDevice(page)
      await button(page, 'playpause').tap()
      await expectPlaying(page)
      await button(page, 'fullscreen').tap()
      await expect.poll(turnsWithDevice).toBe(1)
      expect(await page.evaluate(() => document.fullscreenElement !== null)).toBe(!isIPhone)
      await resizeFullScreen(page, 839, 412)
      await page.touchscreen.tap(400, 120)
      await expect(page.getByTestId('player_layout_phone')).toBeVisible()
      await picture(`${name}-full`)
      await resizeFullScreen(page, 841, 673)
      await expect(button(page, 'fullscreen')).toBeInViewport({ ratio: 1 })
      await button(page, 'back').tap()
      await expect.poll(turnsWithDevice).toBe(0)
      await page.setViewportSize(phone.viewport)
      await button(page, 'back').tap()
      await expectRoute(page, 'Home')
    })
  }

  test("a second OK on Play doesn't change the channel", async ({ page, remote, signedIn }) => {
    // The viewer can't pause this channel, so Play disappears.
    await setDirectPlayHome(page, 'Channels', ['ch2'])
    await signedIn('Home', '/web/')
    await page
      .getByTestId(/^item_channels.*_pressable_element/)
      .first()
      .tap()
    await expectPlaying(page)
    await interruptPlayback(page)
    await remote.expectFocus('playpause')
    await remote.press('select')
    await expect(button(page, 'playpause')).toHaveCount(0)
    await remote.press('select')
    await expect(page.getByTestId('player_settings')).toBeVisible()
    await expect(page.getByTestId('player_layout_phone')).toContainText('2. Linden Two')
  })
})
