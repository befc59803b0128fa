import type { Locator, Page } from '@playwright/test'
import { currentPage } from './menuSteps'
import type { Remote } from './remote'
import { typeInto } from './signInSteps'

/** On a television's keyboard, in the field of the open dialog. The focus goes on to what stands below the field. */
export async function typeInDialog(page: Page, remote: Remote, text: string): Promise<void> {
  await typeInto(page, remote, 'dialog-field', text, { isAdded: true })
  await remote.press('down')
}

/** From the list's own page. Gives the field of the dialog that asks for the name. */
export async function typeListName(page: Page, press: 'click' | 'tap', name: string): Promise<Locator> {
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
