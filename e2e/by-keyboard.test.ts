// In a browser, for whoever has no pointer or hears the page read out.
import { browser } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { openPicker } from './steps/profilePicker'

test.use(browser)

test('Tab leads to what else a tile holds, and from row to row of a page', async ({ page, remote, signedIn }) => {
  await openPicker(page, { build: '/web/' })
  await remote.expectFocus('profile-0')
  for (const key of ['profile-edit-0', 'profile-1', 'profile-edit-1', 'profile-2', 'profile-3']) {
    await page.keyboard.press('Tab')
    await remote.expectFocus(key)
  }
  await page.keyboard.press('Shift+Tab')
  await page.keyboard.press('Shift+Tab')
  await remote.expectFocus('profile-edit-1')

  await signedIn('Movies', '/web/')
  await remote.expectFocus('btn-main-0')
  for (const key of ['trailer-0', 'favorites-0', 'watchlist-0', 'carousel-advance', 'carousel-paging']) {
    await page.keyboard.press('Tab')
    await remote.expectFocus(key)
  }
  for (const row of [0, 1, 2]) {
    await page.keyboard.press('Tab')
    await remote.expectFocus(`home-rail-${row}-0`)
  }
})

test('a dialog is read out with its text, however late that comes, and OK presses what is being read', async ({
  page,
  remote,
}) => {
  let sendCode = () => {}
  const codeIsDue = new Promise<void>(send => (sendCode = send))
  await page.route(/CodeForm/, route => codeIsDue.then(() => route.continue()))
  await openPicker(page, { build: '/web/' })
  await remote.expectFocus('profile-0')
  await remote.press('right', 'select')
  await expect(page.getByRole('progressbar')).toBeVisible()
  // A screen reader names a dialog only as the focus comes in.
  await expect(page.getByRole('dialog')).toHaveCount(0)
  sendCode()
  await expect(page.getByRole('dialog', { name: /^Enter PIN.*locked/ })).toBeVisible()
  await expect(page.getByRole('textbox', { name: 'PIN' })).toBeFocused()

  await page.getByRole('button', { name: 'Cancel' }).focus()
  await remote.press('select')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await remote.expectFocus('profile-1')
})
