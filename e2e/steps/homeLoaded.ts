import { expect, type Page } from '@playwright/test'

/** The hero has the focus, or shows its card on a phone, and every rail has answered: the rows keep their numbers. */
export async function expectHomeLoaded(page: Page): Promise<void> {
  const card = page.getByTestId('slider_landscape_swiper_view_container')
  await expect(page.locator('[data-focus-key^="btn-main"][data-focused]').or(card)).toBeAttached()
  await expect(page.locator('[data-filling]')).toHaveCount(0)
}

/** What a page asks for next is new: for some minutes it keeps its lists. */
export const expireLists = (page: Page) => page.clock.setSystemTime(Date.now() + 300_000)
