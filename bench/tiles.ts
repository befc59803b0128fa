// What a key costs among the richer tiles.
import { expect, test } from '../e2e/steps/fixtures'
import { setHomeRails } from '../e2e/steps/setHomeRails'
import { cpuTimePerKey } from './cpuTime'
import { printRow, quantile } from './figures'

const PAUSE_MS = 300
const KINDS = ['player', 'morphing', 'top10', 'banner', 'mixed', 'promo', 'genre', 'menu', 'long', 'contributor_cards']
const WALK = KINDS.flatMap(() => ['ArrowRight', 'ArrowRight', 'ArrowRight', 'ArrowDown'])

test('key to frame among all kinds of tiles', async ({ page, browser, signedIn }) => {
  const walk = async () => {
    await expect(page.locator('[data-focused]')).toHaveCount(1)
    await page.waitForTimeout(2000)
    return cpuTimePerKey(browser, page, async () => {
      for (const key of WALK) {
        await page.keyboard.press(key)
        await page.waitForTimeout(PAUSE_MS)
      }
    })
  }
  await page.goto('/bench/plain')
  const plain = quantile(await walk(), 0.5)
  await setHomeRails(
    page,
    [...KINDS, 'grid_list'].map(kind => `${kind}_rails`),
  )
  await signedIn()
  const work = await walk()
  const [median = 0, late = 0] = [0.5, 0.95].map(part => quantile(work, part))
  const times = `${median.toFixed(1)} ms of the processor, 95 % below ${late.toFixed(1)} ms`
  printRow('Key to frame, all kinds of tiles', `${(median / plain).toFixed(2)} times: ${times}`, '')
})
