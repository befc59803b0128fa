/*
 * Drives the application through its grids, multirails and overview pages with a remote control, a
 * mouse and touch, and checks where the focus goes and what is in view. A test that needs other
 * content changes the descriptor or the profile before it opens the page, then reaches a screen
 * with signedIn, openVariant or an address. Positions are read from focus keys: "grid-8" is the
 * ninth tile of a grid, "home-rail-1-0" the first entry of the second rail. Pages that are covered
 * can stay in the document, so many lookups begin at the current page. Scrolling and fading take
 * time, hence the polling before a position is measured once.
 */
import type { Locator, Page } from '@playwright/test'
import { toScreenElements } from '../src/base/schemas/descriptor/elements'
import { changeDescriptor } from './steps/changeDescriptor'
import { changeProfile } from './steps/changeProfile'
import { browser, phone, rotateDevice, tablet } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { watchFocus } from './steps/focusWatch'
import { expectHomeLoaded } from './steps/homeLoaded'
import { addFilms, openActionFilms } from './steps/manyFilms'
import { currentPage, openScreen, openVariant, waitForImages } from './steps/menuSteps'
import { expectPlaying } from './steps/playerSteps'
import { accessibleName, expectFocusOn, focused, goDownToRail, goToRail, railOf } from './steps/railSteps'
import { expectRoute } from './steps/route'
import { type Build, chooseFirstProfile, signInAddress } from './steps/signInSteps'
import { createTouchInput } from './steps/touchInput'

/**
 * Keys such as grid-0 recur on different screens, so the search is limited to the current page.
 */
const cell = (page: Page, index: number) => currentPage(page).locator(`[data-focus-key="grid-${index}"]`)
const heroButton = (page: Page) =>
  currentPage(page).getByTestId('content_virtualized_view_container').getByRole('button').first()
/**
 * An element without a box gives NaN, which fails every comparison. With 0 instead, a missing
 * element would pass a check such as "less than 200".
 */
const topOf = async (element: Locator) => (await element.boundingBox())?.y ?? Number.NaN
const expectFocusInRail = (page: Page, title: string) =>
  expect(railOf(page, title).locator('[data-focused]')).toBeInViewport({ ratio: 0.99 })

/** Scrolls with the mouse wheel until this rail of a multirail is rendered. */
async function scrollTo(page: Page, rail: string): Promise<void> {
  await page.mouse.move(200, 400)
  // Each round counts the rail first. While it is missing, the 0 makes the round turn the wheel,
  // whose result isn't 1, so the poll goes on. The mouse was moved into the page before, because
  // the wheel scrolls what lies under it.
  await expect
    .poll(async () => (await railOf(page, rail).count()) || page.mouse.wheel(0, 400), { intervals: [100] })
    .toBe(1)
}

/**
 * Cells of one column share their left offset, so the number of different offsets is the number of
 * columns, however many rows are rendered: 14 tiles in two rows of seven give 7.
 */
const countColumns = (page: Page) =>
  currentPage(page)
    .locator('[data-focus-key^="grid-"]')
    .evaluateAll(tiles => new Set(tiles.map(tile => tile.closest<HTMLElement>('.list-cell')?.offsetLeft)).size)

test('"more" opens all titles of a rail, and back leads home step by step', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn()
  await goToRail(page, remote, 'For a long weekend')
  await expect(focused(page)).toHaveText('MORE')
  // Some televisions cut off the outer 5 % of the screen, so the title must not be there.
  await expect.poll(() => topOf(railOf(page, 'For a long weekend'))).toBeLessThan(100)
  await picture('more-entry')
  // 1080 / 20 is 54 pixels. The poll above has waited until the rail is near the top, so one
  // measurement is enough here.
  expect(await topOf(page.getByText('For a long weekend'))).toBeGreaterThanOrEqual(1080 / 20)
  await remote.press('select')
  await expect(page.getByTestId('overview_hero_title_text')).toHaveText('For a long weekend')
  await remote.expectFocus('grid-0')
  expect(await countColumns(page)).toBe(7)
  await waitForImages(page)
  await picture('overview')
  await remote.press('up')
  await remote.expectFocus('back-button')
  // The keys go past the end on purpose. From the back button the focus moves to 0, 7, 14, 21 and
  // 28, the sixth "down" finds no further row, and of the two "right" only the first finds a
  // title, 29.
  await remote.press('down', 'down', 'down', 'down', 'down', 'down', 'right', 'right')
  await remote.expectFocus('grid-29')
  await picture('overview-end')

  // The name is read before the title is opened, so that Back can be checked to return to this
  // very title and not just to some tile.
  const title = await accessibleName(focused(page))
  await remote.press('select')
  await expectRoute(page, 'Movie')
  await remote.press('back')
  await expectFocusOn(page, title)
  await expect(focused(page)).toBeInViewport({ ratio: 0.99 })
  await remote.press('back')
  await expect(focused(page)).toHaveText('MORE')
})

test('titles that a rail plays directly also play directly behind its "more"', async ({ page, remote }) => {
  await changeDescriptor(page, ({ screens }) => {
    const { content } = screens!.find(({ type }) => type === 'Home')!
    // An element without content gets the setting on a throwaway object and so stays as it is.
    for (const { styling } of toScreenElements(content!)) Object.assign(styling.content ?? {}, { play_directly: true })
  })
  await page.goto(signInAddress('demo'))
  await chooseFirstProfile(page)
  await goToRail(page, remote, 'For a long weekend')
  await remote.press('select')
  await remote.expectFocus('grid-0')
  await remote.press('select')
  await expectPlaying(page)
  await remote.press('back')
  await remote.expectFocus('grid-0')
})

test('the page of a rail with an image shows the image above the titles, and Back leaves it', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await changeDescriptor(page, ({ screens, menus }) => {
    const home = screens!.find(screen => screen.type === 'Home')!
    // Only the weekend rail is kept and the hero is emptied below, so "MORE" is the first thing
    // that can take the focus. The images are borrowed from two submenus of the same descriptor.
    const content = home.content!.filter(entry => entry.rectangle_rails?.content?.list?.list === 'weekend')
    const [first, second] = menus!.find(menu => menu.name === 'Kids')!.submenus!
    Object.assign(content[0]!.rectangle_rails!.content!.list!, {
      image: first!.image,
      background_lanscape: second!.image,
      tagline: [{ language: 'English', title: 'Three days, thirty films' }],
    })
    Object.assign(home, { hero: [], content })
  })
  await signedIn()
  await expect(focused(page)).toHaveText('MORE')
  await remote.press('select')
  await remote.expectFocus('grid-0')
  await expect(page.getByTestId('overview_hero_description_text')).toHaveText('Three days, thirty films')
  await expect(page.getByTestId('overview_background_image_element')).toBeVisible()
  await expect(page.getByTestId('overview_back_button_pressable_element')).toHaveCount(0)
  await waitForImages(page)
  await picture('overview-pictured')
  // This page has no back button to move up to, so the focus must stay on the first title. The
  // Back key is the way out.
  await remote.press('up')
  await remote.expectFocus('grid-0')
  await remote.press('back')
  await expect(focused(page)).toHaveText('MORE')
})

test('a genre opens the films at its rail, even if the page of films is already open', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn('Categories')
  await remote.expectFocus('grid-0')
  await waitForImages(page)
  await picture('genre-grid')
  await remote.press('down', 'down')
  const genre = await accessibleName(focused(page))
  await remote.press('select')
  await expectRoute(page, 'Movies')
  await expectFocusInRail(page, genre)

  // Movies is still open at this point, so the second genre has to scroll a page that already
  // exists instead of a new one. The string runs in the page, where hostSwitches is a global.
  await page.evaluate("hostSwitches.navigation.open('Categories')")
  await expect(currentPage(page).getByTestId('genre_grid_view_container')).toBeVisible()
  await currentPage(page).getByRole('button', { name: 'Drama' }).click()
  await expectFocusInRail(page, 'Drama')

  // The rail has more films, but shows only 25.
  await expect(focused(page)).toHaveText('MORE')
  // More steps than the rail has titles, to prove that it ends. "MORE" stands first at 0, so the
  // titles have 1 to 25, and the focus must stop at the key that ends in -25.
  await remote.repeat('right', 30)
  await expect(railOf(page, 'Drama').locator('.list-cell:not(.list-cell-apart) [data-focused]')).toBeVisible()
  expect(await remote.focused()).toMatch(/-25$/)
  await picture('multirail')
  const title = await accessibleName(focused(page))
  await remote.press('select')
  await expectRoute(page, 'Movie')
  await remote.press('back')
  await expectFocusOn(page, title)
  await expect(focused(page)).toBeInViewport({ ratio: 0.99 })
})

test('a submenu opens its own screen', async ({ page, remote, signedIn, picture }) => {
  await signedIn()
  await expectHomeLoaded(page)
  await remote.press('left')
  // One key per round: the poll presses "down" only if the focus isn't on the entry yet, and the
  // result of a press isn't true, so it looks again. This way the position of Kids in the menu
  // doesn't matter.
  await expect.poll(async () => (await remote.focused()) === 'menuitem-Kids' || remote.press('down')).toBe(true)
  await remote.press('select')
  await expect(currentPage(page).getByTestId('submenu_grid_view_container')).toBeAttached()
  await expect.poll(async () => (await remote.focused())?.startsWith('grid-') || remote.press('down')).toBe(true)
  await expect(focused(page)).toHaveAttribute('data-testid', 'submenu_grid_tile_42_pressable_element')
  await remote.press('right')
  await waitForImages(page)
  await picture('submenu-grid')
  await remote.press('select')
  await expectFocusInRail(page, 'Adventures')
  await remote.press('back')
  await expectFocusOn(page, 'Adventures')
})

test('a linked rail shows the focused title in the link preview, and hides the hint about the long press', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn()
  const hint = page.getByTestId('views_pressable_element_view_container')
  await expectHomeLoaded(page)
  await expect(hint).toHaveText('Press and hold a title for more options')
  await expect(hint).toHaveCSS('opacity', '1')
  await picture('home-hint')
  await goToRail(page, remote, 'Top picks')
  // The hint stays in the document while it is hidden, so its opacity is what tells. The check
  // repeats until the fade has ended.
  await expect(hint).toHaveCSS('opacity', '0')
  await remote.press('up')
  await expect(hint).toHaveCSS('opacity', '1')

  await goDownToRail(page, remote, 'A closer look')
  const band = page.getByTestId('content_virtualized_compact_band')
  await expect(band).toHaveCSS('opacity', '1')
  await waitForImages(page)
  await picture('linked-rail')
  await remote.press('up')
  await expect(band).toHaveCSS('opacity', '0')
})

test('an unlinked rail below a linked one has a hint', async ({ page, remote, signedIn, picture }) => {
  await changeDescriptor(page, ({ screens = [] }) => {
    const screenOf = (type: string) => screens.find(screen => screen.type === type)!
    const rails = screenOf('Home').content!.filter(entry => entry.widescreen_rails?.content?.type === 'Content List')
    // The first rail must be one without link_to_hero. Otherwise this search would return that
    // same rail, and Categories would get it twice instead of a linked rail above an unlinked one.
    const linked = rails.find(entry => entry.widescreen_rails?.content?.link_to_hero)
    const genres = screenOf('Categories').content!
    Object.assign(screenOf('Categories'), { hero: [], content: [linked, rails[0], ...genres] })
  })
  await signedIn('Categories')
  const band = page.getByTestId('content_compact_band')
  const hint = page.getByText('Press OK to see more')
  await expect(band).toHaveCSS('opacity', '1')
  // Unlike the band, which only fades, this hint isn't in the document at all until its rail has
  // the focus.
  await expect(hint).toHaveCount(0)
  await picture('linked-over-grid')
  await remote.press('down')
  await expect(hint).toBeInViewport()
  await expect(band).toHaveCSS('opacity', '0')
  await picture('more-hint')
  await remote.press('up')
  await expect(hint).toHaveCount(0)
})

test('the focused rail of a linked multirail stays below the link preview, and those above it fade out', async ({
  page,
  remote,
  picture,
}) => {
  await openVariant(page, 'multirails', '/')
  await openScreen(page, 'Movies')
  await remote.expectFocus('home-rail-0-0')
  const band = page.getByTestId('multirail_layout_band')
  await expect(band).toHaveCSS('opacity', '1')
  await remote.press('down', 'down', 'down', 'down')
  await expectFocusInRail(page, 'Drama')
  // "More" isn't a title, so the link preview has nothing to show.
  await expect(band).toHaveCSS('opacity', '0')
  await remote.press('down')
  await expect(band).toHaveCSS('opacity', '1')
  // The opacity is set on the parent of the rail, not on the rail itself.
  const above = railOf(page, 'Drama').locator('..')
  await expect(above).toHaveCSS('opacity', '0.011')
  // The locator is evaluated anew at each use, so it means the rail that has the focus at that
  // moment, here the one below Drama.
  const rail = page.locator('[data-rail]', { has: focused(page) })
  // 0.36 * 1080 is 388.8, so the top of the rail must come to rest below 388.8 and at 436.8 pixels
  // at most. The poll waits for the upper limit while the page scrolls, then the lower one is
  // checked once.
  const belowBand = async () => (await topOf(rail)) - 0.36 * 1080
  await expect.poll(belowBand).toBeLessThanOrEqual(48)
  expect(await belowBand()).toBeGreaterThan(0)
  await waitForImages(page)
  await picture('multirail-linked')
  await remote.press('up')
  await expect(above).toHaveCSS('opacity', '1')
})

test('a held key moves through a long grid with the focus in view, and Back returns to the title', async ({
  page,
  remote,
  expectedErrors,
}) => {
  // The demo has no details of these films.
  expectedErrors.push(/404/)
  await addFilms(page, 400)
  await openVariant(page, 'moregrids', '/')
  await openActionFilms(page)
  await remote.expectFocus('menu-item-3')
  await expect(cell(page, 0)).toBeVisible()
  await remote.press('down')
  await remote.expectFocus('grid-0')
  // The watch starts only when the grid has the focus, since each frame without a focused element
  // in view is noted as a violation.
  const violations = await watchFocus(page)
  await remote.repeat('down', 29)
  await remote.press('right')
  // With seven columns, thirty rows below the first tile is 30 * 7 = 210, and one step to the
  // right is 211.
  await remote.expectFocus('grid-211')
  expect(await violations()).toEqual([])
  // The grid has hundreds of films but may keep only the tiles around the focus in the document.
  // Without this limit, a grid that renders everything would go unnoticed.
  expect(await currentPage(page).locator('[data-focus-key^="grid-"]').count()).toBeLessThan(80)
  await remote.press('select')
  await expectRoute(page, 'Movie')
  await remote.press('back')
  await remote.expectFocus('grid-211')
  await expect(focused(page)).toBeInViewport({ ratio: 0.99 })
})

test('a grid between two rails shows the focused title completely, and leads to the rail below', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await changeDescriptor(page, ({ screens = [] }) => {
    const contentOf = (type: string) => screens.find(screen => screen.type === type)?.content ?? []
    // A rail is found by its title anywhere in its JSON text, so the title must not occur in an
    // earlier entry of Home.
    const rail = (title: string) => contentOf('Home').find(entry => JSON.stringify(entry).includes(title))!
    const series = screens.find(screen => screen.type === 'Series')!
    // The old content of Series is spread into the new list before the assignment replaces it, so
    // its grid ends up between the two rails.
    Object.assign(series, { header: [], content: [rail('Top picks'), ...contentOf('Series'), rail('New series')] })
  })
  await signedIn('Series')
  await expectFocusInRail(page, 'Top picks')
  await expect(cell(page, 0)).toBeVisible()
  // Tiles 0 and 7 begin the first and the second row of seven. The next "down" must then leave the
  // grid.
  for (const index of [0, 7]) {
    await remote.press('down')
    await remote.expectFocus(`grid-${index}`)
    await expect(cell(page, index)).toBeInViewport({ ratio: 0.99 })
  }
  await picture('grid-between-rails')
  await remote.press('down')
  await expectFocusInRail(page, 'New series')
})

test('after a payment, a grid plays the title that was pressed', async ({ page, remote }) => {
  await page.goto(`${signInAddress('twelve')}&packageid=com.velqora.moregrids`)
  await chooseFirstProfile(page)
  await expectHomeLoaded(page)
  await openScreen(page, 'Channels')
  await remote.expectFocus('menu-item-0')
  // The event goes straight to the button while the focus is still in the menu. The title to play
  // after the payment must therefore be the one that was pressed, not one that had the focus.
  await currentPage(page).getByRole('button', { name: 'Corner Flag' }).dispatchEvent('click')
  await remote.expectFocus('payperview-rent')
  await remote.press('select')
  await expectPlaying(page)
})

test('a grid with an invalid number of columns has one column, and a grid without items leads to the menu', async ({
  page,
  remote,
  picture,
}) => {
  await changeDescriptor(page, ({ screens = [] }) => {
    const contentOf = (type: string) => screens.find(screen => screen.type === type)?.content?.[0] ?? {}
    // The word "many" stands where a number is expected. Only the first entry of Movies is
    // changed.
    Object.assign(contentOf('Movies').widescreen_grids ?? {}, { layout: { columns_television: 'many' } })
  })
  await changeProfile(page, { recordings: [] })
  await openVariant(page, 'widegrids', '/')
  await openScreen(page, 'Movies')
  await remote.expectFocus('grid-0')
  // In a single column "right" leads nowhere and "down" reaches 1. With five columns the same keys
  // would end at 6.
  await remote.press('right', 'down')
  await remote.expectFocus('grid-1')
  expect(await countColumns(page)).toBe(1)

  await openScreen(page, 'Recordings')
  await remote.expectFocus('empty-state-button')
  await picture('grid-empty')
  await remote.press('left')
  await expect.poll(remote.focused).toMatch(/^menuitem-/)
})

/** The columns of the demo's grids on a television, in a browser and on a phone, by variant and screen. */
const GRIDS = {
  grids: { Movies: [4, 4, 1], Channels: [3, 3, 1] },
  moregrids: { Movies: [7, 7, 3], Channels: [6, 6, 2] },
  widegrids: { Movies: [5, 5, 2], Categories: [4, 4, 2] },
}
/**
 * The order must match the three numbers of each screen in GRIDS, since the index of the device
 * picks the number: the phone has index 2, so Movies of "moregrids" has 3 columns there.
 */
const DEVICES: [string, Build, object][] = [
  ['tv', '/', {}],
  ['browser', '/web/', browser],
  ['phone', '/phone/', phone],
]

for (const [deviceIndex, [device, build, options]] of DEVICES.entries()) {
  test.describe(device, () => {
    test.use(options)
    for (const [variant, screens] of Object.entries(GRIDS)) {
      test(`the grids of "${variant}" fit the window`, async ({ page, picture }) => {
        await openVariant(page, variant, build)
        for (const [screen, columns] of Object.entries(screens)) {
          await openScreen(page, screen)
          // Waiting for the route keeps the tiles of the previous screen from being measured in
          // place of the new ones.
          await expectRoute(page, screen)
          const count = columns[deviceIndex] ?? 0
          // The first and the last tile of the first row must both be in view, so the row is
          // neither cut off nor wider than the window. With one column both are tile 0.
          for (const index of [0, count - 1]) await expect(cell(page, index)).toBeInViewport({ ratio: 0.99 })
          expect(await countColumns(page)).toBe(count)
          await waitForImages(page)
          await picture(`grid-${device}-${variant}-${screen}`)
        }
      })
    }
  })
}

for (const variant of ['multirails', 'moremultirails']) {
  test(`the multirails of "${variant}" get the focus, and pass it on`, async ({ page, remote, picture }) => {
    await openVariant(page, variant, '/')
    for (const screen of ['Movies', 'Series', 'Channels']) {
      await openScreen(page, screen)
      await expectRoute(page, screen)
      await remote.expectFocus('home-rail-0-0')
      await waitForImages(page)
      await picture(`${variant}-${screen}`)
      // The second number is the place in the rail, so "down" must reach the first entry of the
      // next rail.
      await remote.press('down')
      await remote.expectFocus('home-rail-1-0')
    }
  })
}

test('a page shows the first multirail that is meant for its device', async ({ page, remote }) => {
  await changeDescriptor(page, ({ screens }) => {
    const { content = [] } = screens!.find(({ type }) => type === 'Movies')!
    const { widescreen_multi_rails: linked } = content[0] as Record<string, object>
    // This changes the object inside the descriptor, so the first multirail is switched off for
    // this device. The copy below is made afterwards and needs its own empty devices, or it would
    // be switched off as well.
    Object.assign(linked!, { devices: { mediaplayers: { androidtv: false } } })
    content.push({ square_multi_rails: { ...linked, content: {}, devices: {} } } as never)
  })
  await openVariant(page, 'multirails', '/')
  await openScreen(page, 'Movies')
  await remote.expectFocus('home-rail-0-0')
  await expect(focused(page)).toBeVisible()
  // The copy has empty content and thus no link preview. The missing band shows that it is the
  // second multirail that has the focus.
  await expect(page.getByTestId('multirail_layout_band')).toHaveCount(0)
})

test('the keyboard of a search page types into its search bar', async ({ page, remote, picture }) => {
  await page.goto('/workbench/controls.html?page=search')
  const bar = page.getByTestId('page_Search_search_bar_text')
  await expect(bar).toHaveText('Search movies, series and more')
  await remote.expectFocus('keyboard-key-a')
  // The first "select" types a, one step to the right the second types b. The five steps that
  // follow run off the keyboard into the search bar.
  await remote.press('select', 'right', 'select', 'right', 'right', 'right', 'right', 'right')
  await expect(bar).toHaveText('ab')
  await remote.expectFocus('search-bar')
  await picture('search-bar')
  await remote.press('left')
  await expect.poll(remote.focused).toMatch(/^keyboard-key-/)
})

test('a page whose layout changes by schedule while another page covers it can be used afterwards', async ({
  page,
  remote,
  signedIn,
}) => {
  // The schedule counts in seconds and begins on a full minute, five to six minutes ahead: at
  // 12:00:30 the start is 12:06:00. Going forward ten minutes passes it, and the end is 100
  // minutes after the start, so the multirail is still valid then.
  const start = Math.ceil(Date.now() / 60_000 + 5) * 60
  await changeDescriptor(page, ({ screens, extrascreens }) => {
    const grid = extrascreens!.find(({ type }) => type === 'Kids')!.content!
    const content = [...grid, { widescreen_multi_rails: { scheduler: { start, end: start + 6000 } } }]
    Object.assign(screens!.find(({ type }) => type === 'Movies')!, { hero: [], content })
  })
  // The clock is installed before the page loads, so that the timers of the application follow it
  // when it is moved forward.
  await page.clock.install()
  await signedIn('Movies')
  await remote.expectFocus('grid-0')
  await remote.press('select')
  await expectRoute(page, 'Movie')
  await page.clock.fastForward(600_000)
  // Movies is covered by the film here, so it is addressed by its route and not as the current
  // page. Back is pressed only when the grid is gone, which makes sure that the change happened
  // under cover.
  await expect(page.locator('[data-route="Movies"] [data-focus-key="grid-0"]')).toHaveCount(0)
  await remote.press('back')
  await remote.expectFocus('home-rail-0-0')
})

test.describe('with a mouse', () => {
  test.use(browser)

  test('a multirail scrolls with its hero', async ({ page, signedIn, picture }) => {
    await signedIn('Movies', '/web/')
    await expect(heroButton(page)).toBeInViewport()
    await expect(heroButton(page)).toHaveAttribute('data-focused')
    await waitForImages(page)
    await picture('multirail-browser')
    await scrollTo(page, 'Drama')
    await expect(railOf(page, 'Drama').getByText('MORE')).toBeVisible()
  })

  test('a multirail whose schedule has ended is replaced by the next one', async ({ page, signedIn }) => {
    // The first multirail has been valid since long ago and ends in five to six minutes, so moving
    // ten minutes forward passes its end. The second has no schedule.
    const end = Math.ceil(Date.now() / 60_000 + 5) * 60
    await changeDescriptor(page, ({ screens }) => {
      const content = [{ widescreen_multi_rails: { scheduler: { start: 1, end } } }, { square_multi_rails: {} }]
      Object.assign(screens!.find(({ type }) => type === 'Movies')!, { hero: [], content })
    })
    await page.clock.install()
    await signedIn('Movies', '/web/')
    // Both multirails use the same focus key, so the shape of the first tile tells them apart:
    // wider than 1.5 at first, then within 0.05 of a square. Without a tile the result is 0, which
    // fits neither.
    const aspectRatio = async () => {
      const { width = 0, height = 1 } = (await page.locator('[data-focus-key="home-rail-0-0"]').boundingBox()) ?? {}
      return width / height
    }
    await expect.poll(aspectRatio).toBeGreaterThan(1.5)
    await page.clock.fastForward(600_000)
    await expect.poll(aspectRatio).toBeCloseTo(1, 1)
  })

  test('a genre scrolls the page to its rail, past the hero', async ({ page, signedIn, picture }) => {
    await signedIn('Categories', '/web/')
    await currentPage(page).getByRole('button', { name: 'Drama' }).click()
    await expectRoute(page, 'Movies')
    // The hero has to exist but needn't be in view, since the page has scrolled past it to the
    // rail.
    await expect(heroButton(page)).toBeAttached()
    await expect.poll(() => topOf(railOf(page, 'Drama'))).toBeLessThan(200)
    await expect(railOf(page, 'Drama').getByText('Drama').first()).toBeInViewport()
    await picture('multirail-browser-genre')
  })
})

test.describe('on a phone', () => {
  test.use(phone)

  test('the header of a long category leads to all its films', async ({ page, signedIn, picture }) => {
    await signedIn('Movies', '/phone/')
    await expect(heroButton(page)).toBeInViewport()
    await waitForImages(page)
    await picture('multirail-phone')
    const drama = railOf(page, 'Drama')
    await scrollTo(page, 'Drama')
    // On a phone the rail has no "MORE" entry, and the button in its header opens all films
    // instead.
    await expect(drama.getByText('MORE')).toHaveCount(0)
    await drama.getByTestId('rail_header_overview_button_pressable_element').tap()
    await expect(page.getByTestId('overview_hero_title_text')).toHaveText('Drama')
    await expect(cell(page, 0)).toBeVisible()
    expect(await countColumns(page)).toBe(3)
    await waitForImages(page)
    await picture('overview-phone')
    await page.getByTestId('overview_back_button_pressable_element').tap()
    await expectRoute(page, 'Movies')
  })
})

test.describe('on a tablet', () => {
  test.use(tablet)

  test('a grid fills the window in landscape and in portrait', async ({ page, picture }) => {
    await openVariant(page, 'moregrids', '/phone/')
    await openScreen(page, 'Movies')
    for (const orientation of ['landscape', 'portrait']) {
      // Gives the right edge of the last tile in the first row as a share of the window width.
      // Columns and width are read at each call, because both can change with the rotation.
      const endOfFirstRow = async () => {
        const last = await cell(page, (await countColumns(page)) - 1).boundingBox()
        return last ? (last.x + last.width) / page.viewportSize()!.width : 0
      }
      await expect(cell(page, 0)).toBeInViewport({ ratio: 0.99 })
      // One digit of precision accepts 0.92 to 1.02, so the next line also rules out a row that is
      // wider than the window.
      await expect.poll(endOfFirstRow).toBeCloseTo(0.97, 1)
      expect(await endOfFirstRow()).toBeLessThanOrEqual(1)
      await waitForImages(page)
      await picture(`grid-tablet-${orientation}`)
      await rotateDevice(page)
    }
  })

  test('a grid shows the same tiles after a rotation', async ({ page, picture }) => {
    await addFilms(page, 100)
    await openVariant(page, 'moregrids', '/phone/')
    await openActionFilms(page)
    await expect(cell(page, 0)).toBeVisible()
    const finger = await createTouchInput(page)
    await expect(async () => {
      await finger.swipe([600, 700], [600, 300])
      // The short timeout ends an attempt soon, so that the next swipe follows until tile 30 is in
      // view.
      await expect(cell(page, 30)).toBeInViewport({ ratio: 0.9, timeout: 1000 })
    }).toPass()
    // Finds the first tile whose top edge isn't above the window. Its key is kept rather than its
    // place among the rendered tiles, which may be different after a rotation.
    const first = await currentPage(page)
      .locator('[data-focus-key^="grid-"]')
      .evaluateAll(tiles => tiles.findIndex(tile => tile.getBoundingClientRect().top >= 0))
    const tile = await currentPage(page).locator('[data-focus-key^="grid-"]').nth(first).getAttribute('data-focus-key')
    for (const orientation of ['portrait', 'landscape']) {
      await rotateDevice(page)
      // The position is checked only after the overlay of the rotation has gone.
      await expect(page.getByTestId('rotation_overlay')).toHaveCount(0)
      await expect(currentPage(page).locator(`[data-focus-key="${tile}"]`)).toBeInViewport({ ratio: 0.9 })
      await picture(`grid-tablet-turned-${orientation}`)
    }
  })

  test('rows that were never scrolled still begin with their first title after two rotations', async ({
    page,
    signedIn,
  }) => {
    await signedIn('Movies', '/phone/')
    const titles = railOf(page, 'Watchlist').locator('[data-focusable]')
    await expect(titles.first()).toBeInViewport({ ratio: 1 })
    const before = await titles.first().boundingBox()
    for (const _ of ['portrait', 'landscape']) {
      await rotateDevice(page)
      await expect(page.getByTestId('rotation_overlay')).toHaveCount(0)
      await expect(titles.first()).toBeInViewport()
    }
    // After two rotations the tablet is in landscape again, so the first title must be back at
    // exactly the same place and size. The poll gives the layout time to settle.
    await expect.poll(() => titles.first().boundingBox()).toEqual(before)
  })

  for (const [screen, first] of [
    ['Movies', 'Favorites'],
    ['Categories', 'Action'],
  ] as const) {
    test(`${screen} keeps its scroll position when the tablet is rotated`, async ({ page, signedIn, picture }) => {
      await signedIn(screen, '/phone/')
      // The element to follow is a whole rail in Movies but a single genre button in Categories.
      const topElement =
        screen === 'Movies' ? railOf(page, first) : currentPage(page).getByRole('button', { name: first })
      const finger = await createTouchInput(page)
      await expect(async () => {
        await finger.swipe([600, 700], [600, 300])
        expect(await topOf(topElement)).toBeLessThan(150)
      }).toPass()
      for (const orientation of ['portrait', 'landscape']) {
        await rotateDevice(page)
        await expect(page.getByTestId('rotation_overlay')).toHaveCount(0)
        await expect.poll(() => topOf(topElement)).toBeLessThan(150)
        // An element that has scrolled out above the window also has a top below 150, so half of
        // it must be visible too.
        await expect(topElement).toBeInViewport({ ratio: 0.5 })
        await picture(`${screen}-tablet-turned-${orientation}`)
      }
    })
  }
})
