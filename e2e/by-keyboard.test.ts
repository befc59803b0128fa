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
