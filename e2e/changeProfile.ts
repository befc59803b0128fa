import type { Page } from '@playwright/test'

/** The first profile's document is read with these fields. */
export const changeProfile = (page: Page, fields: object) =>
  page.route(/profile_a1\.json/, async route => {
    if (route.request().method() !== 'GET') return route.continue()
    await route.fulfill({ json: { ...(await (await route.fetch()).json()), ...fields } })
  })
