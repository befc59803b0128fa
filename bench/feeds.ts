// How long the page stands still while it opens a long podcast, and what a key costs in its list.
import type { Page } from '@playwright/test'
import { test } from '../e2e/steps/fixtures'
import { cpuTimePerKey } from './cpuTime'
import { printRow, quantile } from './figures'

const EPISODES = 2000
const SLOWED = 6
const PAUSE_MS = 300
const WALK = 'DDDDRDDUDDUDDD'
const KEYS: Record<string, string> = { U: 'ArrowUp', D: 'ArrowDown', R: 'ArrowRight' }

/** Two kilobytes an episode. */
const episode = (number: number) => `<item>
  <title>Episode ${number}</title>
  <description>&lt;p&gt;${'What was said &amp;amp; done. '.repeat(68)}&lt;/p&gt;</description>
  <pubDate>${new Date(1.7e12 - number * 86_400_000).toUTCString()}</pubDate>
  <enclosure url="/media/sound/hush/600/episode-${number}.mp3" type="audio/mpeg" length="1"/>
</item>`

/** The longest time without a frame until the page is there, and how long that took. */
async function standstill(page: Page, open: () => Promise<unknown>) {
  const watch = await page.evaluateHandle(() => {
    const seen = { last: performance.now(), longest: 0 }
    const look = () => {
      const now = performance.now()
      seen.longest = Math.max(seen.longest, now - seen.last)
      seen.last = now
      requestAnimationFrame(look)
    }
    look()
    return seen
  })
  const start = Date.now()
  await open()
  const wait = Date.now() - start
  return `${Math.round(await watch.evaluate(({ longest }) => longest))} ms without a frame, there after ${wait} ms`
}

test('a podcast of 2,000 episodes', async ({ page, browser, operator, signedIn }) => {
  const first = page.getByTestId(/^audiolist_row_play_/).first()
  const open = async () => {
    await page.locator('[data-focus-key="grid-0"]').click()
    await first.waitFor({ timeout: 60_000 })
  }
  const close = async () => {
    await page.keyboard.press('Escape')
    await page.waitForTimeout(1000)
  }
  await signedIn('Feeds')
  await open()
  await close()
  const client = await page.context().newCDPSession(page)
  await client.send('Emulation.setCPUThrottlingRate', { rate: SLOWED })
  const short = await standstill(page, open)
  await close()
  const items = Array.from({ length: EPISODES }, (_, at) => episode(at + 1)).join('')
  operator.rule({ path: '/feeds/fe1.xml', body: `<rss><channel><title>Long</title>${items}</channel></rss>` })
  printRow(`A podcast of ${EPISODES} episodes opens`, await standstill(page, open), '200 ms')
  printRow('The same with 12 episodes', short, '')
  await client.send('Emulation.setCPUThrottlingRate', { rate: 1 })

  const walk = async () => {
    await page.waitForTimeout(2000)
    const work = await cpuTimePerKey(browser, page, async () => {
      for (const step of WALK) {
        await page.keyboard.press(KEYS[step] as string)
        await page.waitForTimeout(PAUSE_MS)
      }
    })
    return quantile(work, 0.5)
  }
  const ours = await walk()
  await page.goto('/bench/plain')
  const plain = await walk()
  printRow('Key to frame, its list', `${(ours / plain).toFixed(2)} times: ${ours.toFixed(1)} ms of the processor`, '')
})
