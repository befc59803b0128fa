// Compares the time until a downloaded film starts with that of the same film as a stream.
import type { Page } from '@playwright/test'
import { phone } from '../e2e/steps/devices'
import { expect, test } from '../e2e/steps/fixtures'
import { currentPage } from '../e2e/steps/menuSteps'
import { printRow, quantile } from './figures'

/**
 * With eight starts, `quantile` takes index 4, the fifth-shortest time.
 */
const STARTS = 8

test.use(phone)

/** Time from the tap to the first frame. */
async function measureFilmStart(page: Page): Promise<number> {
  const measurement = await page.evaluateHandle(() => {
    const options = { capture: true, once: true }
    let tapped = 0
    // A tap ends in a `click` event, whose time stamp is the start of the measurement.
    addEventListener('click', ({ timeStamp }) => (tapped = timeStamp), options)
    // Metadata arrive before any picture, so the frame callback is requested on that very element.
    // Its `now` uses the same clock as the time stamp of the click.
    const wait = new Promise<number>(resolve => {
      const onMetadata = ({ target }: Event) =>
        (target as HTMLVideoElement).requestVideoFrameCallback(now => resolve(now - tapped))
      addEventListener('loadedmetadata', onMetadata, options)
    })
    return { wait }
  })
  // Accepts both labels, so that a round also works when the button offers to continue a film
  // started earlier.
  await currentPage(page)
    .getByRole('button', { name: /^(Play|Continue)/ })
    .first()
    .tap()
  return measurement.evaluate(({ wait }) => wait)
}

test('the time until a downloaded film starts', async ({ page, host, network, signedIn }) => {
  test.setTimeout(120_000)
  await signedIn('Home', '/phone/')
  const open = () => host.call('navigation', 'push', 'Movie', { contentId: 'm60' })
  await open()
  const button = (state: string) => currentPage(page).getByTestId(new RegExp(`^downloadbutton_${state}_`))
  await button('download').tap()
  // The button to remove the film serves as the sign that the download has finished; both series
  // of starts come after it.
  await expect(button('remove')).toBeVisible({ timeout: 60_000 })

  const medianOf = async () => {
    const times: number[] = []
    for (let round = 0; round < STARTS; round++) {
      times.push(await measureFilmStart(page))
      // Leaves the player and opens the film's page anew, so that each round begins at the same
      // place.
      await host.call('navigation', 'startAt', 'Downloads')
      await open()
      await expect(currentPage(page).getByRole('button', { name: /^(Play|Continue)/ })).toBeVisible()
    }
    return Math.round(quantile(times, 0.5))
  }
  // Has to run before the network is cut. The second call of `medianOf`, inside `printRow`, runs
  // offline and can only play what is stored.
  const streamed = await medianOf()
  await network(false)
  // A press beside the dialog about the lost connection closes it.
  await expect(page.getByRole('dialog')).toBeVisible({ timeout: 20_000 })
  await page.touchscreen.tap(200, 30)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  printRow('From a tap to a downloaded film', `${await medianOf()} ms, streamed ${streamed} ms`, 'not longer')
})
