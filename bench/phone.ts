// Measures how evenly a slow phone renders while a finger scrolls Home and swipes the hero, compared with a plain page
// of images.
import type { CDPSession, Page } from '@playwright/test'
import { phone } from '../e2e/steps/devices'
import { test } from '../e2e/steps/fixtures'
import { expectHomeLoaded } from '../e2e/steps/homeLoaded'
import { printRow, quantile } from './figures'

const CPU_SLOWDOWN = 6
const FLINGS = 3
const SWIPES = 4
const SETTLE_MS = 700

test.use(phone)

/** The times between the frames that are rendered during `action`. */
async function framesDuring(page: Page, action: () => Promise<void>): Promise<number[]> {
  // The recording goes on in the page by itself while the test performs the action. The handle
  // refers to the same object later, so that the second `evaluate` can stop the loop and read its
  // times.
  const recording = await page.evaluateHandle(() => {
    const frames = { times: [] as number[], isRecording: true }
    const onFrame = (time: number) => {
      frames.times.push(time)
      if (frames.isRecording) requestAnimationFrame(onFrame)
    }
    requestAnimationFrame(onFrame)
    return frames
  })
  await action()
  return recording.evaluate(frames => {
    frames.isRecording = false
    // `slice(1)` shifts the index by one, so `times[index]` is the frame before `time`. Frames at
    // 100, 116 and 150 give 16 and 34.
    return frames.times.slice(1).map((time, index) => time - frames.times[index]!)
  })
}

/** Swipes several times with a finger that is lifted at full speed. */
async function flick(
  page: Page,
  client: CDPSession,
  rounds: number,
  from: [number, number],
  distance: [number, number],
) {
  // `share` is the part of the distance covered so far: from y 700 with a distance of -500, 0.1
  // gives 650. Without it the list of points is empty, which is how the protocol expects the end
  // of a touch.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', share?: number) => {
    const touchPoints =
      share === undefined ? [] : [{ x: from[0] + distance[0] * share, y: from[1] + distance[1] * share }]
    return client.send('Input.dispatchTouchEvent', { type, touchPoints })
  }
  for (let round = 0; round < rounds; round++) {
    await touch('touchStart', 0)
    // The last move reaches the full distance, and the lift follows without a pause. A pause there
    // would let the finger come to rest, and the page wouldn't scroll on.
    for (let step = 1; step <= 10; step++) await touch('touchMove', step / 10)
    await touch('touchEnd')
    // This wait is part of the recorded action, so the frames in which the page scrolls on are
    // measured too.
    await page.waitForTimeout(SETTLE_MS)
  }
}

/** The HTML of a page with the same images as Home at the same positions, and nothing else. */
const plainCopyOf = (page: Page) =>
  page.getByTestId('page_scrollview_element').evaluate(view => {
    const images = [...view.querySelectorAll('img')].map(image => {
      const { left, top, width, height } = image.getBoundingClientRect()
      // The rectangle is relative to the screen, so the scrolled distance is added: an image 100
      // px from the top with Home scrolled by 900 px goes to 1,000 px.
      const position = `left:${left}px;top:${top + view.scrollTop}px;width:${width}px;height:${height}px`
      return `<img src="${image.src}" decoding="async" style="position:absolute;object-fit:cover;${position}">`
    })
    return `<!doctype html><meta name="viewport" content="width=device-width"><body style="margin:0;background:#000">
      <div style="position:relative;overflow:hidden;height:${view.scrollHeight}px">${images.join('')}</div>`
  })

test('scrolling and swiping on a phone', async ({ page, host, signedIn }) => {
  await host.preset('performance', { flags: { heroMode: 'full' } })
  await signedIn('Home', '/phone/')
  await expectHomeLoaded(page)
  // Waits for code that is preloaded while the viewer is idle.
  await page.waitForTimeout(4000)
  const client = await page.context().newCDPSession(page)
  const slowDown = (rate: number) => client.send('Emulation.setCPUThrottlingRate', { rate })
  const fling = () => framesDuring(page, () => flick(page, client, FLINGS, [200, 700], [0, -500]))

  // The hero is swiped before Home is flung, because the finger touches at a fixed height of 300
  // px and the hero must still be there.
  await slowDown(CPU_SLOWDOWN)
  const swipe = await framesDuring(page, () => flick(page, client, SWIPES, [360, 300], [-280, 0]))
  const home = await fling()
  const homeDistance = await page.getByTestId('page_scrollview_element').evaluate(view => view.scrollTop)

  // Building and loading the copy isn't measured, so it runs at full speed. The copy has to be
  // made before the page leaves Home.
  await slowDown(1)
  const body = await plainCopyOf(page)
  await page.route('**/plain-phone', route => route.fulfill({ contentType: 'text/html', body }))
  await page.goto('/plain-phone')
  await slowDown(CPU_SLOWDOWN)
  const plainMs = quantile(await fling(), 0.95)
  // The plain page scrolls as a whole document, whereas Home scrolls inside an element.
  const plainDistance = await page.evaluate(() => scrollY)

  const row = (name: string, frames: number[]) => {
    // The plain page is the unit: 30 ms here against 20 ms there prints 1.50 times. So `plainMs`
    // must be known before any row is printed.
    const p95 = quantile(frames, 0.95)
    printRow(name, `${(p95 / plainMs).toFixed(2)} times: 95 % of the frames within ${p95.toFixed(1)} ms`, '1.5 times')
  }
  printRow(
    `Phone, a plain page flung by ${Math.round(plainDistance)} px`,
    `95 % of the frames within ${plainMs.toFixed(1)} ms`,
    '',
  )
  row(`Phone, Home flung by ${Math.round(homeDistance)} px`, home)
  row('Phone, the hero swiped', swipe)
})
