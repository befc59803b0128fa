import type { Page } from '@playwright/test'
import type { ReceivedDescriptor } from '../../src/base/schemas/descriptor'

/** Applies `change` to the operator's descriptor whenever the page loads it. */
export const changeDescriptor = (page: Page, change: (descriptor: ReceivedDescriptor) => void) =>
  page.route('**/app.json*', async route => {
    const descriptor = await (await route.fetch()).json()
    change(descriptor)
    await route.fulfill({ json: descriptor })
  })
