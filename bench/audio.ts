// Measures how long audio takes to start, what playback costs, and what remains in memory.
import type { Page } from '@playwright/test'
import { audibleSources, expectAudible, goToTile, skipAudioToEnd } from '../e2e/steps/audioSteps'
import { expect, test } from '../e2e/steps/fixtures'
import { expectHomeLoaded } from '../e2e/steps/homeLoaded'
import { cpuTimePerKey } from './cpuTime'
import { printRow, quantile } from './figures'

const CPU_SLOWDOWN = 6
/**
 * Odd on purpose of the median: `quantile` reads index floor(7 × 0.5) = 3, the fourth of seven
 * sorted times, so no averaging is involved.
 */
const ROUNDS = 7
/** Long enough for the application to load the code of its audio player. */
const IDLE_MS = 3200
const RAIL = 'Listen while you browse'

async function slowDown(page: Page): Promise<void> {
  await (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })
}

/** Median time from an event that `cause` triggers to the start of playback. */
async function measureAudioStart(
  page: Page,
  from: 'keydown' | 'ended',
  cause: (round: number) => Promise<unknown>,
  prepare = async () => {},
) {
  const times: number[] = []
  for (let round = 0; round < ROUNDS; round++) {
    // Runs before the listeners exist, so an event that `prepare` itself sets off can't start the
    // measurement.
    await prepare()
    const measurement = await page.evaluateHandle(from => {
      // Media events don't bubble, so a listener on the window sees them only in the capture
      // phase.
      const once = { capture: true, once: true }
      const wait = new Promise<number>(resolve => {
        // The `playing` listener is added only once the starting event has arrived. A `playing`
        // event from before it therefore can't end the round early. `timeStamp` and
        // `performance.now()` share one clock, so their difference is the waiting time.
        const onEvent = ({ timeStamp }: Event) =>
          addEventListener('playing', () => resolve(performance.now() - timeStamp), once)
        addEventListener(from, onEvent, once)
      })
      // The promise is wrapped in an object because `evaluateHandle` would wait for a bare
      // promise, and `cause` would then never get its turn.
      return { wait }
    }, from)
    await cause(round)
    times.push(await measurement.evaluate(({ wait }) => wait))
  }
  return Math.round(quantile(times, 0.5))
}

/** The plain audio element for comparison. It starts the next file after a key press and at the end of a song. */
function addPlainAudioElement(): void {
  const audio = document.createElement('audio')
  let song = 0
  // Counts up before it builds the URL, so playback starts with 1.mp3 and each start loads a file
  // that wasn't played before.
  const next = () => Object.assign(audio, { src: `/media/sound/tide/200/${++song}.mp3` }).play()
  document.body.replaceChildren(audio)
  addEventListener('keydown', next)
  audio.addEventListener('ended', next)
}

test('the time until audio starts', async ({ page, remote, signedIn, host }) => {
  await signedIn('Music')
  await goToTile(page, remote, RAIL, 1)
  // Waits at full speed and slows the processor only afterwards, so the idle time isn't stretched
  // by the throttling.
  await page.waitForTimeout(IDLE_MS)
  await slowDown(page)
  const pressOk = () => remote.press('select')
  const stop = async () => void (await host.call('keys', 'press', 'stop'))
  // The order matters: the second measurement has no `prepare` and relies on the song that the
  // last key press of the first one left playing.
  const applicationTimes = [
    await measureAudioStart(page, 'keydown', pressOk, stop),
    await measureAudioStart(page, 'ended', () => skipAudioToEnd(page)),
  ]

  await page.goto('/bench/plain')
  await page.evaluate(addPlainAudioElement)
  // Seeks to 0.2 seconds before the end and lets the element reach `ended` by itself. Those 0.2
  // seconds aren't counted, because timing starts at the event. The duration must be known by
  // then, which the preceding key press rounds ensure.
  const toEnd = () => page.locator('audio').evaluate((one: HTMLAudioElement) => (one.currentTime = one.duration - 0.2))
  const plainTimes = [await measureAudioStart(page, 'keydown', pressOk), await measureAudioStart(page, 'ended', toEnd)]
  for (const [index, label] of ['From OK to audio', 'From the end of a song to the next one'].entries()) {
    printRow(
      label,
      `${applicationTimes[index]} ms, a plain element ${plainTimes[index]} ms (medians of ${ROUNDS})`,
      '150 ms more',
    )
  }
})

test('a key press during playback, and memory after a hundred songs', async ({
  page,
  browser,
  remote,
  signedIn,
  host,
}) => {
  await signedIn('Music')
  await goToTile(page, remote, 'Playlists')
  await remote.press('select')
  await expectAudible(page, 'al6-1')

  const client = await page.context().newCDPSession(page)
  // Even rounds go forward to al1-3 and odd ones back to al6-1. `songs` must be even, so that the
  // next call starts from al6-1 again.
  const listenersAfter = async (songs: number) => {
    for (let song = 0; song < songs; song++) {
      await host.call('keys', 'press', song % 2 ? 'previous' : 'next')
      // Waits until the expected source is the only audible one, so that presses don't overtake
      // the change of song.
      await expect.poll(() => audibleSources(page), { intervals: [10] }).toEqual([song % 2 ? 'al6-1' : 'al1-3'])
    }
    // Without a collection, listeners of discarded objects that merely await cleanup would be
    // counted too.
    await client.send('HeapProfiler.collectGarbage')
    return (await client.send('Memory.getDOMCounters')).jsEventListeners
  }
  // Evaluated from left to right: `early` is read after 2 songs, `late` after 2 + 98 = 100.
  const [early, late] = [await listenersAfter(2), await listenersAfter(98)]
  const elements = await page.locator('video, audio').count()
  printRow('After 100 songs', `${elements} media element, ${late} listeners; after two ${early}`, 'one; no more')

  await host.call('navigation', 'startAt', 'Home')
  await expectHomeLoaded(page)
  await remote.press('down', 'down', 'down')
  const cpuTimes = { play: [] as number[], pause: [] as number[] }
  // The mirrored order spreads a steady drift evenly: silence gets positions 1 and 4, music 2 and
  // 3, and both add up to 5.
  for (const state of ['pause', 'play', 'play', 'pause'] as const) {
    await host.call('keys', 'press', state)
    const times = await cpuTimePerKey(browser, page, async () => {
      for (let key = 0; key < 12; key++) {
        // Six steps right and six back left, so that both states are measured over the same
        // stretch of the page.
        await remote.press(key < 6 ? 'right' : 'left')
        await page.waitForTimeout(200)
      }
    })
    cpuTimes[state].push(...times)
  }
  const [music, silence] = [quantile(cpuTimes.play, 0.5), quantile(cpuTimes.pause, 0.5)]
  const reached = `${(music / silence).toFixed(2)} times: ${music.toFixed(1)} ms, without music ${silence.toFixed(1)} ms`
  printRow('A key press on Home while music plays', reached, '1.1 times')
})
