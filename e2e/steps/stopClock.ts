import { expect, type Page } from '@playwright/test'

/** From now on time passes in the page only by `page.clock.runFor`, however busy the machine is. */
export async function stopClock(page: Page): Promise<void> {
  await page.clock.install()
  // A busy page may be past that moment when it hears of it. Its clock stands still then, and the next try is in time.
  await expect(() => page.clock.pauseAt(Date.now() + 1000)).toPass()
}
