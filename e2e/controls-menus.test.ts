import { expect, test } from './steps/fixtures'
import { stopClock } from './steps/stopClock'

test.beforeEach(async ({ page, remote }) => {
  await page.goto('/workbench/controls.html?page=menus')
  await remote.expectFocus('seasons')
})

test('a dropdown changes its selection and returns the focus', async ({ page, remote, picture }) => {
  const toggle = page.locator('[data-focus-key="seasons"]')
  const menu = page.getByTestId('dropdown_floating_view_container')

  await remote.press('select')
  await remote.expectFocus('seasons-item-0')
  await expect(menu.getByRole('button', { pressed: true })).toHaveText('Season 1')
  await picture('dropdown')
  await remote.press('back')
  await remote.expectFocus('seasons')
  await expect(menu).toHaveCount(0)
  await expect(page.getByText('Back pressed: 0')).toBeVisible()

  await remote.press('select')
  await remote.expectFocus('seasons-item-0')
  await remote.press('down', 'select')
  await remote.expectFocus('seasons')
  await expect(toggle).toHaveText('Season 2')
  await expect(menu).toHaveCount(0)

  // The menu opens with the focus on the selected entry.
  await remote.press('select')
  await remote.expectFocus('seasons-item-1')
  await remote.press('left', 'right', 'down')
  await remote.expectFocus('seasons-item-2')
  await remote.press('back', 'back')
  await expect(page.getByText('Back pressed: 1')).toBeVisible()
})

test('a long menu stays inside the window and keeps the focus in view', async ({ page, remote, picture }) => {
  const menu = page.getByTestId('dropdown_floating_view_container')
  const focused = page.locator('[data-focused]')
  const expectInside = async () => {
    const outer = (await menu.boundingBox())!
    const inner = (await focused.boundingBox())!
    expect(outer.y + outer.height).toBeLessThanOrEqual(1080)
    expect(inner.y).toBeGreaterThanOrEqual(outer.y)
    expect(inner.y + inner.height).toBeLessThanOrEqual(outer.y + outer.height)
  }

  // The menu opens with the focus on the selected entry, which is far down.
  await remote.press('right', 'select')
  await expect(focused).toHaveText('Thriller')
  await expect(expectInside).toPass()
  await remote.press(...Array(26).fill('up'))
  await expect(focused).toHaveText('Adventure')
  await remote.hold('down', 1000)
  await remote.press(...Array(26).fill('down'))
  await expect(focused).toHaveText('Western')
  await expect(expectInside).toPass()
  await picture('dropdown-long')
  await remote.press(...Array(26).fill('up'))
  await expect(focused).toHaveText('Adventure')
  await expect(expectInside).toPass()
})

test('a dropdown that is disabled or has no choices can be reached, but not opened', async ({ page, remote }) => {
  await remote.press('right', 'right')
  for (const name of ['disabled', 'without-choices']) {
    await remote.press('right', 'select')
    await remote.expectFocus(name)
    await expect(page.getByTestId('dropdown_floating_view_container')).toHaveCount(0)
  }
})

test('a click beside the menu closes it and presses nothing else', async ({ page, remote }) => {
  await page.locator('[data-focus-key="seasons"]').click()
  await remote.expectFocus('seasons-item-0')
  await page.locator('[data-focus-key="load"]').click({ force: true })
  await remote.expectFocus('seasons')
  await expect(page.getByTestId('slow_content')).toHaveCount(0)
})

test("a toast doesn't take the focus, and disappears after its time", async ({ page, remote, picture }) => {
  const recorded = page.getByTestId('toast_success_container')
  const failed = page.getByTestId('toast_error_container')
  await page.locator('[data-focus-key="recorded"]').hover()
  await stopClock(page)

  await remote.press('select')
  await expect(recorded).toContainText('Recording planned')
  await expect(recorded).toContainText('News')
  await picture('toast')
  await page.clock.runFor(4000)
  await remote.press('right', 'select')
  await expect(recorded).toHaveCount(0)
  await expect(failed).toContainText('The limit is reached.')
  await page.clock.runFor(5150)
  await expect(failed).toBeAttached()
  await page.clock.runFor(100)
  await expect(failed).toHaveCount(0)
  await remote.expectFocus('error')
})

test('a loader holds the focus until its content takes it', async ({ page, remote, picture }) => {
  const spinner = page.getByRole('progressbar')
  await page.locator('[data-focus-key="load"]').hover()
  await stopClock(page)
  await remote.press('select')
  await remote.expectFocus('loader-focus')
  await page.clock.runFor(200)
  await expect(spinner).toBeVisible()
  await expect(page.getByTestId('slow_content')).toBeAttached()
  await picture('loader')
  await remote.press('up', 'down', 'left', 'right')
  await remote.expectFocus('loader-focus')
  await page.clock.runFor(1000)
  await remote.expectFocus('loaded')
  await page.clock.runFor(100)
  await expect(spinner).toHaveCount(0)
})
