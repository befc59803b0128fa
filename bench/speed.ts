// Measures what a key press costs, and the size of the first scripts.
import type { Page } from '@playwright/test'
import { expect, test } from '../e2e/steps/fixtures'
import { expectHomeLoaded } from '../e2e/steps/homeLoaded'
import { cpuTimeDuring } from './cpuTime'
import { printRow, quantile } from './figures'

const CPU_SLOWDOWN = 6
const KEY_DELAY_MS = 300
const HELD_MS = 2000
const REPEAT_MS = 50

const ROWS = 12
const KEYS_HELD = 20
const KEY_GAP_MS = 100
const FRAME_MS = 16
/**
 * The targets for the median and for 95 % of the presses, in this order. The order of the keys
 * matters too: `ArrowUp` comes after `ArrowDown`, so that there are rows to go back over.
 */
const HELD_TARGETS = {
  ArrowRight: '50 ms, 100 ms',
  ArrowDown: '80 ms, 160 ms',
  ArrowUp: '80 ms, 160 ms',
}

type FocusCounts = { lost: number; frames: number; moved: number }

async function slowDown(page: Page): Promise<void> {
  const client = await page.context().newCDPSession(page)
  await client.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
}

/** Counts the frames, and those in which the focused element isn't visible. */
const countFrames = (page: Page) =>
  page.evaluate(() => {
    const focusCounts: FocusCounts = { lost: 0, frames: 0, moved: performance.now() }
    // Stored on the window so that `readCounts`, which is a separate evaluation, finds the object
    // that the loop keeps updating.
    Object.assign(window, { focusCounts })
    let rectangle = ''
    const onFrame = () => {
      // Without a focused element, the defaults put the right edge at 0, so the frame counts as
      // lost.
      const {
        left = -1,
        top = -1,
        right = 0,
        bottom = 0,
      } = document.querySelector('[data-focused]')?.getBoundingClientRect() ?? {}
      focusCounts.frames++
      // A tile that is partly on the screen counts as visible. It is lost when it lies wholly
      // beyond one of the edges.
      if (right <= 0 || bottom <= 0 || left >= innerWidth || top >= innerHeight) focusCounts.lost++
      // Rounding hides changes below a pixel: 10.2 and 10.4 are both 10, so the end of an
      // animation doesn't count as movement for longer than it can be seen.
      const newRectangle = `${Math.round(left)} ${Math.round(top)} ${Math.round(right)}`
      if (newRectangle !== rectangle) focusCounts.moved = performance.now()
      rectangle = newRectangle
      requestAnimationFrame(onFrame)
    }
    onFrame()
  })

const readCounts = (page: Page) => page.evaluate(() => (window as unknown as { focusCounts: FocusCounts }).focusCounts)

type KeyTimes = { keyTimes: number[] }

/**
 * Times from each key press to its frame, as the browser measures them. The browser doesn't report times below one
 * frame, so FRAME_MS stands in for these.
 */
async function measureHeldKey(page: Page, key: string): Promise<number[]> {
  // An empty list for each key keeps the times of the key before out of the result. Until it
  // exists, the observer drops what it sees.
  await page.evaluate(() => Object.assign(window, { keyTimes: [] }))
  const sent: Promise<void>[] = []
  for (let press = 0; press < KEYS_HELD; press++) {
    // Not awaited, because a slow page would answer late and stretch the gap between the presses.
    // The answers are collected after the loop.
    sent.push(page.keyboard.down(key))
    await page.waitForTimeout(KEY_GAP_MS)
  }
  await Promise.all(sent)
  await page.keyboard.up(key)
  // The browser reports a press after its frame, so late reports get time to arrive before the
  // list is read.
  await page.waitForTimeout(2500)
  const times = await page.evaluate(() => (window as unknown as KeyTimes).keyTimes)
  // If 17 of the 20 presses were reported, three times of 16 ms are added. Without them, the
  // quantiles would cover the slow presses alone.
  return [...times, ...Array<number>(Math.max(0, KEYS_HELD - times.length)).fill(FRAME_MS)]
}

test('a held arrow key on each page', async ({ page, browser, signedIn }) => {
  // Runs in each document before its own scripts, so the observer is there again after every page
  // that the test opens.
  await page.addInitScript(frame => {
    new PerformanceObserver(list => {
      const keys = list.getEntries().filter(({ name }) => name === 'keydown')
      ;(window as unknown as KeyTimes).keyTimes?.push(...keys.map(({ duration }) => duration))
    }).observe({ type: 'event', durationThreshold: frame } as PerformanceObserverInit)
  }, FRAME_MS)
  // Functions rather than open pages, because each page is opened twice: for the processor time
  // and for the held keys.
  const pages: Record<string, () => Promise<unknown>> = {
    'a plain page': () => page.goto('/bench/plain'),
    Home: () => signedIn(),
    Films: () => signedIn('Movies'),
  }
  const walkDown = async (rows: number, delayMs: number) => {
    for (let row = 0; row < rows; row++) {
      await page.keyboard.press('ArrowDown')
      await page.waitForTimeout(delayMs)
    }
  }
  for (const [name, open] of Object.entries(pages)) {
    await open()
    await expect(page.locator('[data-focused]')).toHaveCount(1)
    await page.waitForTimeout(5000)
    // The first two rows aren't measured, so that work which is done once doesn't count towards
    // the cost of a row.
    await walkDown(2, 1500)
    // This part runs without the slowdown, which is set after the page has been opened again.
    const cpuTime = await cpuTimeDuring(browser, page, () => walkDown(ROWS, KEY_DELAY_MS))
    const isApplication = name !== 'a plain page'
    printRow(
      `One row further on ${name}`,
      `${Math.round(cpuTime / ROWS)} ms of processor time`,
      isApplication ? '45 ms' : '',
    )

    // Opening the page again puts the focus back at its start, so the held keys don't depend on
    // how far the walk went.
    await open()
    await expect(page.locator('[data-focused]')).toHaveCount(1)
    await page.waitForTimeout(5000)
    const client = await page.context().newCDPSession(page)
    await client.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
    await walkDown(2, 1500)
    for (const [key, target] of Object.entries(HELD_TARGETS)) {
      const times = await measureHeldKey(page, key)
      const [median, p95] = [0.5, 0.95].map(share => quantile(times, share))
      printRow(
        `${key} held on ${name}, from key to frame`,
        `${median} ms, 95 % below ${p95} ms`,
        isApplication ? target : '',
      )
    }
    // The next page is opened in the same tab and has to start at normal speed.
    await client.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  }
})

for (const key of ['ArrowDown', 'ArrowUp', 'ArrowRight']) {
  test(`held ${key}`, async ({ page }) => {
    await page.goto('/bench/rails')
    await expect(page.locator('[data-focused]')).toHaveCount(1)
    // Going up needs rails above the focus. 25 steps leave it on the 26th of 30 rails, and they
    // are done before the slowdown to save time.
    if (key === 'ArrowUp') for (let step = 0; step < 25; step++) await page.keyboard.press('ArrowDown')
    await slowDown(page)
    await page.waitForTimeout(1500)
    await countFrames(page)
    const end = Date.now() + HELD_MS
    while (Date.now() < end) {
      // Repeated `down` calls without an `up` act like the repeats of a held key. With 50 ms
      // between them, two seconds hold at most about 40.
      await page.keyboard.down(key)
      await page.waitForTimeout(REPEAT_MS)
    }
    await page.keyboard.up(key)
    // Read from the page's clock, because `moved` uses the same one and couldn't be compared with
    // `Date.now()` of the test.
    const released = await page.evaluate(() => performance.now())
    await page.waitForTimeout(1000)
    const { frames, lost, moved } = await readCounts(page)
    // A last movement at 5,080 after a release at 5,000 gives 80 ms. If the focus had stopped
    // before the release, the result is 0.
    const rest = Math.max(0, Math.round(moved - released))
    printRow(
      `${key} held for two seconds`,
      `${lost} of ${frames} frames without the focus, at rest after ${rest} ms`,
      'none; 100 ms',
    )
  })
}

test('a large catalogue', async ({ page }) => {
  await page.goto('/bench/catalogue')
  await slowDown(page)
  type Work = () => Promise<{ items: number; total: number; longest: number }>
  for (const [name, what] of [
    ['ingest', 'films loaded'],
    ['recommend', 'of them recommended'],
  ] as const) {
    // The function runs in the page and can't see the test's variables, so `name` is handed over
    // as an argument.
    const { items, total, longest } = await page.evaluate(
      name => (window as unknown as Record<string, Work>)[name]!(),
      name,
    )
    const times = `blocked for up to ${Math.round(longest)} ms of ${Math.round(total)} ms`
    printRow(`${items} ${what}`, times, '200 ms')
  }
})

test('the size of the first scripts', async ({ page, signedIn }) => {
  await page.addInitScript(() => {
    // The browser keeps a limited number of entries by default and drops further ones, which would
    // make the sum too small.
    performance.setResourceTimingBufferSize(5000)
    // Marks the time when Home can be used. The page preloads other code soon after.
    const markWhenUsable = () => {
      if (document.querySelector('[data-focused][data-focus-key^="btn-main"]')) performance.mark('usable')
      else requestAnimationFrame(markWhenUsable)
    }
    // Checks once per frame from the very start, so the mark is at most about a frame late.
    markWhenUsable()
  })
  await signedIn()
  await expectHomeLoaded(page)
  const sizes = await page.evaluate(() => {
    const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
    const [usable] = performance.getEntriesByName('usable')
    // A script can be listed twice, the second time from the cache.
    const sizes = new Map<string, number>()
    for (const { name, startTime, encodedBodySize } of files) {
      // What counts is when the request began: a script that was requested before the mark is
      // included even if it arrived after it.
      if (!name.endsWith('.js') || startTime > usable!.startTime) continue
      // The larger size wins, so entries of 80,000 and 0 for one script give 80,000 in either
      // order.
      sizes.set(name, Math.max(encodedBodySize, sizes.get(name) ?? 0))
    }
    return [...sizes.values()]
  })
  const bytes = sizes.reduce((sum, size) => sum + size, 0)
  printRow(
    'JavaScript until Home can be used',
    `${Math.round(bytes / 1000)} KB gzip, ${sizes.length} files`,
    '300 KB, 15 files',
  )
})
