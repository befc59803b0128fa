import { phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { expectPlaying, video } from './steps/playerSteps'
import { shiftGuideToNoon } from './steps/shiftGuideToNoon'
import { pageOfRoute } from './steps/signInSteps'

test.use(phone)

test('a press on a channel lists its programmes, scrolled to the one on air; a press on that opens its page', async ({
  page,
  signedIn,
  host,
  picture,
}) => {
  await shiftGuideToNoon(page)
  await signedIn('TV Guide', '/phone/')
  const rows = page.getByTestId('tvguide_vertical_row_pressable_element')
  await expect(rows.first()).toContainText('1. Linden')
  await expect(rows.first().getByTestId('tvguide_vertical_duration_text')).toHaveText(/\dm left$/)
  await picture('phone-guide')

  const search = page.getByTestId('tvguide_search_input')
  await search.fill('zzz')
  await expect(page.getByRole('status').getByTestId('tvguide_horizontal_no_content_text_label')).toHaveCount(2)
  await search.fill('12')
  await expect(rows).toHaveCount(1)
  const onAir = await rows.getByTestId('tvguide_vertical_description_text').innerText()
  await rows.tap()

  const live = page.getByTestId('programs_entry_pressable_element').filter({ has: page.getByRole('progressbar') })
  await expect(live).toContainText(onAir)
  await expect(live).toBeInViewport({ ratio: 0.95 })
  const fullScreen = page.getByTestId('programs_fullscreen_button_pressable_element')
  await expect(fullScreen).toBeVisible()
  // The channel's logo is hidden during the preview.
  await expect(page.getByTestId('programs_preview_view_container').locator('img')).toHaveCount(0)
  await picture('phone-programmes')
  await host.call('appState', 'report', 'background')
  await expect(fullScreen).toHaveCount(0)
  await host.call('appState', 'report', 'active')
  await expect(fullScreen).toBeVisible()
  await live.tap()
  await expect(pageOfRoute(page, 'Program')).toContainText(onAir)
  await expect(pageOfRoute(page, 'Programs').locator('video')).toHaveCount(0)

  await page.keyboard.press('Escape')
  await fullScreen.tap()
  await expect(pageOfRoute(page, 'Channel_Player')).toBeVisible()
  await expectPlaying(page)
})

test('a guide that is opened again above a programme opens the pressed channel and programme', async ({
  page,
  signedIn,
}) => {
  await shiftGuideToNoon(page)
  await signedIn('TV Guide', '/phone/')
  const open = async (channel: string) => {
    await page.getByTestId('tvguide_vertical_row_pressable_element').filter({ hasText: channel, visible: true }).tap()
    const programs = page.getByTestId('programs_entry_pressable_element').filter({ visible: true })
    const title = (await programs.nth(1).innerText()).split('\n')[0]!
    // The list may scroll and render other rows in the meantime, so the title identifies the programme.
    await programs.filter({ hasText: title }).first().tap()
    return title
  }
  await expect(pageOfRoute(page, 'Program')).toContainText(await open('1. Linden'))
  await page.locator('[data-focus-key="menuitem-TV Guide"]').tap()
  await expect(pageOfRoute(page, 'Program')).toContainText(await open('2. Linden Two'))
})

test("tomorrow's programmes have no remaining time, and a locked channel has no preview", async ({
  page,
  signedIn,
}) => {
  await signedIn('TV Guide', '/phone/')
  await page.locator('[data-focus-key="tv-guide-day-selector"]').tap()
  const tomorrow = new Date()
  tomorrow.setDate(tomorrow.getDate() + 1)
  await page.getByText(tomorrow.toLocaleDateString('en-US', { dateStyle: 'medium' })).tap()
  const locked = page.getByTestId('tvguide_vertical_row_pressable_element').filter({ hasText: 'Nocturne' })
  await expect(locked.getByTestId('tvguide_vertical_time_text')).toHaveText(/^\d\d:\d\d - \d\d:\d\d$/)
  await expect(page.getByTestId('tvguide_vertical_duration_text')).toHaveCount(0)
  await locked.tap()
  const entries = page.getByTestId('programs_entry_pressable_element')
  const [title] = (await entries.nth(2).innerText()).split('\n')
  await expect(video(page)).toHaveCount(0)
  await entries.nth(2).tap()
  await expect(pageOfRoute(page, 'Program')).toContainText(title!)
})

test('unfolding a phone keeps the programmes of a channel, whatever was watched meanwhile', async ({
  page,
  signedIn,
  host,
}) => {
  await signedIn('TV Guide', '/phone/')
  await page.locator('[data-focus-key="tv-guide-category-selector"]').tap()
  await page.getByText('News', { exact: true }).tap()
  await page.getByTestId('tvguide_vertical_row_pressable_element').filter({ hasText: 'Headway' }).tap()
  const first = pageOfRoute(page, 'Programs').getByTestId('programs_entry_pressable_element').first()
  await expect(first).toBeVisible()
  // Simulates the choice of a channel from another category in the player.
  await host.call('navigation', 'push', 'Channel_Player', undefined, { categoryIndex: 3 })
  await expect(pageOfRoute(page, 'Channel_Player')).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(pageOfRoute(page, 'Channel_Player')).toHaveCount(0)
  const heightOf = async () => (await first.boundingBox())?.height ?? Number.NaN
  const folded = await heightOf()
  await page.setViewportSize({ width: 701, height: 817 })
  await expect.poll(async () => (await heightOf()) / folded).toBeCloseTo(701 / 412, 1)
})
