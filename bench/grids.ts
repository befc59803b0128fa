// Measures what a key press costs in a multirail and in a grid of 5,000 films.
import type { Page } from '@playwright/test'
import { expect, test } from '../e2e/steps/fixtures'
import { watchFocus } from '../e2e/steps/focusWatch'
import { addFilms, openActionFilms } from '../e2e/steps/manyFilms'
import { openVariant } from '../e2e/steps/menuSteps'
import { cpuTimePerKey } from './cpuTime'
import { printRow, quantile } from './figures'

const FILMS = 5000
const CPU_SLOWDOWN = 6
const KEY_DELAY_MS = 300
/**
 * Of these 24 keys, the 95 % figure is the value at index floor(24 × 0.95) = 22, the second
 * highest.
 */
const KEY_SEQUENCE = 'DDDRRRRRDRRRRDDRRLLUURRD'
const KEYS: Record<string, string> = { U: 'ArrowUp', D: 'ArrowDown', L: 'ArrowLeft', R: 'ArrowRight' }

async function openFilms(page: Page, variant: string, firstKey: string): Promise<void> {
  await openVariant(page, variant, '/')
  await openActionFilms(page)
  // Limited to the Movies route, because a focus key such as `home-rail-0-0` isn't unique to this
  // page.
  const first = page.locator(`[data-route="Movies"] [data-focus-key="${firstKey}"]`)
  await expect(first).toBeVisible()
  // The categories above the grid get the focus first.
  if (firstKey === 'grid-0') {
    await expect(page.locator('[data-focused][data-focus-key="menu-item-3"]')).toBeVisible({ timeout: 20_000 })
    // Pressed only once the category has the focus; a press before that could go elsewhere and
    // leave the grid without focus.
    await page.keyboard.press('ArrowDown')
  }
  await expect(first).toHaveAttribute('data-focused')
}

test('key to frame in a multirail and in a grid', async ({ page, browser }) => {
  // Has to precede the opening of the pages, which load the films.
  await addFilms(page, FILMS)
  // `plain` must stay first. `Object.entries` keeps this order, and the others divide by
  // `plainMs`, which is 0 until the plain page has been measured.
  const pages = {
    plain: () => page.goto('/bench/plain'),
    'a multirail': () => openFilms(page, 'moremultirails', 'home-rail-0-0'),
    'a grid of 5,000 films': () => openFilms(page, 'moregrids', 'grid-0'),
  }
  let plainMs = 0
  for (const [name, open] of Object.entries(pages)) {
    await open()
    // Work left over from opening the page would otherwise fall into the trace.
    await page.waitForTimeout(2000)
    const cpuTimes = await cpuTimePerKey(browser, page, async () => {
      for (const step of KEY_SEQUENCE) {
        await page.keyboard.press(KEYS[step] as string)
        await page.waitForTimeout(KEY_DELAY_MS)
      }
    })
    const median = quantile(cpuTimes, 0.5)
    if (name === 'plain') plainMs = median
    else {
      const times = `${median.toFixed(1)} ms of processor time, 95 % below ${quantile(cpuTimes, 0.95).toFixed(1)} ms`
      printRow(`Key to frame, ${name}`, `${(median / plainMs).toFixed(2)} times: ${times}`, '')
    }
  }
})

test('down held in a grid', async ({ page, remote }) => {
  await addFilms(page, FILMS)
  await openFilms(page, 'moregrids', 'grid-0')
  const client = await page.context().newCDPSession(page)
  // Set only now, so that opening 5,000 films isn't slowed down as well.
  await client.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
  // Watching starts before the key goes down; the returned function delivers the frames recorded
  // since.
  const framesWithoutFocus = await watchFocus(page)
  await remote.hold('down', 2400)
  // Gives the focus time to settle after the release, so that late frames without it are still
  // counted.
  await page.waitForTimeout(500)
  const reached = `${(await framesWithoutFocus()).length} frames without the focus, on the way to ${await remote.focused()}`
  printRow('ArrowDown held in a grid of 5,000 films', reached, 'none')
})
