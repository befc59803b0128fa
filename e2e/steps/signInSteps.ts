// The steps from the first screen to Home, for journeys that take them.
import { expect, type Page } from '@playwright/test'
import type { Remote } from './remote'

export type Build = '/' | '/web/' | '/phone/'

export const routeOf = (page: Page, name: string) => page.locator(`[data-route="${name}"]`)

export const signInAddress = (username: string, build: Build = '/') => `${build}?username=${username}&password=demo`

export const profileAt = (page: Page, index: number) => page.getByTestId(`profiles_profile_${index}_pressable_element`)

/** On the first page of a television, which leads to `next`. */
export async function chooseEnglish(remote: Remote, next = 'userid'): Promise<void> {
  await remote.expectFocus('language-English')
  await remote.press('select')
  await remote.expectFocus(next)
}

/** On "who is watching": by the remote on a television, else by the pointer. */
export async function chooseFirstProfile(page: Page): Promise<void> {
  const first = profileAt(page, 0)
  // The whole start may lie before it.
  await expect(first).toBeVisible({ timeout: 30_000 })
  if (await page.evaluate("window.PLATFORM === 'androidtv'")) {
    await expect(first).toHaveAttribute('data-focused')
    await page.keyboard.press('Enter')
  } else await first.dispatchEvent('click')
  await expect(routeOf(page, 'Home')).toBeAttached()
}

/** By the on-screen keyboard of a television, into the field that has the focus: after what it holds, or in its place. */
export async function typeInto(
  page: Page,
  remote: Remote,
  field: string,
  text: string,
  { isAdded = false } = {},
): Promise<void> {
  await remote.expectFocus(field)
  await remote.press('select')
  await expect(page.getByTestId('keyboard_view_container').locator('[data-focused]').first()).toBeVisible()
  for (let left = isAdded ? 0 : 10; left > 0; left--) await page.keyboard.press('Backspace')
  await page.keyboard.type(text)
  await remote.press('back')
  await remote.expectFocus(field)
}

/** From the user name field of a television's form, whatever the fields hold, to the press on its button. */
export async function fillInForm(page: Page, remote: Remote, username: string, password: string): Promise<void> {
  for (const [field, text] of [
    ['userid', username],
    ['pass', password],
  ] as const) {
    await typeInto(page, remote, field, text)
    await remote.press('down')
  }
  await remote.expectFocus('submit-button')
  await remote.press('select')
}
