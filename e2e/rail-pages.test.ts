import { changeProfile } from './steps/changeProfile'
import { expect, test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { addFilms } from './steps/manyFilms'
import { expectFocusOn, focused, goDownToRail, railOf } from './steps/railSteps'
import { setCatalogueList, setHomeRails } from './steps/setHomeRails'
import { settledFocusBox } from './steps/settledFocusBox'

test('an empty page shows a message, and leads back to the menu', async ({ remote, signedIn, picture }) => {
  await signedIn('Downloads')
  await remote.expectFocus('empty-state-button')
  await picture('empty-list')
  await remote.press('select')
  await expect.poll(remote.focused).toMatch(/^menuitem-/)
})

test('a long page of rails scrolls with the focus, and keeps its scroll position while another page is open', async ({
  page,
  remote,
  signedIn,
}) => {
  await signedIn('Favorites')
  await expectFocusOn(page, 'The Wolf Census')
  // The page can scroll to its end only when the last row has loaded its titles.
  await expect(railOf(page, 'Channels').getByRole('button').first()).toBeAttached()
  await remote.press('down', 'right')
  await expectFocusOn(page, 'Very Small Museums')
  await expect(focused(page)).toBeInViewport({ ratio: 0.99 })
  const rectangle = await settledFocusBox(page)

  await remote.press('select')
  await expect(page.locator('[data-route="Seasons"]')).toBeVisible()
  await remote.press('back')
  await expectFocusOn(page, 'Very Small Museums')
  expect(await settledFocusBox(page)).toEqual(rectangle)
})

test('a row that loses its last title passes the focus to the adjacent row', async ({ page, remote, signedIn }) => {
  await changeProfile(page, ({ favorites }) => ({ favorites: { ...favorites, channels: ['ch1'] } }))
  await signedIn('Favorites')
  await expectFocusOn(page, 'The Wolf Census')
  await expect(railOf(page, 'Channels')).toBeAttached()
  await goDownToRail(page, remote, 'Channels')
  await page.keyboard.down('Enter')
  await remote.expectFocus('quickmenu-favorite')
  await page.keyboard.up('Enter')
  await remote.press('select')
  await expect(railOf(page, 'Channels')).toHaveCount(0)
  await expect(railOf(page, 'Series').locator('[data-focused]')).toHaveCount(1)
})

test("a wide logo that loads late doesn't move the page, and has its full width above the first row", async ({
  page,
  remote,
  signedIn,
}) => {
  let sendLogo = () => {}
  const logoSent = new Promise<void>(resolve => {
    sendLogo = resolve
  })
  const body = '<svg xmlns="http://www.w3.org/2000/svg" width="400" height="80"/>'
  await page.route('**/logo-wide.svg', route =>
    logoSent.then(() => route.fulfill({ body, contentType: 'image/svg+xml' })),
  )
  await signedIn('Favorites')
  await expectFocusOn(page, 'The Wolf Census')
  await remote.press('down', 'right')
  await expectFocusOn(page, 'Very Small Museums')
  const before = await settledFocusBox(page)
  sendLogo()
  const logo = page.getByTestId('logowide_view_container').locator('img')
  await expect.poll(() => logo.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(400)
  expect(await settledFocusBox(page)).toEqual(before)
  await remote.press('up')
  await settledFocusBox(page)
  await expect(logo).toBeInViewport({ ratio: 1 })
  const { width, height } = (await logo.boundingBox())!
  expect(width / height).toBeCloseTo(5)
})

test('"More" opens the page of the pressed rail even if all rails have the same list, and Back returns to it', async ({
  page,
  remote,
  signedIn,
}) => {
  const titles = ['For two', 'For one', 'For all']
  const films = Array.from({ length: 30 }, (_, index) => `more${index}`)
  await addFilms(page, films.length)
  await setCatalogueList(page, 'tonight', films)
  const list = { type: 'Movies', list: 'tonight', show_title: true, enable_overview: true }
  const kinds = titles.map(() => 'widescreen_rails')
  await setHomeRails(page, kinds, {}, ({ screens }) => {
    for (const [index, entry] of screens!.find(({ type }) => type === 'Home')!.content!.entries()) {
      const title = [{ language: 'English', title: titles[index] }]
      Object.assign(entry.widescreen_rails!, { content: { type: 'Content List', list: { ...list, title } } })
    }
  })
  await signedIn()
  for (const [index, title] of titles.entries()) {
    await remote.expectFocus(`home-rail-${index}-0`)
    await remote.press('select')
    await expect(page.locator('[data-route="Overview"]').getByText(title, { exact: true })).toBeVisible()
    await remote.press('back')
    await remote.expectFocus(`home-rail-${index}-0`)
    await remote.press('down')
  }
})

test("a page's usage report contains the time in front and the rail through which the viewer left it", async ({
  page,
  remote,
  signedIn,
}) => {
  await signedIn()
  await expectHomeLoaded(page)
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

test('in a browser, the first rail is visible below the hero', async ({ page, remote, signedIn }) => {
  await signedIn('Home', '/web/')
  await remote.expectFocus('btn-main')
  const rail = page.locator('[data-rail]').first()
  await expect(rail).toBeInViewport()
  const [button, hero, first] = await Promise.all(
    [page.locator('[data-focused]'), page.locator('.hero-paging'), rail].map(element => element.boundingBox()),
  )
  expect(first!.y).toBeGreaterThan(button!.y + button!.height)
  expect(first!.y).toBeGreaterThanOrEqual(hero!.y + hero!.height)
  await remote.press('down', 'down')
  await expect(rail.locator('[data-focused]')).toBeInViewport({ ratio: 0.99 })
})

test('in a very wide window the hero overlaps neither the top menu nor the rails', async ({ page, signedIn }) => {
  await page.setViewportSize({ width: 1920, height: 600 })
  await signedIn('Home', '/web/')
  const elements = [
    page.getByTestId('top_menu_view_container'),
    page.getByTestId(/^helpers_landscape_logo_.*_view_container$/).first(),
    page.locator('[data-focus-key="btn-main"]'),
    page.getByText('Continue watching', { exact: true }),
  ]
  for (const [index, element] of elements.slice(1).entries()) {
    await expect(element).toBeInViewport({ ratio: 1 })
    const [above, below] = [await elements[index]!.boundingBox(), await element.boundingBox()]
    expect(below!.y).toBeGreaterThan(above!.y + above!.height)
  }
})
