// The options of a card, which open from its button.
import type { Page } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import { BROWSER_AND_PHONE, phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { enterCode, lockFilm } from './steps/parentalCode'
import { expectPlaying } from './steps/playerSteps'
import { focused } from './steps/railSteps'
import { expectRoute } from './steps/route'

const action = (page: Page, name: string) => page.getByTestId(`grid_list_actions_${name}_pressable_element`)

test.beforeEach(({ page }) =>
  changeDescriptor(page, ({ screens }) => {
    const home = screens!.find(screen => screen.type === 'Home')!
    const content = home.content!.filter(entry => entry.grid_list_rails)
    // These rails have no button for the guide, even if the descriptor asks for one.
    for (const { grid_list_rails } of content) Object.assign(grid_list_rails!.content!, { show_epg_block: true })
    Object.assign(home, { hero: [], content })
  }),
)

test('the left key and Back close the options drawer, and its Info action opens the details page', async ({
  page,
  remote,
  host,
  signedIn,
  picture,
}) => {
  // With the usual value, OK does nothing right after a dialog has closed by itself.
  await host.preset('guard', { ms: 600 })
  await signedIn()
  await remote.expectFocus('grid-list-card-0-0-0')
  await remote.press('right')
  const options = (await remote.focused()) ?? ''
  const title = page.getByTestId('item_actions_drawer_title')
  for (const key of ['left', 'back'] as const) {
    await remote.press('select')
    await expect(focused(page)).toHaveText('Play')
    await remote.press('up', 'right', 'down', 'down', 'down')
    await expect(action(page, 'info')).toHaveAttribute('data-focused')
    await expect(title).toHaveText('Where Rivers Go to Sleep')
    await picture('options-drawer')
    await remote.press(key)
    await expect(title).toHaveCount(0)
    await remote.expectFocus(options)
  }

  await remote.press('select')
  await expect(focused(page)).toHaveText('Play')
  await remote.press('down', 'down', 'select')
  await expectRoute(page, 'Movie')
  await remote.press('back')
  await remote.expectFocus(options)
  await expect(title).toHaveCount(0)
})

test('playing a locked film from the drawer asks for the code once, in place of the drawer', async ({
  page,
  remote,
  signedIn,
}) => {
  await lockFilm(page, 'm41')
  await signedIn()
  await remote.expectFocus('grid-list-card-0-0-0')
  await remote.press('right')
  const options = (await remote.focused()) ?? ''
  const play = async () => {
    await remote.press('select')
    await expect(focused(page)).toHaveText('Play')
    await remote.press('select')
    await remote.expectFocus('pin-1')
  }
  await play()
  await expect(action(page, 'play')).toHaveCount(0)
  await remote.press('back')
  await remote.expectFocus(options)

  await play()
  await enterCode(remote, '6092')
  await expectPlaying(page)
})

test.describe('on a phone', () => {
  test.use(phone)

  test('the options sheet springs back after a short drag, closes after a long one, and plays the film', async ({
    page,
    signedIn,
    picture,
  }) => {
    await signedIn('Home', '/phone/')
    await expect(page.getByTestId('views_top_part_title_text_label').first()).toBeVisible()
    await expect(page.getByTestId('views_top_part_epg_view_container')).toHaveCount(0)
    const touch = await page.context().newCDPSession(page)
    const sheet = page.getByTestId('item_actions_sheet')
    const openSheet = async () => {
      await page.locator('[data-focus-key^="grid-list-kebab"]').first().tap()
      await action(page, 'play').tap({ trial: true })
    }
    /** Drags the sheet down by one of its buttons, which must not take the drag for a press. */
    const dragDown = async (distance: number) => {
      const { x, y } = (await action(page, 'play').boundingBox())!
      const touchPointsAt = (offset: number) => [{ x: x + 100, y: y + 10 + offset }]
      await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: touchPointsAt(0) })
      for (const offset of [distance / 2, distance]) {
        await touch.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: touchPointsAt(offset) })
      }
      await expect(sheet).toHaveCSS('transform', `matrix(1, 0, 0, 1, 0, ${distance})`)
      // After a fling, Chromium would use the next tap to stop the scrolling.
      await page.waitForTimeout(200)
      await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
    }

    await openSheet()
    await picture('options-sheet')
    await dragDown(30)
    await expect(sheet).toHaveCSS('transform', 'matrix(1, 0, 0, 1, 0, 0)')
    await dragDown(100)
    await expect(sheet).toHaveCount(0)
    await expectRoute(page, 'Home')

    await openSheet()
    await action(page, 'play').tap()
    await expectPlaying(page)
    await expect(sheet).toHaveCount(0)
  })
})

for (const [name, device, build] of BROWSER_AND_PHONE) {
  test.describe(`with the keyboard of a ${name}`, () => {
    test.use(device)

    test('Tab moves through the options and starts over after the last one', async ({ page, signedIn }) => {
      await signedIn('Home', build)
      const kebab = page.locator('[data-focus-key^="grid-list-kebab"]').first()
      await kebab.focus()
      await page.keyboard.press('Enter')
      const options = page.getByRole('dialog').getByTestId(/^grid_list_actions_/)
      await expect(options.first()).toBeFocused()
      const count = await options.count()
      for (let next = 1; next <= count; next++) {
        await page.keyboard.press('Tab')
        await expect(options.nth(next % count)).toBeFocused()
      }
      await page.keyboard.press('Escape')
      await expect(kebab).toBeFocused()
    })
  })
}

// If the drawer loaded later than its card, it could open behind the next page.
test('the drawer opens at once, however slow the network is', async ({ page, remote, signedIn }) => {
  await signedIn()
  await remote.expectFocus('grid-list-card-0-0-0')
  await page.route(/assets\/.*\.js/, () => {})
  await remote.press('right', 'select')
  await expect(focused(page)).toHaveText('Play')
})
