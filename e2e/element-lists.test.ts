// Pages that are lists of rails, and what the operator hears of them.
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
  await remote.expectFocus('btn-main')
  await remote.press('down')
  await remote.expectFocus('home-rail-0-0')
  const report = page.waitForRequest(/\/appUsage\?client=Demo&deployment=Main$/)
  await remote.press('select')
  expect((await report).postDataJSON()).toMatchObject({
    ci: 'demo',
    d: expect.any(Number),
    ut: 'page',
    pt: 'Home',
    ct: 'Rectangle Rails',
    lt: expect.any(String),
  })
})

test('in a browser the rails begin in the picture of the hero, below its button', async ({ page, remote }) => {
  await page.goto('/web/e2e/signedIn/index.html')
  await remote.expectFocus('btn-main')
  const rail = page.getByTestId('rail').first()
  await expect(rail).toBeInViewport()
  const [button, hero, first] = await Promise.all(
    [page.locator('[data-focused]'), page.getByTestId('hero'), rail].map(part => part.boundingBox()),
  )
  expect(first!.y).toBeGreaterThan(button!.y + button!.height)
  expect(first!.y).toBeLessThan(hero!.y + hero!.height)
  await remote.press('down')
  await expect(rail.locator('[data-focused]')).toBeInViewport({ ratio: 0.99 })
})
