import { expect, type Page } from '@playwright/test'

/** Stops the page's clock, which then advances only by `page.clock.runFor`. */
export async function stopClock(page: Page): Promise<void> {
  await page.clock.install()
  // The attempt fails if a busy page is already past that time, so it is repeated.
  await expect(() => page.clock.pauseAt(Date.now() + 1000)).toPass()
}
