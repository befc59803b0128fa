// What a profile has collected, what the account has paid for, and how much it may still record.
import type { Page } from '@playwright/test'
import { changeProfile } from './steps/changeProfile'
import { browser, phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { currentPage, menuEntryLocator, openScreen, picturesLoaded, pressBrowserBack } from './steps/menuSteps'
import { changeProfiles } from './steps/profilePicker'
import { accessibleName, focused, railOf } from './steps/railSteps'
import { expectRoute } from './steps/route'

const pill = (page: Page, section: string) =>
  currentPage(page).getByTestId(new RegExp(`^library_sections_tab_${section}_pres`))
const tab = (page: Page, type: string) => currentPage(page).getByTestId(new RegExp(`^library_types_tab_${type}_pres`))
const searches = (page: Page) => currentPage(page).getByTestId(/^library_searches_tile_/)

test('the library leads from rail to rail, into its sections and back', async ({ page, remote, signedIn, picture }) => {
  await signedIn('My Library')
  await remote.expectFocus('library-favorites-Series-0')
  await picturesLoaded(page)
  await picture('library')
  await remote.press('down')
  await remote.press('right')
  await remote.expectFocus('library-favorites-Movies-1')
  await remote.press('select')
  await expectRoute(page, 'Movie')
  await remote.press('back')
  await remote.expectFocus('library-favorites-Movies-1')
  await remote.press('up', 'up')
  await remote.expectFocus('library-sections-all')
  await remote.press('right', 'select')
  await expectRoute(page, 'Library Section')
  await remote.expectFocus('grid-0')
  await picturesLoaded(page)
  await picture('library-favorites')

  // Another type leaves the focus where it was chosen.
  await remote.press('up', 'right', 'select')
  await expect(tab(page, 'movies')).toHaveAttribute('aria-current', 'true')
  await remote.expectFocus('library-types-Movies')
  await remote.press('down')
  await remote.expectFocus('grid-0')

  // What is taken off the list on its own page is gone here, and the focus stands on what took its place.
  const tiles = currentPage(page).locator('[data-focus-key^="grid-"]')
  const count = await tiles.count()
  const first = await accessibleName(focused(page))
  await remote.press('select')
  await expectRoute(page, 'Movie')
  await currentPage(page).getByRole('button', { name: 'Favorite' }).first().dispatchEvent('click')
  await remote.press('back')
  await expect(tiles).toHaveCount(count - 1)
  await remote.expectFocus('grid-0')
  await expect.poll(() => accessibleName(focused(page))).not.toBe(first)
  await remote.press('back')
  await expectRoute(page, 'My Library')
  await remote.expectFocus('library-sections-favorites')
  const left = currentPage(page).locator('[data-focus-key^="library-favorites-Movies-"]')
  await expect(left).toHaveCount(count - 1)
})

test('the arrows find a rail that has come between two others', async ({ page, remote, signedIn }) => {
  await changeProfile(page, { favorites: { movies: ['m25', 'm41'] }, watchings: {} })
  await signedIn('My Library')
  await remote.expectFocus('library-favorites-Movies-0')
  await remote.press('down')
  await remote.expectFocus('library-recordings-Recordings-0')
  await remote.press('up')
  await page.keyboard.down('Enter')
  await remote.expectFocus('quickmenu-favorite')
  await page.keyboard.up('Enter')
  await remote.press('down', 'select')
  await remote.expectFocus('library-favorites-Movies-0')
  await remote.press('select')
  await expectRoute(page, 'Movie')
  await remote.press('back')
  await expect(currentPage(page).locator('[data-focus-key="library-watchlist-Movies-0"]')).toBeVisible()
  await remote.press('down')
  await remote.expectFocus('library-watchlist-Movies-0')
  await remote.press('down', 'up')
  await remote.expectFocus('library-watchlist-Movies-0')
})

test('when the last title of a rail goes, what was below the window shows', async ({ page, remote, signedIn }) => {
  const favorites = { series: ['s1'], movies: ['m25'], channels: ['ch1'], podcasts: ['p1'] }
  await changeProfile(page, { favorites, watchings: {} })
  await signedIn('My Library')
  await remote.expectFocus('library-favorites-Series-0')
  const channel = currentPage(page).locator('[data-focus-key="library-favorites-Channels-0"]')
  // Mostly it isn't even painted; a page whose rows came late may have begun with more of them.
  await expect(channel).not.toBeInViewport()
  await page.keyboard.down('Enter')
  await remote.expectFocus('quickmenu-favorite')
  await page.keyboard.up('Enter')
  await remote.press('select')
  await remote.expectFocus('library-favorites-Movies-0')
  await expect(channel).toBeInViewport()
  await expect(channel).toBeVisible()
})

test('past searches search again or go, and then the page leads to the search', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn('My Library')
  await expect(pill(page, 'searches')).toBeVisible()
  await pill(page, 'searches').dispatchEvent('click')
  await expect(searches(page)).toHaveText(['harbour', 'solberg'])
  await expect(focused(page)).toHaveAccessibleName('harbour')
  await expect(currentPage(page).getByRole('button', { name: 'Remove' })).toHaveCount(2)
  await picture('library-searches')
  await remote.press('right', 'select')
  await expect(searches(page)).toHaveText(['solberg'])
  await expect(focused(page)).toHaveAttribute('data-testid', /remove_button_solberg/)
  await currentPage(page).getByRole('button', { name: 'solberg', exact: true }).dispatchEvent('click')
  await expectRoute(page, 'Search')
  await expect(page.getByTestId('page_Search_search_bar_text')).toHaveText('solberg')
  await expect(railOf(page, 'Films')).toBeVisible()
  await remote.press('back')

  await expectRoute(page, 'Library Section')
  // The search that was just left is noted a moment later.
  const remove = currentPage(page).getByTestId(/^library_searches_remove/)
  const note = currentPage(page).getByTestId('library_section_empty_message')
  await expect
    .poll(
      async () => (await note.count()) || (await remove.dispatchEvent('click', {}, { timeout: 500 }).catch(() => {})),
    )
    .toBe(1)
  await expect(note).toHaveText('No searches yet')
  await remote.expectFocus('library-empty-button')
  await picture('library-no-searches')
  await remote.press('select')
  await expectRoute(page, 'Search')
})

test('a new profile finds an empty library', async ({ page, remote, signedIn, picture }) => {
  await changeProfiles(page, profiles => profiles.map(profile => ({ ...profile, language: 'Deutsch' })))
  await changeProfile(page, { favorites: {}, watchings: {}, recordings: [], searches: [] })
  await signedIn('My Library')
  await remote.expectFocus('library-sections-all')
  await expect(currentPage(page).getByTestId('library_section_empty_text')).toHaveText('Hier ist noch nichts')
  await picture('library-empty')
  await remote.press('right', 'right', 'select')
  await remote.expectFocus('library-empty-button')
  await picture('library-watchlist-empty')
})

test('whoever deletes the last recording comes back to the way to more', async ({ page, remote, host, signedIn }) => {
  await changeProfile(page, ({ recordings }) => ({ recordings: recordings.slice(0, 1) }))
  await signedIn()
  await host.call('navigation', 'push', 'Library Section', { section: 'recordings' })
  await remote.expectFocus('grid-0')
  await remote.press('select')
  await expect(focused(page)).toHaveText('Watch recording')
  await remote.press('right', 'select')
  await expectRoute(page, 'Library Section')
  await remote.expectFocus('library-empty-button')
})

test('a rental stands in the wallet, and a recording takes its part of the hours', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  // The guide differs from day to day: here every recorded programme lasts forty minutes.
  await changeProfile(page, ({ recordings }) => ({
    recordings: recordings.map(one => ({ ...one, program: { ...one.program, e: one.program.s + 40 * 60 } })),
  }))
  await signedIn('Wallet')
  const rows = currentPage(page).getByTestId(/^wallet_transaction_row_/)
  await expect(rows).toHaveCount(2)
  await expect(rows.first()).toContainText('Movie: Concerto for the Back Row')
  await expect(rows.first()).toContainText('2 days')
  await expect(rows.first()).toHaveAttribute('data-focused')
  await picture('wallet')
  await remote.press('down')
  await expect(rows.last()).toHaveAttribute('data-focused')

  await openScreen(page, 'Recordings')
  await expect(currentPage(page).getByTestId('dvrprogress_text_label_2')).toHaveText(/: 2$/)
  await picture('quota')
})

test.describe('on a phone', () => {
  test.use(phone)

  test('a section of the library by touch, and back', async ({ page, signedIn, picture }) => {
    await signedIn('Home', '/phone/')
    await menuEntryLocator(page, 'My Library').tap()
    await expectRoute(page, 'My Library')
    await expect(railOf(page, 'Movies').first()).toBeVisible()
    await picturesLoaded(page)
    await picture('library-phone')
    await pill(page, 'favorites').tap()
    await expectRoute(page, 'Library Section')
    await tab(page, 'movies').tap()
    await expect(currentPage(page).locator('[data-focus-key="grid-0"]')).toBeVisible()
    await picturesLoaded(page)
    await picture('library-phone-favorites')
    await pressBrowserBack(page)
    await expectRoute(page, 'My Library')
    await openScreen(page, 'Wallet')
    await expect(currentPage(page).getByTestId('wallet_transactions_header_row')).toBeVisible()
    await picture('wallet-phone')
  })
})

test.describe('in a browser', () => {
  test.use(browser)

  test('the library and the wallet in German', async ({ page, signedIn, picture }) => {
    await changeProfiles(page, profiles => profiles.map(profile => ({ ...profile, language: 'Deutsch' })))
    await signedIn('My Library', '/web/')
    await expect(railOf(page, 'Filme').first()).toBeVisible()
    await picturesLoaded(page)
    await picture('library-browser')
    await pill(page, 'watchlist').click()
    await expect(currentPage(page).locator('[data-focus-key="grid-0"]')).toBeVisible()
    await picturesLoaded(page)
    await picture('library-browser-watchlist')
    await openScreen(page, 'Wallet')
    await expect(currentPage(page).getByTestId('wallet_transactions_header_row')).toBeVisible()
    await picture('wallet-browser')
  })
})
