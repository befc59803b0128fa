import { expect, type Page } from '@playwright/test'

/** Waits for the hero and the rails. Until then, the indices of the rows can still change. */
export async function expectHomeLoaded(page: Page): Promise<void> {
  const card = page.getByTestId('slider_landscape_swiper_view_container')
  await expect(page.locator('[data-focus-key^="btn-main"][data-focused]').or(card)).toBeAttached()
  await expect(page.locator('[data-filling]')).toHaveCount(0)
}

/** Moves the clock past the time for which pages cache their lists. */
export const expireLists = (page: Page) => page.clock.setSystemTime(Date.now() + 300_000)
