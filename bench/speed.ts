// What a key costs, and how long a viewer waits with the processor slowed to a television's speed.
// `npm run bench` prints it.
import type { Page } from '@playwright/test'
import { expectFilledHome } from '../e2e/steps/filledHome'
import { expect, test } from '../e2e/steps/fixtures'
import { openPicker } from '../e2e/steps/profilePicker'
import { printRow, share } from './figures'
import { workPerKey } from './keyWork'

const SLOWED = 6
const PAUSE_MS = 300
const HELD_MS = 2000
const REPEAT_MS = 50

const WALK = 'DDRRRRRRRDDDDDDRRRRRUUUU'
/** In a form most keys to the side lead nowhere. */
const FORM_WALK = 'DDDDDDDDDDDDUUUUUUUUUUUU'
const KEYS: Record<string, string> = { U: 'ArrowUp', D: 'ArrowDown', L: 'ArrowLeft', R: 'ArrowRight' }

const KEY_TARGETS: Record<string, string> = {
  'with our lists': '1.2 times',
  Home: '1.5 times',
  'the profile form': '1.5 times',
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

test('key to frame', async ({ page, browser, signedIn }) => {
  const pages = {
    'without a framework': () => page.goto('/bench/plain'),
    'with our lists': () => page.goto('/bench/rails'),
    Home: () => signedIn(),
    'the profile form': async () => {
      await openPicker(page)
      await page.locator('[data-focus-key="profile-edit-0"]').dispatchEvent('click')
      await expect(page.getByTestId('edit_profile_text_label')).toBeVisible()
    },
  }
  const times = new Map<string, number[]>()
  for (let round = 0; round < 3; round++) {
    for (const [name, open] of Object.entries(pages)) {
      await open()
      await expect(page.locator('[data-focused]')).toHaveCount(1)
      await page.waitForTimeout(2000)
      const work = await workPerKey(browser, page, async () => {
        for (const step of name === 'the profile form' ? FORM_WALK : WALK) {
          await page.keyboard.press(KEYS[step] as string)
          await page.waitForTimeout(PAUSE_MS)
        }
      })
      times.set(name, [...(times.get(name) ?? []), ...work])
    }
  }
  const [plain = []] = times.values()
  for (const [name, all] of times) {
    const [median, late] = [0.5, 0.95].map(part => share(all, part).toFixed(1))
    const ratio = (share(all, 0.5) / share(plain, 0.5)).toFixed(2)
    printRow(
      `Key to frame, ${name}`,
      `${ratio} times: ${median} ms of the processor, 95 % below ${late} ms`,
      KEY_TARGETS[name] ?? '',
    )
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
  await expectFilledHome(page)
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
