// Where the focus is when it isn't easy to tell: dialogs over dialogs, pages that load late, rows that come and go.
import type { Page } from '@playwright/test'
import { expect, test } from './steps/fixtures'
import { watchFocus } from './steps/focusWatch'
import type { Key } from './steps/remote'
import { stopClock } from './steps/stopClock'

async function open(page: Page, name: string): Promise<void> {
  await page.goto(`/workbench/controls.html?page=focus&case=${name}`)
  // A busy machine may need long to begin.
  await expect(page.locator('[data-focused]')).toBeVisible({ timeout: 30_000 })
  // The focus is there before the first picture of the page, and until then a browser may drop what is pressed.
  await page.waitForFunction(() => performance.getEntriesByName('first-contentful-paint').length > 0)
}

/** Each step: a key, and where it leads. */
const journeys: [name: string, where: string, steps: [Key, string][]][] = [
  [
    'a dialog begins with the element that asks for it, and leaves the focus to what opened it',
    'dialogs',
    [
      ['right', 'open'],
      ['select', 'close'],
      ['up', 'close'],
      ['select', 'open'],
    ],
  ],
  [
    'a dialog that leads to another page has the focus again after it',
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
    'a dialog that opens on a covered page has the focus once the page returns',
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
    'a screen has its focus again when the newer one of its group goes',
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
    'a cell far away is drawn when it is asked for, and what takes the place of a removed one gets its focus',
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
    'the first known name counts, an own name holds the focus, and so does one that nobody ever has',
    'neighbours',
    [
      ['down', 'itself'],
      ['right', 'blocked'],
      ['left', 'blocked'],
    ],
  ],
  [
    'the closest neighbour gets the focus of what is removed',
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

for (const [name, where, steps] of journeys) {
  test(name, async ({ page, remote }) => {
    await open(page, where)
    for (const [key, focusKey] of steps) {
      await remote.press(key)
      await remote.expectFocus(focusKey)
    }
  })
}

test('what a page asks for under a dialog, it gets when the dialog closes', async ({ page, remote }) => {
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

test('a dialog that is busy for a moment keeps the keys from the page', async ({ page, remote }) => {
  await open(page, 'dialogs')
  await stopClock(page)
  await remote.press('right', 'select', 'left', 'select', 'up', 'select')
  await page.clock.runFor(300)
  await remote.expectFocus('close')
  await remote.press('select')
  await remote.expectFocus('open')
})

test('OK that is let go in another window presses nothing', async ({ page, remote }) => {
  await open(page, 'dialogs')
  await remote.press('right')
  await page.keyboard.down('Enter')
  await page.evaluate(() => dispatchEvent(new Event('blur')))
  await page.keyboard.up('Enter')
  await remote.press('up')
  await remote.expectFocus('open')
})

test('what never has the focus can be pressed by a pointer', async ({ page, remote }) => {
  await open(page, 'neighbours')
  await page.getByText('pressed-0').click()
  await expect(page.getByText('pressed-1')).toBeVisible()
  await remote.expectFocus('itself')
})

test('a pressable without focus hears its layout, its own presses only, and long ones as long', async ({ page }) => {
  await open(page, 'nested')
  const heard = page.getByTestId('heard')
  await expect(heard).toHaveText('600px')
  await page.locator('[data-focus-key="inner"]').click()
  await expect(heard).toHaveText('600px inner')
  await page.getByTestId('outer').hover({ position: { x: 10, y: 10 } })
  await page.mouse.down()
  await expect(heard).toHaveText('600px inner long')
  await page.mouse.up()
  await page.getByTestId('outer').click({ position: { x: 10, y: 10 } })
  await expect(heard).toHaveText('600px inner long outer')
})

for (const [name, rows] of [
  ['get their content later', 'late'],
  ['come, go and move', 'restless'],
] as const) {
  test(`the focus stays in view while rows ${name}`, async ({ page, remote }) => {
    await open(page, rows)
    const lost = await watchFocus(page)
    for (const key of ['down', 'right', 'up'] as const) await remote.hold(key, 1000)
    expect(await lost()).toEqual([])
  })
}
