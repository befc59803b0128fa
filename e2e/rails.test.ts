import type { Locator } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import { changeProfile } from './steps/changeProfile'
import { changeRecords } from './steps/changeRecords'
import { countRenders } from './steps/countRenders'
import { browser, phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { changeHero } from './steps/heroSteps'
import { expectHomeLoaded, expireLists } from './steps/homeLoaded'
import { currentPage, openScreen, openVariant } from './steps/menuSteps'
import { PAGE_OPENERS } from './steps/pageOpeners'
import { enterCode, lockFilm } from './steps/parentalCode'
import { accessibleName, expectFocusOn, focused, goDownToRail, goToRail, railOf } from './steps/railSteps'
import { expectRoute } from './steps/route'
import { setHomeRails } from './steps/setHomeRails'
import { chooseSetting } from './steps/settingsSteps'
import { settledFocusBox } from './steps/settledFocusBox'

test('the focus reaches the end of a rail, a film opens its details, and Back returns to its tile', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn()
  await goToRail(page, remote, 'Top picks')
  await expect(focused(page)).toHaveAttribute('data-testid', 'item_movies_the_harbour_keeps_count_pressable_element')
  await picture('rails-top-picks')
  await remote.hold('right', 1500)
  await remote.press(...Array<'right'>(14).fill('right'))
  await remote.expectFocus('home-rail-2-13')
  await expect(focused(page)).toBeInViewport({ ratio: 0.99 })
  await remote.press('select')
  await expectRoute(page, 'Movie')
  await remote.press('back')
  await remote.expectFocus('home-rail-2-13')
})

test('a held left key stops at the first tile, and a new press opens the menu', async ({ page, remote, signedIn }) => {
  await signedIn()
  await goToRail(page, remote, 'Top picks')
  await remote.press('right', 'right')
  for (let repeat = 0; repeat < 8; repeat++) await page.keyboard.down('ArrowLeft')
  await page.keyboard.up('ArrowLeft')
  await remote.expectFocus('home-rail-2-0')
  await remote.press('left')
  await remote.expectFocus('menuitem-Home')
})

test('the down key reaches every rail of Home, and skips those that render nothing', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn()
  await goToRail(page, remote, 'Continue watching')
  const titles = [
    'Continue watching',
    'Live now',
    'Top picks',
    'New series',
    'Continue your series',
    'Latest episodes',
    'Press play tonight',
    'Ten series',
    'Best on a big screen',
    'A bit of everything',
    'Chosen by our editors',
    'By genre',
    'Go to',
    'Your channels',
    'Faces of the month',
    'Because you watched',
    'Studios',
    'After midnight',
    'Stay for the trailer',
    'Our shortlist',
    'Our shortlist',
    'A closer look',
    'For a long weekend',
  ]
  // The first tile of these rails has no image.
  const withoutImage = ['Live now', 'By genre', 'For a long weekend']
  for (const [row, title] of titles.entries()) {
    await expect(railOf(page, title).locator('[data-focused]')).toBeInViewport({ ratio: 0.99 })
    if (!withoutImage.includes(title)) await expect(focused(page).locator('img[data-loaded]').first()).toBeVisible()
    if (row % 2 === 0) await picture(`rails-row-${row}`)
    await remote.press('down')
  }
})

test('pressing a channel plays it, and the usage report names its rail', async ({ page, remote, signedIn }) => {
  const reports: object[] = []
  page.on('request', request => {
    if (request.postData()?.includes('Play Directly')) reports.push(request.postDataJSON())
  })
  await signedIn()
  await goToRail(page, remote, 'Live now', 'Linden')
  await remote.press('select')
  await expectRoute(page, 'Channel_Player')
  await expect.poll(() => reports).toMatchObject([{ ut: 'action', ct: 'Player Rails', lt: 'live' }])
})

test('a locked film asks for the code before it plays', async ({ page, remote, signedIn }) => {
  await signedIn()
  await goToRail(page, remote, 'Press play tonight', 'A Piano Under the Floor')
  await remote.press('select')
  await enterCode(remote, '1111')
  await expect(page.getByText('This PIN is wrong. Try again.')).toBeVisible()
  await remote.press('back')
  await expectFocusOn(page, 'A Piano Under the Floor')
  await remote.press('select')
  await remote.expectFocus('pin-1')
  await page.keyboard.type('6092')
  await remote.expectFocus('parental-submit')
  await remote.press('select')
  await expectRoute(page, 'Movie_Player')
})

test("a film that isn't paid for asks for payment after the right code", async ({ page, remote, signedIn }) => {
  await lockFilm(page, 'm6')
  await signedIn()
  await goToRail(page, remote, 'Press play tonight', 'The Slow Orbit of Juno Hale')
  await remote.press('select')
  await enterCode(remote, '6092')
  await expect(page.getByTestId('payperview_modal_view_container')).toBeVisible()
  await remote.press('back')
  await expectFocusOn(page, 'The Slow Orbit of Juno Hale')
  await expectRoute(page, 'Home')
})

test('a long press adds a favourite, which gets a heart icon and appears in the rail of favourites', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await changeDescriptor(page, ({ screens }) => {
    const content = (type: string) => screens?.find(screen => screen.type === type)?.content ?? []
    content('Home').splice(3, 0, ...content('Favorites').slice(0, 1))
  })
  await signedIn()
  await goToRail(page, remote, 'Top picks', 'The Harbour Keeps Count')
  const inFavourites = railOf(page, 'Films').getByRole('button', { name: 'The Harbour Keeps Count' })
  for (const count of [1, 0]) {
    await page.keyboard.down('Enter')
    await remote.expectFocus('quickmenu-favorite')
    await page.keyboard.up('Enter')
    await picture('rails-quick-menu')
    await remote.press('select')
    await remote.expectFocus('home-rail-2-0')
    await expect(focused(page).locator('[data-testid*="favorite"]').first()).toHaveCount(count)
    await expect(inFavourites).toHaveCount(count)
  }

  // Episodes can't be favourites, so a long press opens them like a short one.
  await goDownToRail(page, remote, 'A bit of everything')
  await remote.press('right', 'right', 'right')
  await expectFocusOn(page, 'Fog Signals')
  await page.keyboard.press('Enter', { delay: 1000 })
  await expectRoute(page, 'Seasons')
})

test("a slow rail doesn't delay the others, and appears without moving the focused tile", async ({
  page,
  remote,
  signedIn,
}) => {
  let release = () => {}
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  await page.route(/channels\/lists\/live_list/, route => released.then(() => route.continue()))
  // A busy machine could take longer to render all rails than the application waits for the slow one.
  await changeDescriptor(page, ({ screens }) => {
    screens!.find(({ type }) => type === 'Home')!.content!.length = 8
  })
  await signedIn()
  await remote.expectFocus('btn-main')
  await expect(railOf(page, 'Continue watching')).toBeAttached()
  await remote.press('down', 'down')
  await expect(railOf(page, 'Top picks')).toBeAttached()
  await remote.press('down')
  await expect(railOf(page, 'New series')).toBeAttached()
  await remote.press('down')
  await remote.expectFocus('home-rail-2-0')
  const box = await settledFocusBox(page)
  release()
  await remote.expectFocus('home-rail-3-0')
  expect(Math.abs((await settledFocusBox(page)).y - box.y)).toBeLessThan(3)
})

// A change of direction must not remove and re-render the rows that were rendered ahead.
for (const rail of ['Top picks', 'Press play tonight']) {
  test(`moving between tiles and rails that are already rendered renders nothing: ${rail}`, async ({
    page,
    remote,
    host,
    signedIn,
  }) => {
    // A poster that keeps the focus would render again, in order to expand.
    await host.preset('performance', { flags: { tileMorphing: false } })
    const renderCount = await countRenders(page)
    const countRendersOfMoves = async () => {
      const before = await renderCount()
      for (const key of ['right', 'down', 'up', 'left'] as const) {
        await remote.press(key)
        await settledFocusBox(page)
      }
      return (await renderCount()) - before
    }
    await signedIn()
    await goToRail(page, remote, rail)
    // The page re-renders once more after its start, which must happen before the renders are counted.
    await page.clock.fastForward(5000)
    const start = await remote.focused()
    expect(await renderCount()).toBeGreaterThan(0)
    // The first moves render the neighbouring rows ahead of the focus, and on a slow machine the page may still load.
    await expect.poll(countRendersOfMoves, { timeout: 30_000 }).toBe(0)
    expect(await remote.focused()).toBe(start)
  })
}

test('rails appear and disappear by their schedule while Home is open, except the one with the focus', async ({
  page,
  remote,
  signedIn,
}) => {
  const noon = Math.ceil(Date.now() / 60_000 + 5) * 60
  const schedules = [{ start: noon, end: noon + 600 }, { start: 1, end: noon - 1 }, undefined]
  await setHomeRails(page, ['square_rails', 'square_rails', 'long_rails'], {}, ({ screens }) => {
    const rails = screens!.find(({ type }) => type === 'Home')!.content!.flatMap(entry => Object.values(entry))
    for (const [at, rail] of rails.entries()) Object.assign(rail, { scheduler: schedules[at] })
  })
  await page.clock.install()
  await signedIn()
  const rails = page.locator('[data-rail]')
  await expect(rails).toHaveCount(2)
  await remote.press('right')
  await remote.expectFocus('home-rail-0-1')
  const title = await accessibleName(focused(page))

  // Each device applies the change with a random delay of up to half a minute.
  await page.clock.fastForward(noon * 1000 + 30_000 - (await page.evaluate(() => Date.now())))
  await expect(rails).toHaveCount(3)
  await remote.expectFocus('home-rail-1-1')
  await expectFocusOn(page, title)
  await expect(focused(page)).toBeInViewport({ ratio: 0.99 })

  await remote.press('down')
  await page.clock.fastForward(60_000)
  await expect(rails).toHaveCount(2)
  await remote.expectFocus('home-rail-1-0')
  await remote.press('up')
  await remote.expectFocus('home-rail-0-0')
})

test('a rail keeps its height, whichever of its tiles are rendered', async ({ page, remote, signedIn }) => {
  // Only the first film has genres, which take an extra line.
  await changeRecords(page, /\/movies\/.*\.json/, (film: { _id?: string; genres?: unknown }) =>
    film.genres && film._id !== 'm1' ? { ...film, genres: undefined } : film,
  )
  await changeDescriptor(page, ({ screens }) => {
    const rail = screens?.find(({ type }) => type === 'Home')?.content?.[2] as Record<string, unknown>
    rail.widescreen_rails = rail.rectangle_rails
    delete rail.rectangle_rails
  })
  await signedIn()
  await goToRail(page, remote, 'Top picks')
  const rail = railOf(page, 'Top picks')
  await expect(rail.getByTestId('genres_container')).toHaveCount(1)
  const before = (await rail.boundingBox())!
  await remote.press(...Array<'right'>(13).fill('right'))
  await expect(rail.getByTestId('genres_container')).toHaveCount(0)
  expect(Math.abs((await rail.boundingBox())!.height - before.height)).toBeLessThan(2)
})

test('a rail that the viewer has emptied shows a message, and the arrow keys lead on from it', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await changeDescriptor(page, ({ screens }) => {
    const content = screens?.find(({ type }) => type === 'Home')?.content?.[0]?.widescreen_rails?.content
    Object.assign(content!, { type: 'Watched', list: { ...content?.list, type: 'Series' } })
  })
  await signedIn()
  await goToRail(page, remote, 'Continue watching')
  await page.keyboard.down('Enter')
  await remote.expectFocus('quickmenu-favorite')
  await page.keyboard.up('Enter')
  await remote.press('down')
  await remote.expectFocus('quickmenu-watchlist')
  await remote.press('select')
  await expect(railOf(page, 'Continue watching').locator('[data-focused]')).toHaveText('What you save shows up here')
  await picture('rails-empty')
  await remote.press('down')
  await remote.expectFocus('home-rail-1-0')
  await remote.press('up', 'left')
  await remote.expectFocus('menuitem-Home')
})

test('on a Home that has nothing to show, the down key leads to the menu below it', async ({ page, remote }) => {
  await changeDescriptor(page, ({ screens }) => {
    const home = screens?.find(({ type }) => type === 'Home')
    const content = { type: 'Content List', list: { type: 'Unknown', list: 'unknown' } }
    Object.assign(home!, { hero: [], content: [{ rectangle_rails: { content } }] })
  })
  await openVariant(page, 'bottommenu', '/')
  await remote.expectFocus('home-loader-focus')
  await expect(focused(page).getByRole('progressbar')).toHaveCount(0)
  await remote.press('down')
  await remote.expectFocus('menuitem-Home')
})

test('a menu at the bottom can be reached from the end of every page, even an empty one', async ({ page, remote }) => {
  test.slow()
  const down = () => remote.press('down').then(remote.focused)
  await changeProfile(page, { favorites: {} })
  await openVariant(page, 'bottommenu', '/')
  for (const name of ['Album', 'Playlist Details', 'News_Details', 'Favorites'] as const) {
    await PAGE_OPENERS[name](page)
    const focused = currentPage(page).locator('[data-focused]:not([data-focus-key*="load"])')
    await expect(focused.first()).toBeVisible({ timeout: 30_000 })
    await expect.poll(down, { message: name, intervals: [50], timeout: 30_000 }).toMatch(/^menuitem-/)
  }
})

for (const link_to_hero of [false, true]) {
  const position = link_to_hero ? ' below a hero' : ''
  test(`the top menu is reached from the first list that has titles${position}`, async ({ page, remote }) => {
    await changeDescriptor(page, ({ screens }) => {
      const rail = (type: string, list: object) => ({ widescreen_rails: { content: { type, list, link_to_hero } } })
      const content = [
        rail('Favorites', { type: 'Courses' }),
        rail('Content List', { type: 'Movies', list: 'top' }),
        rail('Content List', { type: 'Series', list: 'new' }),
      ]
      Object.assign(screens!.find(({ type }) => type === 'Courses')!, { content })
    })
    await openVariant(page, 'topmenu', '/')
    await openScreen(page, 'Courses')
    await expect(currentPage(page).locator('[data-focused]')).toHaveAccessibleName(/Harbour Keeps Count/)
    await remote.press('right')
    // The menu bar hides and returns shortly after the focus has moved, so the press may have to be repeated.
    await expect(async () => {
      await remote.press('up')
      await remote.expectFocus('menuitem-Courses')
    }).toPass({ timeout: 3000 })
  })
}

test.describe("titles above a child's age rating disappear before new lists have loaded", () => {
  const FROM_TWELVE = 'The Harbour Keeps Count'
  const LISTS = /movies\/(lists|related)\//

  test('after switching to the kids profile', async ({ page, remote, host, signedIn }) => {
    await signedIn()
    await goToRail(page, remote, 'Top picks', FROM_TWELVE)
    await page.route(/top_list/, () => {})
    await expireLists(page)
    await host.call('navigation', 'open', 'Settings')
    await chooseSetting(remote, 'menuitem-Switch Profile', 'up')
    await remote.expectFocus('profile-0')
    await remote.press('right', 'right', 'select')
    await expect(railOf(page, 'Live now')).toBeAttached()
    await expect(currentPage(page).locator('[data-rail]').nth(1)).toBeAttached()
    expect(await page.getByLabel(FROM_TWELVE).count()).toBe(0)
  })

  test('after lowering the age rating on the open page', async ({ page }) => {
    await page.goto('/workbench/controls.html?page=home&bare')
    await expect(page.getByRole('button', { name: FROM_TWELVE }).first()).toBeVisible()
    await page.route(LISTS, () => {})
    await expireLists(page)
    await page.evaluate('setAgeLevel(1)')
    await expect(page.locator('[data-filling]')).toBeAttached()
    await expect(page.getByText('3. Channels')).toBeVisible()
    expect(await page.getByLabel(FROM_TWELVE).count()).toBe(0)
  })
})

test.describe('in a browser', () => {
  test.use(browser)

  test('a scrolled page keeps its scroll offset when the hero shows its next title', async ({
    page,
    remote,
    host,
    signedIn,
  }) => {
    await host.preset('performance', { flags: { heroMode: 'full' } })
    await host.preset('hero', { advances: true })
    await changeHero(page, () => {}, 'singles')
    await page.clock.install()
    await signedIn('Home', '/web/')
    await expectHomeLoaded(page)
    // Only a short scroll: a hero that is out of view doesn't advance.
    const view = page.locator('[data-route="Home"] .scrolls-y').first()
    await view.evaluate(element => element.scrollTo(0, 150))
    const button = await remote.focused()
    // The hero doesn't advance while a keyboard user has the focus on it, so the mouse has to move first.
    await page.mouse.move(400, 700)
    await page.mouse.move(400, 715)
    await page.clock.runFor(8100)
    await expect.poll(remote.focused).not.toBe(button)
    await settledFocusBox(page)
    await expect(view).toHaveJSProperty('scrollTop', 150)
  })

  test('a drag of the mouse selects the description of a film, but no tiles', async ({ page, host, signedIn }) => {
    await signedIn('Movies', '/web/')
    const rail = page.locator('[data-rail]:visible').first()
    const tiles = rail.locator('[data-focus-key]:has(img)')
    await expect(tiles.nth(2)).toBeVisible()
    const selectBetween = async (from: [number, number], to: [number, number]) => {
      await page.mouse.move(...from)
      await page.mouse.down()
      await page.mouse.move(...to, { steps: 4 })
      await page.mouse.up()
      return page.evaluate(() => String(getSelection()).trim())
    }
    const [first, second] = [(await tiles.nth(0).boundingBox())!, (await tiles.nth(1).boundingBox())!]
    const [gap, y] = [(first.x + first.width + second.x) / 2, first.y + first.height / 2]
    expect(await selectBetween([gap, y], [gap + 2 * first.width, y + 20])).toBe('')

    await host.call('navigation', 'push', 'Movie', { contentId: 'm9' })
    const description = page.locator('[data-route="Movie"]').getByText(/^Two travellers/)
    await expect(description).toBeInViewport()
    // The description moves while the page loads.
    await expect(async () => {
      const box = (await description.boundingBox())!
      const text = await selectBetween([box.x + 1, box.y + 5], [box.x + box.width / 2, box.y + 5])
      expect(text).toContain('Two travellers')
    }).toPass()
  })
})

test.describe('on a phone', () => {
  test.use(phone)

  test('the images of rails far below are requested only when the viewer scrolls near them', async ({
    page,
    signedIn,
  }) => {
    await setHomeRails(page, Array(20).fill('rectangle_rails'))
    await signedIn('Home', '/phone/')
    const rails = page.locator('[data-rail]')
    await expect(rails).toHaveCount(20)
    await expect(rails.nth(1).locator('img[data-loaded]').first()).toBeVisible()
    await expect(rails.last().locator('img')).toHaveCount(0)

    // Within a rail, images load before their tiles scroll into view.
    const list = rails.first().locator('.scrolls-x')
    await list.evaluate(element => element.scrollTo({ left: element.clientWidth }))
    await expect(list.locator('[data-focus-key$="-4"] img[data-loaded]')).toBeVisible()

    await rails.last().scrollIntoViewIfNeeded()
    await expect(rails.last().locator('img[data-loaded]').first()).toBeVisible()
  })

  test('Back from a title restores the scroll offsets of the page and the rail, and banners snap to the centre', async ({
    page,
    remote,
    signedIn,
  }) => {
    await signedIn('Home', '/phone/')
    const tile = railOf(page, 'Top picks').getByRole('button', { name: 'Winter Parliament' })
    await expect(railOf(page, 'Live now').getByRole('button', { name: 'Linden' }).first()).toBeAttached()
    await tile.scrollIntoViewIfNeeded()
    const box = await tile.boundingBox()
    await tile.tap()
    await expectRoute(page, 'Movie')
    await remote.press('back')
    await expectRoute(page, 'Home')
    await expect(tile).toHaveAttribute('data-focused')
    expect(await settledFocusBox(page)).toEqual(box)

    const banners = railOf(page, 'Best on a big screen').locator('.scrolls-x')
    await banners.scrollIntoViewIfNeeded()
    await banners.evaluate(list => list.scrollTo(list.clientWidth * 0.6, 0))
    const middleOf = (element: Locator) => element.boundingBox().then(box => box!.x + box!.width / 2)
    const second = banners.locator('[data-focus-key$="-1"]')
    await expect.poll(async () => Math.abs((await middleOf(second)) - (await middleOf(banners)))).toBeLessThan(2)
  })
})
