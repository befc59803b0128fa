// Measures what previews cost on a details page, and how long a very long season blocks a phone.
import { expectTrailer, test, visibleByTestId, withLongSeason } from '../e2e/steps/detailsSteps'
import { phone } from '../e2e/steps/devices'
import { expect } from '../e2e/steps/fixtures'
import { cpuTimePerKey } from './cpuTime'
import { printRow, quantile } from './figures'

const CPU_SLOWDOWN = 6
/**
 * Three steps right and three back, four times over: 24 presses, with each group of six ending
 * where it began.
 */
const KEY_SEQUENCE = [...'RRRLLL'.repeat(4)].map(step => (step === 'R' ? 'ArrowRight' : 'ArrowLeft'))
const PAGES = 50
const EPISODES = 200

test('key to frame over a preview', async ({ page, browser, open }) => {
  const medians: number[] = []
  // The order matters, because `medians` is taken apart by position after the loop: first without
  // a preview, then with one.
  for (const variant of ['nopreviews', 'standard']) {
    // Leaving the application first makes each variant start in a new document, without state in
    // memory from the one before.
    await page.goto('about:blank')
    await open('Movie', 'm41', { variant })
    await expect(visibleByTestId(page, /_button_row$/).locator('[data-focused]')).toBeVisible({ timeout: 30_000 })
    // The keys are to be measured while the preview plays, so the test waits for it. The other
    // variant has nothing to wait for.
    if (variant === 'standard') await expectTrailer(page, { paused: false })
    await page.waitForTimeout(2000)
    const cpuTimes = await cpuTimePerKey(browser, page, async () => {
      for (const key of KEY_SEQUENCE) {
        await page.keyboard.press(key)
        await page.waitForTimeout(200)
      }
    })
    medians.push(quantile(cpuTimes, 0.5))
  }
  const [withoutPreview = 0, withPreview = 0] = medians
  printRow(
    'Key to frame, details page with a preview',
    `${(withPreview / withoutPreview).toFixed(2)} times: ${withPreview.toFixed(1)} ms, without one ${withoutPreview.toFixed(1)} ms`,
    '1.2 times',
  )
})

test('videos left by previews', async ({ page, open }) => {
  // Runs in the page until it returns something truthy. Without a video the optional chain gives
  // undefined and the wait goes on. With one, `toggleAttribute` sets the mark and returns true.
  const markPreviewVideo = () => document.querySelector('.trailer-shows video')?.toggleAttribute('data-previewed', true)
  for (let opened = 0; opened < PAGES; opened++) {
    // Cycles through ten films, m47 to m56, so each is opened five times. The fourteenth opening
    // (`opened` = 13) shows m50.
    await open('Movie', `m${47 + (opened % 10)}`, { variant: 'standard' })
    await page.waitForFunction(markPreviewVideo)
    await page.keyboard.press('Escape')
    await expect(page.getByTestId('trailer_overlay')).toHaveCount(0)
  }
  // `queryObjects` also finds video elements that have left the page but are still in memory.
  const client = await page.context().newCDPSession(page)
  // The prototype stays in the page, and only a handle to it comes back. `queryObjects` needs that
  // handle, and in turn returns a handle to an array of all objects with this prototype.
  const { result } = await client.send('Runtime.evaluate', { expression: 'HTMLVideoElement.prototype' })
  const { objects } = await client.send('Runtime.queryObjects', { prototypeObjectId: result.objectId! })
  // The function runs in the page with that array as `this`. Video elements can't be sent to the
  // test, so each is reduced to whether it carries the mark, and the booleans are returned by
  // value.
  const held = await client.send('Runtime.callFunctionOn', {
    objectId: objects.objectId,
    functionDeclaration: `function () { return this.map(video => video.hasAttribute('data-previewed')) }`,
    returnByValue: true,
  })
  const hasPreviewed: boolean[] = held.result.value
  const ofPreviews = hasPreviewed.filter(Boolean).length
  printRow(
    `Video elements after ${PAGES} pages with previews`,
    `${await page.locator('video').count()} in the page, in memory ${ofPreviews} of previews and ${hasPreviewed.length - ofPreviews} other`,
    'none, but for the spare one of the next film',
  )
})

test.describe(() => {
  // Inside its own `describe`, so that the phone settings don't apply to the tests above.
  test.use(phone)

  test('a long season', async ({ page, open }) => {
    const cards = page.getByTestId(/^episode_item_portrait_button/)
    await withLongSeason(page, 's2', EPISODES)
    // The player's library is loaded once, while the viewer is idle. This must not count as a cost of the season.
    const library = page.waitForResponse(/shaka-player/, { timeout: 60_000 })
    // The wait for the library was started before this line. If it started afterwards, a quick
    // response could be missed.
    await open('Movie', 'm41', { build: '/phone/' })
    await library
    await page.waitForTimeout(2000)
    const client = await page.context().newCDPSession(page)
    // Slowed down only now, so that the film page and the library load at full speed and only the
    // season is measured under load.
    await client.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
    // The handle refers to the live array, which the observer keeps filling until it is read
    // below. It belongs to this document, so the season must open without a page load. The initial
    // 0 keeps `Math.max` from returning -Infinity if no long task occurs.
    const blockedTimes = await page.evaluateHandle(() => {
      const durations = [0]
      new PerformanceObserver(list => durations.push(...list.getEntries().map(({ duration }) => duration))).observe({
        type: 'longtask',
      })
      return durations
    })
    await open('Seasons', 's2')
    await expect(cards.first()).toBeAttached({ timeout: 30_000 })
    await page.waitForTimeout(3000)
    const longest = Math.max(...(await blockedTimes.jsonValue()))
    printRow(
      `A season of ${EPISODES} episodes on a phone, the player's library already read`,
      `blocked for up to ${Math.round(longest)} ms`,
      '200 ms',
    )
  })
})
