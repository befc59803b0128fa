// For journeys under a navigator of their own choice.
import type { Page } from '@playwright/test'
import { addressOf, type Build, chooseFirstProfile } from './signingIn'

export const entry = (page: Page, menu: string) =>
  page.getByRole('navigation').or(page.locator('.drawer')).locator(`[data-focus-key="menuitem-${menu}"]`)

/** Home of one of the packages in demo/data/descriptor/variants.json. */
export async function openVariant(page: Page, variant: string, build: Build): Promise<void> {
  await page.goto(`${addressOf('demo', build)}&packageid=com.velqora.${variant}`)
  await chooseFirstProfile(page)
}

/** The page in front. */
export const front = (page: Page) =>
  page.locator('[data-route]:not([data-route="Navigator"]):not([data-background]):not([data-background] *)')

/** The browser's own button. The page steps onto its extra history entry a moment after something has opened. */
export async function pressBrowserBack(page: Page): Promise<void> {
  await page.waitForFunction(() => history.state !== null)
  await page.goBack()
}
