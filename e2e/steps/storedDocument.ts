import type { Page } from '@playwright/test'
import { signedAddress } from '../../demo/accounts/documents'

/** What the account's storage holds by now. */
export const storedDocument = async (page: Page, file: string, username = 'demo') =>
  (await page.request.get(signedAddress('', username, file))).json()
