// The rails of Home: looking through them, and what a press on a tile leads to.
import type { Locator } from '@playwright/test'
import { toScreenElements } from '../src/schemas/descriptor/elements'
import { changeDescriptor } from './steps/changeDescriptor'
import { changeProfile } from './steps/changeProfile'
import { changeRecords } from './steps/changeRecords'
import { countRenders } from './steps/countRenders'
import { browser, phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { changeHero } from './steps/heroSteps'
import { expectHomeLoaded, expireLists } from './steps/homeLoaded'
import { enterCode, lockFilm } from './steps/lockCode'
import { currentPage, openScreen, openVariant } from './steps/menuSteps'
import { PAGE_OPENERS } from './steps/pageOpeners'
import { accessibleName, expectFocusOn, focused, goDownToRail, goToRail, railOf } from './steps/railSteps'
import { expectRoute } from './steps/route'
import { setHomeRails } from './steps/setHomeRails'
import { chooseSetting } from './steps/settingsSteps'
import { settledFocusBox } from './steps/settledFocusBox'

test('a rail is walked to its end; a film opens its details, and back leads to its tile', async ({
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

test('a held key stops at the first tile; a fresh press goes on into the menu', async ({ page, remote, signedIn }) => {
  await signedIn()
  await goToRail(page, remote, 'Top picks')
  await remote.press('right', 'right')
  for (let repeat = 0; repeat < 8; repeat++) await page.keyboard.down('ArrowLeft')
  await page.keyboard.up('ArrowLeft')
  await remote.expectFocus('home-rail-2-0')
  await remote.press('left')
  await remote.expectFocus('menuitem-Home')
})

test('down passes through every rail of Home, and over the kinds that draw nothing', async ({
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
    'Latest episodes',
    'Press play tonight',
    'Ten series',
    'Large and quiet',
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
    'A short list',
    'A short list',
    'A closer look',
    'For a long weekend',
  ]
  // These begin with a button, or with the viewer's own category.
  const withoutPicture = ['Live now', 'By genre', 'For a long weekend']
  for (const [row, title] of titles.entries()) {
    await expect(railOf(page, title).locator('[data-focused]')).toBeInViewport({ ratio: 0.99 })
    if (!withoutPicture.includes(title)) await expect(focused(page).locator('img[data-loaded]').first()).toBeVisible()
    if (row % 2 === 0) await picture(`rails-row-${row}`)
    await remote.press('down')
  }
})

test('a channel plays at once, and the operator hears from which rail', async ({ page, remote, signedIn }) => {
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

test('the right code does not pay for a film', async ({ page, remote, signedIn }) => {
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

test('a long press makes a favourite, which shows its heart and joins the rail of favourites', async ({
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

  // An episode stands on no list: it opens, however long the press.
  await goDownToRail(page, remote, 'A bit of everything')
  await remote.press('right', 'right', 'right')
  await expectFocusOn(page, 'Fog Signals')
  await page.keyboard.press('Enter', { delay: 1000 })
  await expectRoute(page, 'Seasons')
})

test('a slow rail keeps nothing away, and comes without moving the focused tile', async ({
  page,
  remote,
  signedIn,
}) => {
  let answer = () => {}
  const isAnswered = new Promise<void>(resolve => {
    answer = resolve
  })
  await page.route(/channels\/lists\/live_list/, route => isAnswered.then(() => route.continue()))
  // A busy machine would draw all rails for longer than the application waits for the slow one.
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
  const place = await settledFocusBox(page)
  answer()
  await remote.expectFocus('home-rail-3-0')
  expect(Math.abs((await settledFocusBox(page)).y - place.y)).toBeLessThan(3)
})

// Further down there are rows to spare on both sides, which a turn must not drop and make anew.
for (const rail of ['Top picks', 'Press play tonight']) {
  test(`a move between tiles and rails that are drawn already draws nothing: ${rail}`, async ({
    page,
    remote,
    host,
    signedIn,
  }) => {
    // A poster on which the focus rests would be drawn, to unfold.
    await host.preset('performance', { flags: { tileMorphing: false } })
    const drawings = await countRenders(page)
    const drawingsOfRound = async () => {
      const before = await drawings()
      for (const key of ['right', 'down', 'up', 'left'] as const) {
        await remote.press(key)
        await settledFocusBox(page)
      }
      return (await drawings()) - before
    }
    await signedIn()
    await goToRail(page, remote, rail)
    // The application draws once more five seconds after its start.
    await page.clock.fastForward(5000)
    const start = await remote.focused()
    expect(await drawings()).toBeGreaterThan(0)
    // The first rounds bring the neighbours near.
    await drawingsOfRound()
    await drawingsOfRound()
    expect(await drawingsOfRound()).toBe(0)
    expect(await remote.focused()).toBe(start)
  })
}

test('rails come and go by the clock while Home is open, but none under the viewer', async ({
  page,
  remote,
  signedIn,
}) => {
  const noon = Math.ceil(Date.now() / 60_000 + 5) * 60
  const schedules = [{ start: noon, end: noon + 600 }, { start: 1, end: noon - 1 }, undefined]
  await setHomeRails(page, ['square_rails', 'square_rails', 'long_rails'], {}, ({ screens }) => {
    const rails = toScreenElements(screens!.find(({ type }) => type === 'Home')!.content)
    for (const [at, { styling }] of rails.entries()) Object.assign(styling, { scheduler: schedules[at] })
  })
  await page.clock.install()
  await signedIn()
  const rails = page.locator('[data-rail]')
  await expect(rails).toHaveCount(2)
  await remote.press('right')
  await remote.expectFocus('home-rail-0-1')
  const title = await accessibleName(focused(page))

  // Each device has a moment of its own within half a minute.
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

test('a rail keeps its height, whichever of its tiles are drawn', async ({ page, remote, signedIn }) => {
  // Only the first film has genres, and so a line more.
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

test('a rail of Home that the viewer empties says what it is for, and the arrows go on from it', async ({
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

test('from a Home that has nothing to show, the arrows lead to the menu below it', async ({ page, remote }) => {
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

test('a menu below is reached from the end of every page, be it empty', async ({ page, remote }) => {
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
  const band = link_to_hero ? ' under a band' : ''
  test(`the top menu is reached from the first list that has titles${band}`, async ({ page, remote }) => {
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
    // The bar goes and comes a moment after the focus.
    await expect(async () => {
      await remote.press('up')
      await remote.expectFocus('menuitem-Courses')
    }).toPass({ timeout: 3000 })
  })
}

test.describe('what was shown to a grown-up is gone for a child, before any new answer', () => {
  const FROM_TWELVE = 'The Harbour Keeps Count'
  const LISTS = /movies\/(lists|related)\//

  test('after a change of the profile', async ({ page, remote, host, signedIn }) => {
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

  test('after a change of the age level, on the open page', async ({ page }) => {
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

  test('a page that was scrolled stays there when the hero turns to its next title', async ({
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
    // Not far: a hero that is out of view stays on its title.
    const view = page.locator('[data-route="Home"] .scrolls-y').first()
    await view.evaluate(element => element.scrollTo(0, 150))
    const button = await remote.focused()
    // Under keys, or for whoever hears the page, the title would stay.
    await page.mouse.move(400, 700)
    await page.mouse.move(400, 715)
    await page.clock.runFor(8100)
    await expect.poll(remote.focused).not.toBe(button)
    await settledFocusBox(page)
    await expect(view).toHaveJSProperty('scrollTop', 150)
  })
})

test.describe('on a phone', () => {
  test.use(phone)

  test('the pictures of rails far below are asked for as the viewer comes near', async ({ page, signedIn }) => {
    await setHomeRails(page, Array(20).fill('rectangle_rails'))
    await signedIn('Home', '/phone/')
    const rails = page.locator('[data-rail]')
    await expect(rails).toHaveCount(20)
    await expect(rails.nth(1).locator('img[data-loaded]').first()).toBeVisible()
    await expect(rails.last().locator('img')).toHaveCount(0)

    // Sideways they are there before they are seen.
    const list = rails.first().locator('.scrolls-x')
    await list.evaluate(element => element.scrollTo({ left: element.clientWidth }))
    await expect(list.locator('[data-focus-key$="-4"] img[data-loaded]')).toBeVisible()

    await rails.last().scrollIntoViewIfNeeded()
    await expect(rails.last().locator('img[data-loaded]').first()).toBeVisible()
  })

  test('a tap opens a title, and back finds page and rail as they were; banners snap', async ({
    page,
    remote,
    signedIn,
  }) => {
    await signedIn('Home', '/phone/')
    const tile = railOf(page, 'Top picks').getByRole('button', { name: 'Winter Parliament' })
    await expect(railOf(page, 'Live now').getByRole('button', { name: 'Linden' }).first()).toBeAttached()
    await tile.scrollIntoViewIfNeeded()
    const place = await tile.boundingBox()
    await tile.tap()
    await expectRoute(page, 'Movie')
    await remote.press('back')
    await expectRoute(page, 'Home')
    await expect(tile).toHaveAttribute('data-focused')
    expect(await settledFocusBox(page)).toEqual(place)

    const banners = railOf(page, 'Large and quiet').locator('.scrolls-x')
    await banners.scrollIntoViewIfNeeded()
    await banners.evaluate(list => list.scrollTo(list.clientWidth * 0.6, 0))
    const middleOf = (part: Locator) => part.boundingBox().then(box => box!.x + box!.width / 2)
    const second = banners.locator('[data-focus-key$="-1"]')
    await expect.poll(async () => Math.abs((await middleOf(second)) - (await middleOf(banners)))).toBeLessThan(2)
  })
})
