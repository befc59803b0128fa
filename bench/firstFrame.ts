// How long a viewer waits for the first frame of a film and of the next channel, beside a bare page with the same stream.
import type { Page } from '@playwright/test'
import { expect, test } from '../e2e/steps/fixtures'
import { expectPlaying, homeThatPlays } from '../e2e/steps/playerSteps'
import type { AppDescriptor } from '../src/schemas/descriptor'
import { printRow, quantile } from './figures'

const STARTS = 20
/** Long enough for the application to prepare the player. */
const IDLE_MS = 3200
const ZAPPER_SETTLES_MS = 1000

/** From the key to the first frame that a new stream puts on the screen. */
async function waitAfter(page: Page, key: string): Promise<number> {
  const watch = await page.evaluateHandle(() => {
    const options = { capture: true, once: true }
    let pressed = 0
    addEventListener('keydown', ({ timeStamp }) => (pressed = timeStamp), options)
    const wait = new Promise<number>(resolve => {
      const onMetadata = ({ target }: Event) =>
        (target as HTMLVideoElement).requestVideoFrameCallback(now => resolve(now - pressed))
      addEventListener('loadedmetadata', onMetadata, options)
    })
    return { wait }
  })
  await page.keyboard.press(key)
  return watch.evaluate(({ wait }) => wait)
}

async function repeated(start: (round: number) => Promise<number>): Promise<number> {
  const times: number[] = []
  for (let round = 0; round < STARTS; round++) times.push(await start(round))
  return Math.round(quantile(times, 0.5))
}

/** The first playlist that the page asks for from now on. */
const nextStream = (page: Page) => page.waitForRequest(/\.m3u8/).then(request => request.url())

async function printBesideBarePage(page: Page, name: string, ours: number, stream: string): Promise<void> {
  await page.goto(`/bench/player#${stream}`)
  await expect(page.locator('body[data-ready]')).toBeAttached()
  const bare = await repeated(async () => {
    await page.waitForTimeout(500)
    return waitAfter(page, 'Enter')
  })
  printRow(`${name} to the first frame`, `${ours} ms, a bare page ${bare} ms (medians of ${STARTS})`, '150 ms more')
}

const ENGINES = [
  { name: '', setUp: undefined },
  { name: ', engine 2', setUp: (descriptor: AppDescriptor) => Object.assign(descriptor, { player: 'drovana' }) },
]

for (const { name, setUp } of ENGINES) {
  test(`a film starts${name}`, async ({ page, remote, signedIn }) => {
    await homeThatPlays(page, 'Movies', ['m9'], setUp)
    await signedIn()
    const stream = nextStream(page)
    const ours = await repeated(async () => {
      await remote.expectFocus('home-rail-0-0')
      await page.waitForTimeout(IDLE_MS)
      const wait = await waitAfter(page, 'Enter')
      await remote.press('back')
      return wait
    })
    await printBesideBarePage(page, `From OK${name}`, ours, await stream)
  })

  test(`the next channel starts${name}`, async ({ page, remote, signedIn }) => {
    await homeThatPlays(page, 'Channels', ['ch1'], setUp)
    await signedIn()
    await remote.expectFocus('home-rail-0-0')
    const stream = nextStream(page)
    await remote.press('select')
    const ours = await repeated(async round => {
      await expectPlaying(page)
      await expect(page.getByTestId('player_zapper')).toHaveCount(0)
      return (await waitAfter(page, round % 2 ? 'ArrowLeft' : 'ArrowRight')) - ZAPPER_SETTLES_MS
    })
    await printBesideBarePage(page, `From the zapper coming to rest${name}`, ours, await stream)
  })
}
