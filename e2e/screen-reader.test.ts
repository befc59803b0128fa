// Simulates a screen reader on a phone, which presses controls without a touch.
import type { Locator } from '@playwright/test'
import { phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { expectPlaying } from './steps/playerSteps'
import { expectRoute } from './steps/route'

test.use(phone)

const press = (control: Locator) => control.dispatchEvent('click')

test('a film can be found, resumed and moved by its progress bar, and its page gets the focus', async ({
  page,
  signedIn,
}) => {
  await signedIn('Search', '/phone/')
  // Until the search field is pressed, the focus is on the group around it, which has its name.
  await expect(page.getByRole('group', { name: 'Search' })).toBeFocused()
  await page.getByRole('textbox', { name: 'Search' }).fill('harbour')
  // A channel that is showing the film has the same name.
  const film = page.getByTestId('item_movies_the_harbour_keeps_count_pressable_element')
  await press(page.getByRole('button', { name: 'The Harbour Keeps Count' }).and(film))
  await expectRoute(page, 'Movie')
  await expect(page.locator('[data-route="Movie"]').getByRole('button', { name: 'Back', exact: true })).toBeFocused()

  await press(page.getByRole('button', { name: 'Continue' }))
  await expectPlaying(page)
  await press(page.getByRole('button', { name: 'The Harbour Keeps Count' }))
  await press(page.getByRole('button', { name: 'Pause' }))
  const bar = page.getByRole('slider', { name: 'Playback position' })
  const seconds = async () => Number(await bar.getAttribute('aria-valuenow'))
  const before = await seconds()
  for (const type of ['keydown', 'keyup']) await bar.dispatchEvent(type, { key: 'ArrowRight', code: 'ArrowRight' })
  await expect.poll(seconds).toBe(before + 10)
})
