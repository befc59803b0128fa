/*
 * Checks keyboard use of the web build: the order in which Tab visits buttons and rows, and how a
 * dialog opens, takes the focus and gives it back. Both tests start at the profile picker, and
 * expectFocus confirms each step before the next key is pressed.
 */
import { browser } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { openProfilePicker } from './steps/profilePicker'

test.use(browser)

test('Tab moves to the other buttons of a tile, and from row to row of a page', async ({ page, remote, signedIn }) => {
  await openProfilePicker(page, { build: '/web/' })
  await remote.expectFocus('profile-0')
  for (const key of ['profile-edit-0', 'profile-1', 'profile-edit-1', 'profile-2', 'profile-3']) {
    await page.keyboard.press('Tab')
    await remote.expectFocus(key)
  }
  // From profile-3, two steps back pass profile-2 and reach the edit button of profile-1.
  await page.keyboard.press('Shift+Tab')
  await page.keyboard.press('Shift+Tab')
  await remote.expectFocus('profile-edit-1')

  await signedIn('Movies', '/web/')
  await remote.expectFocus('btn-main-0')
  for (const key of ['trailer-0', 'favorites-0', 'watchlist-0', 'carousel-advance', 'carousel-paging']) {
    await page.keyboard.press('Tab')
    await remote.expectFocus(key)
  }
  // One Tab per row: the tile index stays 0 while the row number rises, so Tab doesn't walk
  // through a row's tiles.
  for (const row of [0, 1, 2]) {
    await page.keyboard.press('Tab')
    await remote.expectFocus(`home-rail-${row}-0`)
  }
})

test("a dialog is announced with its text, even if that loads late, and OK presses the element in the browser's focus", async ({
  page,
  remote,
}) => {
  // The promise runs its callback at once, so the real resolver has replaced this empty function
  // before the route can use it.
  let sendForm = () => {}
  const formIsSent = new Promise<void>(resolve => (sendForm = resolve))
  await page.route(/CodeForm/, route => formIsSent.then(() => route.continue()))
  await openProfilePicker(page, { build: '/web/' })
  await remote.expectFocus('profile-0')
  await remote.press('right', 'select')
  await expect(page.getByRole('progressbar')).toBeVisible()
  // The dialog must not open before its text has loaded, because a screen reader announces the text when it opens.
  await expect(page.getByRole('dialog')).toHaveCount(0)
  sendForm()
  await expect(page.getByRole('dialog', { name: /^Enter PIN.*locked/ })).toBeVisible()
  await expect(page.getByRole('textbox', { name: 'PIN' })).toBeFocused()

  // Moves only the browser's focus, without arrow keys, so select has to act on Cancel.
  await page.getByRole('button', { name: 'Cancel' }).focus()
  await remote.press('select')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await remote.expectFocus('profile-1')
})
