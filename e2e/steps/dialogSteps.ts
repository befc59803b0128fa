import type { Locator, Page } from '@playwright/test'
import { currentPage } from './menuSteps'
import type { Remote } from './remote'
import { typeInto } from './signInSteps'

/**
 * Appends text to the field of the open dialog with a television's keyboard, and moves the focus to the element below.
 */
export async function typeInDialog(page: Page, remote: Remote, text: string): Promise<void> {
  await typeInto(page, remote, 'dialog-field', text, { isAdded: true })
  await remote.press('down')
}

/**
 * Opens the dialog that renames a playlist from the playlist's own page, and enters the name. Returns the text field.
 */
export async function typePlaylistName(page: Page, press: 'click' | 'tap', name: string): Promise<Locator> {
  await currentPage(page)
    .getByTestId(/_manage_pressable_element$/)
    [press]()
  await page
    .getByTestId(/^playlist_manage_rename/)
    .first()
    [press]()
  const field = page.getByRole('dialog').getByRole('textbox')
  await field.fill(name)
  return field
}
