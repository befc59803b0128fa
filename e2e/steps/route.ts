import { expect, type Page } from '@playwright/test'

/** Expects the page of this route in front, even if it is still loading. */
export const expectRoute = (page: Page, name: string) =>
  expect(page.locator(`[data-route="${name}"]:not([data-background]):not([data-background] *)`)).toBeAttached()
