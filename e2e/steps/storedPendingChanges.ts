import type { Page } from '@playwright/test'

/** The changes of profiles that a television hasn't sent to the service yet. */
export const storedPendingChanges = async (page: Page): Promise<unknown[]> =>
  Object.entries(await page.evaluate(() => ({ ...localStorage })))
    .filter(([key]) => key.startsWith('androidtv:pendingProfileIntents'))
    .map(([, change]) => JSON.parse(change))
