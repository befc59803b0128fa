import type { Page } from '@playwright/test'
import type { ReceivedDescriptor } from '../../src/base/schemas/descriptor'
import { changeDescriptor } from './changeDescriptor'
import { expect } from './fixtures'
import type { Remote } from './remote'

/**
 * Replaces Home by one rail of these titles, which play at once when they are pressed. `change` can edit the rest of
 * the descriptor.
 */
export async function setDirectPlayHome(
  page: Page,
  type: 'Movies' | 'Channels' | 'Series',
  ids: string[],
  change?: (descriptor: ReceivedDescriptor) => void,
) {
  const source = type === 'Series' ? 'Latest Episodes' : 'Content List'
  await changeDescriptor(page, descriptor => {
    const { screens } = descriptor
    change?.(descriptor)
    const home = screens!.find(screen => screen.type === 'Home')!
    const rail = home.content!.find(entry => entry.widescreen_rails)!.widescreen_rails
    const content = { type: source, play_directly: true, list: { type, list: 'playable' } }
    Object.assign(home, { hero: [], content: [{ widescreen_rails: { ...rail, content } }] })
  })
  const detailsOf = (from: string, id: string) =>
    page.request.get(from.replace(/(lists|latest)\/.*/, `details/${id}_details.json`)).then(response => response.json())
  await page.route(/playable_list\.json|series\/latest\/latest\.json/, async route => {
    const items = await Promise.all(ids.map(id => detailsOf(route.request().url(), id)))
    const firstEpisodes = () =>
      items.map(({ _id: id, seasons: [{ episodes }] }) => ({
        id,
        latest: { _id: episodes[0]._id, name: episodes[0].name },
      }))
    await route.fulfill({ json: route.request().url().includes('/latest/') ? firstEpisodes() : [{ items }] })
  })
}

/** The player's video, not the trailer behind a details page. */
export const video = (page: Page) => page.locator('.media > video:not(.trailer-picture video)').first()

const stateOf = (page: Page) =>
  video(page).evaluate(({ currentTime, paused, readyState }: HTMLVideoElement) => ({ currentTime, paused, readyState }))

export const playbackPosition = async (page: Page) => (await stateOf(page)).currentTime

export async function expectPlaying(page: Page): Promise<void> {
  const plays = () => stateOf(page).then(({ paused, readyState }) => !paused && readyState >= 3)
  // The player's code may still have to load.
  await expect.poll(plays, { timeout: 30_000 }).toBe(true)
  await expect(page.getByTestId('player_loader')).toHaveCount(0)
}

/**
 * Waits until a film that was started from its beginning has played for this time. The page's clock can't speed this
 * up.
 */
export const expectWatched = (page: Page, seconds: number) =>
  expect.poll(() => playbackPosition(page), { timeout: (seconds + 15) * 1000 }).toBeGreaterThanOrEqual(seconds)

export const expectPaused = (page: Page) => expect.poll(async () => (await stateOf(page)).paused).toBe(true)

/** Pauses the video, or the ad over it, as the system may do for a phone call. */
export const interruptPlayback = (page: Page) =>
  page
    .locator('.media > video')
    .last()
    .evaluate((element: HTMLVideoElement) => element.pause())

/**
 * Presses Back until the player has closed, because the first press may only hide the controls. The delay keeps a busy
 * page from receiving a press too many.
 */
export async function leavePlayer(page: Page, remote: Remote) {
  await expect(async () => {
    if ((await video(page).count()) > 0) await remote.press('back')
    await expect(video(page)).toHaveCount(0, { timeout: 1000 })
  }).toPass()
}
