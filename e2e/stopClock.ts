import type { Page } from '@playwright/test'

/** From now on time passes in the page only by `page.clock.runFor`, however busy the machine is. */
export async function stopClock(page: Page): Promise<void> {
  await page.clock.install()
  await page.clock.pauseAt(Date.now() + 1000)
}
