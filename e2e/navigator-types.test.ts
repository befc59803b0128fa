// The menu that each navigator type shows on each kind of device.
import type { Page } from '@playwright/test'
import type { NavigatorType } from '../src/base/app/routes/navigatorTypes'
import { EVERY_DEVICE, rotateDevice } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { currentPage, menuEntryLocator, openVariant, pressBrowserBack } from './steps/menuSteps'
import type { Key, Remote } from './steps/remote'
import { expectRoute } from './steps/route'

/** The test id of each menu, and the keys of a remote that lead into the menu and along its entries. */
const MENUS = {
  drawer: { id: 'drawer_menu_view_container', into: 'left', along: 'down' },
  sidebar: { id: 'left_menu_view_container', into: 'left', along: 'down' },
  tabs: { id: 'bottom_menu_view_container', into: 'down', along: 'right' },
  top: { id: 'top_menu_view_container', into: 'up', along: 'right' },
  topLeft: { id: 'topleft_menu_view_container', into: 'up', along: 'right' },
  pill: { id: 'split_top_bottom_pill_anchor', into: 'down', along: 'right' },
} as const

type Menu = keyof typeof MENUS

/**
 * The table below must have a row for each type that remains, so a type added to NavigatorType
 * stops this from compiling until its menus are listed.
 */
type Supported = Exclude<NavigatorType, 'Top Large Menu'>

/**
 * A row is read by position: the first four menus belong to the devices in the order of
 * EVERY_DEVICE, and the last one to the tablet once it is rotated.
 */
const EXPECTED_MENUS: Record<
  Supported,
  [television: Menu, browser: Menu, phone: Menu, tablet: Menu, rotatedTablet: Menu]
> = {
  Drawer: ['drawer', 'drawer', 'drawer', 'drawer', 'tabs'],
  'Left Menu': ['sidebar', 'sidebar', 'sidebar', 'sidebar', 'tabs'],
  'Bottom Menu': ['tabs', 'tabs', 'tabs', 'tabs', 'tabs'],
  'Top Menu': ['top', 'top', 'tabs', 'top', 'top'],
  'Top Left Menu': ['topLeft', 'topLeft', 'tabs', 'topLeft', 'topLeft'],
  'Split Menu': ['drawer', 'drawer', 'pill', 'sidebar', 'sidebar'],
  'Split Top + Bottom': ['drawer', 'pill', 'tabs', 'pill', 'pill'],
}

/** The demo's package with this menu. */
const variantOf = (type: string) => type.toLowerCase().replace(/[^a-z]/g, '')

/**
 * Sends the key first and looks at the focus afterwards, until the pattern matches. The callers
 * anchor their patterns with ^ and $, so a longer key that merely contains the name doesn't end
 * the loop.
 */
async function pressUntil(remote: Remote, key: Key, focusKey: RegExp) {
  await expect(async () => {
    await remote.press(key)
    expect(await remote.focused()).toMatch(focusKey)
  }).toPass({ intervals: [20] })
}

/**
 * Three things have to hold together: the menu is on screen almost completely, the entry of the
 * open page is marked as current, and that entry isn't scrolled out of view.
 */
async function expectMenu(page: Page, menu: Menu, active: string) {
  await expect(page.getByTestId(MENUS[menu].id)).toBeInViewport({ ratio: 0.99 })
  await expect(menuEntryLocator(page, active)).toHaveAttribute('aria-current', 'page')
  await expect(menuEntryLocator(page, active)).toBeInViewport()
}

/** Home's rows begin next to a menu at the side, neither under it nor far away. */
async function expectRowsNextTo(page: Page, menu: Menu) {
  // The other menus are above or below the page, where a horizontal distance says nothing.
  if (menu !== 'drawer' && menu !== 'sidebar') return
  const bar = (await page.getByTestId(MENUS[menu].id).boundingBox())!
  const title = (await currentPage(page).locator('[data-rail]').getByRole('heading').first().boundingBox())!
  // The gap runs from the right edge of the menu to the left edge of the first heading. A menu 90
  // wide at x = 0 and a heading at x = 120 give 30, and a negative gap means that the heading
  // begins under the menu.
  const distance = title.x - bar.x - bar.width
  expect(distance).toBeGreaterThanOrEqual(0)
  expect(distance).toBeLessThan(100)
}

for (const [column, [device, options, build]] of EVERY_DEVICE.entries()) {
  test.describe(device, () => {
    test.use(options)

    for (const [type, menus] of Object.entries(EXPECTED_MENUS)) {
      const menu = menus[column]!
      // The name comes from lower case without anything but letters, so "Split Top + Bottom" opens
      // the package "splittopbottom".
      const variant = variantOf(type)
      test(`"${type}" shows the menu "${menu}"`, async ({ page, remote, picture }) => {
        await openVariant(page, variant, build)
        await expectMenu(page, menu, 'Home')
        // The picture below needs a page that has finished loading. On a television this takes a
        // step of its own, elsewhere the first heading is enough.
        if (device === 'television') await expectHomeLoaded(page)
        else await expect(page.getByText('Top picks')).toBeAttached()
        await expectRowsNextTo(page, menu)
        await picture(`navigator-${device}-${variant}-home`)

        if (device === 'television') {
          // The way through the menu starts at Home, the open page. For a menu at the top, up
          // leads into it and right along it to Series.
          await pressUntil(remote, MENUS[menu].into, /^menuitem-Home$/)
          await pressUntil(remote, MENUS[menu].along, /^menuitem-Series$/)
          await remote.press('select')
        } else await menuEntryLocator(page, 'Series')[device === 'browser' ? 'click' : 'tap']()
        await expectRoute(page, 'Series')
        await expectMenu(page, menu, 'Series')
        await expect(currentPage(page).locator('[data-focused]').first()).toBeAttached()
        // A tile within the viewport shows that the content of Series has been rendered in view,
        // and not just that the route has changed.
        await expect(
          currentPage(page)
            .getByTestId(/^item_series.*_pressable_element/)
            .first(),
        ).toBeInViewport()
        await picture(`navigator-${device}-${variant}`)

        if (device === 'tablet') {
          await rotateDevice(page)
          // The rotated tablet has its own column. "Split Menu" keeps its sidebar there, while
          // "Drawer" changes to tabs.
          await expectMenu(page, menus[4], 'Series')
          await expectRoute(page, 'Series')
          await picture(`navigator-turned-${variant}`)
        }

        // Both ways have to close Series and bring Home to the front, with an element in it that
        // has the focus again.
        if (device === 'television') await remote.press('back')
        else await pressBrowserBack(page)
        await expectRoute(page, 'Home')
        await expect(currentPage(page).locator('[data-focused]').first()).toBeAttached()
      })
    }
  })
}
