// Measures what a key press costs among the more complex tiles.
import { expect, test } from '../e2e/steps/fixtures'
import { setHomeRails } from '../e2e/steps/setHomeRails'
import { cpuTimePerKey } from './cpuTime'
import { printRow, quantile } from './figures'

const KEY_DELAY_MS = 300
const KINDS = ['player', 'morphing', 'top10', 'banner', 'mixed', 'promo', 'genre', 'menu', 'long', 'contributor_cards']
/**
 * Only the number of kinds matters here: ten times three steps right and one down, so 40 presses
 * and at least 12 seconds of pauses.
 */
const KEY_SEQUENCE = KINDS.flatMap(() => ['ArrowRight', 'ArrowRight', 'ArrowRight', 'ArrowDown'])

test('key to frame among all kinds of tiles', async ({ page, browser, signedIn }) => {
  const measureKeys = async () => {
    await expect(page.locator('[data-focused]')).toHaveCount(1)
    await page.waitForTimeout(2000)
    return cpuTimePerKey(browser, page, async () => {
      for (const key of KEY_SEQUENCE) {
        await page.keyboard.press(key)
        await page.waitForTimeout(KEY_DELAY_MS)
      }
    })
  }
  // The plain page gets the same keys first, and its median is what the median of Home is divided
  // by.
  await page.goto('/bench/plain')
  const plainMs = quantile(await measureKeys(), 0.5)
  // Set before signing in, so that Home opens with these rails. The extra `grid_list` makes
  // eleven, which leaves a rail below the tenth for the last ArrowDown.
  await setHomeRails(
    page,
    [...KINDS, 'grid_list'].map(kind => `${kind}_rails`),
  )
  await signedIn()
  const cpuTimes = await measureKeys()
  const [median = 0, p95 = 0] = [0.5, 0.95].map(part => quantile(cpuTimes, part))
  const times = `${median.toFixed(1)} ms of processor time, 95 % below ${p95.toFixed(1)} ms`
  printRow('Key to frame, all kinds of tiles', `${(median / plainMs).toFixed(2)} times: ${times}`, '')
})
