// The player engine, with real streams in a real video element.
import type { Page } from '@playwright/test'
import type { PlayerEngine } from '../src/services/player/engine/engineAdapter'
import type { PlayerProps } from '../src/services/player/engine/playerProps'
import type { StreamSource } from '../src/services/player/engine/streamSource'
import type { MediaBench } from '../workbench/pages/media'
import { expect, test } from './steps/fixtures'

declare const bench: MediaBench

const HLS = 'application/x-mpegurl'
const FILM = '/media/vod/coast/600'
const film = (more?: Partial<StreamSource>) => ({
  url: `${FILM}/master.m3u8`,
  type: HLS,
  contentType: 'Movies',
  ...more,
})

const show = (page: Page, props: PlayerProps | undefined, engine: PlayerEngine = 'theo') =>
  page.evaluate(props => bench.show(props), props && { ...props, engine })
const events = (page: Page) => () => page.evaluate(() => bench.events)
const time = (page: Page) => () => page.evaluate(() => bench.handle.current?.currentTime ?? -1)
const expectPlaying = (page: Page) => expect.poll(events(page)).toContain('playing')

test.beforeEach(async ({ page }) => {
  await page.goto('/workbench/controls.html?page=media')
  await page.waitForFunction(() => 'bench' in window)
  // The browser allows audio only after a press.
  await page.keyboard.press('Enter')
})

for (const engine of ['theo', 'rn-video'] as const) {
  test(`a film starts at its position in the profile's languages, and requests for several positions cause one seek (${engine})`, async ({
    page,
    baseURL,
    operator,
  }) => {
    await page.evaluate(folder => {
      const external_subtitles = ['en', 'de'].map(iso2 => ({
        iso2,
        language: iso2,
        url: `${folder}/subtitles-${iso2}.vtt`,
      }))
      const item = { _id: 'm1', streams: { thumbnails: `${folder}/thumbnails.vtt`, external_subtitles } }
      bench.contentStore.setState(({ movieNav }) => ({ movieNav: { ...movieNav, item: item as never } }))
      bench.profileStore.setState({ currentProfile: { audio: 'de', subtitles: 'de' } })
    }, baseURL + FILM)
    await show(page, { stream: film({ progress: 200 }), adsEnabled: true }, engine)
    await expect.poll(time(page)).toBeGreaterThan(200.2)
    expect(operator.requests.filter(({ path }) => path.endsWith('/0.m4s'))).toEqual([])
    await expect(page.getByTestId('player_subtitles')).not.toBeEmpty()
    const playerState = () =>
      page.evaluate(() => {
        const handle = bench.handle.current!
        const texts = handle.getTextTracks()
        return {
          audio: handle.getAudioTracks().find(({ uid }) => uid === handle.audioTrackUid)?.language,
          text: texts.find(({ uid }) => uid === handle.textTrackUid)?.language,
          thumbnails: texts.find(({ kind }) => kind === 'metadata')?.cues?.length,
          duration: bench.playerStore.getState().duration,
        }
      })
    await expect.poll(playerState).toEqual({ audio: 'de', text: 'de', thumbnails: 150, duration: 600 })

    await page.evaluate(() => {
      bench.Event.emit('user_track_selection', { handle: bench.handle.current })
      bench.handle.current!.setTextTrack(99999)
      bench.Event.subscribe('forcedPositionUpdate', to => bench.events.push(`seek ${to}`))
      for (const to of [300, 400, 500]) bench.playerStore.getState().setForcedSeekPosition(to)
    })
    await expect.poll(time(page)).toBeGreaterThan(500.2)
    expect((await events(page)()).filter(event => event.startsWith('seek'))).toEqual(['seek 500'])
    expect(await playerState()).toMatchObject({ text: 'disable', thumbnails: 150 })
    await expect(page.getByTestId('player_subtitles')).toHaveText('')

    await show(page, { stream: film({ url: '/media/vod/coast/601/master.m3u8' }) }, engine)
    await expect.poll(playerState).toMatchObject({ audio: 'de', duration: 601 })
    await show(page, undefined)
    await expect(page.locator('video')).toHaveCount(0)
    await show(page, { stream: film({ url: '/media/vod/coast/602/master.m3u8' }), isolated: true }, engine)
    await expect.poll(time(page)).toBeGreaterThan(0.2)
    expect(await playerState()).toMatchObject({ audio: 'de' })
    expect(operator.requests.filter(({ path }) => path.includes('/sound-en'))).toEqual([])
  })

  test(`on a channel and in catch-up, the position counts from the start of the programme (${engine})`, async ({
    page,
  }) => {
    const start = Math.floor(Date.now() / 1000) - 7202
    const setProgram = (s: number, e: number) =>
      page.evaluate(
        program => {
          bench.contentStore.setState(({ channelNav }) => ({ channelNav: { ...channelNav, program } }))
        },
        { s, e },
      )
    await setProgram(start, start + 3600)
    const url = `/media/live/city/one/index-${start}-3600.m3u8`
    await show(page, { stream: { url, type: HLS, contentType: 'CatchupTV', progress: 100 } }, engine)
    await expectPlaying(page)
    expect(Math.abs((await time(page)()) - 101)).toBeLessThan(1.5)
    await page.evaluate(() => bench.handle.current!.seek(1800))
    expect(Math.round(await time(page)())).toBe(1800)

    await setProgram(start + 3600, start + 9000)
    await show(page, { stream: { url: '/media/live/city/one/index.m3u8', type: HLS, contentType: 'Channels' } }, engine)
    await expect.poll(() => page.evaluate(() => bench.playerStore.getState().liveEdgeSec)).toBeGreaterThan(3580)
    expect(await time(page)()).toBeLessThan(3620)
  })
}

test('a past programme whose stream has no dates starts at its position', async ({ page }) => {
  const program = { s: 1_800_000_000, e: 1_800_000_600 }
  await page.evaluate(program => {
    bench.contentStore.setState(({ channelNav }) => ({ channelNav: { ...channelNav, program } }))
  }, program)
  for (const progress of [0, 300]) {
    await show(page, { stream: film({ contentType: 'CatchupTV', progress }) })
    await expect.poll(time(page)).toBeGreaterThan(progress + 0.2)
    expect(await time(page)()).toBeLessThan(progress + 20)
  }
})

test('missing subtitles stop neither the film nor the subtitles after them', async ({ page, expectedErrors }) => {
  expectedErrors.push(/404/)
  await page.route('**/master.m3u8', async route => {
    const response = await route.fetch()
    const track =
      'TYPE=SUBTITLES,GROUP-ID="text",LANGUAGE="en",NAME="English",AUTOSELECT=YES,FORCED=YES,URI="/text.m3u8"'
    const tags = `#EXT-X-MEDIA:${track}\n#EXT-X-STREAM-INF:SUBTITLES="text",`
    await route.fulfill({ response, body: (await response.text()).replace('#EXT-X-STREAM-INF:', tags) })
  })
  const segments = ['missing', 'second', 'third'].map(name => `#EXTINF:4,\n/${name}.vtt`)
  const playlist = ['#EXTM3U', '#EXT-X-TARGETDURATION:4', ...segments, '#EXT-X-ENDLIST'].join('\n')
  await page.route('**/text.m3u8', route => route.fulfill({ body: playlist }))
  await page.route('**/missing.vtt', route => route.fulfill({ status: 404 }))
  await page.route('**/second.vtt', route => route.fulfill({ body: 'WEBVTT\n\n00:04.000 --> 00:08.000\nHello' }))
  await page.route('**/third.vtt', route => route.fulfill({ body: 'WEBVTT' }))
  await show(page, { stream: film() })
  await expect(page.getByTestId('player_subtitles')).toHaveText('Hello', { timeout: 15_000 })
  await expect.poll(time(page), { timeout: 15_000 }).toBeGreaterThan(8)
})

test('of ten streams that are started in a row only the last one plays, and a plain file can follow', async ({
  page,
}) => {
  for (let seconds = 100; seconds < 110; seconds++) {
    await show(page, { stream: film({ url: `/media/vod/coast/${seconds}/master.m3u8` }) })
  }
  await expect.poll(() => page.evaluate(() => Math.round(bench.handle.current?.duration ?? 0))).toBe(109)
  await show(page, { stream: film({ url: '/ads/spot.mp4', type: 'video/mp4', progress: 7 }) })
  await expect.poll(events(page)).toContain('end')
  await show(page, { stream: film({ progress: 50 }) })
  await expect.poll(time(page)).toBeGreaterThan(50.2)
  expect((await events(page)()).join()).not.toContain('ERROR')
})

test('a preview of a plain file loads no streaming library, and only notifies its parent', async ({ page }) => {
  const scripts: string[] = []
  page.on('request', request => request.resourceType() === 'script' && scripts.push(request.url()))
  await show(page, { stream: film({ url: '/ads/spot.mp4', type: 'video/mp4' }), isolated: true, audioDisabled: true })
  await expect.poll(time(page)).toBeGreaterThan(0.2)
  expect(await events(page)()).not.toContain('bus')
  expect(await page.evaluate(() => bench.playerStore.getState())).toMatchObject({ duration: 0, reportData: null })
  expect(scripts).toEqual([])
})

test('an ad plays before the film and can be skipped, and one that fails or is left ends its break', async ({
  page,
  operator,
  baseURL,
  expectedErrors,
}) => {
  const adBreak = () => page.evaluate(() => bench.playerStore.getState().adBreak)
  const withAd = { stream: film({ vast: `${baseURL}/ads/demo/vast.xml` }), adsEnabled: true }
  await show(page, withAd)
  await expect.poll(adBreak).toMatchObject({ adPosition: 1, totalAds: 1, duration: 8 })
  await expect.poll(adBreak).toMatchObject({ skippable: true })
  expect(await time(page)()).toBe(0)
  await page.evaluate(() => bench.handle.current!.skipAd())
  await expect.poll(time(page)).toBeGreaterThan(0.2)
  const trackedEvents = () => operator.requests.map(({ path }) => path).filter(path => path.startsWith('/ads/seen/'))
  const expectedEvents = ['impression', 'start', 'firstQuartile', 'skip'].map(event => `/ads/seen/${event}`)
  await expect.poll(trackedEvents).toEqual(expect.arrayContaining(expectedEvents))

  await show(page, withAd)
  await expect.poll(adBreak).not.toBeNull()
  await show(page, undefined)
  await expect.poll(() => page.evaluate(() => bench.playerStore.getState().adsPlaying)).toBe(false)

  expectedErrors.push(/500/)
  operator.rule({ path: '/ads/spot.mp4', status: 500 })
  await show(page, withAd)
  await expect.poll(time(page)).toBeGreaterThan(0.2)
  expect(await adBreak()).toBeNull()
})

test('failed requests are retried before an error is reported', async ({ page, operator, expectedErrors }) => {
  expectedErrors.push(/50[03]/)
  operator.rule({ path: '/master.m3u8', status: 503, times: 2 })
  operator.rule({ path: '/coast/0.m4s', status: 503, times: 2 })
  await show(page, { stream: film() })
  await expectPlaying(page)
  expect((await events(page)()).join()).not.toContain('ERROR')

  operator.rule({ path: '/master.m3u8', status: 500 })
  await show(page, { stream: film({ url: '/media/vod/city/60/master.m3u8' }) })
  await expect.poll(events(page)).toContain('ERROR - 1001')
})

test('a film that is a plain file fails if its server stays silent', async ({ page }) => {
  await page.route('**/silent.mp4', () => {})
  await show(page, { stream: film({ url: '/silent.mp4', type: 'video/mp4' }) })
  await expect.poll(events(page), { timeout: 30_000 }).toContain('ERROR - 1003')
})

test('a protected film plays only with its licence', async ({ page, baseURL, expectedErrors }) => {
  expectedErrors.push(/403/)
  const protectedBy = (customData: string) => ({
    stream: film({
      url: '/media/protected/manifest.mpd',
      type: 'application/dash+xml',
      drm: { supplier: 'buydrm', licenseServer: `${baseURL}/drm/widevine`, headers: { customData } },
    }),
  })
  await show(page, protectedBy('nobody'))
  await expect.poll(events(page)).toContain('ERROR - 6007')
  await show(page, protectedBy('demo-subscriber'))
  await expect.poll(time(page)).toBeGreaterThan(0.5)
})
