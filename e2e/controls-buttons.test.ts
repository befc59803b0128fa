import type { Page } from '@playwright/test'
import { phone } from './steps/devices'
import { expect, test } from './steps/fixtures'

const presses = (page: Page) => page.getByTestId('presses')

test.describe('on a television', () => {
  test.beforeEach(async ({ page, remote }) => {
    await page.goto('/workbench/controls.html?page=buttons')
    await remote.expectFocus('continue')
  })

  test('a press counts once, whether by a short press, a longer one or the mouse', async ({ page, remote }) => {
    await remote.press('right')
    await remote.expectFocus('replay')
    await remote.press('select')
    await expect(presses(page)).toHaveText('replay: 1')
    await remote.hold('select', 700)
    await expect(presses(page)).toHaveText('replay: 2')
    await page.getByRole('button', { name: 'Replay' }).click()
    await expect(presses(page)).toHaveText('replay: 3')
  })

  test("a long press doesn't count as a press", async ({ page, remote }) => {
    await remote.press('right', 'right', 'right', 'right')
    await remote.expectFocus('heart')
    await remote.hold('select', 900)
    await expect(presses(page)).toHaveText('heart held: 1')
    await remote.press('select')
    await expect(presses(page)).toHaveText('heart held: 1, heart: 1')
  })

  test('disabled buttons can have the focus, but do nothing', async ({ page, remote }) => {
    for (const [keys, name] of [
      [['right', 'right'], 'disabled'],
      [['left', 'left', 'down', 'down', 'right'], 'modal-loading'],
      [['right', 'right', 'right'], 'switch-disabled'],
    ] as const) {
      await remote.press(...keys)
      await remote.expectFocus(name)
      await remote.press('select')
      await page.locator('[data-focused]').click({ force: true })
    }
    await remote.press('left')
    await remote.expectFocus('switch')
    await expect(presses(page)).toHaveText('')
  })

  test('a press toggles a switch', async ({ page, remote }) => {
    await remote.press('down', 'down', 'right', 'right', 'right')
    await remote.expectFocus('switch')
    const toggle = page.locator('[data-focused]')
    await expect(toggle).toHaveAttribute('aria-checked', 'true')
    await remote.press('select')
    await expect(toggle).toHaveAttribute('aria-checked', 'false')
    await remote.press('select')
    await expect(toggle).toHaveAttribute('aria-checked', 'true')
  })

  test('the caption of a player button shows while it has the focus', async ({ page, remote }) => {
    const caption = page.getByText('Pause')
    const opacity = () => caption.evaluate(text => getComputedStyle(text.parentElement as Element).opacity)
    expect(await opacity()).toBe('0')
    await remote.press('down', 'down', 'down', 'down', 'right')
    await remote.expectFocus('pause')
    await expect.poll(opacity).toBe('1')
  })

  test('an empty page leads back to its menu entry', async ({ remote }) => {
    await remote.press('down', 'down', 'down', 'down', 'down', 'down')
    await remote.expectFocus('empty-state-button')
    await remote.press('select')
    await remote.expectFocus('menuitem-Favorites')
  })
})

test.describe('on a phone', () => {
  test.use(phone)

  test('a tap presses once, and an empty page has a text without a button', async ({ page }) => {
    await page.goto('/phone/workbench/controls.html?page=buttons')
    await page.getByText('Sign in').tap()
    await expect(presses(page)).toHaveText('login: 1')
    await expect(page.getByTestId('empty_state_text_label')).toHaveText('No movies in your favorites yet')
    await expect(page.locator('[data-focus-key=empty-state-button]')).toHaveCount(0)
  })
})
