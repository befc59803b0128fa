// My Library, the wallet, and the recording quota.
import type { Page } from '@playwright/test'
import { changeProfile } from './steps/changeProfile'
import { browser, phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { currentPage, menuEntryLocator, openScreen, pressBrowserBack, waitForImages } from './steps/menuSteps'
import { changeProfiles } from './steps/profilePicker'
import { accessibleName, focused, railOf } from './steps/railSteps'
import { expectRoute } from './steps/route'

const pill = (page: Page, section: string) =>
  currentPage(page).getByTestId(new RegExp(`^library_sections_tab_${section}_pres`))
const tab = (page: Page, type: string) => currentPage(page).getByTestId(new RegExp(`^library_types_tab_${type}_pres`))
const searchTiles = (page: Page) => currentPage(page).getByTestId(/^library_searches_tile_/)

test("the remote moves between the library's rails, opens a section, and returns from it", async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn('My Library')
  await remote.expectFocus('library-favorites-Series-0')
  await waitForImages(page)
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
  await waitForImages(page)
  await picture('library-favorites')

  // Choosing another type leaves the focus on that tab.
  await remote.press('up', 'right', 'select')
  await expect(tab(page, 'movies')).toHaveAttribute('aria-current', 'true')
  await remote.expectFocus('library-types-Movies')
  await remote.press('down')
  await remote.expectFocus('grid-0')

  // A title that is removed from the favourites on its own page disappears here, and the focus goes to the title that
  // takes its index.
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
  const remaining = currentPage(page).locator('[data-focus-key^="library-favorites-Movies-"]')
  await expect(remaining).toHaveCount(count - 1)
})

test('the arrow keys reach a rail that has been inserted between two others', async ({ page, remote, signedIn }) => {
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

test('when a rail loses its last title, the rails below it move into view', async ({ page, remote, signedIn }) => {
  const favorites = { series: ['s1'], movies: ['m25'], channels: ['ch1'], podcasts: ['p1'] }
  await changeProfile(page, { favorites, watchings: {} })
  await signedIn('My Library')
  await remote.expectFocus('library-favorites-Series-0')
  const channel = currentPage(page).locator('[data-focus-key="library-favorites-Channels-0"]')
  // The tile may be rendered outside the window.
  await expect(channel).not.toBeInViewport()
  await page.keyboard.down('Enter')
  await remote.expectFocus('quickmenu-favorite')
  await page.keyboard.up('Enter')
  await remote.press('select')
  await remote.expectFocus('library-favorites-Movies-0')
  await expect(channel).toBeInViewport()
  await expect(channel).toBeVisible()
})

test('a past search can be repeated or removed, and the empty list leads to the search page', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn('My Library')
  await expect(pill(page, 'searches')).toBeVisible()
  await pill(page, 'searches').dispatchEvent('click')
  await expect(searchTiles(page)).toHaveText(['harbour', 'solberg'])
  await expect(focused(page)).toHaveAccessibleName('harbour')
  await expect(currentPage(page).getByRole('button', { name: 'Remove' })).toHaveCount(2)
  await picture('library-searches')
  await remote.press('right', 'select')
  await expect(searchTiles(page)).toHaveText(['solberg'])
  await expect(focused(page)).toHaveAttribute('data-testid', /remove_button_solberg/)
  await currentPage(page).getByRole('button', { name: 'solberg', exact: true }).dispatchEvent('click')
  await expectRoute(page, 'Search')
  await expect(page.getByTestId('page_Search_search_bar_text')).toHaveText('solberg')
  await expect(railOf(page, 'Films')).toBeVisible()
  await remote.press('back')

  await expectRoute(page, 'Library Section')
  // The search that was repeated above is saved with a delay, and may have to be removed as well.
  const remove = currentPage(page).getByTestId(/^library_searches_remove/)
  const emptyMessage = currentPage(page).getByTestId('library_section_empty_message')
  await expect
    .poll(
      async () =>
        (await emptyMessage.count()) || (await remove.dispatchEvent('click', {}, { timeout: 500 }).catch(() => {})),
    )
    .toBe(1)
  await expect(emptyMessage).toHaveText('No searches yet')
  await remote.expectFocus('library-empty-button')
  await picture('library-no-searches')
  await remote.press('select')
  await expectRoute(page, 'Search')
})

test('the library of a new profile says that it is empty', async ({ page, remote, signedIn, picture }) => {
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

test('deleting the last recording leads back to the recordings, with the focus on the button for the guide', async ({
  page,
  remote,
  host,
  signedIn,
}) => {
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

test('the wallet lists a rental, and recordings count towards the recording quota', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  // The programmes of the demo's guide change daily, so the recordings get a fixed length.
  await changeProfile(page, ({ recordings }) => ({
    recordings: recordings.map(recording => ({
      ...recording,
      program: { ...recording.program, e: recording.program.s + 40 * 60 },
    })),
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

  test("a tap opens a section of the library, and the browser's back button returns", async ({
    page,
    signedIn,
    picture,
  }) => {
    await signedIn('Home', '/phone/')
    await menuEntryLocator(page, 'My Library').tap()
    await expectRoute(page, 'My Library')
    await expect(railOf(page, 'Movies').first()).toBeVisible()
    await waitForImages(page)
    await picture('library-phone')
    await pill(page, 'favorites').tap()
    await expectRoute(page, 'Library Section')
    await tab(page, 'movies').tap()
    await expect(currentPage(page).locator('[data-focus-key="grid-0"]')).toBeVisible()
    await waitForImages(page)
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

  test('the library and the wallet are in German for a profile in German', async ({ page, signedIn, picture }) => {
    await changeProfiles(page, profiles => profiles.map(profile => ({ ...profile, language: 'Deutsch' })))
    await signedIn('My Library', '/web/')
    await expect(railOf(page, 'Filme').first()).toBeVisible()
    await waitForImages(page)
    await picture('library-browser')
    await pill(page, 'watchlist').click()
    await expect(currentPage(page).locator('[data-focus-key="grid-0"]')).toBeVisible()
    await waitForImages(page)
    await picture('library-browser-watchlist')
    await openScreen(page, 'Wallet')
    await expect(currentPage(page).getByTestId('wallet_transactions_header_row')).toBeVisible()
    await picture('wallet-browser')
  })
})
