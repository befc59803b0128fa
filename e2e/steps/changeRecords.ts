import type { Page } from '@playwright/test'

/** Replaces each object in these catalogue files by the result of `change`. */
export const changeRecords = <Item extends object>(
  page: Page,
  files: string | RegExp,
  change: (record: Item) => object,
) =>
  page.route(files, async route => {
    const changed = (_: string, value: unknown) => (value instanceof Object ? change(value as Item) : value)
    await route.fulfill({ json: JSON.parse(await (await route.fetch()).text(), changed) })
  })
