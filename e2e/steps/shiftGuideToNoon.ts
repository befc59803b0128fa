import type { Page } from '@playwright/test'

type Row = { s: number; e: number; epg?: Row[] }

/**
 * Moves the operator's programmes so that now is a minute past their noon. So the tests don't depend on the time of
 * day.
 */
export function shiftGuideToNoon(page: Page) {
  const shift = Math.round((Date.now() - new Date().setHours(12, 1, 0, 0)) / 1000)
  const moved = (row: Row): Row =>
    row.epg ? { ...row, epg: row.epg.map(moved) } : { ...row, s: row.s + shift, e: row.e + shift }
  return page.route(/channels\/epg\/.*\.json/, async route => {
    const response = await route.fetch()
    await route.fulfill(response.ok() ? { json: (await response.json()).map(moved) } : { response })
  })
}
