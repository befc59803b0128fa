import type { Page } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import { changeProfile } from './steps/changeProfile'
import { phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { openVariant } from './steps/menuSteps'
import { expectPlaying } from './steps/playerSteps'
import { changeProfiles } from './steps/profilePicker'
import { chooseFirstProfile, pageOfRoute } from './steps/signInSteps'
import { storedDocument } from './steps/storedDocument'
import { createTouchInput } from './steps/touchInput'

type Entry = Record<string, { content?: { type?: string } } | undefined>

/** Reduces Home to its recordings and its filter rail. */
const setProgramRails = (page: Page) =>
  changeDescriptor(page, ({ screens }) => {
    const home = screens!.find(screen => screen.type === 'Home')!
    const isProgramRail = (entry: Entry) => entry.filter_rails || entry.widescreen_rails?.content?.type === 'Recordings'
    Object.assign(home, { hero: [], content: (home.content as Entry[]).filter(isProgramRail) })
  })

const chip = (page: Page, name: string) => page.getByTestId(`epgfilter_modal_${name}_pressable_element`)
const dialog = (page: Page) => page.getByTestId('epgFilterModal_view_container')
const results = (page: Page) => page.locator('[data-focus-key^="wide-0-"]')
const focusedTile = (page: Page) =>
  page.getByTestId('widescreen_main_view_container').filter({ has: page.locator('[data-focused]') })
const focusedTitle = async (page: Page) => (await focusedTile(page).innerText()).replaceAll('\n', ' ')

test("a quick press on an arrow key doesn't skip the last row while its code loads", async ({ page, remote }) => {
  let sendCode = () => {}
  const codeSent = new Promise<void>(resolve => {
    sendCode = resolve
  })
  await page.route(/EpgFilterRail.*js/, route => codeSent.then(() => route.continue()))
  await setProgramRails(page)
  await openVariant(page, 'bottommenu', '/')
  await remote.expectFocus('home-rail-0-0')
  await remote.press('down', 'down')
  await remote.expectFocus('home-rail-1')
  sendCode()
  await remote.expectFocus('epgfilter-cog')
  await remote.press('down')
  await remote.expectFocus('menuitem-Home')
})

test("a filter is saved even if the storage can't be reached, and each result opens its own programme", async ({
  page,
  remote,
  signedIn,
  expectedErrors,
  picture,
}) => {
  await page.clock.install({ time: new Date().setHours(12, 0, 0, 0) })
  await setProgramRails(page)
  await signedIn()
  await remote.expectFocus('home-rail-0-0')
  await expect(page.getByTestId('epgfilter_empty_state_label')).toContainText(/filter/i)
  await remote.press('down')
  await remote.expectFocus('epgfilter-cog')
  await picture('filter-rail-empty')
  await remote.press('select')
  await remote.expectFocus('filter-genre-__all_genres__')
  await remote.press('down', 'down', 'down', 'right')
  await remote.expectFocus('modal-save')
  await remote.press('select')
  await expect(dialog(page).locator('[data-testid$="error_banner"]')).toHaveCount(2)

  for (const name of ['genre_chip_news', 'time_chip_20', 'length_chip_3']) await chip(page, name).click()
  await expect(chip(page, 'time_chip_20')).toHaveText('20:00 - 23:00')
  await expect(chip(page, 'time_chip_20')).toBeInViewport()
  await remote.press('down')
  await remote.expectFocus('filter-time-20')
  await picture('filter-dialog')
  expectedErrors.push(/ERR_INTERNET_DISCONNECTED/)
  await page.route('**/proxy/**', route => route.abort('internetdisconnected'))
  await remote.press('down', 'right', 'select')
  await expect(page.getByTestId('epgfilter_title_text')).toHaveText('Find a program 20:00 - 23:00')
  await remote.expectFocus('epgfilter-cog')

  await remote.press('down')
  await remote.expectFocus('wide-0-0')
  const first = await focusedTitle(page)
  await remote.press('right')
  await remote.expectFocus('wide-0-1')
  const second = await focusedTitle(page)
  expect(second).not.toBe(first)
  await picture('filter-rail')
  await remote.press('select')
  const heading = pageOfRoute(page, 'Program').getByRole('heading').first()
  await expect(heading).toBeVisible()
  expect(second).toContain(await heading.innerText())
  await remote.press('back')
  await remote.expectFocus('wide-0-1')
  await remote.press('up', 'select')
  await remote.expectFocus('filter-genre-News')
  await expect(chip(page, 'genre_chip_news')).toHaveAttribute('aria-pressed', 'true')
  await expect(chip(page, 'length_chip_3')).toHaveAttribute('aria-pressed', 'true')
  await expect(chip(page, 'time_chip_20')).toBeInViewport()

  await page.unroute('**/proxy/**')
  await page.reload()
  await chooseFirstProfile(page)
  await expect
    .poll(async () => (await storedDocument(page, 'profile_a1.json')).epgFilter)
    .toEqual({ timeInterval: [20, 23], category: ['News'] })
})

for (const { age, expected } of [
  { age: 4, expected: ['Crimson Hour', 'Second Reel'] },
  { age: 1, expected: ['Second Reel'] },
]) {
  test(`the filter finds only channels for age level ${age}`, async ({ page, signedIn }) => {
    const [from, to] = [new Date().setHours(20, 0, 0, 0) / 1000, new Date().setHours(21, 0, 0, 0) / 1000]
    const rowOf = (i: string) => ({ i, n: i, epg: [{ i: `${i}-film`, n: 'Film', s: from, e: to, ge: ['Drama'] }] })
    await page.route(/minified_bundle/, route => route.fulfill({ json: ['ch9', 'ch10'].map(rowOf) }))
    const parental = { index: age }
    await changeProfiles(page, profiles => profiles.map(profile => ({ ...profile, parental })))
    await changeProfile(page, { parental, epgFilter: { timeInterval: [20, 21], category: ['Drama'] } })
    await setProgramRails(page)
    await signedIn()
    const tiles = page.getByTestId('widescreen_main_view_container').filter({ has: results(page) })
    await expect(tiles).toHaveText(expected.map(name => new RegExp(name)))
  })
}

test("the second of a channel's recordings opens and plays its own programme", async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await setProgramRails(page)
  await signedIn()
  await remote.expectFocus('home-rail-0-0')
  const first = await focusedTitle(page)
  await remote.press('right')
  await remote.expectFocus('home-rail-0-1')
  const second = await focusedTitle(page)
  await picture('recordings-rail')
  await remote.press('select')
  const details = pageOfRoute(page, 'Recording')
  await expect(details.locator('[data-focused]')).toContainText(/Watch recording/i)
  const title = await details.getByRole('heading').first().innerText()
  expect(second).toContain(title)
  expect(first).not.toContain(title)
  await remote.press('select')
  await expectPlaying(page)
  await remote.press('up')
  await expect(page.getByTestId('player_title_info')).toContainText(title)
  await remote.press('back', 'back')
  await expect(details).toBeVisible()
  await remote.press('back')
  await remote.expectFocus('home-rail-0-1')
})

test('the filter bar filters the grid of its own page until that is closed', async ({
  page,
  remote,
  host,
  picture,
}) => {
  await openVariant(page, 'filterbar', '/')
  await host.call('navigation', 'startAt', 'Movies')
  const tiles = page.locator('[data-focus-key^="grid-"]')
  await expect(tiles.nth(5)).toBeVisible()
  await remote.expectFocus('grid-0')
  await expect(page.locator('[data-focus-key="filter-bar"]')).toBeVisible()
  await remote.press('up')
  await remote.expectFocus('filter-bar')
  await remote.press('select')
  await expect(page.getByTestId('keyboard_view_container')).toBeVisible()
  await page.keyboard.type('HARB')
  const names = () =>
    tiles.evaluateAll(all => all.map(tile => tile.querySelector('[aria-label]')?.getAttribute('aria-label') ?? ''))
  const expectFiltered = () => expect.poll(async () => (await names()).filter(name => !/harb/i.test(name))).toEqual([])
  await expectFiltered()
  expect((await names()).length).toBeGreaterThan(0)
  await picture('filter-bar')
  await remote.press('up')
  await remote.expectFocus('filter-bar')
  await expect(page.getByTestId('keyboard_view_container')).toHaveCount(0)

  await host.call('navigation', 'open', 'Series')
  await expect(pageOfRoute(page, 'Series').locator('[data-focus-key^="grid-"]').nth(1)).toBeVisible()
  await remote.press('back')
  await remote.expectFocus('filter-bar')
  await expect(page.getByTestId('filterbar_view_container')).toContainText(/harb/i)
  await expectFiltered()

  await host.call('navigation', 'startAt', 'Home')
  await expect(pageOfRoute(page, 'Movies')).toHaveCount(0)
  await host.call('navigation', 'startAt', 'Movies')
  await expect(tiles.nth(5)).toBeVisible()
  await expect(page.getByTestId('filterbar_view_container')).not.toContainText(/harb/i)
})

test.describe('on a phone', () => {
  test.use(phone)
  test('the filter is a sheet, which a tap outside closes without saving', async ({ page, signedIn, picture }) => {
    await setProgramRails(page)
    await signedIn('Home', '/phone/')
    const cog = page.locator('[data-focus-key="epgfilter-cog"]')
    await cog.tap()
    await chip(page, 'genre_chip_all_genres').tap()
    await page.touchscreen.tap(200, 100)
    await expect(dialog(page)).toHaveCount(0)

    await cog.tap()
    await expect(chip(page, 'genre_chip_all_genres')).toHaveAttribute('aria-pressed', 'false')
    // The swipes are diagonal, because a thumb moves in an arc.
    const sheet = page.getByTestId('bottom_sheet')
    await sheet.evaluate(view => Promise.all(view.getAnimations().map(animation => animation.finished)))
    await chip(page, 'genre_chip_all_genres').scrollIntoViewIfNeeded()
    const { y } = (await chip(page, 'genre_chip_all_genres').boundingBox())!
    const finger = await createTouchInput(page)
    await finger.swipe([350, y + 10], [100, y + 110])
    await expect(chip(page, 'genre_chip_all_genres')).not.toBeInViewport()
    await finger.swipe([100, y + 10], [350, y + 110])
    for (const name of ['genre_chip_all_genres', 'time_chip_1']) await chip(page, name).tap()
    await picture('filter-sheet')
    await page.locator('[data-focus-key="modal-save"]').tap()
    await expect(results(page).first()).toBeVisible()
  })
})
