import type { Page } from '@playwright/test'
import { signedDocumentAddress } from '../../demo/accounts/documents'

/** What the account's storage holds by now. */
export const storedDocument = async (page: Page, file: string, username = 'demo') =>
  (await page.request.get(signedDocumentAddress('', username, file))).json()
