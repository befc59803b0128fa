// For journeys that play something: a Home that leads straight to it, and what the video element is doing.
import type { Page } from '@playwright/test'
import type { AppDescriptor } from '../../src/schemas/descriptor'
import { changeDescriptor } from './changeDescriptor'
import { expect } from './fixtures'
import type { Remote } from './remote'

/**
 * Home is one rail of these titles, which play at a press. Of a series that is the first episode. `change` sets up the
 * rest of the application.
 */
export async function homeThatPlays(
  page: Page,
  type: 'Movies' | 'Channels' | 'Series',
  ids: string[],
  change?: (descriptor: AppDescriptor) => void,
) {
  const source = type === 'Series' ? 'Latest Episodes' : 'Content List'
  await changeDescriptor(page, descriptor => {
    const { screens } = descriptor
    change?.(descriptor)
    const home = screens!.find(screen => screen.type === 'Home')!
    const rail = home.content!.find(entry => entry.widescreen_rails)!.widescreen_rails
    const content = { type: source, play_directly: true, list: { type, list: 'journey' } }
    Object.assign(home, { hero: [], content: [{ widescreen_rails: { ...rail, content } }] })
  })
  const detailsOf = (from: string, id: string) =>
    page.request.get(from.replace(/(lists|latest)\/.*/, `details/${id}_details.json`)).then(answer => answer.json())
  await page.route(/journey_list\.json|series\/latest\/latest\.json/, async route => {
    const items = await Promise.all(ids.map(id => detailsOf(route.request().url(), id)))
    const firstEpisodes = () =>
      items.map(({ _id: id, seasons: [{ episodes }] }) => ({
        id,
        latest: { _id: episodes[0]._id, name: episodes[0].name },
      }))
    await route.fulfill({ json: route.request().url().includes('/latest/') ? firstEpisodes() : [{ items }] })
  })
}

/** That of a player: the trailer behind a details page doesn't count. */
export const video = (page: Page) => page.locator('.media > video:not(.trailer-picture video)').first()

const stateOf = (page: Page) =>
  video(page).evaluate(({ currentTime, paused, readyState }: HTMLVideoElement) => ({ currentTime, paused, readyState }))

export const positionOf = async (page: Page) => (await stateOf(page)).currentTime

export async function expectPlaying(page: Page): Promise<void> {
  const plays = () => stateOf(page).then(({ paused, readyState }) => !paused && readyState >= 3)
  // The player's code may have to come first.
  await expect.poll(plays, { timeout: 30_000 }).toBe(true)
  await expect(page.getByTestId('player_loader')).toHaveCount(0)
}

/** From the beginning of a film. No clock can be moved for it: only what really ran counts as watched. */
export const expectWatched = (page: Page, seconds: number) =>
  expect.poll(() => positionOf(page), { timeout: (seconds + 15) * 1000 }).toBeGreaterThanOrEqual(seconds)

export const expectPaused = (page: Page) => expect.poll(async () => (await stateOf(page)).paused).toBe(true)

/** As a call does, or headphones that are pulled out. Of an ad, its own picture. */
export const interrupt = (page: Page) =>
  page
    .locator('.media > video')
    .last()
    .evaluate((element: HTMLVideoElement) => element.pause())

/** Back may have to put the controls away first. A page that is busy with the first press must not get a second. */
export async function leavePlayer(page: Page, remote: Remote) {
  await expect(async () => {
    if ((await video(page).count()) > 0) await remote.press('back')
    await expect(video(page)).toHaveCount(0, { timeout: 1000 })
  }).toPass()
}
