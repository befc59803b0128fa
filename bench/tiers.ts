// Measures what a key press costs on Home in each performance tier.
import { changeDescriptor } from '../e2e/steps/changeDescriptor'
import { expect, test } from '../e2e/steps/fixtures'
import type { DebugSwitches } from '../src/base/app/deployment/debugSwitches'
import type { PerfTier } from '../src/base/app/performance/performanceTiers'
import { cpuTimePerKey } from './cpuTime'
import { printRow, quantile } from './figures'

const ROUNDS = 2
const KEY_DELAY_MS = 300
/**
 * 22 presses (2 + 7 + 6 + 5 + 2), so with a pause of 300 ms after each, one pass waits at least
 * 6.6 seconds.
 */
const KEY_SEQUENCE = [
  'Down',
  'Down',
  ...Array(7).fill('Right'),
  ...Array(6).fill('Down'),
  ...Array(5).fill('Right'),
  'Up',
  'Up',
]

test('key to frame in every tier', async ({ page, browser, signedIn }) => {
  // The callback below reads this variable when it runs, not when it is passed on, so a later
  // assignment in the loop counts for later calls.
  let hasTiers = true
  await changeDescriptor(page, ({ settings }) => {
    settings!.performance!.enabled = hasTiers
  })
  const times: Record<string, number[]> = { unwatched: [], high: [], balanced: [], lite: [] }
  // Each round goes through all four entries instead of repeating one, so a slow drift of the
  // machine's speed is spread over the tiers.
  for (let round = 0; round < ROUNDS; round++) {
    for (const name of Object.keys(times)) {
      hasTiers = name !== 'unwatched'
      const harness = { enabled: hasTiers, forceTier: name as PerfTier }
      const debug: DebugSwitches = { debuggable: true, performance: { harness } }
      // Runs before the page's own scripts, so the switches are on `window` when the application
      // starts. The object is handed over as an argument, since the function runs in the page and
      // can't see this scope.
      await page.addInitScript(debug => Object.assign(window, { debug }), debug)
      await signedIn()
      await expect(page.locator('[data-focused]')).toHaveCount(1)
      // The monitoring starts with a delay.
      await page.waitForTimeout(4000)
      const work = await cpuTimePerKey(browser, page, async () => {
        for (const key of KEY_SEQUENCE) {
          await page.keyboard.press(`Arrow${key}`)
          await page.waitForTimeout(KEY_DELAY_MS)
        }
      })
      times[name]!.push(...work)
    }
  }
  const median = (name: string) => quantile(times[name] ?? [], 0.5)
  const row = (name: string, reference: string, target: string) =>
    printRow(
      `Key to frame on Home, tier "${name}"`,
      `${(median(name) / median(reference)).toFixed(2)} times ${reference}: ${median(name).toFixed(1)} ms of processor time`,
      target,
    )
  // Medians of 8.4 ms for `high` and 8.0 ms for `unwatched` print as "1.05 times unwatched".
  row('high', 'unwatched', '1.05 times')
  row('balanced', 'high', '')
  row('lite', 'high', '1 times')
})
