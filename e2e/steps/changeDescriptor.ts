import type { Page } from '@playwright/test'
import type { AppDescriptor } from '../../src/schemas/descriptor'

/** From now on the page gets the operator's descriptor with this change. */
export const changeDescriptor = (page: Page, change: (descriptor: AppDescriptor) => void) =>
  page.route('**/app.json*', async route => {
    const descriptor = await (await route.fetch()).json()
    change(descriptor)
    await route.fulfill({ json: descriptor })
  })
