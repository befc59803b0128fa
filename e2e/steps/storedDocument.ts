import type { Page } from '@playwright/test'
import { signedDocumentAddress } from '../../demo/accounts/documents'

/** Reads a document of the account from the service's storage. */
export const storedDocument = async (page: Page, file: string, username = 'demo') =>
  (await page.request.get(signedDocumentAddress('', username, file))).json()
