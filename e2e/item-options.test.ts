// The options of a card: a drawer by remote control, a sheet under the finger.
import type { Page } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import { BROWSER_AND_PHONE, phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { enterCode, lockFilm } from './steps/lockCode'
import { expectPlaying } from './steps/playerSteps'
import { focused } from './steps/railSteps'
import { expectRoute } from './steps/route'

const action = (page: Page, name: string) => page.getByTestId(`grid_list_actions_${name}_pressable_element`)

test.beforeEach(({ page }) =>
  changeDescriptor(page, ({ screens }) => {
    const home = screens!.find(screen => screen.type === 'Home')!
    const content = home.content!.filter(entry => entry.grid_list_rails)
    // The cards leave no room for a way to the guide.
    for (const { grid_list_rails } of content) Object.assign(grid_list_rails!.content!, { show_epg_block: true })
    Object.assign(home, { hero: [], content })
  }),
)

test('the drawer closes by left and by back, and leads to the details', async ({ page, remote, signedIn, picture }) => {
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

test('the code takes the place of the drawer, and is asked only once', async ({ page, remote, signedIn }) => {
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

  test('the sheet comes back from a short pull, closes by a long one, and plays', async ({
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
    /** It begins on a row, which must not take it for a press. */
    const pull = async (down: number) => {
      const { x, y } = (await action(page, 'play').boundingBox())!
      const at = (by: number) => [{ x: x + 100, y: y + 10 + by }]
      await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) })
      for (const by of [down / 2, down]) {
        await touch.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(by) })
      }
      await expect(sheet).toHaveCSS('transform', `matrix(1, 0, 0, 1, 0, ${down})`)
      // No fling: the browser would take the next tap for a brake.
      await page.waitForTimeout(200)
      await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
    }

    await openSheet()
    await picture('options-sheet')
    await pull(30)
    await expect(sheet).toHaveCSS('transform', 'matrix(1, 0, 0, 1, 0, 0)')
    await pull(100)
    await expect(sheet).toHaveCount(0)
    await expectRoute(page, 'Home')

    await openSheet()
    await action(page, 'play').tap()
    await expectPlaying(page)
    await expect(sheet).toHaveCount(0)
  })
})

for (const [name, device, build] of BROWSER_AND_PHONE) {
  test.describe(`by the keyboard of a ${name}`, () => {
    test.use(device)

    test('Tab leads through the options and stays with them', async ({ page, signedIn }) => {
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

// A drawer that came late would open behind the page that the next presses lead to, and never get the focus.
test('the drawer opens with the press, however slow the line is', async ({ page, remote, signedIn }) => {
  await signedIn()
  await remote.expectFocus('grid-list-card-0-0-0')
  await page.route(/assets\/.*\.js/, () => {})
  await remote.press('right', 'select')
  await expect(focused(page)).toHaveText('Play')
})
