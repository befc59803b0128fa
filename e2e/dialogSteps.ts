import { expect, type Page } from '@playwright/test'
import type { Remote } from './remote'

/** On a television's keyboard, in the field of the open dialog. The focus goes on to what stands below the field. */
export async function typeInDialog(page: Page, remote: Remote, text: string): Promise<void> {
  await remote.expectFocus('dialog-field')
  await remote.press('select')
  await expect(page.getByTestId('keyboard_view_container').locator('[data-focused]').first()).toBeVisible()
  await page.keyboard.type(text)
  await remote.press('back')
  await remote.expectFocus('dialog-field')
  await remote.press('down')
}
