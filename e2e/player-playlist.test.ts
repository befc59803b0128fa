import type { Page } from '@playwright/test'
import { changeProfile } from './steps/changeProfile'
import { expect, test } from './steps/fixtures'
import { expectPaused, expectPlaying, playbackPosition, video } from './steps/playerSteps'
import { expectRoute } from './steps/route'

const entries = [
  { type: 'Movies', id: 'm60' },
  // Not paid for, so the player skips it.
  { type: 'Movies', id: 'm6' },
  { type: 'Series', id: 's1', subId: 's1-1-2' },
  { type: 'Movies', id: 'm18' },
]

const EVENING = {
  id: 'evening',
  name: 'Friday evening',
  kind: 'video',
  items: entries.map(entry => ({ ...entry, addedAt: 1 })),
  createdAt: 1,
  updatedAt: 1,
}

const info = (page: Page) => page.getByTestId('player_title_info')

/** Identifies the entry that plays by its duration. */
async function expectEntry(page: Page, seconds: number) {
  await expect
    .poll(() => video(page).evaluate((element: HTMLVideoElement) => Math.round(element.duration)))
    .toBe(seconds)
  await expectPlaying(page)
}

async function playToEnd(page: Page) {
  await expectPlaying(page)
  await expect.poll(() => playbackPosition(page)).toBeGreaterThan(0.3)
  await video(page).evaluate((element: HTMLVideoElement) => {
    element.currentTime = element.duration - 0.5
  })
}

test('a playlist continues from a film to an episode, can be navigated and looped, and closes after its last title', async ({
  page,
  remote,
  signedIn,
  host,
  picture,
}) => {
  await changeProfile(page, { playlists: { custom: [EVENING] } })
  await signedIn()
  await host.call('navigation', 'push', 'Playlist Details', { contentId: 'evening' })
  await remote.expectFocus('playlist-play')
  await remote.press('select')
  await expectRoute(page, 'Playlist Player')
  await playToEnd(page)
  await expectEntry(page, 50)
  await remote.expectFocus('player-picture')
  await remote.press('select')
  await expect(info(page)).toContainText('S1 E2')

  await remote.expectFocus('playpause')
  await remote.press('right')
  await expect(page.getByTestId('player_step_card')).toContainText('NEXT')
  await picture('player-playlist-card')
  await remote.press('right', 'right', 'right', 'right')
  await remote.expectFocus('list')
  await remote.press('select')
  await remote.expectFocus('close-btn')
  await expectPaused(page)
  const tiles = page.getByTestId('player_playlist_tile_pressable_element')
  await expect(tiles).toHaveCount(4)
  await expect(tiles.nth(2).getByTestId('player_playlist_current')).toBeVisible()
  await remote.press('right')
  await remote.expectFocus('playlist_loop_toggle')
  await remote.press('select')
  await remote.press('down')
  await remote.expectFocus('playlist_fl-2')
  await picture('player-playlist')
  await remote.press('right', 'select')
  await expect(page.getByTestId('player_playlist')).toHaveCount(0)
  await expectEntry(page, 6120)
  await playToEnd(page)
  // The playlist starts over.
  await expectEntry(page, 120)

  await remote.expectFocus('player-picture')
  await remote.press('select')
  await remote.expectFocus('playpause')
  await remote.press('right', 'right', 'right', 'right', 'right')
  await remote.expectFocus('list')
  await remote.press('select')
  await remote.expectFocus('close-btn')
  await remote.press('right')
  await expect(page.locator('[data-focus-key="playlist_loop_toggle"]')).toHaveAttribute('aria-pressed', 'true')
  await remote.press('select', 'down', 'right', 'right', 'right', 'select')
  await expectEntry(page, 6120)
  await playToEnd(page)
  await expectRoute(page, 'Playlist Details')
})

test('a title whose details never load delays neither the film before it nor the episode after it', async ({
  page,
  remote,
  signedIn,
  host,
  operator,
}) => {
  const [film, , episode] = EVENING.items
  const hangingTitle = { type: 'Movies', id: 'm41', addedAt: 1 }
  await changeProfile(page, { playlists: { custom: [{ ...EVENING, items: [film, hangingTitle, episode] }] } })
  await signedIn()
  operator.rule({ path: 'm41_details', hang: true })
  await host.call('navigation', 'push', 'Playlist Details', { contentId: 'evening' })
  await remote.expectFocus('playlist-play')
  await remote.press('select')
  await playToEnd(page)
  await expectEntry(page, 50)
})
