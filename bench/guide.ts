// Measures the TV guide with 300 channels.
import type { Page } from '@playwright/test'
import dayjs from 'dayjs'
import type { DemoServer } from '../demo/server'
import { expect, test } from '../e2e/steps/fixtures'
import { watchFocus } from '../e2e/steps/focusWatch'
import { chooseOption, DAY_SELECTOR } from '../e2e/steps/guideSteps'
import { expectHomeLoaded } from '../e2e/steps/homeLoaded'
import type { Key } from '../e2e/steps/remote'
import { cpuTimePerKey } from './cpuTime'
import { printRow, quantile } from './figures'
import { addManyChannels, CHANNEL_COUNT, GUIDE_DAY_COUNT } from './manyChannels'

const KEY_DELAY_MS = 200

/**
 * Serves the guide's files from the page's cache, because Playwright's copies of network responses would be measured
 * too.
 */
async function serveFromCache(page: Page, operator: DemoServer, day: dayjs.Dayjs) {
  // Takes the guide's paths from the requests the server has already seen and swaps in the wanted
  // day: two digits for the day, none padded for the month. Other requests yield an empty array,
  // which `flatMap` drops.
  const files = operator.requests.flatMap(({ path }) =>
    /channels\/epg\/.*minified/.test(path) ? path.replace(/\d+-\d+-\d{4}/, day.format('DD-M-YYYY')) : [],
  )
  await page.evaluate(
    async files => {
      const cache = await caches.open('guide')
      // Loads the files ahead of the measurement. It rejects if a single file fails or occurs
      // twice, hence the `Set` around the list.
      await cache.addAll(files)
      // The original function is taken out first; otherwise the replacement would call itself for
      // files that aren't in the cache.
      const { fetch } = window
      window.fetch = async (file, init) => (await cache.match(file)) ?? fetch(file, init)
    },
    [...new Set(files)],
  )
}

test('the guide, key to frame', async ({ page, browser, remote, signedIn, operator }) => {
  const measureKeys = (keys: Key[]) =>
    cpuTimePerKey(browser, page, async () => {
      for (const key of keys) {
        await remote.press(key)
        await page.waitForTimeout(KEY_DELAY_MS)
      }
    })
  // Repeats the whole group: a count of 2 with down and right gives down, right, down, right.
  const repeatKeys = (count: number, ...keys: Key[]) => Array.from({ length: count }, () => keys).flat()
  await page.goto('/bench/plain')
  await page.waitForTimeout(1000)
  // 20 + 4 = 24 keys, as many as in the first measurement of the guide. Every ratio printed below
  // divides by this median.
  const plainMs = quantile(await measureKeys([...repeatKeys(10, 'down', 'right'), ...repeatKeys(4, 'up')]), 0.5)
  const print = (what: string, all: number[], target: string) => {
    const [median, p95] = [quantile(all, 0.5), quantile(all, 0.95)]
    printRow(
      what,
      `${(median / plainMs).toFixed(2)} times: ${median.toFixed(1)} ms of processor time, 95 % below ${p95.toFixed(1)} ms`,
      target,
    )
  }

  await addManyChannels(page, operator)
  await signedIn('TV Guide')
  await remote.expectFocus(DAY_SELECTOR)
  await remote.press('down')
  await page.waitForTimeout(1500)
  print('Guide, key to frame', await measureKeys([...repeatKeys(18, 'down'), ...repeatKeys(6, 'up')]), '')
  // At the edge of the visible hours, a key press turns the page of the timeline.
  const label = () => page.getByTestId('guide_timeline').innerText()
  // In the morning it pages towards later hours, in the afternoon towards earlier ones, so that
  // there is room for a turn within the day.
  const [out, back]: [Key, Key] = new Date().getHours() < 12 ? ['right', 'left'] : ['left', 'right']
  // Presses until the label changes. The focus then stands just past the edge, so that each
  // following `back` or `out` can turn the page.
  for (const before = await label(); before === (await label()); ) await remote.press(out)
  print('Guide, a page turn', await measureKeys(repeatKeys(10, back, out)), '3 times')
})

test('the guide, waiting times', async ({ page, remote, signedIn, operator }) => {
  await addManyChannels(page, operator)
  await signedIn()
  await expectHomeLoaded(page)
  await remote.press('left')
  const entry = page.locator('[data-focused][data-focus-key="menuitem-TV Guide"]')
  // Presses down only while the entry lacks the focus, then checks again after 200 ms; the poll
  // ends when the count gives true.
  await expect.poll(async () => (await entry.count()) > 0 || remote.press('down'), { intervals: [200] }).toBe(true)
  await page.waitForTimeout(4000)
  const client = await page.context().newCDPSession(page)
  const slowDown = (rate: number) => client.send('Emulation.setCPUThrottlingRate', { rate })
  await slowDown(6)

  // Created before the key press, so that it doesn't miss the event.
  const opening = await page.evaluateHandle(() => {
    const timeUntilCells = async () => {
      // The clock starts when the key is released, not when it goes down.
      const { timeStamp } = await new Promise<Event>(resolve => addEventListener('keyup', resolve, true))
      while (!document.querySelector('.guide-cell')) await new Promise(requestAnimationFrame)
      // A frame callback runs before the frame is painted. The timeout moves the end behind it, so
      // that drawing the cells counts too.
      await new Promise(resolve => setTimeout(resolve))
      return performance.now() - timeStamp
    }
    // Returned inside an object, since a bare promise would make `evaluateHandle` wait for a key
    // that is pressed only afterwards.
    return { ms: timeUntilCells() }
  })
  await remote.press('select')
  const openingMs = await opening.evaluate(({ ms }) => ms)
  printRow(`Guide of ${CHANNEL_COUNT} channels, until its cells are visible`, `${Math.round(openingMs)} ms`, '300 ms')

  await remote.expectFocus(DAY_SELECTOR)
  // Makes sure that the list shows its first channel before the held key scrolls it.
  await expect(page.getByTestId('guide_row').first()).toContainText('101.')
  await remote.press('down')
  const framesWithoutFocus = await watchFocus(page)
  await remote.hold('down', 2000)
  printRow(
    'Guide, down held for two seconds',
    `${(await framesWithoutFocus()).length} frames without the focus`,
    'none',
  )
  await remote.press('back')

  // The array hangs on `window` so that later calls can read and empty it by name.
  await page.evaluate(() => {
    const tasks: number[] = []
    Object.assign(window, { tasks })
    new PerformanceObserver(list => tasks.push(...list.getEntries().map(task => task.duration))).observe({
      type: 'longtask',
    })
  })
  const printBlocking = async (what: string) => {
    // The observer reports with a delay; the pause lets the last tasks arrive before they are
    // read.
    await page.waitForTimeout(500)
    // `splice(0)` empties the array, so each row covers only what happened since the last reading.
    // Browsers report long tasks from 50 ms up; with none, the maximum is 0 and the row says
    // "under 50".
    const longest = await page.evaluate<number>('Math.round(Math.max(0, ...tasks.splice(0)))')
    printRow(what, `blocked for up to ${longest || 'under 50'} ms`, '200 ms')
  }
  // Caches the second day of the list, which is opened next.
  await serveFromCache(page, operator, dayjs().add(4 - GUIDE_DAY_COUNT, 'day'))
  const showDay = async (day: number) => {
    await chooseOption(remote, DAY_SELECTOR, day)
    // A locator inspects the whole page at each attempt, which would be measured too.
    await page.waitForFunction(() => document.querySelector('.guide-cell'), null, { polling: 200 })
  }
  await showDay(1)
  await printBlocking('Guide, another day')

  await remote.press('right', 'right', 'right', 'select')
  await page.waitForTimeout(1000)
  // Discards the tasks recorded since the last row, so that only typing counts.
  await page.evaluate('tasks.splice(0)')
  // Types three letters and deletes them again, which leaves the field empty. The delay is how
  // long each key stays down.
  for (const key of [...'the', 'Backspace', 'Backspace', 'Backspace']) await page.keyboard.press(key, { delay: 300 })
  await printBlocking('Guide, a key of the search')
  await remote.press('back')
  await remote.expectFocus('tv-guide-search-input')
  // Undoes the three steps to the right, because `showDay` needs the focus back at the day
  // selector.
  await remote.press('left', 'left', 'left')

  await slowDown(1)
  // Visits each day once and collects garbage before reading, so only memory still in use counts.
  const heapAfterRound = async () => {
    for (let day = 0; day < GUIDE_DAY_COUNT; day++) await showDay(day)
    await page.waitForTimeout(500)
    await client.send('HeapProfiler.collectGarbage')
    return (await client.send('Runtime.getHeapUsage')).usedSize
  }
  // The first round may fill caches; growth in the second points to memory that piles up. From 50
  // MB to 51 MB prints 2.0 %.
  const [first, second] = [await heapAfterRound(), await heapAfterRound()]
  printRow('Guide, heap after a second round of the days', `${((second / first - 1) * 100).toFixed(1)} %`, 'no growth')
})
