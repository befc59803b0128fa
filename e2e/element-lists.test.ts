// Pages that are lists of rails, and what the operator hears of them.
import { expectFilledHome } from './filledHome'
import { expect, test } from './fixtures'
import { restingPlace } from './restingPlace'

test('an empty list says so, and leads back to the menu', async ({ remote, signedIn, picture }) => {
  await signedIn('Downloads')
  await remote.expectFocus('empty-state-button')
  await picture('empty-list')
  await remote.press('select')
  await expect.poll(remote.focused).toMatch(/^menuitem-/)
})

test('a long page of rails scrolls with the focus, and is found again as it was left', async ({
  page,
  remote,
  signedIn,
}) => {
  await signedIn('Favorites')
  const focused = page.locator('[data-focused]')
  await expect(focused).toHaveAttribute('aria-label', 'The Wolf Census')
  await remote.press('down', 'right')
  await expect(focused).toHaveAttribute('aria-label', 'Very Small Museums')
  await expect(focused).toBeInViewport({ ratio: 0.99 })
  const place = await restingPlace(page)

  await remote.press('select')
  await expect(page.locator('[data-route="Seasons"]')).toBeVisible()
  await remote.press('back')
  await expect(focused).toHaveAttribute('aria-label', 'Very Small Museums')
  expect(await restingPlace(page)).toEqual(place)
})

test('the operator hears how long a page was in front, and from which rail the viewer left it', async ({
  page,
  remote,
  signedIn,
}) => {
  await signedIn()
  await expectFilledHome(page)
  await remote.press('down', 'down')
  await remote.expectFocus('home-rail-0-0')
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
  await remote.expectFocus('btn-main-0')
  const rail = page.locator('[data-rail]').first()
  await expect(rail).toBeInViewport()
  const [button, hero, first] = await Promise.all(
    [page.locator('[data-focused]'), page.getByTestId('single_landscape_carousel_view_container'), rail].map(part =>
      part.boundingBox(),
    ),
  )
  expect(first!.y).toBeGreaterThan(button!.y + button!.height)
  expect(first!.y).toBeGreaterThanOrEqual(hero!.y + hero!.height)
  await remote.press('down', 'down')
  await expect(rail.locator('[data-focused]')).toBeInViewport({ ratio: 0.99 })
})
