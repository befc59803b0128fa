import type { Page } from '@playwright/test'

interface Profile {
  recordings: { program: { s: number } }[]
  favorites: object
}

/** Replaces these fields of the first profile's document whenever the page loads it. */
export const changeProfile = (page: Page, fields: object | ((profile: Profile) => object)) =>
  page.route(/profile_a1\.json/, async route => {
    if (route.request().method() !== 'GET') return route.continue()
    const profile = await (await route.fetch()).json()
    await route.fulfill({ json: { ...profile, ...(typeof fields === 'function' ? fields(profile) : fields) } })
  })
