import type { Page } from '@playwright/test'

interface Profile {
  recordings: { program: { s: number } }[]
  favorites: object
}

/** The first profile's document is read with these fields. */
export const changeProfile = (page: Page, fields: object | ((profile: Profile) => object)) =>
  page.route(/profile_a1\.json/, async route => {
    if (route.request().method() !== 'GET') return route.continue()
    const profile = await (await route.fetch()).json()
    await route.fulfill({ json: { ...profile, ...(typeof fields === 'function' ? fields(profile) : fields) } })
  })
