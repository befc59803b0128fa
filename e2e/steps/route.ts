import { expect, type Page } from '@playwright/test'

/** The page in front is that of this route, whatever it draws. */
export const expectRoute = (page: Page, name: string) =>
  expect(page.locator(`[data-route="${name}"]:not([data-background]):not([data-background] *)`)).toBeAttached()
