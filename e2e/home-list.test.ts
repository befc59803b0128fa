// Moving through Home with the arrow keys of a television.
import type { Page } from '@playwright/test'
import { toScreenElements } from '../src/base/schemas/descriptor/elements'
import { changeDescriptor } from './steps/changeDescriptor'
import { expect, test } from './steps/fixtures'
import { changeHero } from './steps/heroSteps'
import { expectHomeLoaded, expireLists } from './steps/homeLoaded'
import { openScreen } from './steps/menuSteps'
import { accessibleName, expectFocusOn, focused, railOf } from './steps/railSteps'
import { settledFocusBox } from './steps/settledFocusBox'
import { pageOfRoute } from './steps/signInSteps'

const topOf = async (page: Page) => (await settledFocusBox(page)).y
/** Expects the upper edge of the focused element at `top`, with a tolerance of 3 pixels. */
const expectTop = async (page: Page, top: number) => expect(Math.abs((await topOf(page)) - top)).toBeLessThan(3)
const showRails = (page: Page, from: number) =>
  page.evaluate(from => (window as unknown as { showRails: (from: number) => void }).showRails(from), from)

test('the arrows lead from the hero through the rails and back, and to the menu', async ({
  page,
  remote,
  signedIn,
}) => {
  await signedIn()
  await expectHomeLoaded(page)
  for (const [key, expected] of [
    ['down', 'swiper-pagination'],
    ['down', 'home-rail-0-0'],
    ['down', 'home-rail-1-0'],
    ['right', 'home-rail-1-1'],
    ['up', 'home-rail-0-0'],
    ['down', 'home-rail-1-1'],
    ['up', 'home-rail-0-0'],
    ['up', 'swiper-pagination'],
    ['up', 'btn-main'],
    ['left', 'menuitem-Home'],
    ['right', 'btn-main'],
    ['down', 'swiper-pagination'],
    ['down', 'home-rail-0-0'],
    ['left', 'menuitem-Home'],
    ['right', 'home-rail-0-0'],
  ] as const) {
    await remote.press(key)
    await remote.expectFocus(expected)
  }
})

test('the hero appears even if the lists of the rails never load', async ({ operator, remote, signedIn }) => {
  operator.rule({ path: /\/lists\/(?!hero)/, hang: true })
  await signedIn()
  await remote.expectFocus('btn-main')
})

test("a hero that loads late doesn't take the focus from the menu", async ({ page, remote, signedIn }) => {
  let sendList = () => {}
  const listSent = new Promise<void>(resolve => {
    sendList = resolve
  })
  await page.route(/hero_list/, route => listSent.then(() => route.continue()))
  await signedIn()
  await remote.expectFocus('home-loader-focus')
  await remote.press('left')
  await remote.expectFocus('menuitem-Home')
  sendList()
  await expect(page.locator('[data-focus-key="btn-main"]')).toBeVisible()
  await remote.press('down')
  await expect.poll(remote.focused).toMatch(/^menuitem-(?!Home)/)
})

test('the rails wait only a few seconds for the hero, which then appears without moving them', async ({
  page,
  remote,
  signedIn,
}) => {
  await changeDescriptor(page, ({ screens }) => {
    const [home, films] = ['Home', 'Movies'].map(name => screens!.find(({ type }) => type === name)!)
    home!.hero = [{ sliders: { ...home!.hero![0]!.sliders, slides: [] } }]
    films!.hero = home!.hero
  })
  for (const screen of ['Home', 'Movies']) {
    let sendList = () => {}
    const listSent = new Promise<void>(resolve => {
      sendList = resolve
    })
    await page.unroute(/hero_list/)
    await page.route(/hero_list/, route => listSent.then(() => route.continue()))
    await signedIn(screen)
    await expect.poll(remote.focused).toContain('loader-focus')
    await remote.expectFocus('home-rail-0-0')
    await remote.press('down', 'right')
    await remote.expectFocus('home-rail-1-1')
    const top = await topOf(page)

    sendList()
    await expect(page.locator('[data-focus-key="btn-main"]')).toBeAttached()
    await expectTop(page, top)
    await remote.expectFocus('home-rail-1-1')
  }
})

test('a hero that has failed first gets the first focus later, but never moves Home under an open menu', async ({
  page,
  remote,
  signedIn,
  expectedErrors,
}) => {
  expectedErrors.push(/503/)
  await changeHero(page, hero => Object.assign(hero, { slides: [] }))
  for (const isInMenu of [false, true]) {
    let isAvailable = false
    await page.unroute(/hero_list/)
    await page.route(/hero_list/, route => (isAvailable ? route.continue() : route.fulfill({ status: 503 })))
    await signedIn()
    await remote.expectFocus('home-rail-0-0')
    await settledFocusBox(page)
    if (isInMenu) await remote.press('left')
    const rail = page.locator('[data-rail]').first()
    const top = (await rail.boundingBox())!.y
    isAvailable = true
    await expect(page.locator('[data-focus-key="btn-main"]')).toBeAttached({ timeout: 30_000 })
    await remote.expectFocus(isInMenu ? 'menuitem-Home' : 'btn-main')
    if (isInMenu) expect((await rail.boundingBox())!.y).toBeCloseTo(top, -1)
  }
})

test('after Back the focused title has the same position, although Home refreshes its rails', async ({
  page,
  remote,
  operator,
  signedIn,
}) => {
  await signedIn()
  await expectHomeLoaded(page)
  await remote.press('down', 'down', 'down', 'down', 'right', 'right')
  await remote.expectFocus('home-rail-2-2')
  const top = await topOf(page)
  await remote.press('select')
  await expect.poll(remote.focused).not.toBe('home-rail-2-2')
  operator.requests.length = 0
  await expireLists(page)
  await remote.press('back')
  await remote.expectFocus('home-rail-2-2')
  await expect.poll(() => operator.requests.some(({ path }) => path.includes('_list.json'))).toBe(true)
  // The lists that arrive now must not move the focus.
  await page.waitForTimeout(300)
  await remote.expectFocus('home-rail-2-2')
  await expectTop(page, top)
})

test('the focused title keeps its position while rails above it disappear and return', async ({ page, remote }) => {
  await page.goto('/workbench/controls.html?page=home')
  await expectHomeLoaded(page)
  await remote.press('down', 'down', 'down', 'down', 'right', 'right')
  await remote.expectFocus('home-rail-2-2')
  const title = await accessibleName(focused(page))
  const top = await topOf(page)

  await showRails(page, 1)
  await remote.expectFocus('home-rail-1-2')
  await expectFocusOn(page, title)
  await expectTop(page, top)
  await showRails(page, 0)
  await remote.expectFocus('home-rail-2-2')
  await expectFocusOn(page, title)
  await expectTop(page, top)
})

test('a held key continues from the focused rail while other rails appear or disappear', async ({ page, remote }) => {
  await page.goto('/workbench/controls.html?page=home')
  await expectHomeLoaded(page)
  const rail = () => focused(page).locator('xpath=ancestor::*[@data-rail]')
  const holdDown = async (repeats: number) => {
    for (let repeat = 0; repeat < repeats; repeat++) await page.keyboard.down('ArrowDown')
  }
  await remote.press('down')
  await holdDown(10)
  await expect(rail()).toContainText('10. ')
  await showRails(page, 4)
  await remote.expectFocus('home-rail-5-0')
  await holdDown(5)
  await expect(rail()).toContainText('15. ')
  await showRails(page, 0)
  await remote.expectFocus('home-rail-14-0')
  await holdDown(5)
  await page.keyboard.up('ArrowDown')
  await expect(rail()).toContainText('20. ')
  await expect(focused(page)).toBeInViewport({ ratio: 0.99 })
  await expect(focused(page).locator('img[data-loaded]')).toBeVisible()
})

test("the first tile doesn't take the focus when it is rendered again", async ({ page, remote }) => {
  await page.goto('/workbench/controls.html?page=home&bare')
  await expect(page.locator('[data-rail] [data-focused]')).toBeVisible()
  await expect(page.locator('[data-filling]')).toHaveCount(0)
  await remote.expectFocus('home-rail-0-0')
  for (let tile = 1; tile <= 12; tile++) await remote.press('right')
  await remote.expectFocus('home-rail-0-12')
  for (let tile = 11; tile >= 1; tile--) {
    await remote.press('left')
    await page.waitForTimeout(50)
    await remote.expectFocus(`home-rail-0-${tile}`)
  }
})

test('rows that a held key passes load no images, but the row where it stops does', async ({ page }) => {
  await page.goto('/workbench/controls.html?page=home')
  await expectHomeLoaded(page)
  const imageCounts: number[] = []
  for (let repeat = 0; repeat < 25; repeat++) {
    await page.keyboard.down('ArrowDown')
    imageCounts.push(await focused(page).locator('img').count())
    await page.waitForTimeout(50)
  }
  expect(imageCounts.slice(5)).toContain(0)
  await expect(focused(page)).toBeInViewport({ ratio: 0.99 })
  await page.keyboard.up('ArrowDown')
  await expect(focused(page).locator('img[data-loaded]').first()).toBeVisible()
})

test('a linked rail shows its focused title in the link preview above it', async ({ page, remote }) => {
  await page.goto('/workbench/controls.html?page=home&links')
  await expectHomeLoaded(page)
  await remote.press('down', 'down', 'down', 'right')
  const title = await accessibleName(focused(page))
  const band = page.getByTestId('content_virtualized_compact_band')
  await expect(band).toContainText(title)
  await expect(band).toHaveCSS('opacity', '1')
  await remote.press('down')
  await expect(band).toHaveCSS('opacity', '0')
})

test("the first focus skips elements that can't be pressed, above a linked rail and above a plain one", async ({
  page,
  remote,
  signedIn,
}) => {
  await changeDescriptor(page, ({ screens }) => {
    const screen = (name: string) => screens!.find(({ type }) => type === name)!
    const linked = screen('Home').content!.find(entry => entry?.widescreen_rails?.content?.link_to_hero)!
    const rail = linked.widescreen_rails!
    const favourites = { ...rail, content: { type: 'Favorites', list: { type: 'Courses' } } }
    const plain = { ...rail, content: { ...rail.content, link_to_hero: false } }
    const page = { hero: [], header: [] }
    Object.assign(screen('Movies'), page, {
      // The code of the second element loads late.
      content: [{ logotime: {} }, { promo_rails: favourites }, { widescreen_rails: favourites }, linked],
    })
    Object.assign(screen('Series'), page, {
      content: [
        { guide_vertical: {} },
        { logotime: {} },
        { widescreen_rails: favourites },
        { widescreen_rails: plain },
      ],
    })
  })
  await signedIn()
  await openScreen(page, 'Movies')
  await remote.expectFocus('home-rail-3-0')
  await openScreen(page, 'Series')
  await expect(pageOfRoute(page, 'Series').locator('[data-rail] [data-focused]')).toBeVisible()
})

for (const screen of ['Home', 'Series']) {
  test(`the first focus of ${screen} moves on to a rail that loads late above it, unless the viewer has pressed a key`, async ({
    page,
    remote,
    signedIn,
  }) => {
    const send = new Map<string, () => void>()
    for (const list of ['top', 'new']) {
      const sent = new Promise<void>(resolve => void send.set(list, resolve))
      await page.route(`**/${list}_list.json*`, route => sent.then(() => route.continue()))
    }
    await changeDescriptor(page, ({ screens }) => {
      const rails = screens!.find(({ type }) => type === 'Home')!.content!
      const content = ['top', 'new', 'tonight'].map(list =>
        rails.find(rail => toScreenElements([rail])[0]?.styling.content?.list?.list === list),
      )
      Object.assign(screens!.find(({ type }) => type === screen)!, { header: [], hero: [], content })
    })
    await signedIn(screen)
    const focusedIn = (rail: string) => railOf(page, rail).locator('[data-focused]')
    await expect(focusedIn('Press play tonight')).toBeVisible()
    const top = await topOf(page)
    send.get('new')!()
    await expect(focusedIn('New series')).toBeVisible()
    await expectTop(page, top)

    await remote.press('right')
    const title = await accessibleName(focused(page))
    send.get('top')!()
    await expect(railOf(page, 'Top picks')).toBeAttached()
    await expectFocusOn(page, title)
    await expect(focusedIn('New series')).toBeInViewport({ ratio: 0.99 })
  })
}

test('a rail or hero whose list fails is left out; without any rail the page stops loading', async ({
  page,
  operator,
  remote,
  expectedErrors,
}) => {
  expectedErrors.push(/500/)
  const restore = operator.rule({ path: /movies\/lists\/top_list/, status: 500 })
  await page.goto('/workbench/controls.html?page=home')
  await remote.expectFocus('btn-main-0')
  await expect(page.getByText('2. Movies', { exact: true })).toBeVisible()
  await expect(page.getByText('1. Movies', { exact: true })).toHaveCount(0)
  restore()

  const restoreHero = operator.rule({ path: /hero_list/, status: 500 })
  await page.reload()
  await remote.expectFocus('home-rail-0-0')
  await expect(page.getByTestId('single_landscape_main_view_container')).toHaveCount(0)
  restoreHero()

  operator.rule({ path: /_list\.json/, status: 500 })
  await page.reload()
  await remote.expectFocus('empty-state-button')
  await expect(page.getByRole('progressbar')).toHaveCount(0)
})
