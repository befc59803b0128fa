import type { Page } from '@playwright/test'

/** From now on the page gets each record in these files of the catalogue as `change` returns it. */
export const changeRecords = <Item extends object>(
  page: Page,
  files: string | RegExp,
  change: (record: Item) => object,
) =>
  page.route(files, async route => {
    const changed = (_: string, value: unknown) => (value instanceof Object ? change(value as Item) : value)
    await route.fulfill({ json: JSON.parse(await (await route.fetch()).text(), changed) })
  })
