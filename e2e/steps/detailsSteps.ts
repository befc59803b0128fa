/*
 * Extends the shared test with `open`, which signs in when the page is still blank and then pushes
 * a details page through the host's navigation switch. The helpers work on the page opened that
 * way: they lengthen a season, follow the trailer's video and move the focus along buttons. The
 * season's route has to be set before the series is requested.
 */
import type { Page } from '@playwright/test'
import { test as base, expect } from './fixtures'
import { focused } from './railSteps'
import type { Remote } from './remote'
import { type Build, chooseFirstProfile, signInAddress } from './signInSteps'

/** `variant` chooses the layout of the details pages. */
type Start = { variant?: string; build?: Build; account?: string; state?: object }
type Open = (route: string, contentId: string, start?: Start) => Promise<unknown>

export const test = base.extend<{ open: Open }>({
  open: ({ page, host }, use) =>
    use(async (route, contentId, { variant = 'apps', build, account = 'demo', state } = {}) => {
      // Only a blank page signs in, so a later call in the same test ignores `variant`, `build`
      // and `account`.
      if (page.url() === 'about:blank') {
        await page.goto(`${signInAddress(account, build)}&packageid=com.velqora.${variant}`)
        await chooseFirstProfile(page)
        await expect(page.locator('[data-rail]').first()).toBeAttached()
      }
      await host.call('navigation', 'push', route, { contentId }, state)
      // On a busy machine, the page's code can take long to load.
      await expect(page.locator(`[data-route="${route}"]`).last()).toContainText(/\S/, { timeout: 30_000 })
    }),
})

export const visibleByTestId = (page: Page, testId: string | RegExp) =>
  page.getByTestId(testId).filter({ visible: true })

/** Gives the first season of this series `length` episodes, which are copies of its first one. */
export const withLongSeason = (page: Page, seriesId: string, length: number) =>
  page.route(`**/series/details/${seriesId}_*`, async route => {
    const series = await (await route.fetch()).json()
    const [season] = series.seasons
    // The callback still reads the old list, so its first episode must exist. Length 3 gives ids
    // e0 to e2 with numbers 1 to 3.
    season.episodes = Array.from({ length }, (_, index) => ({
      ...season.episodes[0],
      _id: `e${index}`,
      number: index + 1,
    }))
    await route.fulfill({ json: series })
  })

export const trailerVideo = (page: Page) => page.getByTestId('trailer_overlay').locator('video').first()

export const trailerState = (page: Page) =>
  trailerVideo(page).evaluate(({ paused, muted, currentTime }: HTMLVideoElement) => ({ paused, muted, currentTime }))

export const skipTrailerToEnd = (page: Page) =>
  trailerVideo(page).evaluate((element: HTMLVideoElement) => {
    // Needs a known duration, because assigning NaN throws.
    element.currentTime = element.duration - 0.3
  })

export async function expectTrailer(page: Page, state: { paused: boolean; muted?: boolean }): Promise<void> {
  await expect(trailerVideo(page)).toBeAttached({ timeout: 15_000 })
  // A video that hasn't started is paused too, so a position above 0 has to come first to show
  // that it played.
  await expect.poll(async () => (await trailerState(page)).currentTime, { timeout: 15_000 }).toBeGreaterThan(0)
  await expect.poll(() => trailerState(page)).toMatchObject(state)
}

/** Moves the focus along the row of buttons to the one with this label. */
export async function moveToButton(page: Page, remote: Remote, label: string): Promise<void> {
  const nextKey = () =>
    focused(page).evaluate((button, label) => {
      if (button.getAttribute('aria-label') === label) return undefined
      const target = button.parentElement!.querySelector(`[aria-label="${label}"]`)
      // A target earlier in the document gives "left". A missing one gives "right", so the poll
      // below ends in a timeout.
      return target && button.compareDocumentPosition(target) & Node.DOCUMENT_POSITION_PRECEDING ? 'left' : 'right'
    }, label)
  const step = async () => {
    const key = await nextKey()
    if (key) await remote.press(key)
    return key
  }
  // Each poll presses at most one key and then reads the focus again.
  await expect.poll(step, { intervals: [20] }).toBeUndefined()
}
