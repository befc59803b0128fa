// Shorts that play one after another, and the page that lists the reels.
import { phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { currentPage } from './steps/menuSteps'
import { expectPlaying, video } from './steps/playerSteps'
import { swipeReels } from './steps/reelSteps'
import { profileAt, signInAddress } from './steps/signInSteps'

const FIRST = 'The Man Who Sold Wind'
const SECOND = 'Two Minutes to the Bridge'

test('a short is followed by the next one, which is announced before the end', async ({
  page,
  remote,
  signedIn,
  host,
  picture,
}) => {
  const card = page.getByTestId('player_step_card')
  await signedIn('Verticals')
  await expect(page.getByText('Verticals is mobile-only.')).toBeVisible()
  await page.evaluate("location.hash = 'Shorts'")
  await expect(page.getByText(FIRST).first()).toBeVisible()
  await expect.poll(remote.focused).toMatch(/-0-0$/)
  await remote.press('select')
  await expect(page.getByText('Play short')).toBeVisible()
  await picture('short-details')
  await remote.press('select')
  await expectPlaying(page)
  await expect(card).toHaveCount(0)

  const goTo = (secondsLeft: number) =>
    video(page).evaluate((element: HTMLVideoElement, left) => {
      element.currentTime = element.duration - left
    }, secondsLeft)
  await goTo(18)
  await expect(card).toContainText(SECOND)
  await picture('short-next')
  // The open settings stay when the next short begins, and the subtitles chosen there apply to it.
  await host.call('keys', 'press', 'captions')
  await remote.expectFocus('back')
  await remote.press('right', 'right', 'down', 'select')
  await goTo(1)
  await expect.poll(() => video(page).evaluate((element: HTMLVideoElement) => element.currentTime)).toBeLessThan(20)
  await expectPlaying(page)
  await expect(page.getByRole('radio', { checked: true })).toHaveText(['Fit', 'Deutsch'])
  await remote.press('back')
  await expect(card).toHaveCount(0)
  await expect(page.getByTestId('player_title_info')).toContainText(SECOND)
})

test.describe('on a phone', () => {
  test.use(phone)

  test('reels can be filtered by type, and the kids profile sees none above its age rating', async ({ page, host }) => {
    test.setTimeout(120_000)
    const tab = (name: string) => page.getByTestId(`verticals_type_tab_${name}_button_pressable_element`)
    const tile = (name: RegExp) => currentPage(page).getByTestId(name)
    const ADULT = 'What the Lamp Saw'
    await page.goto(signInAddress('demo', '/phone/'))
    await profileAt(page, 2).tap()
    await expect(page.locator('[data-route="Home"]')).toBeAttached()
    await host.call('navigation', 'startAt', 'Verticals')
    await expect(tile(/_last_ferry/)).toBeVisible()
    await tab('series').tap()
    await expect(tile(/_three_cups/)).toBeVisible()
    await expect(tile(/_last_ferry/)).toHaveCount(0)
    await tab('singles').tap()
    await expect(tile(/_last_ferry/)).toBeVisible()
    await expect(page.getByText(ADULT)).toHaveCount(0)

    const codeDialog = page.getByTestId('parental_view_container_2')
    await tile(/_not_for_the_neighbours/).tap()
    await expect(codeDialog).toBeInViewport({ ratio: 1 })
    await host.call('backKey', 'press')
    await expect(codeDialog).toHaveCount(0)

    await tile(/_last_ferry/).tap()
    const titles = page.getByTestId('verticals_title_text_label')
    const reel = page.locator('.reels-cell > [aria-hidden="false"]')
    const title = reel.getByTestId('verticals_title_text_label')
    await expect(title).toHaveText('Last Ferry Home')

    // The playback position is kept, even if the viewer switches to the other type.
    const position = () => reel.locator('video').evaluate((clip: HTMLVideoElement) => clip.currentTime)
    await expect.poll(position, { timeout: 30_000 }).toBeGreaterThan(0)
    await reel.locator('video').evaluate((clip: HTMLVideoElement) => {
      clip.currentTime = 13
    })
    await expect.poll(position).toBeGreaterThan(13.5)
    await page.getByTestId('verticals_tab_series_button_pressable_element').tap()
    await expect(title).not.toHaveText('Last Ferry Home')
    await page.getByTestId('verticals_back_button_pressable_element').tap()
    await tile(/_last_ferry/).tap()
    await expect(title).toHaveText('Last Ferry Home')
    await expect.poll(position).toBeGreaterThan(13)

    for (let swipes = 0; swipes < 4; swipes++) {
      const before = await title.textContent()
      await swipeReels(page, 'up')
      await expect(title).not.toHaveText(before ?? '')
      expect(await titles.allTextContents()).not.toContain(ADULT)
    }
  })
})
