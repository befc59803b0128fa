// A window that gets another size changes nothing but sizes.
import { expect, type Page } from '@playwright/test'
import type { DemoServer } from '../../demo/server'
import { browser } from './devices'
import { currentPage } from './menuSteps'

/** What isn't chosen at first, on the pages that have a choice of their own. */
const OTHER = /^(settings_menu_support|navigation_menu_category_button_news)_/

/** Chooses, types and scrolls, where the page lets a viewer do so. */
async function workWith(page: Page): Promise<void> {
  const [other] = await currentPage(page).getByTestId(OTHER).all()
  await other?.click()
  const [field] = await currentPage(page).getByRole('textbox').all()
  await field?.fill('a')
  await page.evaluate(() => {
    const inFront = ':not([data-background] *)'
    for (const view of document.querySelectorAll(`[role=main] :is(.scrolls-x, .scrolls-y)${inFront}`)) {
      view.scrollBy(view.clientWidth / 4, view.clientHeight / 4)
    }
  })
}

/** What stands well within the window, and what of that is lost later. */
const lookAt = (page: Page) =>
  page.evaluateHandle(() => {
    // Times go on.
    const said = (element: Element) =>
      [(element as HTMLInputElement).value ?? element.textContent, element.closest('[aria-pressed]')?.ariaPressed]
        .join(' ')
        .replace(/\d/g, '')
    const shown = (edge: number) =>
      [...document.querySelectorAll('[role=main] :is(.text, input, video, [data-focusable]):not([data-background] *)')]
        .filter(element => element.checkVisibility({ visibilityProperty: true }))
        .filter(element => {
          const { x, y, width, height } = element.getBoundingClientRect()
          const [across, down] = [(x + width / 2) / innerWidth, (y + height / 2) / innerHeight]
          return Math.min(across, down) > edge && Math.max(across, down) < 1 - edge
        })
    const texts = shown(0.1).map(said)
    const videos = shown(0.1).filter(element => element.matches('video'))
    const lost = () => {
      const now = shown(0).map(said)
      return [...texts.filter(text => !now.includes(text)), ...videos.filter(video => !video.isConnected).map(String)]
    }
    return { texts, lost }
  })

const CONTENT = /^\/(storage|feeds)\//

/** The page in front goes on with all that was typed, chosen and scrolled, and asks the service for nothing again. */
export async function expectStateKeptOnResize(page: Page, { requests }: DemoServer): Promise<void> {
  await workWith(page)
  let before = await lookAt(page)
  await expect(async () => {
    const texts = await before.evaluate(({ texts }) => texts)
    await page.waitForTimeout(200)
    before = await lookAt(page)
    expect(texts).not.toEqual([])
    expect(await before.evaluate(({ texts }) => texts)).toEqual(texts)
  }).toPass({ timeout: 10_000 })
  const known = requests.map(({ path }) => path)
  requests.length = 0
  const menu = page.getByTestId('top_menu_view_container')
  const heightOf = async () => (await menu.boundingBox())?.height ?? 0
  const height = (await menu.isVisible()) && (await heightOf())
  await page.setViewportSize({ width: 960, height: 540 })
  if (height) await expect.poll(heightOf).toBeCloseTo(0.75 * height, 0)
  else await page.waitForTimeout(500)
  await expect.poll(() => before.evaluate(({ lost }) => lost())).toEqual([])
  const again = requests.filter(({ path }) => CONTENT.test(path) && known.includes(path))
  expect(again).toEqual([])
  await page.setViewportSize(browser.viewport)
}
