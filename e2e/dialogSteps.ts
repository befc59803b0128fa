import type { Page } from '@playwright/test'
import type { Remote } from './remote'
import { typeInto } from './signingIn'

/** On a television's keyboard, in the field of the open dialog. The focus goes on to what stands below the field. */
export async function typeInDialog(page: Page, remote: Remote, text: string): Promise<void> {
  await typeInto(page, remote, 'dialog-field', text, { isAdded: true })
  await remote.press('down')
}
