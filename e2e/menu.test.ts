/*
 * Checks how the menu shares focus, width and screen space with the pages, as a drawer, split,
 * bottom or left menu, on a television, a phone and in a browser. A hook cuts the descriptor down
 * to four entries before each test, and tests that need another menu change the descriptor further
 * before they sign in, so that the app starts with it. Most checks then follow one pattern: press
 * keys, wait for the focus key, and compare the drawer's width, which on a television is 100 when
 * closed and 332 when open.
 */
import type { Locator, Page, Route } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import { browser, phone } from './steps/devices'
import { expect, hostOf, test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { currentPage, menuEntryLocator, openScreen, openVariant } from './steps/menuSteps'
import { focused } from './steps/railSteps'
import type { Remote } from './steps/remote'

const panel = (page: Page) => page.getByTestId('drawer_menu_view_container')
/**
 * Returns a function, so that expect.poll can measure again on each try while the drawer changes
 * its width. The result is undefined as long as the panel has no box.
 */
const widthOf = (page: Page) => async () => (await panel(page).boundingBox())?.width
const activeEntry = (page: Page) => panel(page).locator('[aria-current]')
/**
 * Requires the focus to be inside the page, so it fails while the drawer holds it. Pages further
 * down the stack stay in the document with data-background and are left out.
 */
const expectPage = (page: Page, name: string) =>
  expect(page.locator(`[data-route="${name}"]:not([data-background]) [data-focused]`).first()).toBeVisible()

async function expectPageLoaded(page: Page, name: string) {
  await expectPage(page, name)
  // The loader can hold the page's focus too, so the check above may pass before the content is
  // there. The order matters: without a page in front, a count of 0 would prove nothing.
  await expect(page.getByTestId('loader_focus_target_button')).toHaveCount(0)
}

/**
 * The drawer opens on the entry of the current page, which the caller names in "from". With no
 * steps, "from" and "to" must be the same entry.
 */
async function chooseMenuEntry(remote: Remote, from: string, steps: ('up' | 'down')[], to: string) {
  await remote.press('left')
  await remote.expectFocus(`menuitem-${from}`)
  await remote.press(...steps)
  await remote.expectFocus(`menuitem-${to}`)
  await remote.press('select')
}

// The tests press the arrow keys a fixed number of times, so the menu is reduced to these entries.
test.beforeEach(({ page }) =>
  changeDescriptor(page, descriptor => {
    const names = ['Home', 'Channels', 'Movies', 'Series']
    // An entry without a name becomes '' and is dropped, as '' isn't in the list. Account isn't
    // affected: the drawer shows it in addition to these entries.
    descriptor.menus = descriptor.menus?.filter(({ name = '' }) => names.includes(name))
  }),
)

test('the drawer opens when it gets the focus, keeps it, and returns it to the page', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn()
  await expectHomeLoaded(page)
  await remote.press('down', 'down', 'down')
  const tile = await remote.focused()
  await expect.poll(widthOf(page)).toBe(100)

  await remote.press('left')
  await remote.expectFocus('menuitem-Home')
  await expect.poll(widthOf(page)).toBe(332)
  await expect(panel(page).getByRole('button')).toHaveText(['Account', 'Home', 'Channels', 'Films', 'Series'])
  await picture('drawer')
  // Account is one step above Home. The surplus presses, and later those beyond Series, must leave
  // the focus at the end of the list.
  await remote.press('up', 'up', 'up', 'left')
  await remote.expectFocus('menuitem-Account')
  await remote.repeat('down', 8)
  await remote.expectFocus('menuitem-Series')

  await remote.press('right')
  await remote.expectFocus(tile!)
  await expect.poll(widthOf(page)).toBe(100)

  await remote.press('left')
  await remote.expectFocus('menuitem-Home')
  await remote.press('select')
  await remote.expectFocus('btn-main')
  // The tile was further down the page, so choosing the entry of the open page also has to scroll
  // the hero fully back into view.
  await expect(focused(page)).toBeInViewport({ ratio: 1 })
  await expect.poll(widthOf(page)).toBe(100)
})

test('a mouse pointer that rests on the drawer keeps it open until the next key press', async ({
  page,
  remote,
  signedIn,
}) => {
  await signedIn()
  await expectHomeLoaded(page)
  // The pointer is on the logo, which can't get the focus.
  await page.mouse.move(50, 20)
  await expect.poll(widthOf(page)).toBe(332)
  await remote.press('right')
  await expect.poll(widthOf(page)).toBe(100)

  // A pointer that merely rests doesn't reopen the drawer after a key press; a move of two pixels
  // does.
  await page.mouse.move(52, 20)
  await expect.poll(widthOf(page)).toBe(332)
  await remote.press('left', 'left')
  await remote.expectFocus('menuitem-Home')
  // The drawer now holds the focus, which keeps it open although keys were pressed after the
  // pointer moved.
  await expect.poll(widthOf(page)).toBe(332)
})

test('a menu entry whose custom icon is missing shows the default one', async ({ page, signedIn, expectedErrors }) => {
  expectedErrors.push(/404/)
  const icons: Record<string, string> = { Channels: 'gone.png', Movies: 'gone.svg', Series: 'there.svg' }
  await changeDescriptor(page, ({ menus = [] }) => {
    // Home has no icon in the list above, so its value is undefined and not a path.
    for (const menu of menus) menu.icon = icons[menu.name ?? ''] && `/icons/${icons[menu.name ?? '']}`
  })
  await page.route('**/icons/gone.*', route => route.fulfill({ status: 404 }))
  const svg = '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 9 9"><path d="M0 0h9v9z"/></svg>'
  await page.route('**/icons/there.svg', route => route.fulfill({ contentType: 'image/svg+xml', body: svg }))
  await signedIn()
  for (const menu of ['Channels', 'Movies']) await expect(menuEntryLocator(page, menu).locator('svg')).toBeVisible()
  await expect(menuEntryLocator(page, 'Series').getByTestId('menu_series_icon')).toBeVisible()
})

test('a page that the menu opens gets the focus and replaces the previous one', async ({ page, remote, signedIn }) => {
  await signedIn()
  await expectPageLoaded(page, 'Home')
  await chooseMenuEntry(remote, 'Home', ['down', 'down'], 'Movies')
  await expectPageLoaded(page, 'Movies')
  await expect.poll(widthOf(page)).toBe(100)
  await expect(activeEntry(page)).toHaveText('Films')

  await chooseMenuEntry(remote, 'Movies', ['down'], 'Series')
  await expectPageLoaded(page, 'Series')
  // One step back from Series leads to Home and not to Movies, which shows that Series took the
  // place of Movies in the history.
  await remote.press('back')
  await expectPageLoaded(page, 'Home')
  await expect(activeEntry(page)).toHaveText('Home')
})

test('a hero that loads late leaves the focus in the drawer', async ({ page, remote, signedIn }) => {
  // Has to come before the sign-in, so that the app reads the time from this clock from its start
  // and the jump below ages its cache.
  await page.clock.install()
  await signedIn()
  await expectHomeLoaded(page)
  // Home shows the same list, which is cached for five minutes.
  await page.clock.fastForward(300_000)
  // The promise's own resolve function serves as the route handler. It hands over the request
  // without answering it, so the request hangs until continue() is called below. The route is set
  // before the menu entry is chosen, or the request could slip through.
  const heldRequest = new Promise<Route>(hold => void page.route(/hero_list\.json/, hold))
  await chooseMenuEntry(remote, 'Home', ['down', 'down'], 'Movies')
  const request = await heldRequest
  await remote.expectFocus('loader-focus')
  await remote.press('left')
  await remote.expectFocus('menuitem-Movies')
  await expect(page.getByTestId('loader_focus_target_button')).toHaveCount(0)
  await request.continue()
  // Waits until the late hero is on screen. Checked any earlier, the focus would still be in the
  // drawer simply because nothing had tried to take it.
  await expect(page.locator('[data-route="Movies"]').getByText('More info')).toBeVisible()
  expect(await remote.focused()).toBe('menuitem-Movies')
})

test('a page whose title loads late leaves the focus in the drawer', async ({ page, remote, signedIn, host }) => {
  await signedIn()
  await expectHomeLoaded(page)
  for (const [name, contentId] of [
    ['Movie', 'm60'],
    ['Album', 'al5'],
  ]) {
    const heldRequest = new Promise<Route>(hold => void page.route(new RegExp(`/${contentId}_details`), hold))
    await host.call('navigation', 'push', name, { contentId })
    const request = await heldRequest
    await remote.expectFocus('loader-focus')
    await remote.press('left')
    // These pages are pushed directly and not chosen in the menu, so any entry may get the focus.
    // What counts is that it is still the same one after the title has loaded.
    await expect.poll(remote.focused).toMatch(/^menuitem-/)
    const entry = await remote.focused()
    await request.continue()
    const play = page.locator(`[data-route="${name}"]`).getByRole('button', { name: /^Play/ }).first()
    await expect(play).toBeVisible()
    expect(await remote.focused()).toBe(entry)
    await remote.press('right')
    await expectPage(page, name!)
  }
})

test("on a film's page, the menu entry of the films returns to the open list instead of opening a second one", async ({
  page,
  remote,
  signedIn,
}) => {
  await signedIn()
  await expectPageLoaded(page, 'Home')
  await chooseMenuEntry(remote, 'Home', ['down', 'down'], 'Movies')
  await expectPageLoaded(page, 'Movies')
  await remote.press('down', 'down')
  const tile = await remote.focused()
  await remote.press('select')
  await expectPageLoaded(page, 'Movie')

  // No steps are needed, because a film's page counts as part of Movies and the drawer opens on
  // that entry.
  await chooseMenuEntry(remote, 'Movies', [], 'Movies')
  await expectPageLoaded(page, 'Movies')
  await remote.expectFocus(tile!)
  // With a second list on top of the film, this key would lead back to the film's page and not to
  // Home.
  await remote.press('back')
  await expectPageLoaded(page, 'Home')
})

test("the split menu shows the operator's extra menus in a top bar, while the page is at its top", async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await changeDescriptor(page, descriptor => {
    descriptor.navigators!.television!.type = 'Split Menu'
    const club = { name: 'Cinema Club', overrides: { English: 'Club' } }
    // Entries without a name, and duplicates, get no button.
    descriptor.extramenus = [{ name: 'Series' }, { name: '' }, club, { name: 'Series' }]
    // The entry leads to an extra screen whose type equals its name, here a copy of Home. The
    // button shows the override "Club", while its focus key keeps the name "Cinema Club".
    descriptor.extrascreens!.push({ ...descriptor.screens!.find(({ type }) => type === 'Home'), type: 'Cinema Club' })
  })
  const bar = page.getByTestId('split_top_row')
  await signedIn()
  await expectHomeLoaded(page)
  await expect(bar.getByRole('button')).toHaveText(['Series', 'Club'])
  // An entry that the top bar shows is left out of the other menu.
  await expect(page.locator('[data-focus-key="menuitem-Series"]')).toHaveCount(0)
  // Compares the middle of the bar: one that starts at 810 and is 300 wide gives 810 + 150 = 960.
  await expect.poll(async () => bar.boundingBox().then(box => Math.round(box!.x + box!.width / 2))).toBe(960)

  await remote.press('down', 'down', 'down')
  await expect(bar).toHaveCount(0)
  await remote.repeat('up', 8)
  await expect(bar).toBeVisible()
  await remote.press('up', 'right')
  await remote.expectFocus('split-top-menuitem-Cinema Club')
  await picture('split-menu')
  await remote.press('select')
  await expectPageLoaded(page, 'ExtraScreen')
  await expect(bar.locator('[aria-current]')).toHaveText('Club')
})

test('a bottom menu covers neither the end of Home nor the last setting', async ({ page, remote, signedIn }) => {
  await changeDescriptor(page, ({ navigators, screens = [] }) => {
    navigators!.television!.type = 'Bottom Menu'
    const home = screens.find(({ type }) => type === 'Home')!
    // Only the last three parts of Home remain, so that four presses reach its end.
    home.content = home.content!.slice(-3)
  })
  await signedIn()
  await expectHomeLoaded(page)
  // The ad above this rail may load late, and moves the rail down.
  await expect(page.locator('[data-focus-key="home-rail-1-0"]')).toBeAttached()
  const { y: menu } = (await page.getByTestId('bottom_menu_view_container').boundingBox())!
  // Gives the lower edge of an element, which must not lie below the menu's upper edge. It is
  // polled because the page may still be scrolling.
  const endOf = (element: Locator) => async () => element.boundingBox().then(box => box!.y + box!.height)
  for (const focusKey of ['swiper-pagination', 'home-rail-0-0', 'home-rail-1-0', 'epgfilter-cog']) {
    await remote.press('down')
    await remote.expectFocus(focusKey)
  }
  await expect.poll(endOf(page.getByTestId('epgfilter_empty_state_label'))).toBeLessThanOrEqual(menu)

  await openScreen(page, 'Settings')
  await remote.expectFocus('menuitem-About')
  await remote.press('down', 'down', 'down', 'down', 'down')
  await remote.expectFocus('menuitem-Disclaimer')
  const last = page.locator('[data-focus-key="menuitem-Disclaimer"]')
  await expect.poll(endOf(last)).toBeLessThanOrEqual(menu)
})

test.describe('on a phone', () => {
  test.use(phone)

  test("a menu at the side covers none of a page's buttons", async ({ page }) => {
    await openVariant(page, 'leftmenu', '/phone/')
    const { width: menu } = (await page.getByTestId('left_menu_view_container').boundingBox())!
    const buttons = currentPage(page).getByRole('button')
    // Without buttons, Math.min returns Infinity and the comparison below would pass. That is why
    // the loop waits for a Play button first.
    const leftmost = () =>
      buttons.evaluateAll(all => Math.min(...all.map(button => button.getBoundingClientRect().left)))
    for (const [type, id] of [
      ['Movies', 'm41'],
      ['Series', 's1'],
    ] as const) {
      await hostOf(page).call('navigation', 'showTitle', type, id)
      await expect(buttons.filter({ hasText: 'Play' }).first()).toBeVisible()
      expect(await leftmost()).toBeGreaterThanOrEqual(menu)
    }
  })

  test('a tap in the drawer opens a page, and never leaves the drawer open above it', async ({ page }) => {
    await openVariant(page, 'drawer', '/phone/')
    await expectHomeLoaded(page)
    // The width when closed is measured and not fixed, as it can differ from the television's 100.
    const closed = await widthOf(page)()
    const home = page.locator('[data-focus-key="menuitem-Home"]')
    await home.tap()
    await expect(home).toBeFocused()
    // Home is already open, so the tap only moves the focus to the entry, and the focus alone must
    // not widen the drawer here.
    expect(await widthOf(page)()).toBe(closed)
    await page.locator('[data-focus-key="menuitem-Series"]').tap()
    await expect(page.locator('[data-route="Series"]')).toBeVisible()
  })
})

test.describe('in a browser', () => {
  test.use(browser)

  test('the mouse opens the drawer and chooses a page', async ({ page, signedIn }) => {
    await signedIn()
    const closed = await widthOf(page)()
    await page.locator('[data-focus-key="menuitem-Series"]').hover()
    // The television's widths would pass this too, as 332 is more than 3 × 100.
    await expect.poll(widthOf(page)).toBeGreaterThan(3 * closed!)
    await panel(page).getByText('Series').click()
    await expect(page.locator('[data-route="Series"]')).toBeVisible()
    // Moves the pointer off the drawer, which would otherwise stay open under it.
    await page.mouse.move(800, 300)
    await expect.poll(widthOf(page)).toBe(closed)
  })
})
