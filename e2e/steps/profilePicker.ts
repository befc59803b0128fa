import { expect, type Page } from '@playwright/test'
import type { Profile } from '../../src/base/schemas/profiles'
import { type Build, signInAddress } from './signInSteps'

/** Signs in through the URL, and waits for the profile picker or for the code dialog in front of it. */
export async function openProfilePicker(page: Page, { username = 'demo', build = '/' as Build } = {}) {
  await page.goto(signInAddress(username, build))
  await expect(page.locator('[data-testid="profiles_view_container"], [data-focus-key="pin-1"]').first()).toBeVisible({
    timeout: 25_000,
  })
}

/**
 * Applies `change` to the account's profiles when the page first loads them. Later loads return the same profiles,
 * whatever the page has written.
 */
export function changeProfiles(page: Page, change: (profiles: Profile[]) => Profile[]) {
  let changed: Profile[] | undefined
  return page.route(/profiles_v2\.json/, async route => {
    if (route.request().method() !== 'GET') return route.continue()
    const document = await (await route.fetch()).json()
    changed ??= change(document.profiles)
    await route.fulfill({ json: { ...document, profiles: changed } })
  })
}
