/*
 * Drives the app in a real browser against a demo server and checks that marking a film as a
 * favourite reaches both the screen and the stored profile document. The remote-control tests
 * share one path: sign in, move to the film, press the favourite entry, then look at the heart,
 * the queue of pending changes and the PUT requests that the server received. The failure tests
 * break that path at the network or at the server and expect the change to be saved later. The
 * last tests use the button on the film's own page, for its accessible state and for a second tab.
 */
import type { Page } from '@playwright/test'
import type { DemoServer } from '../demo/server'
import { BROWSER_AND_PHONE, browser } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { currentPage, menuEntryLocator } from './steps/menuSteps'
import { PAGE_OPENERS } from './steps/pageOpeners'
import { expectFocusOn, goToRail } from './steps/railSteps'
import type { Remote } from './steps/remote'
import { chooseFirstProfile, signInAddress } from './steps/signInSteps'
import { storedDocument } from './steps/storedDocument'
import { storedPendingChanges } from './steps/storedPendingChanges'

const FILM = 'The Harbour Keeps Count'

/**
 * Searches only inside the focused element, so the film must have the focus when this is checked.
 */
const heart = (page: Page) => page.locator('[data-focused] [data-testid*="favorite"]').first()

/**
 * Counts attempts, including those that the server answers with an error. The document's address
 * is in the `url` parameter, and requests without one are skipped.
 */
const writes = ({ requests }: DemoServer) =>
  requests.filter(({ method, query }) => method === 'PUT' && query.url?.includes('profile_a1.json')).length

/**
 * The list is turned into text so that a title can be found in it without knowing the shape of an
 * entry.
 */
const storedFavorites = async (page: Page): Promise<string> =>
  JSON.stringify((await storedDocument(page, 'profile_a1.json')).favorites.movies)

async function pressFavorite(page: Page, remote: Remote) {
  // Enter stays down until the menu entry has the focus, so the length of the press follows the
  // app instead of a fixed delay.
  await page.keyboard.down('Enter')
  await remote.expectFocus('quickmenu-favorite')
  await page.keyboard.up('Enter')
  await remote.press('select')
  await expectFocusOn(page, FILM)
}

test('a favourite shows at once, is saved once, and is still there after a restart', async ({
  page,
  remote,
  signedIn,
  operator,
}) => {
  await signedIn()
  await goToRail(page, remote, 'Top picks', FILM)
  await pressFavorite(page, remote)
  await expect(heart(page)).toBeAttached()
  // The empty queue is awaited first; otherwise the writes could be counted before the request was
  // sent.
  await expect.poll(() => storedPendingChanges(page)).toEqual([])
  expect(writes(operator)).toBe(1)
  expect(await storedFavorites(page)).toContain(FILM)

  await page.reload()
  await chooseFirstProfile(page)
  await goToRail(page, remote, 'Top picks', FILM)
  await expect(heart(page)).toBeAttached()
})

test('a favourite that is set offline stays on the device until the network returns', async ({
  page,
  remote,
  signedIn,
  operator,
  network,
}) => {
  await signedIn()
  await goToRail(page, remote, 'Top picks', FILM)
  // The requests fail before the network is reported as lost, because a television then leaves Home.
  await page.route('**/proxy/**', route => route.abort('internetdisconnected'))
  await pressFavorite(page, remote)
  await expect(heart(page)).toBeAttached()
  await network(false)
  await expect(page.locator('[data-route="NoInternet"]')).toBeAttached({ timeout: 20_000 })
  expect(await storedPendingChanges(page)).toMatchObject([{ kind: 'favorite', contentType: 'Movies' }])
  // Aborted requests never leave the browser, so the server has seen none.
  expect(writes(operator)).toBe(0)

  // Lifted before the network is reported as back, or the renewed attempt would be aborted too.
  await page.unroute('**/proxy/**')
  await network(true)
  await expect.poll(() => storedPendingChanges(page)).toEqual([])
  expect(writes(operator)).toBe(1)
  expect(await storedFavorites(page)).toContain(FILM)
})

test('a favourite that the service failed to save survives a restart, and is saved then', async ({
  page,
  remote,
  signedIn,
  operator,
  expectedErrors,
}) => {
  expectedErrors.push(/status of 500/)
  await signedIn()
  await goToRail(page, remote, 'Top picks', FILM)
  // Only PUT fails, so the document can still be read during the outage.
  const endOutage = operator.rule({ path: 'profile_a1.json', method: 'PUT', status: 500 })
  await pressFavorite(page, remote)
  await expect.poll(() => writes(operator)).toBeGreaterThan(0)
  await page.reload()
  // Shows that the later save comes from the kept change and not from the first attempt.
  expect(await storedFavorites(page)).not.toContain(FILM)
  endOutage()
  await chooseFirstProfile(page)
  await expect.poll(() => storedFavorites(page)).toContain(FILM)
  await goToRail(page, remote, 'Top picks', FILM)
  await expect(heart(page)).toBeAttached()
})

for (const [name, device, build] of BROWSER_AND_PHONE) {
  test.describe(`with a ${name}`, () => {
    test.use(device)
    test("a film's page tells screen reader users whether the film is a favourite", async ({ page, signedIn }) => {
      await signedIn('Home', build)
      await PAGE_OPENERS.Movie(page)
      const button = currentPage(page).getByRole('button', { name: 'Favorite' })
      await expect(button).toHaveAttribute('aria-pressed', 'false', { timeout: 30_000 })
      await button.click()
      await expect(button).toHaveAttribute('aria-pressed', 'true')
    })
  })
}

test.describe('in two tabs', () => {
  test.use(browser)
  test('a favourite that is set in one tab appears in the library of the other', async ({ page, signedIn }) => {
    test.slow()
    await signedIn('Home', '/web/')
    const otherTab = await page.context().newPage()
    await otherTab.goto(signInAddress('demo', '/web/'))
    await chooseFirstProfile(otherTab)
    await menuEntryLocator(otherTab, 'My Library').click()
    const films = currentPage(otherTab).locator('[data-focus-key^="library-favorites-Movies-"]')
    await expect(films.first()).toBeVisible({ timeout: 30_000 })
    // `count()` doesn't wait, so the first film must be visible before this. The library may
    // already hold favourites, hence the comparison with a starting number.
    const before = await films.count()

    await PAGE_OPENERS.Movie(page)
    const button = currentPage(page).getByRole('button', { name: 'Favorite' })
    await button.dispatchEvent('click')
    await expect(films).toHaveCount(before + 1)
    await button.dispatchEvent('click')
    await expect(films).toHaveCount(before)
  })
})
