// Checks that a page keeps its state when the window is resized.
import { expect, type Page } from '@playwright/test'
import type { DemoServer } from '../../demo/server'
import { browser } from './devices'
import { currentPage } from './menuSteps'

/** Entries that aren't selected when their page opens. */
const UNSELECTED_ENTRY = /^(settings_menu_support|navigation_menu_category_button_news)_/

/** Selects another entry, enters text and scrolls, as far as the page can do so. */
async function changePageState(page: Page): Promise<void> {
  const [entry] = await currentPage(page).getByTestId(UNSELECTED_ENTRY).all()
  await entry?.click()
  const [field] = await currentPage(page).getByRole('textbox').all()
  await field?.fill('a')
  await page.evaluate(() => {
    const inFront = ':not([data-background] *)'
    for (const view of document.querySelectorAll(`[role=main] :is(.scrolls-x, .scrolls-y)${inFront}`)) {
      view.scrollBy(view.clientWidth / 4, view.clientHeight / 4)
    }
  })
}

/** Captures the texts in the middle of the window. `lost` lists the texts and videos that have disappeared since. */
const captureContent = (page: Page) =>
  page.evaluateHandle(() => {
    // Digits are removed, because times change meanwhile.
    const describe = (element: Element) =>
      [(element as HTMLInputElement).value ?? element.textContent, element.closest('[aria-pressed]')?.ariaPressed]
        .join(' ')
        .replace(/\d/g, '')
    const visibleElements = (edge: number) =>
      [...document.querySelectorAll('[role=main] :is(.text, input, video, [data-focusable]):not([data-background] *)')]
        .filter(element => element.checkVisibility({ visibilityProperty: true }))
        .filter(element => {
          const { x, y, width, height } = element.getBoundingClientRect()
          const [across, down] = [(x + width / 2) / innerWidth, (y + height / 2) / innerHeight]
          return Math.min(across, down) > edge && Math.max(across, down) < 1 - edge
        })
    const texts = visibleElements(0.1).map(describe)
    const videos = visibleElements(0.1).filter(element => element.matches('video'))
    const lost = () => {
      const current = visibleElements(0).map(describe)
      return [
        ...texts.filter(text => !current.includes(text)),
        ...videos.filter(video => !video.isConnected).map(String),
      ]
    }
    return { texts, lost }
  })

const CONTENT_REQUEST = /^\/(storage|feeds)\//

/**
 * Resizes the window, and expects the page in front to keep its input, selection and scroll position, and to repeat no
 * request.
 */
export async function expectStateKeptOnResize(page: Page, { requests }: DemoServer): Promise<void> {
  await changePageState(page)
  let before = await captureContent(page)
  await expect(async () => {
    const texts = await before.evaluate(({ texts }) => texts)
    await page.waitForTimeout(200)
    before = await captureContent(page)
    expect(texts).not.toEqual([])
    expect(await before.evaluate(({ texts }) => texts)).toEqual(texts)
  }).toPass({ timeout: 10_000 })
  const earlierPaths = requests.map(({ path }) => path)
  requests.length = 0
  const menu = page.getByTestId('top_menu_view_container')
  const heightOf = async () => (await menu.boundingBox())?.height ?? 0
  const height = (await menu.isVisible()) && (await heightOf())
  await page.setViewportSize({ width: 960, height: 540 })
  if (height) await expect.poll(heightOf).toBeCloseTo(0.75 * height, 0)
  else await page.waitForTimeout(500)
  await expect.poll(() => before.evaluate(({ lost }) => lost())).toEqual([])
  const repeated = requests.filter(({ path }) => CONTENT_REQUEST.test(path) && earlierPaths.includes(path))
  expect(repeated).toEqual([])
  await page.setViewportSize(browser.viewport)
}
