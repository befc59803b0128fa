// How long a viewer waits, with the processor slowed to a television's speed. `npm run bench` prints it.
import type { CDPSession, Page } from '@playwright/test'
import { expect, test } from '../e2e/fixtures'

const SLOWED = 6
const PAUSE_MS = 250
const HELD_MS = 2000
const REPEAT_MS = 50

const WALK = 'DDRRRDDLRRDDRRRRDDDUURRLDDDRRUUU'
const KEYS: Record<string, string> = { U: 'ArrowUp', D: 'ArrowDown', L: 'ArrowLeft', R: 'ArrowRight' }

type Watch = { times: number[]; lost: number; frames: number; moved: number }

async function slowDown(page: Page): Promise<void> {
  const client = await page.context().newCDPSession(page)
  await client.send('Emulation.setCPUThrottlingRate', { rate: SLOWED })
}

/** Notes for each key how long the frame with the new focus took, and for each frame whether it shows the focus. */
const watch = (page: Page) =>
  page.evaluate(() => {
    const notes: Watch = { times: [], lost: 0, frames: 0, moved: performance.now() }
    Object.assign(window, { notes })
    const { port1, port2 } = new MessageChannel()
    const pressed: number[] = []
    port1.onmessage = () => {
      for (const time of pressed.splice(0)) notes.times.push(performance.now() - time)
    }
    addEventListener(
      'keydown',
      event => {
        pressed.push(event.timeStamp)
        // The frame's callback comes before it is drawn, the message after.
        requestAnimationFrame(() => port2.postMessage(null))
      },
      true,
    )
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

const share = (times: number[], part: number) =>
  Math.round([...times].sort((a, b) => a - b)[Math.floor(times.length * part)] ?? 0)

async function walk(page: Page, address: string): Promise<number[]> {
  await page.goto(address)
  await expect(page.locator('[data-focused]')).toHaveCount(1)
  await slowDown(page)
  await page.waitForTimeout(1500)
  await watch(page)
  for (const step of WALK) {
    await page.keyboard.press(KEYS[step] as string)
    await page.waitForTimeout(PAUSE_MS)
  }
  return (await notesOf(page)).times
}

const PAGES = {
  'without a framework': '/bench/plain',
  'with our lists': '/bench/rails',
  'a Home with pictures': '/workbench/controls.html?page=home',
}

test('key to frame', async ({ page }) => {
  const times = new Map<string, number[]>()
  for (let round = 0; round < 3; round++) {
    for (const [name, address] of Object.entries(PAGES)) {
      times.set(name, [...(times.get(name) ?? []), ...(await walk(page, address))])
    }
  }
  console.log('From an arrow key to the frame with the new focus, 30 rails, median / 95th percentile')
  const [plain = []] = times.values()
  for (const [name, all] of times) {
    const factor = (share(all, 0.5) / share(plain, 0.5)).toFixed(2)
    console.log(`  ${name.padEnd(22)} ${share(all, 0.5)} / ${share(all, 0.95)} ms, ${factor} times`)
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
    console.log(`${key} held for two seconds: ${lost} of ${frames} frames without the focus, at rest after ${rest} ms`)
  })
}

test('a large catalogue', async ({ page }) => {
  await page.goto('/bench/catalogue')
  await slowDown(page)
  type Ingest = () => Promise<{ items: number; total: number; longest: number }>
  const { items, total, longest } = await page.evaluate(() => (window as unknown as { ingest: Ingest }).ingest())
  console.log(`${items} films taken in: ${Math.round(total)} ms, longest standstill ${Math.round(longest)} ms`)
})

test('size', async ({ page, remote, signedIn }) => {
  await signedIn()
  await remote.expectFocus('btn-main')
  const bytes = await page.evaluate(() => {
    const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
    return files.filter(({ name }) => name.endsWith('.js')).reduce((sum, file) => sum + file.encodedBodySize, 0)
  })
  console.log(`JavaScript until Home can be used: ${Math.round(bytes / 1000)} KB gzip`)
})

/** What the page holds on to. The heap also has machine code, which grows while functions are still optimised. */
async function held(client: CDPSession): Promise<string> {
  const objectGroup = 'counted'
  const { result } = await client.send('Runtime.evaluate', { expression: 'Object.prototype', objectGroup })
  const { objects } = await client.send('Runtime.queryObjects', { prototypeObjectId: result.objectId!, objectGroup })
  const count = await client.send('Runtime.callFunctionOn', {
    functionDeclaration: 'function () { return this.length }',
    objectId: objects.objectId,
    returnByValue: true,
  })
  await client.send('Runtime.releaseObjectGroup', { objectGroup })
  await client.send('HeapProfiler.collectGarbage')
  const { usedSize } = await client.send('Runtime.getHeapUsage')
  const { nodes } = await client.send('Memory.getDOMCounters')
  return `${(usedSize / 1e6).toFixed(2)} MB, ${count.result.value} objects, ${nodes} nodes`
}

// Each way ends where it began.
for (const [name, way, early, late] of [
  ['moves of the focus over Home', [...'DDRRRDDDRRLLUUULLLUU'].map(step => KEYS[step] as string), 200, 1000],
  ['keys that open a title and go back', ['Enter', 'Escape'], 100, 600],
] as const) {
  test(`memory after ${name}`, async ({ page, remote, signedIn }) => {
    await signedIn()
    await remote.expectFocus('btn-main')
    const client = await page.context().newCDPSession(page)
    for (let moves = 0; moves <= late; moves += way.length) {
      if (moves === early || moves === late) console.log(`After ${moves} ${name}: ${await held(client)}`)
      for (const key of way) {
        await page.keyboard.press(key)
        await page.evaluate(() => new Promise(requestAnimationFrame))
      }
    }
  })
}
