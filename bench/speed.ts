// What a key costs, and how long a viewer waits with the processor slowed to a television's speed.
// `npm run bench` prints it.
import type { Page } from '@playwright/test'
import { expect, test } from '../e2e/steps/fixtures'
import { expectHomeLoaded } from '../e2e/steps/homeLoaded'
import { cpuTimeDuring } from './cpuTime'
import { printRow, quantile } from './figures'

const SLOWED = 6
const PAUSE_MS = 300
const HELD_MS = 2000
const REPEAT_MS = 50

const ROWS = 12
const KEYS_HELD = 20
const KEY_GAP_MS = 100
const FRAME_MS = 16
const HELD_TARGETS = {
  ArrowRight: '50 ms, 100 ms',
  ArrowDown: '80 ms, 160 ms',
  ArrowUp: '80 ms, 160 ms',
}

type Watch = { lost: number; frames: number; moved: number }

async function slowDown(page: Page): Promise<void> {
  const client = await page.context().newCDPSession(page)
  await client.send('Emulation.setCPUThrottlingRate', { rate: SLOWED })
}

/** Notes for each frame whether it shows the focus. */
const watch = (page: Page) =>
  page.evaluate(() => {
    const notes: Watch = { lost: 0, frames: 0, moved: performance.now() }
    Object.assign(window, { notes })
    let place = ''
    const look = () => {
      const {
        left = -1,
        top = -1,
        right = 0,
        bottom = 0,
      } = document.querySelector('[data-focused]')?.getBoundingClientRect() ?? {}
      notes.frames++
      if (right <= 0 || bottom <= 0 || left >= innerWidth || top >= innerHeight) notes.lost++
      const now = `${Math.round(left)} ${Math.round(top)} ${Math.round(right)}`
      if (now !== place) notes.moved = performance.now()
      place = now
      requestAnimationFrame(look)
    }
    look()
  })

const notesOf = (page: Page) => page.evaluate(() => (window as unknown as { notes: Watch }).notes)

type HeldKeys = { heldKeys: number[] }

/** From each key to its frame, by the browser's own clock. What takes less than a frame isn't told. */
async function hold(page: Page, key: string): Promise<number[]> {
  await page.evaluate(() => Object.assign(window, { heldKeys: [] }))
  const sent: Promise<void>[] = []
  for (let press = 0; press < KEYS_HELD; press++) {
    sent.push(page.keyboard.down(key))
    await page.waitForTimeout(KEY_GAP_MS)
  }
  await Promise.all(sent)
  await page.keyboard.up(key)
  await page.waitForTimeout(2500)
  const times = await page.evaluate(() => (window as unknown as HeldKeys).heldKeys)
  return [...times, ...Array<number>(Math.max(0, KEYS_HELD - times.length)).fill(FRAME_MS)]
}

test('a held arrow', async ({ page, browser, signedIn }) => {
  await page.addInitScript(frame => {
    new PerformanceObserver(list => {
      const keys = list.getEntries().filter(({ name }) => name === 'keydown')
      ;(window as unknown as HeldKeys).heldKeys?.push(...keys.map(({ duration }) => duration))
    }).observe({ type: 'event', durationThreshold: frame } as PerformanceObserverInit)
  }, FRAME_MS)
  const pages: Record<string, () => Promise<unknown>> = {
    'a lean page': () => page.goto('/bench/plain'),
    Home: () => signedIn(),
    Films: () => signedIn('Movies'),
  }
  const walkDown = async (rows: number, pause: number) => {
    for (let row = 0; row < rows; row++) {
      await page.keyboard.press('ArrowDown')
      await page.waitForTimeout(pause)
    }
  }
  for (const [name, open] of Object.entries(pages)) {
    await open()
    await expect(page.locator('[data-focused]')).toHaveCount(1)
    await page.waitForTimeout(5000)
    await walkDown(2, 1500)
    const work = await cpuTimeDuring(browser, page, () => walkDown(ROWS, PAUSE_MS))
    const isOurs = name !== 'a lean page'
    printRow(`One row further on ${name}`, `${Math.round(work / ROWS)} ms of the processor`, isOurs ? '45 ms' : '')

    await open()
    await expect(page.locator('[data-focused]')).toHaveCount(1)
    await page.waitForTimeout(5000)
    const client = await page.context().newCDPSession(page)
    await client.send('Emulation.setCPUThrottlingRate', { rate: SLOWED })
    await walkDown(2, 1500)
    for (const [key, target] of Object.entries(HELD_TARGETS)) {
      const times = await hold(page, key)
      const [median, late] = [0.5, 0.95].map(part => quantile(times, part))
      printRow(`${key} held on ${name}, from key to frame`, `${median} ms, 95 % below ${late} ms`, isOurs ? target : '')
    }
    await client.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  }
})

for (const key of ['ArrowDown', 'ArrowUp', 'ArrowRight']) {
  test(`held ${key}`, async ({ page }) => {
    await page.goto('/bench/rails')
    await expect(page.locator('[data-focused]')).toHaveCount(1)
    if (key === 'ArrowUp') for (let step = 0; step < 25; step++) await page.keyboard.press('ArrowDown')
    await slowDown(page)
    await page.waitForTimeout(1500)
    await watch(page)
    const end = Date.now() + HELD_MS
    while (Date.now() < end) {
      await page.keyboard.down(key)
      await page.waitForTimeout(REPEAT_MS)
    }
    await page.keyboard.up(key)
    const released = await page.evaluate(() => performance.now())
    await page.waitForTimeout(1000)
    const { frames, lost, moved } = await notesOf(page)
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
    ['ingest', 'films taken in'],
    ['recommend', 'of them recommended'],
  ] as const) {
    const { items, total, longest } = await page.evaluate(
      name => (window as unknown as Record<string, Work>)[name]!(),
      name,
    )
    const times = `longest standstill ${Math.round(longest)} ms of ${Math.round(total)} ms`
    printRow(`${items} ${what}`, times, '200 ms')
  }
})

test('size', async ({ page, signedIn }) => {
  await page.addInitScript(() => {
    performance.setResourceTimingBufferSize(5000)
    // What a resting viewer's page reads ahead begins soon after.
    const look = () => {
      if (document.querySelector('[data-focused][data-focus-key^="btn-main"]')) performance.mark('usable')
      else requestAnimationFrame(look)
    }
    look()
  })
  await signedIn()
  await expectHomeLoaded(page)
  const sizes = await page.evaluate(() => {
    const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
    const [usable] = performance.getEntriesByName('usable')
    // A script that is loaded on first use is asked for twice, the second time from the cache.
    const sizes = new Map<string, number>()
    for (const { name, startTime, encodedBodySize } of files) {
      if (!name.endsWith('.js') || startTime > usable!.startTime) continue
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
