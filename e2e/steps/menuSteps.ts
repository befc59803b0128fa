// Ways from page to page: by the menu, the browser's button, or at once.
import type { Page } from '@playwright/test'
import { hostOf } from './fixtures'
import { type Build, chooseFirstProfile, signInAddress } from './signInSteps'

export const menuEntryLocator = (page: Page, menu: string) =>
  page.getByRole('navigation').locator(`[data-focus-key="menuitem-${menu}"]`)

/** Home of one of the packages in demo/data/descriptor/variants.json. */
export async function openVariant(page: Page, variant: string, build: Build): Promise<void> {
  await page.goto(`${signInAddress('demo', build)}&packageid=com.velqora.${variant}`)
  await chooseFirstProfile(page)
}

/** As a press in the menu does. */
export const openScreen = (page: Page, screen: string) => hostOf(page).call('navigation', 'open', screen)

/** The page in front. */
export const currentPage = (page: Page) =>
  page.locator('[data-route]:not([data-route="Navigator"]):not([data-background]):not([data-background] *)')

/** The browser's own button. The page steps onto its extra history entry a moment after something has opened. */
export async function pressBrowserBack(page: Page): Promise<void> {
  await page.waitForFunction(() => history.state !== null)
  // Right after the back key it would pass for that press, which some televisions tell twice.
  await page.waitForTimeout(200)
  await page.goBack()
}

/** Those that are in sight, also if they failed. */
export const picturesLoaded = (page: Page) =>
  page.waitForFunction(() => [...document.images].every(image => image.complete || !image.offsetParent))
