import type { Page } from '@playwright/test'
import { expect, test } from './steps/fixtures'
import { watchFocus } from './steps/focusWatch'
import type { Key } from './steps/remote'
import { stopClock } from './steps/stopClock'

async function open(page: Page, name: string): Promise<void> {
  await page.goto(`/workbench/controls.html?page=focus&case=${name}`)
  // A busy machine may take long to start the page.
  await expect(page.locator('[data-focused]')).toBeVisible({ timeout: 30_000 })
  // Until the first paint, Chromium may drop key presses.
  await page.waitForFunction(() => performance.getEntriesByName('first-contentful-paint').length > 0)
}

/** Each step is a key, and the element that has the focus afterwards. */
const cases: [name: string, layout: string, steps: [Key, string][]][] = [
  [
    'a dialog focuses its preferred element first, and returns the focus to the button that opened it',
    'dialogs',
    [
      ['right', 'open'],
      ['select', 'close'],
      ['up', 'close'],
      ['select', 'open'],
    ],
  ],
  [
    'a dialog has the focus again after it has led to another page',
    'pages',
    [
      ['right', 'open'],
      ['select', 'close'],
      ['right', 'leave'],
      ['select', 'return'],
      ['select', 'leave'],
      ['left', 'close'],
      ['select', 'open'],
    ],
  ],
  [
    'a dialog that opens on a covered page gets the focus when the page is in front again',
    'pages',
    [
      ['right', 'open'],
      ['right', 'leave-and-open'],
      ['select', 'return'],
      ['select', 'close'],
      ['select', 'leave-and-open'],
    ],
  ],
  [
    'a screen has its focus again when the newer screen of its group is removed',
    'screens',
    [
      ['right', 'first-1'],
      ['select', 'second-0'],
      ['select', 'first-1'],
      ['left', 'first-0'],
      ['left', 'menu-0'],
    ],
  ],
  [
    'a distant cell is rendered when it gets the focus, and the successor of a removed cell gets the focus',
    'grid',
    [
      ['select', 'cell-4996'],
      ['right', 'cell-4997'],
      ['down', 'cell-5001'],
      ['right', 'cell-5001'],
      ['select', 'cell-5000'],
      ['up', 'cell-4995'],
      ['left', 'cell-4995'],
    ],
  ],
  [
    'the first existing neighbour gets the focus; an element that names itself or only missing neighbours keeps it',
    'neighbours',
    [
      ['down', 'itself'],
      ['right', 'blocked'],
      ['left', 'blocked'],
    ],
  ],
  [
    'the closest neighbour of a removed element gets its focus',
    'neighbours',
    [
      ['right', 'blocked'],
      ['down', 'blue'],
      ['select', 'green'],
      ['select', 'red'],
      ['select', 'itself'],
    ],
  ],
]

for (const [name, layout, steps] of cases) {
  test(name, async ({ page, remote }) => {
    await open(page, layout)
    for (const [key, focusKey] of steps) {
      await remote.press(key)
      await remote.expectFocus(focusKey)
    }
  })
}

test('a focus that a page requests under a dialog takes effect when the dialog closes', async ({ page, remote }) => {
  await open(page, 'dialogs')
  await remote.press('right', 'right')
  await remote.expectFocus('open-and-load')
  await remote.press('select')
  await expect(page.getByText('late-1')).toBeVisible()
  await remote.expectFocus('close')
  await remote.press('select')
  await remote.expectFocus('late-1')
})

test('the newer dialog keeps the focus while the one behind it loads', async ({ page, remote }) => {
  await open(page, 'dialogs')
  await remote.press('right', 'select', 'right', 'select', 'right')
  await expect(page.getByText('late-1')).toBeVisible()
  await remote.expectFocus('close-all')
  await remote.press('select')
  await remote.expectFocus('open')
})

test('a dialog that has nothing to focus for a moment still keeps the keys from the page', async ({ page, remote }) => {
  await open(page, 'dialogs')
  await stopClock(page)
  await remote.press('right', 'select', 'left', 'select', 'up', 'select')
  await page.clock.runFor(300)
  await remote.expectFocus('close')
  await remote.press('select')
  await remote.expectFocus('open')
})

test('releasing OK in another window presses nothing', async ({ page, remote }) => {
  await open(page, 'dialogs')
  await remote.press('right')
  await page.keyboard.down('Enter')
  await page.evaluate(() => dispatchEvent(new Event('blur')))
  await page.keyboard.up('Enter')
  await remote.press('up')
  await remote.expectFocus('open')
})

test("an element that can't have the focus can be pressed with a pointer", async ({ page, remote }) => {
  await open(page, 'neighbours')
  await page.getByText('pressed-0').click()
  await expect(page.getByText('pressed-1')).toBeVisible()
  await remote.expectFocus('itself')
})

test("a pressable that can't have the focus reports its layout, its presses and long presses, but no press on its child", async ({
  page,
}) => {
  await open(page, 'nested')
  const events = page.getByTestId('events')
  await expect(events).toHaveText('600px')
  await page.locator('[data-focus-key="inner"]').click()
  await expect(events).toHaveText('600px inner')
  await page.getByTestId('outer').hover({ position: { x: 10, y: 10 } })
  await page.mouse.down()
  await expect(events).toHaveText('600px inner long')
  await page.mouse.up()
  await page.getByTestId('outer').click({ position: { x: 10, y: 10 } })
  await expect(events).toHaveText('600px inner long outer')
})

for (const [name, rows] of [
  ['load their content late', 'late'],
  ['are added, removed and moved', 'restless'],
] as const) {
  test(`the focus stays in view while rows ${name}`, async ({ page, remote }) => {
    await open(page, rows)
    const violations = await watchFocus(page)
    for (const key of ['down', 'right', 'up'] as const) await remote.hold(key, 1000)
    expect(await violations()).toEqual([])
  })
}
