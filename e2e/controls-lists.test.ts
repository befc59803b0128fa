import { expect, test } from './steps/fixtures'
import { watchFocus } from './steps/focusWatch'
import { stopClock } from './steps/stopClock'

test.beforeEach(async ({ page, remote }) => {
  await page.goto('/workbench/controls.html?page=lists')
  await remote.expectFocus('reload')
})

test('each row leads back to the tile that had the focus in it', async ({ remote }) => {
  await remote.press('down', 'right', 'right')
  await remote.expectFocus('row-0-2')
  await remote.press('down')
  await remote.expectFocus('row-1-0')
  await remote.press('up')
  await remote.expectFocus('row-0-2')
})

test('focus stays on its item when the rows are loaded again', async ({ page, remote }) => {
  await stopClock(page)
  await remote.press('right', 'select', 'down', 'right')
  await page.clock.runFor(500)
  const focused = page.locator('[data-focused]')
  await expect(focused).toHaveText('One 1')
  await expect(focused).toHaveAttribute('data-focus-key', 'row-0-2')
})

test('a list that becomes empty loses the focus, and gets it back with its items', async ({ page, remote }) => {
  await stopClock(page)
  await remote.press('right', 'right', 'select', 'down', 'down', 'right')
  await remote.expectFocus('row-1-1')
  await page.clock.runFor(1000)
  await expect.poll(remote.focused).toMatch(/reload|empty|dialog/)
  await page.clock.runFor(2000)
  await expect(page.locator('[data-focused]')).toHaveText('Two 1')
})

test('a dialog keeps the focus while it is open, and returns it', async ({ remote }) => {
  await remote.press('right', 'right', 'right', 'select')
  await remote.expectFocus('close')
  await remote.press('up', 'down', 'left', 'right')
  await remote.expectFocus('close')
  await remote.press('select')
  await remote.expectFocus('dialog')
})

for (const [key, back] of [
  ['down', 'up'],
  ['right', 'left'],
] as const) {
  test(`a held ${key} key never loses sight of the focus`, async ({ page, remote }) => {
    await remote.press('down')
    const violations = await watchFocus(page)
    await remote.hold(key, 1500)
    await remote.hold(back, 1500)
    expect(await violations()).toEqual([])
  })
}
