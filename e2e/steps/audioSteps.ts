import type { Page } from '@playwright/test'
import { changeDescriptor } from './changeDescriptor'
import { expect } from './fixtures'
import { focused, railOf } from './railSteps'
import type { Remote } from './remote'

export const audioElement = (page: Page) => page.locator('#audio-player-root-view video')

export const audioPosition = (page: Page) =>
  audioElement(page).evaluate((element: HTMLVideoElement) => element.currentTime)

/** The file name of each audible element without its ending, or "stream" for one that plays no MP3 file. */
export const audibleSources = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll('video')]
      .filter(({ paused, muted, readyState }) => !paused && !muted && readyState >= 3)
      .map(({ currentSrc }) => /([\w-]+)\.mp3/.exec(currentSrc)?.[1] ?? 'stream'),
  )

/** The long timeout is for the first title of a test, which also loads the player's code. */
export const expectAudible = (page: Page, ...names: string[]) =>
  expect.poll(() => audibleSources(page), { message: 'audible elements', timeout: 25_000 }).toEqual(names)

export const mediaSessionTitle = (page: Page) => page.evaluate(() => navigator.mediaSession.metadata?.title)

export const skipAudioToEnd = (page: Page) =>
  audioElement(page).evaluate((element: HTMLVideoElement) => {
    element.currentTime = element.duration - 0.2
  })

/** Moves the focus down to the rail with this title, and along it to the tile at `index`. */
export async function goToTile(page: Page, remote: Remote, rail: string, index = 0): Promise<void> {
  await expect(page.locator('[data-rail]:visible [data-focused]')).toHaveCount(1)
  const stepUntil = (nextKey: () => Promise<'down' | 'left' | 'right' | undefined>) =>
    expect
      .poll(() => nextKey().then(async key => !key || remote.press(key)), { intervals: [30], timeout: 15_000 })
      .toBe(true)
  await stepUntil(async () => ((await railOf(page, rail).locator('[data-focused]').count()) > 0 ? undefined : 'down'))
  await stepUntil(async () => {
    const focusedIndex = Number((await focused(page).getAttribute('data-focus-key'))?.split('-').pop())
    return focusedIndex === index ? undefined : focusedIndex < index ? 'right' : 'left'
  })
}

/** Leaves an audio player, whose audio continues in the background. */
export async function leaveWithAudioPlaying(page: Page, remote: Remote): Promise<void> {
  await expect(page.getByTestId('audio_landscape_view_container_5')).toBeVisible()
  await remote.press('back')
}

/** Sets what happens to the audio when the viewer leaves the player. The demo operator lets it continue. */
export const setExitBehavior = (page: Page, behavior: 'ask' | 'continue' | 'stop') =>
  changeDescriptor(page, descriptor => {
    const changed = JSON.stringify(descriptor).replaceAll(
      '"on_exit_behavior":"continue"',
      `"on_exit_behavior":"${behavior}"`,
    )
    Object.assign(descriptor, JSON.parse(changed))
  })

/** Moves the focus from the categories, where the page starts, to the first card below them. */
export async function moveToFirstCard(remote: Remote): Promise<void> {
  await expect.poll(remote.focused).toMatch(/^menu-item-\d/)
  await remote.press('down')
  await remote.expectFocus('grid-0')
}
