import { expect, type Page } from '@playwright/test'
import type { Profile } from '../../src/schemas/profiles'
import { type Build, signInAddress } from './signInSteps'

/** Signs in by the address, and stops at "who is watching". */
export async function openPicker(page: Page, { username = 'demo', build = '/' as Build } = {}) {
  await page.goto(signInAddress(username, build))
  await expect(page.locator('[data-testid="profiles_view_container"], [data-focus-key="pin-1"]').first()).toBeVisible({
    timeout: 25_000,
  })
}

/** From now on the page reads the account's profiles with this change. What it writes back has it already. */
export function changeProfiles(page: Page, change: (profiles: Profile[]) => Profile[]) {
  let changed: Profile[] | undefined
  return page.route(/profiles_v2\.json/, async route => {
    if (route.request().method() !== 'GET') return route.continue()
    const document = await (await route.fetch()).json()
    changed ??= change(document.profiles)
    await route.fulfill({ json: { ...document, profiles: changed } })
  })
}
