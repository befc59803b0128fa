import type { Locator } from '@playwright/test'
import { test } from './steps/detailsSteps'
import { browser } from './steps/devices'
import { expect } from './steps/fixtures'
import { currentPage } from './steps/menuSteps'
import { expectPlaying, setDirectPlayHome } from './steps/playerSteps'
import { railOf } from './steps/railSteps'
import { expectRoute } from './steps/route'
import { createTouchInput } from './steps/touchInput'

test.use(browser)

test('arrow buttons appear over a rail, and scroll it by the number of visible tiles minus one', async ({
  page,
  signedIn,
  picture,
}) => {
  await signedIn('Home', '/web/')
  const rail = railOf(page, 'Top picks')
  const list = rail.locator('.scrolls-x')
  const overlay = rail.getByTestId('rail_scroll_arrows_overlay')
  const arrow = (side: string) => rail.getByTestId(`rail_scroll_arrows_${side}_button_pressable_element`)
  const scrollOffset = () => list.evaluate(({ scrollLeft }) => scrollLeft)
  // The arrow buttons are rendered late.
  await expect(overlay).toHaveCSS('opacity', '0', { timeout: 30_000 })
  await expect(railOf(page, 'Live now')).toBeVisible()
  await list.hover()
  await expect(overlay).toHaveCSS('opacity', '0.8')
  const { step, width, end } = await list.evaluate(view => {
    const [first, second] = [...view.querySelectorAll('.list-cell')].map(cell => cell.getBoundingClientRect().x)
    return { step: second! - first!, width: view.clientWidth, end: view.scrollWidth - view.clientWidth }
  })

  await arrow('right').click()
  await expect.poll(scrollOffset).toBeCloseTo((Math.floor(width / step) - 1) * step, -0.5)
  await picture('scroll-arrows')
  for (let press = 0; press < 3; press++) await arrow('right').click()
  await expect.poll(scrollOffset).toBeCloseTo(end, -0.5)
  for (let press = 0; press < 4; press++) await arrow('left').click()
  await expect.poll(scrollOffset).toBe(0)
  await expectRoute(page, 'Home')
})

/** Scrolls a row to the right and back. The tiles below the arrow buttons must not get the clicks. */
async function expectPaging(row: Locator): Promise<void> {
  const list = row.locator('.scrolls-x')
  const scrollOffset = () => list.evaluate(({ scrollLeft }) => scrollLeft)
  await list.hover()
  const before = await scrollOffset()
  await row.getByTestId('rail_scroll_arrows_right_button_pressable_element').click()
  await expect.poll(scrollOffset).toBeGreaterThan(before)
  const after = await scrollOffset()
  await row.getByTestId('rail_scroll_arrows_left_button_pressable_element').click()
  await expect.poll(scrollOffset).toBeLessThan(after)
}

test('arrow buttons scroll the episodes of a series', async ({ page, open, picture }) => {
  await open('Seasons', 's2', { variant: 'nopreviews', build: '/web/' })
  await expectPaging(page.getByTestId('helpers_landscape_episode_rails_view_container'))
  await picture('scroll-arrows-episodes')
  await expectRoute(page, 'Seasons')
})

test('arrow buttons scroll the episodes and the seasons in the player', async ({ page, signedIn, picture }) => {
  await setDirectPlayHome(page, 'Series', ['s3'])
  await signedIn('Home', '/web/')
  await page.locator('[data-rail] [data-focus-key]').first().click()
  await expectPlaying(page)
  await page.mouse.move(600, 300)
  await page.locator('[data-focus-key="list"]').click()
  const list = page.getByTestId('player_mini_list')
  // The panel describes the episode under the mouse.
  await expect(list).not.toContainText('S1 E')
  await page.locator('[data-focus-key="mini-list-1"]').hover()
  await expect(list).toContainText('S1 E2')
  const rows = list.locator('.rail-hover-wrapper')
  await expect(rows).toHaveCount(2)
  for (const row of await rows.all()) await expectPaging(row)
  await picture('scroll-arrows-player')
})

test('arrow buttons scroll the episodes in the player of a feed', async ({ page, signedIn, picture }) => {
  await signedIn('Feeds', '/web/')
  await currentPage(page).getByRole('button', { name: 'Harbour Talk' }).click()
  await currentPage(page).getByText('The Pilot Who Gets Off').click()
  await expectRoute(page, 'Feed_Player')
  await page.locator('[data-focus-key="list"]').click()
  await expectPaging(page.getByTestId('podcastepisodes_episodes_view_container'))
  await picture('scroll-arrows-audio')
})

test('a touch opens the tile below a hidden arrow button, and moving the mouse shows the buttons', async ({
  page,
  signedIn,
}) => {
  await signedIn('Home', '/web/')
  const rail = railOf(page, 'Top picks')
  const overlay = rail.getByTestId('rail_scroll_arrows_overlay')
  await expect(overlay).toHaveCSS('opacity', '0', { timeout: 30_000 })
  await expect(railOf(page, 'Live now')).toBeVisible()
  await rail.locator('.scrolls-x').scrollIntoViewIfNeeded()
  const arrow = rail.getByTestId('rail_scroll_arrows_right_button_pressable_element')
  const { x, y, width, height } = (await arrow.boundingBox())!
  const middle: [number, number] = [x + width / 2, y + height / 2]
  const touch = await createTouchInput(page)
  await touch.drag(middle, middle, 0)
  await touch.lift()
  await expectRoute(page, 'Movie')
  await page.keyboard.press('Escape')
  await expectRoute(page, 'Home')
  expect(await rail.locator('.scrolls-x').evaluate(({ scrollLeft }) => scrollLeft)).toBe(0)
  await page.mouse.move(x - 100, y)
  await expect(overlay).toHaveCSS('opacity', '0.8')
})
