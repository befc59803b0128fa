import { expect, type Page } from '@playwright/test'

/** The hero has the focus and every rail has answered, so that the rows keep their numbers. */
export async function expectFilledHome(page: Page): Promise<void> {
  await expect(page.locator('[data-focus-key^="btn-main"][data-focused]')).toBeAttached()
  await expect(page.locator('[data-filling]')).toHaveCount(0)
}
