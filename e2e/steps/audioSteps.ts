// For journeys with audio: the way to it, and what is heard.
import type { Page } from '@playwright/test'
import { expect } from './fixtures'
import { focused, railOf } from './railSteps'
import type { Remote } from './remote'

export const audioElement = (page: Page) => page.locator('#audio-player-root-view video')

export const audioPosition = (page: Page) => audioElement(page).evaluate((one: HTMLVideoElement) => one.currentTime)

/** For each element that sounds, the name of its file ("al1-2"), or "stream" where the streaming library feeds it. */
export const audibleSources = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll('video')]
      .filter(({ paused, muted, readyState }) => !paused && !muted && readyState >= 3)
      .map(({ currentSrc }) => /([\w-]+)\.mp3/.exec(currentSrc)?.[1] ?? 'stream'),
  )

/** The first sound of a journey brings the player's code with it, and a busy machine takes its time for that. */
export const expectAudible = (page: Page, ...names: string[]) =>
  expect.poll(() => audibleSources(page), { message: 'what sounds', timeout: 25_000 }).toEqual(names)

/** What a lock screen would show. */
export const mediaSessionTitle = (page: Page) => page.evaluate(() => navigator.mediaSession.metadata?.title)

/** Takes the unit that plays to its last moment. */
export const skipToEnd = (page: Page) =>
  audioElement(page).evaluate((one: HTMLVideoElement) => {
    one.currentTime = one.duration - 0.2
  })

/** On a page of rails: down to the one with this title, and there to the tile at this place. */
export async function goToTile(page: Page, remote: Remote, rail: string, place = 0): Promise<void> {
  await expect(page.locator('[data-rail]:visible [data-focused]')).toHaveCount(1)
  const stepUntil = (key: () => Promise<'down' | 'left' | 'right' | undefined>) =>
    expect
      .poll(() => key().then(async next => !next || remote.press(next)), { intervals: [30], timeout: 15_000 })
      .toBe(true)
  await stepUntil(async () => ((await railOf(page, rail).locator('[data-focused]').count()) > 0 ? undefined : 'down'))
  await stepUntil(async () => {
    const at = Number((await focused(page).getAttribute('data-focus-key'))?.split('-').pop())
    return at === place ? undefined : at < place ? 'right' : 'left'
  })
}

/** Back from an audio player, with the answer that the sound shall go on. */
export async function leaveWithAudioPlaying(page: Page, remote: Remote): Promise<void> {
  await expect(page.getByTestId('audio_landscape_view_container_5')).toBeVisible()
  await remote.press('back')
  await expect(focused(page)).toHaveText('Keep listening')
  await remote.press('select')
}

/** From the categories of a page, which take the first focus, to the card below them. */
export async function toFirstCard(remote: Remote): Promise<void> {
  await expect.poll(remote.focused).toMatch(/^menu-item-\d/)
  await remote.press('down')
  await remote.expectFocus('grid-0')
}
