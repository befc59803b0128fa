// A viewer's path from the sign-in to the sign-out, by touch on a phone and by mouse in a browser.
import type { Locator, Page } from '@playwright/test'
import { browser, phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { currentPage, menuEntryLocator, pressBrowserBack } from './steps/menuSteps'
import { expectPlaying, video } from './steps/playerSteps'
import { expectRoute } from './steps/route'
import { profileAt } from './steps/signInSteps'

/**
 * Gives the pixels by which the page is wider than the window. Either the root element or the body
 * can be the wider one, so the larger counts: widths of 390 and 402 in a window of 390 give 12,
 * and 0 means that nothing sticks out.
 */
const horizontalOverflow = (page: Page) =>
  page.evaluate(() => Math.max(document.documentElement.scrollWidth, document.body.scrollWidth) - innerWidth)

/**
 * Takes the largest offset of the vertical lists in the container. The leading 0 is the result
 * when there are none, as Math.max without arguments would return -Infinity.
 */
const scrolledDown = (container: Locator) =>
  container.evaluate(element =>
    Math.max(0, ...Array.from(element.querySelectorAll('.scrolls-y'), view => view.scrollTop)),
  )

for (const [name, device, build, isTouched] of [
  ['the phone application', phone, '/phone/', true],
  ['the web site', browser, '/web/', false],
  ['the web site on a phone', phone, '/web/', true],
] as const) {
  test.describe(name, () => {
    test.use({ ...device, deviceScaleFactor: 1 })

    test('sign-in, profile, guide, a film, back and sign-out', async ({ page, picture }) => {
      const press = (control: Locator) => (isTouched ? control.tap() : control.click())
      const expectArrival = async (route: string) => {
        await expectRoute(page, route)
        expect(await horizontalOverflow(page)).toBe(0)
      }
      const takeScreenshot = (step: string) => picture(`road-${name.replaceAll(' ', '-')}-${step}`)

      await page.goto(build)
      await press(page.getByText('English'))
      await page.getByTestId('login_username_input').fill('demo')
      await page.getByTestId('login_password_input').fill('demo')
      await takeScreenshot('1-login')
      await press(page.locator('[data-focus-key="submit-button"]'))
      await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
      await takeScreenshot('2-profiles')
      await press(profileAt(page, 0))
      await expectArrival('Home')
      // A locator is looked up again at each use, so this one can still find the film after the
      // visit to the guide, even if the page has been rebuilt.
      const film = currentPage(page)
        .getByTestId(/^item_movies_the_harbour_keeps_count_pressable_element/)
        .first()
      await expect(film).toBeAttached()
      await takeScreenshot('3-home')

      await press(menuEntryLocator(page, 'TV Guide'))
      await expectArrival('TV Guide')
      await expect(currentPage(page).getByRole('button').first()).toBeVisible()
      await takeScreenshot('4-guide')
      await press(menuEntryLocator(page, 'Home'))
      await expectArrival('Home')

      await press(film)
      await expectArrival('Movie')
      const play = currentPage(page)
        .getByRole('button', { name: /^(Play|Continue)/ })
        .first()
      await expect(play).toBeVisible()
      await takeScreenshot('5-details')
      // The film was pressed on a page that may have been scrolled, and its own page must still
      // open at the top.
      expect(await scrolledDown(currentPage(page))).toBe(0)
      await press(play)
      await expectPlaying(page)
      await takeScreenshot('6-player')

      // The first press may only hide the controls.
      await expect(async () => {
        // Back is pressed only while a video exists. Without this check, a repeated attempt after
        // the player has closed would go one page too far, from the film to Home.
        if ((await video(page).count()) > 0) await pressBrowserBack(page)
        await expect(video(page)).toHaveCount(0, { timeout: 3000 })
      }).toPass()
      await expectArrival('Movie')
      await pressBrowserBack(page)
      await expectArrival('Home')
      expect(new URL(page.url()).pathname).toBe(build)

      // A wheel event goes to what is under the mouse, so the mouse is first put over the page,
      // which then scrolls up before the menu is used.
      if (!isTouched) await page.mouse.move(600, 400).then(() => page.mouse.wheel(0, -5000))
      await press(menuEntryLocator(page, 'Account'))
      await expectArrival('Settings')
      await expect(page.getByRole('button', { name: 'Sign out' })).toBeVisible()
      await takeScreenshot('7-account')
      await press(page.getByRole('button', { name: 'Sign out' }))
      await expectArrival('Login')
    })
  })
}
