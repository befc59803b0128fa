// Under every navigator type, on every kind of device, a viewer opens a section and returns.
import type { Page } from '@playwright/test'
import { browser, phone, tablet, television, turn } from './devices'
import { expectFilledHome } from './filledHome'
import { expect, test } from './fixtures'
import { entry, front, openVariant, pressBrowserBack } from './menuSteps'
import type { Key, Remote } from './remote'
import { expectRoute } from './route'

/** By what each menu is found, and by which keys a remote gets into it and along it. */
const MENUS = {
  drawer: { id: 'drawer_menu_view_container', into: 'left', along: 'down' },
  rail: { id: 'left_menu_view_container', into: 'left', along: 'down' },
  tabs: { id: 'bottom_menu_view_container', into: 'down', along: 'right' },
  top: { id: 'top_menu_view_container', into: 'up', along: 'right' },
  words: { id: 'topleft_menu_view_container', into: 'up', along: 'right' },
  pill: { id: 'split_top_bottom_pill_anchor', into: 'down', along: 'right' },
} as const

/**
 * Derived from the keys above, so the table can't name a menu that has no test id and no keys.
 */
type Menu = keyof typeof MENUS

/**
 * The first four columns follow the order of DEVICES and are read by its index. The fifth is the
 * tablet after it has been turned: "leftmenu" has a rail there at first and tabs afterwards.
 */
const TABLE: Record<string, [television: Menu, browser: Menu, phone: Menu, tablet: Menu, turned: Menu]> = {
  drawer: ['drawer', 'drawer', 'drawer', 'drawer', 'tabs'],
  leftmenu: ['rail', 'rail', 'rail', 'rail', 'tabs'],
  bottommenu: ['tabs', 'tabs', 'tabs', 'tabs', 'tabs'],
  topmenu: ['top', 'top', 'tabs', 'top', 'top'],
  topleftmenu: ['words', 'words', 'tabs', 'words', 'words'],
  splitmenu: ['drawer', 'drawer', 'pill', 'rail', 'rail'],
  splittopbottom: ['drawer', 'pill', 'tabs', 'pill', 'pill'],
}

const DEVICES = [
  ['television', television, '/'],
  ['browser', browser, '/web/'],
  ['phone', { ...phone, deviceScaleFactor: 1 }, '/phone/'],
  ['tablet', { ...tablet, deviceScaleFactor: 1 }, '/phone/'],
] as const

/**
 * The key is pressed before the focus is checked, so at least one press is sent even if the focus
 * already matches. A mismatch throws, and toPass then presses again after 20 ms.
 */
async function pressUntil(remote: Remote, key: Key, focusKey: RegExp) {
  await expect(async () => {
    await remote.press(key)
    expect(await remote.focused()).toMatch(focusKey)
  }).toPass({ intervals: [20] })
}

/**
 * The ratio of 0.99 leaves room for fractional pixels. The active entry has to be in view too,
 * because a long menu could have scrolled it out.
 */
async function expectMenu(page: Page, menu: Menu, active: string) {
  await expect(page.getByTestId(MENUS[menu].id)).toBeInViewport({ ratio: 0.99 })
  await expect(entry(page, active)).toHaveAttribute('aria-current', 'page')
  await expect(entry(page, active)).toBeInViewport()
}

for (const [column, [device, options, build]] of DEVICES.entries()) {
  test.describe(device, () => {
    test.use(options)

    for (const [variant, menus] of Object.entries(TABLE)) {
      // The index is 0 to 3 here and each row has five menus, so the value exists. For "splitmenu"
      // on the tablet, index 3 gives the rail.
      const menu = menus[column]!
      test(`"${variant}" is drawn as ${menu}`, async ({ page, remote, picture }) => {
        await openVariant(page, variant, build)
        await expectMenu(page, menu, 'Home')
        if (device === 'television') await expectFilledHome(page)
        else await expect(page.getByText('Top picks')).toBeAttached()
        await picture(`navigator-${device}-${variant}-home`)

        if (device === 'television') {
          // Home is the current page, so its entry is the one the focus should meet first. With a
          // rail the keys are left and then down, with tabs down and then right.
          await pressUntil(remote, MENUS[menu].into, /^menuitem-Home$/)
          await pressUntil(remote, MENUS[menu].along, /^menuitem-Series$/)
          await remote.press('select')
        } else await entry(page, 'Series')[device === 'browser' ? 'click' : 'tap']()
        await expectRoute(page, 'Series')
        await expectMenu(page, menu, 'Series')
        await expect(front(page).locator('[data-focused]').first()).toBeAttached()
        await expect(
          front(page)
            .getByTestId(/^item_series.*_pressable_element/)
            .first(),
        ).toBeInViewport()
        await picture(`navigator-${device}-${variant}`)

        if (device === 'tablet') {
          await turn(page)
          // Turning may replace the whole menu, but it must neither change the page nor lose the
          // mark on Series.
          await expectMenu(page, menus[4], 'Series')
          await expectRoute(page, 'Series')
          await picture(`navigator-turned-${variant}`)
        }

        // A remote has its own Back key. The other devices go through the browser's history, which
        // also has to lead back to Home.
        if (device === 'television') await remote.press('back')
        else await pressBrowserBack(page)
        await expectRoute(page, 'Home')
        await expect(front(page).locator('[data-focused]').first()).toBeAttached()
      })
    }
  })
}
