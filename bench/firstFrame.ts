// Measures the time to the first frame of a film and of the next channel, compared with a plain page that plays the
// same stream.
import type { Page } from '@playwright/test'
import { expect, test } from '../e2e/steps/fixtures'
import { expectPlaying, setDirectPlayHome } from '../e2e/steps/playerSteps'
import type { ReceivedDescriptor } from '../src/base/schemas/descriptor'
import { printRow, quantile } from './figures'

const STARTS = 20
/** Long enough for the application to prepare the player. */
const IDLE_MS = 3200
/**
 * Subtracted from each change of channel: 1,400 ms from the key press count as 400 ms. Must match
 * the delay that the application really waits, or the comparison shifts by the difference.
 */
const ZAPPER_SETTLES_MS = 1000

/** Time from the key press to the first frame of the new stream. */
async function measureFirstFrame(page: Page, key: string): Promise<number> {
  // Both listeners are in place when this resolves, so the key may be pressed right after it.
  const measurement = await page.evaluateHandle(() => {
    const options = { capture: true, once: true }
    let pressed = 0
    addEventListener('keydown', ({ timeStamp }) => (pressed = timeStamp), options)
    const wait = new Promise<number>(resolve => {
      const onMetadata = ({ target }: Event) =>
        (target as HTMLVideoElement).requestVideoFrameCallback(now => resolve(now - pressed))
      // The old stream may still be playing, but its metadata were loaded long ago. This event
      // therefore belongs to the new stream, and the frame callback waits for that stream's
      // picture.
      addEventListener('loadedmetadata', onMetadata, options)
    })
    return { wait }
  })
  await page.keyboard.press(key)
  return measurement.evaluate(({ wait }) => wait)
}

async function medianOfStarts(start: (round: number) => Promise<number>): Promise<number> {
  const times: number[] = []
  // Strictly one after another, since all starts share a single page.
  for (let round = 0; round < STARTS; round++) times.push(await start(round))
  return Math.round(quantile(times, 0.5))
}

/** The URL of the next playlist that the page requests. */
const nextStream = (page: Page) => page.waitForRequest(/\.m3u8/).then(request => request.url())

async function printComparison(page: Page, name: string, applicationMs: number, stream: string): Promise<void> {
  // The stream travels in the fragment, which stays in the browser and isn't sent to the server.
  await page.goto(`/bench/player#${stream}`)
  await expect(page.locator('body[data-ready]')).toBeAttached()
  const plainMs = await medianOfStarts(async () => {
    await page.waitForTimeout(500)
    return measureFirstFrame(page, 'Enter')
  })
  printRow(
    `${name} to the first frame`,
    `${applicationMs} ms, a plain page ${plainMs} ms (medians of ${STARTS})`,
    '150 ms more',
  )
}

/**
 * Each entry yields both tests. Without `setUp` the descriptor stays as it is; the second entry
 * sets its `player`.
 */
const ENGINES = [
  { name: '', setUp: undefined },
  { name: ', engine 2', setUp: (descriptor: ReceivedDescriptor) => Object.assign(descriptor, { player: 'drovana' }) },
]

for (const { name, setUp } of ENGINES) {
  test(`the time until a film starts${name}`, async ({ page, remote, signedIn }) => {
    await setDirectPlayHome(page, 'Movies', ['m9'], setUp)
    await signedIn()
    // Starts to listen before the first key press and is awaited only after the last round.
    // Created later, it could miss the film's playlist.
    const stream = nextStream(page)
    const applicationMs = await medianOfStarts(async () => {
      // Also the condition for the next round: after `back`, the focus must have returned to the
      // tile, or Enter would hit something else.
      await remote.expectFocus('home-rail-0-0')
      await page.waitForTimeout(IDLE_MS)
      const wait = await measureFirstFrame(page, 'Enter')
      await remote.press('back')
      return wait
    })
    await printComparison(page, `From OK${name}`, applicationMs, await stream)
  })

  test(`the time until the next channel starts${name}`, async ({ page, remote, signedIn }) => {
    await setDirectPlayHome(page, 'Channels', ['ch1'], setUp)
    await signedIn()
    await remote.expectFocus('home-rail-0-0')
    const stream = nextStream(page)
    // The first channel starts here without being measured; the rounds below only switch from one
    // channel to another.
    await remote.press('select')
    const applicationMs = await medianOfStarts(async round => {
      await expectPlaying(page)
      // While the zapper is still shown, the previous change isn't over, and its delay would mix
      // with the next.
      await expect(page.getByTestId('player_zapper')).toHaveCount(0)
      // Even rounds go right and odd ones left, so the test swings between two neighbouring
      // channels.
      return (await measureFirstFrame(page, round % 2 ? 'ArrowLeft' : 'ArrowRight')) - ZAPPER_SETTLES_MS
    })
    await printComparison(page, `From the end of the zapper’s delay${name}`, applicationMs, await stream)
  })
}
