// Every page of the application opens with something to show and can be left, on each kind of device that has it.
import type { Page } from '@playwright/test'
import { ACCOUNT_ROUTES, MENU_ROUTES, PLAYER_ROUTES, START_ROUTES } from '../src/app/routes/routeNames'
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
 * These are no place to stay, at least not without the steps before them: what they lead to shows in their place. They
 * come last, in this order, for most leave nothing of the pages before them.
 */
const LEADS_ON: Partial<Record<PageName, PageName>> = {
  Forgot_NewPassword: 'Forgot',
  Loader: 'Profiles',
  NoInternet: 'Profiles',
  Anonymous: 'Profiles',
}

const lastly = (names: readonly PageName[]) => [
  ...names.filter(name => !(name in LEADS_ON)),
  ...(Object.keys(LEADS_ON) as PageName[]).filter(name => names.includes(name)),
]
const OF_STRANGERS = lastly(['Language', 'Login', 'Sharing', ...ACCOUNT_ROUTES])
const others = (names: readonly PageName[]) =>
  lastly(names.filter(name => name !== 'Home' && !OF_STRANGERS.includes(name)))
const inMenu = others(MENU_ROUTES)

/** Each begins with a sign-in, and is short enough for a busy machine. */
const GROUPS: Record<string, readonly PageName[]> = {
  'the first pages of the menu': inMenu.slice(0, 17),
  'the next pages of the menu': inMenu.slice(17, 34),
  'the last pages of the menu': inMenu.slice(34),
  'the players': others(PLAYER_ROUTES),
  'the pages of the start': others(START_ROUTES),
}

/** Nothing lies below what these show: a browser's own button would leave the site. */
const startsAnew = (name: PageName) => name === 'Login' || LEADS_ON[name] === 'Profiles'

/** Some pages ask first whether the viewer wants that. */
async function leave(page: Page, name: PageName, build: Build): Promise<void> {
  if (build === '/') await page.keyboard.press('Escape')
  else if (startsAnew(name)) return
  else await pressBrowserBack(page)
  const shown = LEADS_ON[name] ?? name
  const isAnswered = async () =>
    (await page.locator(`[data-route="${shown}"]`).count()) === 0 || (await page.getByRole('dialog').count()) > 0
  await expect.poll(isAnswered, { message: 'back leads away' }).toBe(true)
}

for (const [device, options, build] of EVERY_DEVICE) {
  test.describe(device, () => {
    test.use(options)

    for (const [group, names] of Object.entries(GROUPS)) {
      test(`${group} open, and can be left`, async ({ page, remote, operator, signedIn, picture }) => {
        test.slow()
        await signedIn('Home', build)
        await expectHomeLoaded(page)
        // What is played meanwhile changes the places of the row, not its titles.
        let pressed = ''
        if (device === 'television') {
          await remote.press('down', 'down', 'right')
          await remote.expectFocus('home-rail-0-1')
          pressed = await accessibleName(focused(page))
        }
        for (const name of names) {
          await test.step(name, async () => {
            if (!(await hasPage(page, name))) return
            operator.requests.length = 0
            await PAGE_OPENERS[name](page)
            const shown = LEADS_ON[name] ?? name
            await expectNoFaults(page, shown)
            await picture(`page-${device}-${name}`)
            if (device === 'browser') await expectStateKeptOnResize(page, operator)
            await leave(page, name, build)
            await openScreen(page, 'Home')
            await expectRoute(page, 'Home')
            if (pressed && shown === name) await expectFocusOn(page, pressed)
          })
        }
      })
    }

    test('the pages of strangers open, and can be left', async ({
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
      for (const name of OF_STRANGERS) {
        await test.step(name, async () => {
          await host.call('navigation', 'startAt', 'Login')
          await expectRoute(page, 'Login')
          await PAGE_OPENERS[name](page)
          const shown = LEADS_ON[name] ?? name
          await expectNoFaults(page, shown)
          await picture(`page-${device}-${name}`)
          // The code's page leads on to the form after a moment.
          if (device === 'browser' && name !== 'Code') await expectStateKeptOnResize(page, operator)
          await leave(page, name, build)
        })
      }
    })
  })
}
