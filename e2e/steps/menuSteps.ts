import type { Page } from '@playwright/test'
import { hostOf } from './fixtures'
import { type Build, chooseFirstProfile, signInAddress } from './signInSteps'

export const menuEntryLocator = (page: Page, menu: string) =>
  page.getByRole('navigation').locator(`[data-focus-key="menuitem-${menu}"]`)

/** Signs in with one of the packages in demo/data/descriptor/variants.json, which opens Home. */
export async function openVariant(page: Page, variant: string, build: Build): Promise<void> {
  await page.goto(`${signInAddress('demo', build)}&packageid=com.velqora.${variant}`)
  await chooseFirstProfile(page)
}

/** Opens a screen directly, without the menu. */
export const openScreen = (page: Page, screen: string) => hostOf(page).call('navigation', 'open', screen)

export const currentPage = (page: Page) =>
  page.locator('[data-route]:not([data-route="Navigator"]):not([data-background]):not([data-background] *)')

/**
 * Presses the browser's back button. The application adds its extra history entry only a moment after a page has
 * opened.
 */
export async function pressBrowserBack(page: Page): Promise<void> {
  await page.waitForFunction(() => history.state !== null)
  // Right after the back key, this press would be ignored: some televisions report one press in both ways.
  await page.waitForTimeout(200)
  await page.goBack()
}

/** Waits until all visible images have loaded or failed. */
export const waitForImages = (page: Page) =>
  page.waitForFunction(() => [...document.images].every(image => image.complete || !image.offsetParent))
