// Pages that are lists of rails, and what the operator hears of them.
import { changeProfile } from './steps/changeProfile'
import { expect, test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { expectFocusOn, focused, goDownToRail, railOf } from './steps/railSteps'
import { settledFocusBox } from './steps/settledFocusBox'

test('an empty list says so, and leads back to the menu', async ({ remote, signedIn, picture }) => {
  await signedIn('Downloads')
  await remote.expectFocus('empty-state-button')
  await picture('empty-list')
  await remote.press('select')
  // It doesn't matter which menu item takes the focus. Polling allows for a focus that moves a
  // little after the key press.
  await expect.poll(remote.focused).toMatch(/^menuitem-/)
})

test('a long page of rails scrolls with the focus, and is found again as it was left', async ({
  page,
  remote,
  signedIn,
}) => {
  await signedIn('Favorites')
  await expectFocusOn(page, 'The Wolf Census')
  // The last row comes late, and with its titles all the room to scroll.
  await expect(railOf(page, 'Channels').getByRole('button').first()).toBeAttached()
  await remote.press('down', 'right')
  await expectFocusOn(page, 'Very Small Museums')
  await expect(focused(page)).toBeInViewport({ ratio: 0.99 })
  // This box is the reference for the last check. The same title at another scroll position would
  // have another box, so equal boxes mean that both the focus and the scrolling are back.
  const place = await settledFocusBox(page)

  await remote.press('select')
  await expect(page.locator('[data-route="Seasons"]')).toBeVisible()
  await remote.press('back')
  await expectFocusOn(page, 'Very Small Museums')
  expect(await settledFocusBox(page)).toEqual(place)
})

test('a row that loses its last title leaves the focus to the row beside it', async ({ page, remote, signedIn }) => {
  // The other favourites are kept, so that there is a row beside this one. With a single channel,
  // removing it empties the row.
  await changeProfile(page, ({ favorites }) => ({ favorites: { ...favorites, channels: ['ch1'] } }))
  await signedIn('Favorites')
  await expectFocusOn(page, 'The Wolf Census')
  await expect(railOf(page, 'Channels')).toBeAttached()
  await goDownToRail(page, remote, 'Channels')
  // The key stays down until the quick menu has the focus. If it were released earlier, it could
  // count as an ordinary press.
  await page.keyboard.down('Enter')
  await remote.expectFocus('quickmenu-favorite')
  await page.keyboard.up('Enter')
  await remote.press('select')
  await expect(railOf(page, 'Channels')).toHaveCount(0)
  await expect(railOf(page, 'Series').locator('[data-focused]')).toHaveCount(1)
})

test('a wide logo that comes late moves nothing', async ({ page, remote, signedIn }) => {
  // A promise runs its executor at once, so `sendLogo` is already the real `resolve` when the test
  // calls it.
  let sendLogo = () => {}
  const isSent = new Promise<void>(resolve => {
    sendLogo = resolve
  })
  const body = '<svg xmlns="http://www.w3.org/2000/svg" width="400" height="200"/>'
  // The request stays open until `sendLogo` is called. The route has to exist before the sign-in,
  // or the logo could arrive with the page.
  await page.route('**/logo-wide.svg', route =>
    isSent.then(() => route.fulfill({ body, contentType: 'image/svg+xml' })),
  )
  await signedIn('Favorites')
  await expectFocusOn(page, 'The Wolf Census')
  await remote.press('down', 'right')
  await expectFocusOn(page, 'Very Small Museums')
  const before = await settledFocusBox(page)
  sendLogo()
  const logo = page.getByTestId('logowide_view_container').locator('img')
  // `naturalWidth` is 0 until the image has loaded. Without this wait, the second box could be
  // measured before the logo had a chance to move anything.
  await expect.poll(() => logo.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(400)
  expect(await settledFocusBox(page)).toEqual(before)
})

test('the operator hears how long a page was in front, and from which rail the viewer left it', async ({
  page,
  remote,
  signedIn,
}) => {
  await signedIn()
  await expectHomeLoaded(page)
  await remote.press('down', 'down')
  await remote.expectFocus('home-rail-0-0')
  // The wait begins before the key press and is awaited after it, so that a report sent at once
  // isn't missed.
  const report = page.waitForRequest(/\/appUsage\?client=Demo&deployment=Main$/)
  await remote.press('select')
  expect((await report).postDataJSON()).toMatchObject({
    ci: 'demo',
    d: expect.any(Number),
    ut: 'page',
    pt: 'Home',
    ct: 'Wide Rails',
    lt: 'Continue',
  })
})

test('in a browser the rails begin in the window, below the hero', async ({ page, remote, signedIn }) => {
  await signedIn('Home', '/web/')
  await remote.expectFocus('btn-main')
  const rail = page.locator('[data-rail]').first()
  await expect(rail).toBeInViewport()
  const [button, hero, first] = await Promise.all(
    [page.locator('[data-focused]'), page.locator('.hero-paging'), rail].map(part => part.boundingBox()),
  )
  // A top edge plus a height is a bottom edge: below a button at 300 with a height of 40, the rail
  // has to begin after 340.
  expect(first!.y).toBeGreaterThan(button!.y + button!.height)
  expect(first!.y).toBeGreaterThanOrEqual(hero!.y + hero!.height)
  await remote.press('down', 'down')
  await expect(rail.locator('[data-focused]')).toBeInViewport({ ratio: 0.99 })
})

test('in a very wide window the hero keeps clear of the top bar and of the rails', async ({ page, signedIn }) => {
  await page.setViewportSize({ width: 1920, height: 600 })
  await signedIn('Home', '/web/')
  const parts = [
    page.getByTestId('top_menu_view_container'),
    page.getByTestId(/^helpers_landscape_logo_.*_view_container$/).first(),
    page.locator('[data-focus-key="btn-main"]'),
    page.getByText('Continue watching', { exact: true }),
  ]
  // Because of `slice(1)`, the index lags by one, and `parts[index]` is the neighbour above
  // `part`. At index 1, the button is compared with the logo. The array must therefore stay sorted
  // from top to bottom.
  for (const [index, part] of parts.slice(1).entries()) {
    await expect(part).toBeInViewport({ ratio: 1 })
    const [above, below] = [await parts[index]!.boundingBox(), await part.boundingBox()]
    expect(below!.y).toBeGreaterThan(above!.y + above!.height)
  }
})
