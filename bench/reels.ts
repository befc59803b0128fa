// Measures how soon the next reel plays after a swipe, compared with a plain page that starts a preloaded stream.
import type { Page } from '@playwright/test'
import { phone } from '../e2e/steps/devices'
import { expect, test } from '../e2e/steps/fixtures'
import { createTouchInput } from '../e2e/steps/touchInput'
import { printRow, quantile } from './figures'

const CPU_SLOWDOWN = 6
const STARTS = 20
/**
 * How long a reel plays before the next swipe, which is also the time the page has to prepare the
 * following one.
 */
const WATCHED_MS = 1500

test.use(phone)

const slowDown = async (page: Page, rate: number) =>
  (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate })

/** Time from the end of the swipe until the video moves. Negative if it moved before the swipe had ended. */
async function measureStartAfterSwipe(page: Page, swipe: () => Promise<void>): Promise<number> {
  // Both listeners must be in place before the swipe, because the video may start while the finger
  // is still moving.
  const measurement = await page.evaluateHandle(() => {
    const rest = new Promise<number>(resolve =>
      document.querySelector('.reels-pager')!.addEventListener('scrollend', () => resolve(performance.now()), {
        once: true,
      }),
    )
    const moving = new Promise<number>(resolve => {
      const onPlay = ({ target }: Event) => {
        const video = target as HTMLVideoElement
        // A frame at time 0 can be on the screen while the video still stands, so the first frame
        // with a later time counts as movement.
        const onFrame = (now: number, { mediaTime }: VideoFrameCallbackMetadata) =>
          mediaTime > 0 ? resolve(now) : video.requestVideoFrameCallback(onFrame)
        video.requestVideoFrameCallback(onFrame)
      }
      // `play` events don't bubble, so a listener on the window receives them only while
      // capturing.
      addEventListener('play', onPlay, { capture: true, once: true })
    })
    // The promise is wrapped in an object because `evaluateHandle` would wait for a bare one, and
    // the swipe would never begin. A rest at 1,000 ms and a moving frame at 1,040 give 40, a
    // moving frame at 960 gives -40.
    return { wait: Promise.all([rest, moving]).then(([from, to]) => to - from) }
  })
  await swipe()
  return measurement.evaluate(({ wait }) => wait)
}

/** Time until the page's only video moves, when everything that it needs is loaded. */
const measurePlainStart = (page: Page) =>
  page.locator('video').evaluate(async (video: HTMLVideoElement) => {
    video.pause()
    video.currentTime = 0
    // Lets the jump back to the start finish, so that it isn't part of the measured time.
    await new Promise(resolve => setTimeout(resolve, 500))
    const start = performance.now()
    void video.play()
    return new Promise<number>(resolve => {
      const onFrame = (now: number, { mediaTime }: VideoFrameCallbackMetadata) =>
        mediaTime > 0 ? resolve(now - start) : video.requestVideoFrameCallback(onFrame)
      video.requestVideoFrameCallback(onFrame)
    })
  })

test('the time until the next reel starts', async ({ page, host, signedIn }) => {
  await signedIn('Home', '/phone/')
  // Starts to listen before the reels open, or the request could be missed. The address is needed
  // further down, where the plain page plays the same stream.
  const stream = page.waitForRequest(/\.m3u8/).then(request => request.url())
  await host.call('navigation', 'push', 'Vertical_Player')
  await expect(page.locator('.reels-pager')).toBeVisible({ timeout: 30_000 })
  const finger = await createTouchInput(page)
  await slowDown(page, CPU_SLOWDOWN)
  const applicationTimes: number[] = []
  // A median over 20 swipes keeps a single slow start from deciding the result.
  for (let round = 0; round < STARTS; round++) {
    await page.waitForTimeout(WATCHED_MS)
    applicationTimes.push(
      await measureStartAfterSwipe(page, async () => {
        await finger.drag([180, 700], [180, 250])
        await finger.lift()
      }),
    )
  }

  await slowDown(page, 1)
  await page.goto(`/bench/player#${await stream}`)
  await expect(page.locator('body[data-ready]')).toBeAttached()
  // The plain page loads its stream at a key press, once `data-ready` shows that the player is
  // attached.
  await page.keyboard.press('Enter')
  // A ready state of 4 means that enough is loaded to play on, so the plain times contain no
  // loading.
  await expect.poll(() => page.locator('video').evaluate((video: HTMLVideoElement) => video.readyState)).toBe(4)
  // The slowdown returns after loading, so that both series of starts are measured under the same
  // conditions.
  await slowDown(page, CPU_SLOWDOWN)
  const plainTimes: number[] = []
  for (let round = 0; round < STARTS; round++) plainTimes.push(await measurePlainStart(page))
  printRow(
    'From the end of a swipe to a moving reel',
    `${Math.round(quantile(applicationTimes, 0.5))} ms, a plain page ${Math.round(quantile(plainTimes, 0.5))} ms (medians of ${STARTS})`,
    '100 ms more',
  )
})
