// A television's Home: rails under a hero, walked through by the arrows.
import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'

const focused = (page: Page) => page.locator('[data-focused]')

test('the arrows lead from the hero through the rails and back, and to the menu', async ({ remote, signedIn }) => {
  await signedIn()
  await remote.expectFocus('btn-main')
  for (const [key, expected] of [
    ['down', 'home-rail-0-0'],
    ['down', 'home-rail-1-0'],
    ['right', 'home-rail-1-1'],
    ['up', 'home-rail-0-0'],
    ['down', 'home-rail-1-1'],
    ['up', 'home-rail-0-0'],
    ['up', 'btn-main'],
    ['left', 'menuitem-Home'],
    ['right', 'btn-main'],
    ['down', 'home-rail-0-0'],
    ['left', 'menuitem-Home'],
    ['right', 'home-rail-0-0'],
  ] as const) {
    await remote.press(key)
    await remote.expectFocus(expected)
  }
})

test('focus stays on its title when rails above it go and come back', async ({ page, remote }) => {
  await page.goto('/workbench/controls.html?page=home')
  await remote.expectFocus('btn-main')
  for (const key of ['down', 'down', 'down', 'right', 'right'] as const) await remote.press(key)
  await remote.expectFocus('home-rail-2-2')
  const title = (await focused(page).getAttribute('aria-label')) ?? ''

  const showRails = (from: number) =>
    page.evaluate(from => (window as unknown as { showRails: (from: number) => void }).showRails(from), from)
  await showRails(1)
  await remote.expectFocus('home-rail-1-2')
  await expect(focused(page)).toHaveAttribute('aria-label', title)
  await showRails(0)
  await remote.expectFocus('home-rail-2-2')
  await expect(focused(page)).toHaveAttribute('aria-label', title)
})

test('rows that a held key rushes past load no pictures; where it stops, they come', async ({ page, remote }) => {
  await page.goto('/workbench/controls.html?page=home')
  await remote.expectFocus('btn-main')
  for (let repeat = 0; repeat < 30; repeat++) {
    await page.keyboard.down('ArrowDown')
    await page.waitForTimeout(50)
  }
  await expect(focused(page)).toBeInViewport({ ratio: 0.99 })
  await expect(focused(page).locator('img')).toHaveCount(0)
  await page.keyboard.up('ArrowDown')
  await expect(focused(page).locator('img[data-loaded]')).toBeVisible()
})

test('a rail that is linked to the hero shows its title in the band above', async ({ page, remote }) => {
  await page.goto('/workbench/controls.html?page=home&links')
  await remote.expectFocus('btn-main')
  for (const key of ['down', 'down', 'right'] as const) await remote.press(key)
  const title = (await focused(page).getAttribute('aria-label')) ?? ''
  const band = page.getByTestId('content_virtualized_compact_band')
  await expect(band).toContainText(title)
  await expect(band).toHaveCSS('opacity', '1')
  await remote.press('down')
  await expect(band).toHaveCSS('opacity', '0')
})
