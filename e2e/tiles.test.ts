/*
 * Opens the workbench's page of tiles afresh in each test, and checks what the tiles show and how
 * they react to focus and clicks. A key made of kind, text position and index, such as
 * `Widescreen-Below-0`, leads to a tile's box, and from there to the column around it, which also
 * holds the texts outside the box. Presses are read from an attribute of the body, which keeps the
 * last value. The test of the hero stops the page's clock, so that it can measure how long a tile
 * has had the focus.
 */
import type { Page } from '@playwright/test'
import { expect, test } from './steps/fixtures'

const PAGE = '/workbench/controls.html?page=tiles'
const box = (page: Page, key: string) => page.locator(`[data-focus-key="${key}"]`)
const column = (page: Page, key: string) => box(page, key).locator('..')

test('tiles show the badges and texts of their items, on the image and below it', async ({ page, picture }) => {
  await page.goto(PAGE)
  // The texts of neighbouring elements are joined without spaces, so a pattern also fixes the
  // order of badges, title and details. `^$` demands that a column has no text at all, and the
  // looser parts leave room for changing dates.
  const texts = {
    'Widescreen-Below-0': /^NewJust added100mDramaMystery$/,
    'Widescreen-Below-2': /^REPLAYLIVE7\. NewsThe Evening News\w{3} \d.* - \w{3} \d/,
    'Widescreen-Below-3': /^Last days/,
    'Widescreen-Below-4': /^Restored/,
    'Widescreen-Below-5': /^Upgrade/,
    'Widescreen-Above-2': /^7\. NewsThe Evening NewsREPLAYLIVE$/,
    'Widescreen-Hide-2': /^$/,
    'Widescreen-Recordings-0': /^RECORDING/,
  }
  for (const [key, text] of Object.entries(texts)) await expect(column(page, key)).toHaveText(text)

  for (const kind of ['Widescreen', 'Rectangle', 'Square']) {
    const [plain, watched] = [0, 1].map(index => column(page, `${kind}-Below-${index}`))
    // Each part has to appear once in the tile with index 1 and be absent from the one with index
    // 0.
    for (const id of [/favorite_view/, /provider_bar_view/, /progress_bar_main/]) {
      await expect(watched!.getByTestId(id)).toHaveCount(1)
      await expect(plain!.getByTestId(id)).toHaveCount(0)
    }
    // These tiles have the same height, so that a rail doesn't change its height while it scrolls.
    expect((await plain!.boundingBox())?.height).toBeCloseTo((await watched!.boundingBox())!.height, 0)
  }
  // The item's own style hides its image in a widescreen tile, but not on a poster.
  await expect(box(page, 'Widescreen-Below-6').locator('img')).toHaveCount(0)
  await expect(box(page, 'Rectangle-Below-6').locator('img')).toHaveCount(1)
  await expect(page.getByTestId('content_tag_channels_status_text_label')).toHaveText('LIVE:REMAINING 1h 20min')
  await picture('tiles')
})

test("a focused tile doesn't grow over its title", async ({ page }) => {
  await page.goto(PAGE)
  const tile = box(page, 'Rectangle-Below-0')
  await tile.click()
  // This waits for the end of the growth. A box measured earlier would be too small, and the
  // comparison with the title could pass wrongly.
  await expect(tile).toHaveCSS('transform', /^matrix\(1\.08,/)
  const grown = (await tile.boundingBox())!
  const title = (await column(page, 'Rectangle-Below-0').getByText('Just added').boundingBox())!
  expect(title.y).toBeGreaterThanOrEqual(grown.y + grown.height)
})

test('a click on the texts below a tile presses it', async ({ page }) => {
  await page.goto(PAGE)
  await column(page, 'Widescreen-Below-2').getByText('The Evening News').click()
  await expect(page.locator('body')).toHaveAttribute('data-pressed', 'ch1')
  await expect(box(page, 'Widescreen-Below-2')).toHaveAttribute('data-focused')
})

test('the hero shows the tile that keeps the focus for a second, and ignores slides', async ({ page }) => {
  // The clock has to be installed before the page loads, so that the page's timers use it from the
  // start.
  await page.clock.install()
  await page.goto(PAGE)
  const linked = page.getByTestId('linked_title')
  await expect(box(page, 'Widescreen-Below-0')).toHaveAttribute('data-focused')
  // The page's clock has been running since its installation and can't be paused in its past,
  // hence the generous minute.
  await page.clock.pauseAt(Date.now() + 60_000)
  await page.clock.runFor(1200)
  await expect(linked).toHaveText('Just added')

  await box(page, 'Widescreen-Below-2').dispatchEvent('click')
  await expect(page.locator('body')).toHaveAttribute('data-pressed', 'ch1')
  // Two tiles have the focus for 900 ms each. Together that is 1800 ms, but neither reaches a
  // second, so the title stays. The further 400 ms bring the second tile to 1300 ms, and its title
  // appears.
  await page.clock.runFor(900)
  await page.keyboard.press('ArrowRight')
  await page.clock.runFor(900)
  await expect(linked).toHaveText('Just added')
  await page.clock.runFor(400)
  await expect(linked).toHaveText('Leaving')

  await box(page, 'Widescreen-Hide-0').dispatchEvent('click')
  // Two seconds would be ample for a tile that the hero follows. The body must also keep `ch1`
  // from the earlier click, so this click only moves the focus.
  await page.clock.runFor(2000)
  await expect(box(page, 'Widescreen-Hide-0')).toHaveAttribute('data-focused')
  await expect(linked).toHaveText('Leaving')
  await expect(page.locator('body')).toHaveAttribute('data-pressed', 'ch1')
})

test('the filter tile shows programme, times and duration', async ({ page, picture }) => {
  await page.goto(PAGE)
  const texts = {
    'Filter-Below-0': /^NewJust added1h 40m$/,
    'Filter-Below-2': /7\. NewsThe Evening News\w{3} \d.* - \w{3} \d/,
    'Filter-Above-0': /^$/,
    'Filter-Above-3': /^7\. NewsThe Evening NewsREPLAYLIVE$/,
    'Filter-Recordings-0': /^7\. RecordedThe Evening News\w{3} \d.* - \w{3} \d/,
    'Filter-Seasons-0': /Just added1h 40m$/,
  }
  for (const [key, text] of Object.entries(texts)) await expect(column(page, key)).toHaveText(text)
  await box(page, 'Filter-Seasons-0').scrollIntoViewIfNeeded()
  // The image has to be there before the picture is taken.
  await expect(box(page, 'Filter-Above-0').getByTestId('remoteimage_element')).toBeVisible()
  await picture('filter-tiles')
})
