import { expect, type Locator, type Page } from '@playwright/test'
import { expectHomeLoaded } from './homeLoaded'
import type { Remote } from './remote'

export const focused = (page: Page) => page.locator('[data-focused]')

/**
 * The label of a control, or of the first labelled element in it: for a tile that is the title. Without any label, the
 * control's text.
 */
export const accessibleName = (control: Locator) =>
  control.evaluate(element => {
    const labelled = element.hasAttribute('aria-label') ? element : element.querySelector('[aria-label]')
    return labelled?.getAttribute('aria-label') || element.textContent || ''
  })

export const expectFocusOn = (page: Page, name: string | RegExp) =>
  expect
    .poll(() => accessibleName(focused(page)))
    .toEqual(typeof name === 'string' ? name : expect.stringMatching(name))

export const railOf = (page: Page, title: string) =>
  page.locator('[data-rail]:visible', { has: page.getByTestId('views_top_part_title_text_label').getByText(title) })

// The long timeout is for a long Home, where the steps render further rails.
const stepUntil = (remote: Remote, key: 'down' | 'right', hasArrived: () => Promise<boolean>) =>
  expect.poll(async () => (await hasArrived()) || remote.press(key), { intervals: [20], timeout: 40_000 }).toBe(true)

export const goDownToRail = (page: Page, remote: Remote, rail: string) =>
  stepUntil(remote, 'down', async () => (await railOf(page, rail).locator('[data-focused]').count()) > 0)

/** Moves the focus from the hero down to a rail, and along it to a title. */
export async function goToRail(page: Page, remote: Remote, rail: string, title?: string) {
  await expectHomeLoaded(page)
  await goDownToRail(page, remote, rail)
  if (title) await stepUntil(remote, 'right', async () => (await accessibleName(focused(page))) === title)
}
