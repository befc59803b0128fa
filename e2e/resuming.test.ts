// The place in a film, when it isn't the viewer who leaves the player.
import { expect, test } from './steps/fixtures'
import { expectPlaying, homeThatPlays, positionOf, video } from './steps/playerSteps'

test('a player that is closed from outside keeps its place', async ({ page, remote, signedIn, host }) => {
  async function play() {
    await remote.expectFocus('home-rail-0-0')
    await remote.press('select')
    await expectPlaying(page)
  }
  await homeThatPlays(page, 'Movies', ['m22'])
  await signedIn()
  await play()
  // Closed in the same moment, so that none of the regular writes comes between.
  await video(page).evaluate((element: HTMLVideoElement) => {
    element.pause()
    element.currentTime = 150
  })
  await host.call('navigation', 'startAt', 'Home')
  await expect(video(page)).toHaveCount(0)
  await play()
  expect(await positionOf(page)).toBeGreaterThanOrEqual(150)
})
