import type { Page } from '@playwright/test'
import { expect, test } from './steps/fixtures'
import { settledFocusBox } from './steps/settledFocusBox'

test.beforeEach(async ({ page, remote }) => {
  await page.goto('/workbench/controls.html?page=pages')
  await remote.expectFocus('start')
  await remote.press('select')
  await remote.expectFocus('home-rail-0-0')
  // The tiles are as wide as their texts, so the fonts have to be loaded before tiles are measured.
  await page.evaluate(() => document.fonts.ready.then(() => undefined))
})

test('Back returns the focus to the pressed tile, which is where it was in the window', async ({ page, remote }) => {
  const menu = page.locator('[data-focus-key="menuitem-Movies"]')
  await remote.press('down', 'down', 'right', 'right')
  const box = await settledFocusBox(page)

  await remote.press('select')
  await expect(page.getByText('Movie 2-2')).toBeVisible()
  await remote.expectFocus('home-rail-0-0')
  await remote.press('down')
  await remote.press('select')
  await expect(page.getByText('Movie_Player 1-0')).toBeVisible()
  await expect(menu).toBeHidden()

  await remote.press('back')
  await remote.expectFocus('home-rail-1-0')
  await expect(menu).toBeVisible()
  await remote.press('back')
  await remote.expectFocus('home-rail-2-2')
  expect(await settledFocusBox(page)).toEqual(box)
})

test('a covered page ignores the arrow keys and Back', async ({ page, remote }) => {
  await remote.press('right')
  await remote.press('select')
  await remote.press('left')
  await remote.expectFocus('menuitem-Movies')
  await remote.press('right')
  await remote.expectFocus('home-rail-0-0')
  await remote.press('back')
  await expect(page.locator('[data-route="Home"]')).toBeVisible()
  await remote.expectFocus('home-rail-0-1')
})

test('a page returns visibly, even if Chromium has stopped updating the styles below the stack', async ({
  page,
  remote,
}) => {
  const home = page.locator('.scene[data-route="Home"]')
  await remote.press('right')
  await remote.press('select')
  await expect(home).toBeHidden()
  // Other animations would keep the styles up to date.
  await page.waitForTimeout(500)
  // Chromium stops if a stylesheet loads while a page closes, and the page below is measured at once.
  await home.evaluate(async ({ parentElement: stack }) => {
    const nextFrame = () => new Promise(requestAnimationFrame)
    const [below, closing] = [document.createElement('div'), document.createElement('div')]
    below.className = closing.className = 'scene'
    below.innerHTML = `
      <div>
        <div><p style="transition: transform 0.2s">Animated</p><p><i class="late">Measured</i></p></div>
        <p>Changed</p>
      </div>`
    closing.innerHTML = '<p>Closing</p>'
    const [animated, measured, changed] = below.querySelectorAll('p')
    stack!.append(below)
    await nextFrame()
    await nextFrame()
    below.dataset.background = 'covered'
    stack!.append(closing)
    animated!.style.transform = 'scale(1.1)'
    await nextFrame()
    await nextFrame()
    const sheet = document.createElement('style')
    sheet.textContent = '.late { color: red }'
    document.head.append(sheet)
    closing.remove()
    delete below.dataset.background
    changed!.style.opacity = '0.5'
    measured!.getBoundingClientRect()
  })
  await remote.press('back')
  await expect(home).toBeVisible()
})

test('a page is visible as soon as it returns, so that the browser can focus its controls', async ({
  page,
  remote,
}) => {
  const menu = page.locator('[data-focus-key="menuitem-Movies"]')
  const returns = await page.locator('.scene:has(.scene)').evaluateHandle(below => {
    const seen: string[] = []
    const observer = new MutationObserver(() => {
      const pageOnTop = below.querySelector('.scene:not([data-background])')!
      if (!below.matches('[data-background]')) seen.push(getComputedStyle(pageOnTop).visibility)
    })
    observer.observe(below, { attributeFilter: ['data-background'] })
    return seen
  })
  const openAndLeavePlayer = async () => {
    await remote.press('select')
    await expect(menu).toBeHidden()
    await remote.press('back')
    await expect(menu).toBeVisible()
  }
  await openAndLeavePlayer()
  await remote.press('right')
  await remote.press('select')
  await remote.expectFocus('home-rail-0-0')
  await openAndLeavePlayer()
  expect(await returns.jsonValue()).toEqual(['visible', 'visible'])
})

test("covered pages don't re-render when others open and close", async ({ page, remote }) => {
  const countRenders = () =>
    page.evaluate(() => {
      const { length } = performance.getEntriesByName('page rendered')
      performance.clearMarks()
      return length
    })
  await remote.press('right')
  for (const pages of [3, 4, 5, 6, 7]) {
    await countRenders()
    await remote.press('select')
    await expect(page.locator('.scene')).toHaveCount(pages)
    await remote.press('right')
    // The new page, and the one that it covers.
    expect(await countRenders(), `${pages} pages`).toBe(2)
  }
  await remote.press('back')
  await expect(page.locator('.scene')).toHaveCount(6)
  expect(await countRenders()).toBe(1)
})

test('fifty pages that were opened and closed leave nothing in memory', async ({ page, remote }) => {
  test.slow()
  const client = await page.context().newCDPSession(page)
  await client.send('Performance.enable')
  const openAndLeave = async (times: number) => {
    for (let time = 0; time < times; time++) {
      await remote.press('select')
      await expect(page.locator('.scene')).toHaveCount(3)
      await remote.press('back')
      await expect(page.locator('.scene')).toHaveCount(2)
    }
  }
  await remote.press('right')
  // A warm-up, because the JavaScript engine keeps compiled code.
  await openAndLeave(30)
  const before = await measureMemory(page, client)
  await openAndLeave(50)
  const after = await measureMemory(page, client)
  expect(after.elements).toBe(before.elements)
  expect(after.Nodes).toBeLessThanOrEqual((before.Nodes ?? 0) * 1.02)
  expect(after.JSEventListeners).toBeLessThanOrEqual((before.JSEventListeners ?? 0) + 5)
  expect(after.JSHeapUsedSize).toBeLessThan((before.JSHeapUsedSize ?? 0) * 1.1)
})

type Client = Awaited<ReturnType<ReturnType<Page['context']>['newCDPSession']>>

async function measureMemory(page: Page, client: Client) {
  for (let time = 0; time < 3; time++) await client.send('HeapProfiler.collectGarbage')
  const { metrics } = await client.send('Performance.getMetrics')
  const elements = await page.evaluate(() => document.querySelectorAll('*').length)
  return { elements, ...Object.fromEntries(metrics.map(({ name, value }) => [name, value])) } as Record<string, number>
}
