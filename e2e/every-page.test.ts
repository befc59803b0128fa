// Opens the application's pages one after another, and checks them for faults.
import type { Page } from '@playwright/test'
import { ACCOUNT_ROUTES, MENU_ROUTES, PLAYER_ROUTES, START_ROUTES } from '../src/base/app/routes/routeNames'
import { EVERY_DEVICE } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { openScreen, pressBrowserBack } from './steps/menuSteps'
import { expectNoFaults } from './steps/pageFaults'
import { hasPage, PAGE_OPENERS, type PageName } from './steps/pageOpeners'
import { accessibleName, expectFocusOn, focused } from './steps/railSteps'
import { expectStateKeptOnResize } from './steps/resizing'
import { expectRoute } from './steps/route'
import { type Build, chooseEnglish } from './steps/signInSteps'

/**
 * Pages that redirect to another one in these tests. They are visited last, because some of them close the other pages.
 */
const REDIRECTS: Partial<Record<PageName, PageName>> = {
  Forgot_NewPassword: 'Forgot',
  Loader: 'Profiles',
  NoInternet: 'Profiles',
  Anonymous: 'Profiles',
}

const redirectsLast = (names: readonly PageName[]) => [
  ...names.filter(name => !(name in REDIRECTS)),
  ...(Object.keys(REDIRECTS) as PageName[]).filter(name => names.includes(name)),
]
const SIGNED_OUT_PAGES = redirectsLast(['Language', 'Login', 'Sharing', ...ACCOUNT_ROUTES])
const signedInPages = (names: readonly PageName[]) =>
  redirectsLast(names.filter(name => name !== 'Home' && !SIGNED_OUT_PAGES.includes(name)))
const inMenu = signedInPages(MENU_ROUTES)

/** A single test of all pages would take too long. */
const GROUPS: Record<string, readonly PageName[]> = {
  'the first pages of the menu': inMenu.slice(0, 17),
  'the next pages of the menu': inMenu.slice(17, 34),
  'the last pages of the menu': inMenu.slice(34),
  'the players': signedInPages(PLAYER_ROUTES),
  'the pages of the start': signedInPages(START_ROUTES),
}

/** These pages have none below them, so the browser's back button would leave the site. */
const isLowestPage = (name: PageName) => name === 'Login' || REDIRECTS[name] === 'Profiles'

/** Expects Back to close the page or to open a dialog. */
async function leave(page: Page, name: PageName, build: Build): Promise<void> {
  if (build === '/') await page.keyboard.press('Escape')
  else if (isLowestPage(name)) return
  else await pressBrowserBack(page)
  const visiblePage = REDIRECTS[name] ?? name
  const hasReacted = async () =>
    (await page.locator(`[data-route="${visiblePage}"]`).count()) === 0 || (await page.getByRole('dialog').count()) > 0
  await expect.poll(hasReacted, { message: 'back leads away' }).toBe(true)
}

for (const [device, options, build] of EVERY_DEVICE) {
  test.describe(device, () => {
    test.use(options)

    for (const [group, names] of Object.entries(GROUPS)) {
      test(`${group} open, and can be left`, async ({ page, remote, operator, expectedErrors, signedIn, picture }) => {
        test.slow()
        // The demo has no screens for these pages.
        expectedErrors.push(/no screen "(Education|Purchases|Rentals)"/)
        await signedIn('Home', build)
        await expectHomeLoaded(page)
        // The focused title is identified by its name, because the players change the sequence of this rail.
        let focusedTitle = ''
        if (device === 'television') {
          await remote.press('down', 'down', 'right')
          await remote.expectFocus('home-rail-0-1')
          focusedTitle = await accessibleName(focused(page))
        }
        for (const name of names) {
          await test.step(name, async () => {
            if (!(await hasPage(page, name))) return
            operator.requests.length = 0
            await PAGE_OPENERS[name](page)
            const visiblePage = REDIRECTS[name] ?? name
            await expectNoFaults(page, visiblePage)
            await picture(`page-${device}-${name}`)
            if (device === 'browser') await expectStateKeptOnResize(page, operator)
            await leave(page, name, build)
            await openScreen(page, 'Home')
            await expectRoute(page, 'Home')
            if (focusedTitle && visiblePage === name) await expectFocusOn(page, focusedTitle)
          })
        }
      })
    }

    test('the pages of signed-out viewers open, and can be left', async ({
      page,
      remote,
      host,
      operator,
      expectedErrors,
      picture,
    }) => {
      test.slow()
      // A new guest has no documents yet.
      expectedErrors.push(/proxy/)
      await page.goto(build)
      if (device === 'television') await chooseEnglish(remote)
      else await page.getByText('English', { exact: true }).click()
      for (const name of SIGNED_OUT_PAGES) {
        await test.step(name, async () => {
          await host.call('navigation', 'startAt', 'Login')
          await expectRoute(page, 'Login')
          await PAGE_OPENERS[name](page)
          const visiblePage = REDIRECTS[name] ?? name
          await expectNoFaults(page, visiblePage)
          await picture(`page-${device}-${name}`)
          // Without an account, the page `Code` soon leads to the sign-in form.
          if (device === 'browser' && name !== 'Code') await expectStateKeptOnResize(page, operator)
          await leave(page, name, build)
        })
      }
    })
  })
}
