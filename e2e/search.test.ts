import type { Page } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import { browser, phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { currentPage, menuEntryLocator, pressBrowserBack, waitForImages } from './steps/menuSteps'
import { changeProfiles } from './steps/profilePicker'
import { focused, railOf } from './steps/railSteps'
import type { Remote } from './steps/remote'
import { expectRoute } from './steps/route'
import { shiftGuideToNoon } from './steps/shiftGuideToNoon'

const bar = (page: Page) => page.getByTestId('page_Search_search_bar_text')
const chips = (page: Page) => page.locator('[data-testid^="search_history_chip_"]')
const titleIn = (page: Page, rail: string) => railOf(page, rail).getByRole('button').first()

/** Types with the arrow keys on the on-screen keyboard of a television. */
async function typeWithArrows(page: Page, remote: Remote, text: string) {
  const rows = ['abcdef', 'ghijkl', 'mnopqr', 'stuvwx', 'yz1234', '567890']
  const cellOf = (key: string) => {
    const row = rows.findIndex(keys => keys.includes(key))
    return [row, rows[row]!.indexOf(key)] as const
  }
  for (const letter of text) {
    const [, current = 'a'] = /^keyboard-key-(.)$/.exec((await remote.focused()) ?? '') ?? []
    const [fromRow, fromColumn] = cellOf(current)
    const [row, column] = cellOf(letter)
    for (let step = Math.abs(row - fromRow); step > 0; step--) await remote.press(row > fromRow ? 'down' : 'up')
    for (let step = Math.abs(column - fromColumn); step > 0; step--) {
      await remote.press(column > fromColumn ? 'right' : 'left')
    }
    await remote.expectFocus(`keyboard-key-${letter}`)
    await remote.press('select')
  }
  await expect(bar(page)).toHaveText(text)
}

test('three letters find a film, a suggestion finds more, and past searches can be removed', async ({
  page,
  remote,
  host,
  signedIn,
  operator,
  picture,
}) => {
  const searchedTexts = () =>
    operator.requests.filter(({ path }) => path.endsWith('/search/get')).map(({ query }) => query.q)
  await host.preset('guard', { ms: 600_000 })
  await signedIn('Search')
  await remote.expectFocus('keyboard-key-a')
  await expect(railOf(page, 'Trending now').first()).toBeVisible()
  await expect(chips(page)).toHaveCount(2)
  await waitForImages(page)
  await picture('search')

  await typeWithArrows(page, remote, 'sol')
  await expect(titleIn(page, 'Films')).toBeVisible()
  await expect(titleIn(page, 'Actors')).toBeVisible()
  await expect(railOf(page, 'Trending now')).toHaveCount(0)
  // The results don't take the focus from the keyboard.
  await remote.expectFocus('keyboard-key-l')
  expect(searchedTexts()).toEqual(['sol'])
  await waitForImages(page)
  await picture('search-hits')

  await expect.poll(async () => (await remote.focused())?.startsWith('suggestion') || remote.press('down')).toBe(true)
  await expect(chips(page).first()).toHaveText('sol')
  await remote.press('down')
  await remote.expectFocus('suggestion-tile-1')
  const name = (await focused(page).textContent()) ?? ''
  await remote.press('select')
  await expect(bar(page)).toHaveText(name)
  await expect.poll(searchedTexts).toEqual(['sol', name])
  await expect(focused(page)).toHaveText(name)
  await picture('search-suggestion')

  await remote.press('right')
  await remote.expectFocus('search-bar')
  await remote.press('down')
  await expect(focused(page)).toHaveAccessibleName('sol')
  // A quick second press must not remove the next search as well.
  await remote.press('right', 'select', 'select')
  await expect(focused(page)).toHaveAttribute('data-testid', /^search_history_remove_harbour/)
  await remote.press('select')
  await expect(chips(page)).toHaveText(['harbour', 'solberg'])
  for (const count of [1, 0]) {
    await focused(page)
      .locator('..')
      .getByTestId(/^search_history_remove/)
      .dispatchEvent('click')
    await expect(chips(page)).toHaveCount(count)
  }
  await expect(focused(page)).toBeInViewport()
  await picture('search-without-past')
})

test('an unpaid film asks for payment, and a failed search is repeated when the network returns', async ({
  page,
  remote,
  signedIn,
  operator,
  picture,
  expectedErrors,
}) => {
  await changeDescriptor(page, ({ screens = [] }) => {
    const films = screens.find(screen => screen.type === 'Search')!.content!.find(rail => rail.rectangle_rails)
    Object.assign(films!.rectangle_rails!.content!, { play_directly: true })
  })
  await signedIn('Search')
  await remote.expectFocus('keyboard-key-a')
  await typeWithArrows(page, remote, 'juno')
  const film = titleIn(page, 'Films')
  await expect(film).toBeVisible()
  // "o" is in the third of six columns, so the fourth press leads to the search field.
  await remote.press('right', 'right', 'right', 'right')
  await remote.expectFocus('search-bar')
  await remote.press('down', 'down')
  await expect(film).toHaveAttribute('data-focused')
  await waitForImages(page)
  await picture('search-focus')
  await remote.press('select')
  await remote.expectFocus('payperview-rent')
  await remote.press('back')
  await expect(film).toHaveAttribute('data-focused')

  expectedErrors.push(/503/)
  const restore = operator.rule({ path: '/search/get', status: 503 })
  await remote.press('left')
  await expect.poll(remote.focused).toMatch(/^keyboard-key-/)
  await page.evaluate("document.querySelector('[data-focus-key=keyboard-key-x]').click()")
  const message = page.getByTestId('search_empty_title_text')
  await expect(message).toHaveText(/^The service isn’t available/)
  await picture('search-failed')
  restore()
  await page.evaluate(() => window.dispatchEvent(new Event('online')))
  await expect(message).toHaveText(/^No /)
})

test.describe('on a phone', () => {
  test.use(phone)

  test('a search by touch shows results or says that there are none, and Back returns from a title to the results', async ({
    page,
    signedIn,
    picture,
  }) => {
    await signedIn('Home', '/phone/')
    await menuEntryLocator(page, 'Search').tap()
    await expectRoute(page, 'Search')
    const field = currentPage(page).getByRole('textbox')
    await expect(railOf(page, 'Trending now').first()).toBeVisible()
    await waitForImages(page)
    await picture('search-phone')
    await field.fill('a word that nobody knows')
    await expect(currentPage(page).getByTestId('search_empty_title_text')).toHaveText(
      'No results for "a word that ..."',
    )
    await picture('search-phone-none')
    await field.fill('harb')
    await expect(titleIn(page, 'Films')).toBeVisible()
    await waitForImages(page)
    await picture('search-phone-hits')
    await titleIn(page, 'Films').tap()
    await expectRoute(page, 'Movie')
    await pressBrowserBack(page)
    await expectRoute(page, 'Search')
    await expect(field).toHaveValue('harb')
    await expect(titleIn(page, 'Films')).toBeVisible()
  })
})

test.describe('in a browser', () => {
  test.use(browser)

  test('a search for the current programme finds its channel, in German', async ({ page, signedIn, picture }) => {
    await changeProfiles(page, profiles => profiles.map(profile => ({ ...profile, language: 'Deutsch' })))
    await shiftGuideToNoon(page)
    const guide = page.waitForResponse(/channels\/epg\/li1_/)
    await signedIn('Search', '/web/')
    await expect(railOf(page, 'Gerade angesagt').first()).toBeVisible()
    await waitForImages(page)
    await expect(currentPage(page).getByRole('textbox')).toBeFocused()
    await expect(currentPage(page).getByRole('textbox')).toBeInViewport()
    await picture('search-browser')

    const rows: { n: string; epg: { n: string; s: number; e: number }[] }[] = await (await guide).json()
    const now = Date.now() / 1000
    const { n: channel, epg } = rows[0]!
    await currentPage(page)
      .getByRole('textbox')
      .fill(epg.find(({ s, e }) => s <= now && now < e)!.n)
    await expect(railOf(page, 'Sender').getByRole('button', { name: channel }).first()).toBeVisible()
    await waitForImages(page)
    await picture('search-browser-hits')
  })
})
