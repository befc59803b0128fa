/*
 * Checks which sound can be heard while rails, players, media keys, films and network failures
 * compete for it. A test signs in to a page, starts something from a tile, and waits with
 * expectAudible for a source name such as 'al1-1'; called without a name, it stands where silence
 * is expected. Because expectAudible waits while audibleSources reads once, the single reads come
 * after a wait that has settled the state. Failures and delays are set up through operator.rule or
 * page.route before the tile or key that triggers the request.
 */
import type { Page } from '@playwright/test'
import {
  audibleSources,
  audioElement,
  audioPosition,
  expectAudible,
  goToTile,
  leaveWithAudioPlaying,
  mediaSessionTitle,
  skipAudioToEnd,
} from './steps/audioSteps'
import { expect, test } from './steps/fixtures'
import { enterCode } from './steps/parentalCode'
import type { Remote } from './steps/remote'
import { expectRoute } from './steps/route'
import { chooseFirstProfile } from './steps/signInSteps'

const BROWSING = 'Listen while you browse'

/**
 * The index counts tiles from 0 within the rail: on the browsing rail 0 starts al6-1 and 1 starts
 * al2-1.
 */
async function press(page: Page, remote: Remote, rail: string, index = 0) {
  await goToTile(page, remote, rail, index)
  await remote.press('select')
}

test('each type of audio plays from its rail, all through one media element', async ({
  page,
  remote,
  signedIn,
  operator,
  picture,
}) => {
  await signedIn('Music')
  await goToTile(page, remote, 'Albums of the week')
  await picture('audio-rails')
  // Leaves each player with its audio still on and ends back on Music, because the next call looks
  // for its rail there.
  const playInPlayer = async (rail: string, route: string, source: string) => {
    await press(page, remote, rail)
    await expectRoute(page, route)
    await expectAudible(page, source)
    await leaveWithAudioPlaying(page, remote)
    await expectRoute(page, 'Music')
  }
  await playInPlayer('Albums of the week', 'Album_Player', 'al1-1')
  // Read after the player has been left, so the title has to outlive the player's screen.
  expect(await mediaSessionTitle(page)).toBe('Low Tide')
  await expect(audioElement(page)).not.toHaveAttribute('crossorigin')
  await playInPlayer('Playlists', 'Playlists_Player', 'al6-1')

  await press(page, remote, 'On the air')
  await expectAudible(page, 'stream')
  await picture('audio-rails-stations')
  await page.keyboard.press('MediaTrackNext')
  await expectAudible(page, 'ra2')
  expect(await page.evaluate(() => navigator.mediaSession.metadata?.artist)).toMatch(/\w/)

  // The newest episode is a video, the previous one an audio file.
  await playInPlayer('Podcasts', 'Podcast_Player', 'stream')
  expect(await mediaSessionTitle(page)).toBe('The Lighthouse Lens')
  // Pressed on Music, after the player has closed, so the change from a video to an audio file
  // happens without a player on screen.
  await page.keyboard.press('MediaTrackPrevious')
  await expectAudible(page, 'po1-3')
  // If the file was never requested, the optional chaining yields undefined, which toMatch rejects
  // as well.
  expect(operator.requests.find(({ path }) => path.endsWith('po1-3.mp3'))?.query.token).toMatch(/\.mp3$/)

  await press(page, remote, 'Read to you')
  await expectAudible(page, 'ab1-1')
  await picture('audio-rails-books')
  await expectRoute(page, 'Music')
  await expect(audioElement(page)).toHaveCount(1)
})

test('songs continue with the next album; a locked album asks for the parental code, an unpaid one is skipped', async ({
  page,
  remote,
  signedIn,
  host,
}) => {
  await signedIn('Music')
  await press(page, remote, BROWSING, 1)
  await expectAudible(page, 'al2-1')
  await skipAudioToEnd(page)
  await expectAudible(page, 'al2-2')
  // Moves away from the start, so that a later resume can be told from a restart at 0.
  await audioElement(page).evaluate((element: HTMLVideoElement) => {
    element.currentTime = 10
  })
  // Passing 10.5 shows that playback runs on from the new position, not just that the assignment
  // was accepted.
  await expect.poll(() => audioPosition(page)).toBeGreaterThan(10.5)
  await host.call('appState', 'report', 'background')
  await expectAudible(page)
  // In the background the element must give up its source, not merely pause, so the position has
  // to be remembered elsewhere.
  expect(await audioElement(page).getAttribute('src')).toBeNull()
  await host.call('appState', 'report', 'active')
  await expectAudible(page, 'al2-2')
  expect(await audioPosition(page)).toBeGreaterThanOrEqual(10)
  // Seven presses starting from al2-2 run past the end of the album into the locked one, where the
  // code is asked for before anything plays.
  for (let song = 2; song <= 8; song++) await page.keyboard.press('MediaTrackNext')
  await remote.expectFocus('pin-1')
  expect(await audibleSources(page)).toEqual([])
  await enterCode(remote, '6092')
  await expectAudible(page, 'al3-1')
  // Three presses from al3-1 end on the first song of al5, so the unpaid album in between is
  // passed over without a prompt.
  for (let song = 1; song <= 3; song++) await page.keyboard.press('MediaTrackNext')
  await expectAudible(page, 'al5-1')
  await host.call('keys', 'press', 'stop')
  await expectAudible(page)
  expect(await mediaSessionTitle(page)).toBeUndefined()
})

test('a film stops the audio, even a song that is still loading, and gets the media keys', async ({
  page,
  remote,
  signedIn,
  host,
  operator,
}) => {
  await signedIn('Music')
  await press(page, remote, BROWSING)
  await expectAudible(page, 'al6-1')
  // The delay keeps al6-2 loading while the film opens; without it the song could already be
  // playing and the late arrival would go untested.
  operator.rule({ path: 'al6-2.mp3', delay: 700 })
  await page.keyboard.press('MediaTrackNext')
  const film = await (await page.request.get('/storage/eu/demo-main/movies/details/m9_details.json')).json()
  await host.call('navigation', 'push', 'Movie_Player', undefined, { item: film })
  await expectAudible(page, 'stream')
  // Ready state 4 means the delayed song has enough data to play. Checking earlier would pass
  // simply because the song had not arrived yet.
  await expect.poll(() => audioElement(page).evaluate((element: HTMLVideoElement) => element.readyState)).toBe(4)
  expect(await audibleSources(page)).toEqual(['stream'])
  // With both media loaded, the key has to pause the film rather than start the song.
  await page.keyboard.press('MediaPlayPause')
  await expectAudible(page)
  await host.call('keys', 'press', 'stop')
  await expectRoute(page, 'Music')
  expect(await audibleSources(page)).toEqual([])
  // Once the film is closed the key belongs to the audio again, and it starts the song that was
  // loading, al6-2, not the earlier al6-1.
  await page.keyboard.press('MediaPlayPause')
  await expectAudible(page, 'al6-2')
})

test('a muted preview plays alongside music; an unmuted one pauses it', async ({ page, remote, signedIn, host }) => {
  await signedIn('Music')
  await press(page, remote, BROWSING)
  await expectAudible(page, 'al6-1')
  await host.call('navigation', 'push', 'Movie', { contentId: 'm9' })
  const preview = page.locator('[data-route="Movie"] video')
  // Waits until the preview really runs; otherwise the next check would pass before there was a
  // second source at all.
  await expect
    .poll(() => preview.evaluate((element: HTMLVideoElement) => element.currentTime), { timeout: 15_000 })
    .toBeGreaterThan(0)
  expect(await audibleSources(page)).toEqual(['al6-1'])
  // Unmutes the element directly, so the music has to react to the change on the video itself.
  await preview.evaluate((element: HTMLVideoElement) => {
    element.muted = false
  })
  await expectAudible(page, 'stream')
  await page.keyboard.press('MediaPlayPause')
  await expectAudible(page, 'al6-1')
})

test('a song whose download breaks off resumes at its position', async ({ page, remote, signedIn, expectedErrors }) => {
  expectedErrors.push(/503/)
  await signedIn('Music')
  const whole = await (await page.request.get('/media/sound/tide/233/whole.mp3')).body()
  // The first response contains only the beginning of the song, and the later ones are errors.
  const part = whole.subarray(0, 131_072)
  // The end of a byte range is inclusive, so 131072 bytes are announced as 0-131071. The full
  // length after the slash tells the browser that more of the song remains to be requested.
  const headers = { 'Content-Range': `bytes 0-${part.length - 1}/${whole.length}`, 'Accept-Ranges': 'bytes' }
  // Playwright tries the route added last first. The partial response below therefore answers
  // once, and every later request falls through to this 503.
  await page.route('**/al6-1.mp3', route => route.fulfill({ status: 503 }))
  await page.route('**/al6-1.mp3', route => route.fulfill({ status: 206, headers, body: part }), { times: 1 })
  await press(page, remote, BROWSING)
  await expectAudible(page, 'al6-1')
  // The listener is added before the seek so that the event can't be missed. An element fires
  // 'emptied' when its media is unloaded or loaded anew, so the errors are lifted only after the
  // break has taken effect.
  await audioElement(page).evaluate(
    (element: HTMLVideoElement) =>
      new Promise(emptied => {
        element.addEventListener('emptied', emptied)
        element.currentTime = 30
      }),
  )
  await page.unroute('**/al6-1.mp3')
  await expectAudible(page, 'al6-1')
  expect(await audioPosition(page)).toBeGreaterThanOrEqual(30)
})

test("a song that can't be loaded shows an error, and plays when the network returns", async ({
  page,
  remote,
  signedIn,
  operator,
  host,
  expectedErrors,
}) => {
  expectedErrors.push(/503/)
  await signedIn('Music')
  const endOutage = operator.rule({ path: 'al6-1.mp3', status: 503 })
  await press(page, remote, BROWSING)
  await expect(page.getByText('We couldn’t play this')).toBeVisible({ timeout: 15_000 })
  // The outage ends before the network is reported as back, because a retry started by that report
  // would otherwise meet the 503 again.
  endOutage()
  await host.call('reachability', 'report', true)
  await expectAudible(page, 'al6-1')
})

test('a station whose stream ends is loaded again', async ({ page, remote, signedIn }) => {
  await signedIn('Music')
  const moment = await (await page.request.get('/media/sound/breeze/1/moment.mp3')).body()
  await page.route('**/ra2.mp3', route => route.fulfill({ body: moment, contentType: 'audio/mpeg' }), { times: 1 })
  await press(page, remote, 'On the air', 1)
  // The short clip has a finite duration and the live stream an infinite one. Waiting for Infinity
  // proves the second load, since the source name alone would also match the clip.
  await expect
    .poll(() => audioElement(page).evaluate((element: HTMLVideoElement) => String(element.duration)), {
      timeout: 10_000,
    })
    .toBe('Infinity')
  await expectAudible(page, 'ra2')
})

test('quick changes of the station never leave two of them playing', async ({ page, remote, signedIn }) => {
  await signedIn('Music')
  // Some stations are streams, and others are files.
  await press(page, remote, 'On the air')
  await expectAudible(page, 'stream')
  // Each round moves two stations forward in total (+1, +1, -1, +1). The growing pauses let the
  // next key arrive at different stages of loading.
  for (const interval of [0, 10, 25, 50, 75, 100, 125, 150]) {
    for (const key of ['MediaTrackNext', 'MediaTrackNext', 'MediaTrackPrevious', 'MediaTrackNext']) {
      await page.keyboard.press(key)
      await page.waitForTimeout(interval)
    }
    // Exactly one source is required, so silence after the changes fails just as two stations at
    // once would.
    await expect.poll(() => audibleSources(page), { message: `after changes every ${interval} ms` }).toHaveLength(1)
  }
})

test('a chapter resumes at its position after a reload', async ({ page, remote, signedIn, host }) => {
  await signedIn('Music')
  await press(page, remote, 'Read to you')
  await expectAudible(page, 'ab1-1')
  // Waits for the seek to finish, so that the reload doesn't happen before the chapter has reached
  // 300.
  await audioElement(page).evaluate(
    (element: HTMLVideoElement) =>
      new Promise(seeked => {
        element.addEventListener('seeked', seeked)
        element.currentTime = 300
      }),
  )
  await page.reload()
  await chooseFirstProfile(page)
  await host.call('navigation', 'startAt', 'Music')
  await press(page, remote, 'Read to you')
  await expectAudible(page, 'ab1-1')
  expect(await audioPosition(page)).toBeGreaterThanOrEqual(300)
})

test('a camera plays', async ({ page, remote, signedIn, picture }) => {
  await signedIn('Cams')
  // Waits for the focus to be on a tile of the visible rail, because the select press acts on
  // whatever has the focus.
  await expect(page.locator('[data-rail]:visible [data-focused]')).toHaveCount(1)
  await picture('cams')
  await remote.press('select')
  await expectRoute(page, 'Cam_Player')
  await expectAudible(page, 'stream')
  await picture('cam-player')
})
