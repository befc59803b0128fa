import { expect, type Page } from '@playwright/test'
import type { Remote } from './remote'

export type Build = '/' | '/web/' | '/phone/'

export const pageOfRoute = (page: Page, name: string) => page.locator(`[data-route="${name}"]`)

export const signInAddress = (username: string, build: Build = '/') => `${build}?username=${username}&password=demo`

export const profileAt = (page: Page, index: number) => page.getByTestId(`profiles_profile_${index}_pressable_element`)

/** Chooses English on a television's language page, after which `next` has the focus. */
export async function chooseEnglish(remote: Remote, next = 'userid'): Promise<void> {
  await remote.expectFocus('language-English')
  await remote.press('select')
  await remote.expectFocus(next)
}

/** Chooses the first profile in the profile picker: by the remote control on a television, otherwise by a click. */
export async function chooseFirstProfile(page: Page): Promise<void> {
  const first = profileAt(page, 0)
  // The application may still have to start.
  await expect(first).toBeVisible({ timeout: 30_000 })
  if (await page.evaluate("window.PLATFORM === 'androidtv'")) {
    await expect(first).toHaveAttribute('data-focused')
    await page.keyboard.press('Enter')
  } else await first.dispatchEvent('click')
  await expect(pageOfRoute(page, 'Home')).toBeAttached()
}

/**
 * Enters text into the focused field with a television's on-screen keyboard. `isAdded` appends it to the field's text,
 * otherwise it replaces that.
 */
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

/** Fills in a television's sign-in form, beginning with the focus on the user name, and submits it. */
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
