// Measures how long opening a long podcast blocks the page, and what a key press costs in its list.
import type { Page } from '@playwright/test'
import { test } from '../e2e/steps/fixtures'
import { cpuTimePerKey } from './cpuTime'
import { printRow, quantile } from './figures'

const EPISODES = 2000
const CPU_SLOWDOWN = 6
const KEY_DELAY_MS = 300
/**
 * Fourteen letters, one per key press; `KEYS` translates them.
 */
const KEY_SEQUENCE = 'DDDDRDDUDDUDDD'
const KEYS: Record<string, string> = { U: 'ArrowUp', D: 'ArrowDown', R: 'ArrowRight' }

/** An RSS item of about two kilobytes. */
const episode = (number: number) => `<item>
  <title>Episode ${number}</title>
  <description>&lt;p&gt;${'What was said &amp;amp; done. '.repeat(68)}&lt;/p&gt;</description>
  <pubDate>${new Date(1.7e12 - number * 86_400_000).toUTCString()}</pubDate>
  <enclosure url="/media/sound/hush/600/episode-${number}.mp3" type="audio/mpeg" length="1"/>
</item>`

/** Opens a page. Returns the longest time without a frame, and the time until the page is visible. */
async function measureOpening(page: Page, open: () => Promise<unknown>) {
  // `seen` stays in the page, where the frame callback keeps updating it; the handle lets the test
  // read it after `open`.
  const frames = await page.evaluateHandle(() => {
    const seen = { last: performance.now(), longest: 0 }
    const onFrame = () => {
      const now = performance.now()
      seen.longest = Math.max(seen.longest, now - seen.last)
      seen.last = now
      // The loop goes on after the measurement. Each call has its own `seen`, so a later opening
      // starts from zero again.
      requestAnimationFrame(onFrame)
    }
    // Called directly, so counting begins at once and a block before the first frame is included.
    onFrame()
    return seen
  })
  // Taken from the test's clock rather than the page's, so it includes the click and the wait for
  // the first row.
  const start = Date.now()
  await open()
  const openingMs = Date.now() - start
  return `${Math.round(await frames.evaluate(({ longest }) => longest))} ms without a frame, visible after ${openingMs} ms`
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
  // Opens the podcast once without measuring, so that one-time work of a first opening doesn't
  // distort the short podcast's figure.
  await open()
  await close()
  const client = await page.context().newCDPSession(page)
  await client.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
  // Must come before the rule below replaces the feed.
  const short = await measureOpening(page, open)
  await close()
  // Episodes are numbered from 1, and each is dated one day before the previous one, so the newest
  // comes first.
  const items = Array.from({ length: EPISODES }, (_, index) => episode(index + 1)).join('')
  // From here on the feed's path answers with the long list, which the next opening shows.
  operator.rule({ path: '/feeds/fe1.xml', body: `<rss><channel><title>Long</title>${items}</channel></rss>` })
  printRow(`A podcast of ${EPISODES} episodes opens`, await measureOpening(page, open), '200 ms')
  printRow('The same with 12 episodes', short, '')
  // Lifts the throttling, since the keys are compared by processor time with a plain page under
  // the same conditions.
  await client.send('Emulation.setCPUThrottlingRate', { rate: 1 })

  const measureKeys = async () => {
    await page.waitForTimeout(2000)
    const cpuTimes = await cpuTimePerKey(browser, page, async () => {
      for (const step of KEY_SEQUENCE) {
        // Any index into a record may be undefined for the compiler; the cast holds because the
        // sequence uses only the letters in `KEYS`.
        await page.keyboard.press(KEYS[step] as string)
        await page.waitForTimeout(KEY_DELAY_MS)
      }
    })
    return quantile(cpuTimes, 0.5)
  }
  const applicationMs = await measureKeys()
  await page.goto('/bench/plain')
  const plainMs = await measureKeys()
  printRow(
    'Key to frame, its list',
    `${(applicationMs / plainMs).toFixed(2)} times: ${applicationMs.toFixed(1)} ms of processor time`,
    '',
  )
})
