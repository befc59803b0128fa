// Rails that show something other than ordinary tiles, such as genres or people.
import { changeRecords } from './steps/changeRecords'
import { browser, phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { expireLists } from './steps/homeLoaded'
import { openVariant } from './steps/menuSteps'
import { accessibleName, expectFocusOn, focused, railOf } from './steps/railSteps'
import { setCatalogueList, setHomeRails } from './steps/setHomeRails'
import { pageOfRoute } from './steps/signInSteps'

test('each kind of rail renders its own tiles, which are completely visible at both ends of the row', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  const kinds = {
    top10_rails: /^1$/,
    banner_rails: /banner_content_overlay/,
    mixed_rails: /mixed_Home_blur_image/,
    promo_rails: /promo_Home_blur_backdrop/,
    long_rails: /long_text_view_container/,
  }
  await setHomeRails(page, Object.keys(kinds))
  await signedIn()
  for (const [row, [kind, marker]] of Object.entries(kinds).entries()) {
    const rail = page.locator(`[data-rail="${row}"]`)
    await remote.expectFocus(`home-rail-${row}-0`)
    await expect((row === 0 ? rail.getByLabel(marker) : rail.getByTestId(marker)).first()).toBeInViewport()
    await expect(focused(page)).toBeInViewport({ ratio: 0.99 })
    await remote.repeat('right', 11)
    await expect(rail.locator('.list-cell').last().locator('[data-focused]')).toBeInViewport({ ratio: 0.99 })
    await picture(kind)
    await remote.press('down')
  }
  await expect(focused(page)).toContainText(/\w{3} \d\d:\d\d.* - \d\d:\d\d/)
})

test('ranks count titles and not the buttons before them, and a title without any details can be pressed', async ({
  page,
  remote,
  signedIn,
}) => {
  const content = { type: 'Content List', show_epg_block: true, list: { type: 'Movies', list: 'bare' } }
  await setHomeRails(
    page,
    ['top10_rails', 'banner_rails', 'mixed_rails', 'promo_rails', 'long_rails', 'morphing_rails'],
    { content },
  )
  await setCatalogueList(page, 'bare', ['m1'])
  await changeRecords(page, /movies\/.*_bundle_v3\.json/, (film: { _id?: string; name?: string }) =>
    film._id === 'm1' ? { _id: film._id, name: film.name } : film,
  )
  await signedIn()
  await expect(page.getByTestId('top10_view_container').getByRole('img').first()).toHaveAttribute('aria-label', '1')
  for (let row = 0; row < 6; row++) {
    await expect(page.locator(`[data-rail="${row}"] [data-focused]`)).toBeVisible()
    await remote.press('right')
    await expectFocusOn(page, 'The Harbour Keeps Count')
    await remote.press('down')
  }
  await expect(page.locator('[data-rail] img[src]')).toHaveCount(0)
  await remote.press('select')
  await expect(pageOfRoute(page, 'Movie')).toBeVisible()
})

test('a genre opens its category, a menu tile opens its page, and Back returns to each', async ({
  page,
  remote,
  signedIn,
}) => {
  const menu = [{ name: 'Downloads' }, null, { _id: 'nameless' }, { name: 'Series', styling: { image: ['wrong'] } }]
  const overrides = { English: 'Box sets' }
  const content = { type: 'Content List', list: { type: 'Movies' }, menu }
  await setHomeRails(page, ['genre_rails', 'menu_rails'], { content }, ({ menus }) =>
    Object.assign(menus!.find(({ name }) => name === 'Series')!, { overrides }),
  )
  await signedIn()
  await remote.expectFocus('genre-0-0')
  await remote.press('right', 'right')
  await remote.expectFocus('genre-0-2')
  const genre = await accessibleName(focused(page))
  await remote.press('select')
  await expect(railOf(page, genre).locator('[data-focused]')).toBeInViewport()
  await expect(async () => {
    await remote.press('back')
    await expect(pageOfRoute(page, 'Movies')).toHaveCount(0, { timeout: 1000 })
  }).toPass()
  await remote.expectFocus('genre-0-2')

  // The tile for downloads is missing, because televisions have no downloads.
  await remote.press('down')
  await expectFocusOn(page, 'Box sets')
  await expect(page.getByTestId('menu_text_label')).toHaveCount(1)
  await remote.press('select')
  await expect(pageOfRoute(page, 'Series')).toBeVisible()
})

test('in a grid list, up and down move between the options buttons without scrolling the page', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await setHomeRails(page, ['mixed_rails', 'grid_list_rails', 'banner_rails', 'promo_rails'])
  await signedIn()
  await remote.expectFocus('home-rail-0-0')
  await remote.press('down')
  await remote.expectFocus('grid-list-card-1-0-0')
  await remote.repeat('right', 8)
  await remote.expectFocus('grid-list-kebab-1-0-3')
  const scrollOffset = () => page.locator('.scrolls-y:has([data-rail])').evaluate(list => list.scrollTop)
  const before = await scrollOffset()
  await remote.press('down', 'right')
  await remote.expectFocus('grid-list-kebab-1-1-1')
  expect(await scrollOffset()).toBeCloseTo(before, -0.5)
  await picture('grid-list')

  await remote.press('select')
  await expect(page.getByText('More info')).toBeVisible()
  await remote.press('back')
  await remote.expectFocus('grid-list-kebab-1-1-1')
  await remote.press('left', 'select')
  await expect(pageOfRoute(page, 'Movie')).toBeVisible()
  await remote.press('back')
  await remote.expectFocus('grid-list-card-1-1-1')
  await remote.press('down')
  await remote.expectFocus('home-rail-2-0')
})

test('a title that is twice in a grid list leaves no card behind when the list changes', async ({
  page,
  remote,
  signedIn,
}) => {
  await setHomeRails(page, ['grid_list_rails'], {
    content: { type: 'Content List', list: { type: 'Movies', list: 'twice' } },
  })
  await setCatalogueList(page, 'twice', ['m1', 'm1', 'm2'])
  await signedIn()
  const cards = page.locator('[data-focus-key^="grid-list-card-"]')
  await expect(cards).toHaveCount(3)
  await setCatalogueList(page, 'twice', ['m2'])
  await remote.press('select')
  await expect(pageOfRoute(page, 'Movie')).toBeVisible()
  await expireLists(page)
  await remote.press('back')
  await expect(cards).toHaveCount(1)
})

test('of two rails with the same list, the first takes the focus', async ({ page, remote, signedIn }) => {
  await setHomeRails(page, ['square_rails', 'square_rails'])
  await signedIn()
  await expect(page.locator('[data-focus-key="home-rail-1-0"]')).toBeVisible()
  await remote.expectFocus('home-rail-0-0')
})

test("a rail whose code loads late isn't skipped", async ({ page, remote, signedIn }) => {
  let releaseCode = () => {}
  const codeReleased = new Promise<void>(resolve => {
    releaseCode = resolve
  })
  await page.route('**/NavigationRails*.js', route => codeReleased.then(() => route.continue()))
  await setHomeRails(page, ['square_rails', 'genre_rails', 'morphing_rails'])
  await signedIn()
  await remote.expectFocus('home-rail-0-0')
  await remote.press('down')
  await remote.expectFocus('home-rail-1')
  releaseCode()
  await remote.expectFocus('genre-1-0')
})

test('people are shown as portraits, with or without name and role', async ({ page, remote, host, picture }) => {
  // The code of these tiles loads late, and the focus waits for it on the page's loader.
  let releaseCode = () => {}
  const codeReleased = new Promise<void>(resolve => (releaseCode = resolve))
  await page.route(/assets\/lazyTiles/, route => codeReleased.then(() => route.continue()))
  await openVariant(page, 'people', '/')
  await host.call('navigation', 'startAt', 'Movies')
  await expect(pageOfRoute(page, 'Movies').locator('[data-focused]')).toHaveAttribute('data-focus-key', 'loader-focus')
  await page.waitForTimeout(1000)
  releaseCode()
  await expectFocusOn(page, 'Mira Solberg')
  await expect(railOf(page, 'On screen').getByTestId('actor_image_element')).toHaveCount(6)
  await remote.press('down', 'right', 'right', 'right')
  await expect(focused(page).locator('..')).toHaveText('Ilse DorvaneDirector')
  await picture('people')
  await remote.press('select')
  await expect(pageOfRoute(page, 'Actor')).toBeAttached()
})

const LIVE_BANNERS = [
  ['a phone', phone, '/phone/', 'Radio', 'Talk, music and the time, since 1962.'],
  ['a browser', browser, '/web/', 'Cams', 'The boats come in around five.'],
] as const

for (const [device, window, build, type, expectedText] of LIVE_BANNERS) {
  test.describe(`on ${device}`, () => {
    test.use(window)

    test(`a banner of ${type} shows its images and texts completely`, async ({ page, signedIn, picture }) => {
      await setHomeRails(page, ['banner_rails'], { content: { type: 'Content List', list: { type, list: 'top' } } })
      await signedIn('Home', build)
      const banner = page.getByTestId('banner_image_view_container').first()
      const description = banner.getByTestId('banner_description_text')
      await expect(description).toHaveText(expectedText)
      await expect(banner.locator('img:not([data-loaded])')).toHaveCount(0)
      await picture(`banner-${type}`)
      expect(await description.evaluate(text => text.scrollHeight - text.clientHeight)).toBe(0)
      const { y: top, height } = (await banner.boundingBox())!
      for (const element of await banner.getByTestId('banner_content_overlay').locator('img, [data-testid]').all()) {
        const box = (await element.boundingBox())!
        expect(box.y).toBeGreaterThanOrEqual(top)
        expect(box.y + box.height).toBeLessThanOrEqual(top + height)
      }
    })
  })
}

test.describe('in a browser', () => {
  test.use(browser)

  test('a banner shows two complete lines of text below a title of two lines', async ({ page, signedIn }) => {
    await changeRecords(page, /movies\/.*(_bundle_v3|banner_list)\.json/, (record: { logo?: string }) =>
      record.logo ? { ...record, logo: '' } : record,
    )
    await setHomeRails(page, ['banner_rails'], {
      slides: [],
      texts: { show_title: true, show_subtext: true },
      content: { type: 'Content List', list: { type: 'Movies', list: 'banner' } },
    })
    await signedIn('Home', '/web/')
    const banner = page.getByTestId('banner_content_overlay').first()
    await expect(banner.getByText('Where Rivers Go to Sleep')).toBeVisible()
    const lines = await banner
      .getByTestId('banner_description_text')
      .evaluate(text => text.clientHeight / Number.parseFloat(getComputedStyle(text).lineHeight))
    expect(lines).toBeCloseTo(2, 1)
  })
})
