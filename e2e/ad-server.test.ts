import type { Page } from '@playwright/test'
import type { MediaBench } from '../workbench/pages/media'
import { browser } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { interruptPlayback, setDirectPlayHome } from './steps/playerSteps'

declare const bench: MediaBench

const vast = (...ads: string[]) => `<VAST xmlns="http://www.iab.com/VAST" version="4.0">${ads.join('')}</VAST>`

/** Opens a title whose ad tag returns `responses.first`. The returned list grows with each request to the ad server. */
async function playWithAds(
  page: Page,
  origin: string,
  responses: Record<string, string>,
  { autoplay = true, isChannel = false } = {},
): Promise<string[]> {
  const requested: string[] = []
  await page.route('**/own-ads/*', async route => {
    const name = route.request().url().split('/').pop()!
    requested.push(name)
    if (name.startsWith('silent')) return
    if (name.endsWith('.mp4') && !name.startsWith('broken'))
      await route.fulfill({ response: await page.request.get('/ads/spot.mp4') })
    else await route.fulfill({ body: (responses[name.split('?')[0]!] ?? '').replaceAll('@', `${origin}/own-ads/`) })
  })
  await page.goto('/workbench/controls.html?page=media')
  await page.waitForFunction(() => 'bench' in window)
  // The browser allows audio only after a press.
  await page.keyboard.press('Enter')
  const title = isChannel
    ? { url: '/media/live/coast/ch1/index.m3u8', contentType: 'Channels' }
    : { url: '/media/vod/coast/600/master.m3u8', contentType: 'Movies' }
  if (isChannel)
    await page.evaluate(() => {
      const start = Math.floor(Date.now() / 1000) - 600
      const playing = { item: { _id: 'ch1' }, program: { s: start, e: start + 3600 } }
      bench.contentStore.getState().setNavigationState('Channels', playing as never)
    })
  await page.evaluate(props => bench.show(props), {
    stream: { ...title, type: 'application/x-mpegurl', vast: `${origin}/own-ads/first?[CACHEBUSTING]` },
    adsEnabled: true,
    autoplay,
  })
  return requested
}

const inline = (name: string, attributes = '') => `<Ad ${attributes}><InLine>
  <Impression> <![CDATA[@seen-${name}]]> </Impression>
  <Creatives><Creative><Linear skipoffset="0%"><Duration>00:00:08</Duration><MediaFiles>
    <MediaFile type="application/javascript" width="1920">@${name}.js</MediaFile>
    <MediaFile type="video/mp4" width="1920">javascript:alert(1)</MediaFile>
    <MediaFile type="video/mp4" width="9000">@${name}-huge.mp4</MediaFile>
    <MediaFile type="video/mp4" width="1280">@${name}.mp4</MediaFile>
  </MediaFiles></Linear></Creative></Creatives>
</InLine></Ad>`

const wrapper = (tag: string, attributes = '') =>
  `<Ad ${attributes}><Wrapper><Impression>@seen-wrapper</Impression><VASTAdTagURI>@${tag}</VASTAdTagURI></Wrapper></Ad>`

const expectFilm = (page: Page) =>
  expect.poll(() => page.evaluate(() => bench.handle.current?.currentTime ?? 0)).toBeGreaterThan(0.2)

test('an ad break plays its ads in sequence, without the standalone ones, and reports the impression of a wrapper', async ({
  page,
  baseURL,
}) => {
  const requested = await playWithAds(page, baseURL!, {
    first: vast(inline('spare'), inline('two', 'sequence="2"'), wrapper('inner', 'sequence="1"')),
    inner: vast(inline('one')),
  })
  for (const adPosition of [1, 2]) {
    const adBreak = () => page.evaluate(() => bench.playerStore.getState().adBreak)
    await expect.poll(adBreak).toMatchObject({ adPosition, totalAds: 2 })
    await page.evaluate(() => bench.handle.current!.skipAd())
  }
  await expectFilm(page)
  const requestedLike = (form: RegExp) => [...new Set(requested.filter(name => form.test(name)))]
  expect(requestedLike(/\./)).toEqual(['one.mp4', 'two.mp4'])
  await expect.poll(() => requestedLike(/^seen/).sort()).toEqual(['seen-one', 'seen-two', 'seen-wrapper'])
})

test('an ad that fails is replaced by the next one, and its error is reported with code and playhead', async ({
  page,
  baseURL,
}) => {
  const servers = baseURL!.replace(/^http:/, '')
  const tracked = (name: string, query: string) =>
    inline(name).replace('<Creatives>', `<Error><![CDATA[@error-${name}?${query}]]></Error><Creatives>`)
  const requested = await playWithAds(page, baseURL!, {
    first: `\n<?xml version="1.0"?>${vast(
      inline('script').replaceAll('video/mp4', 'text/javascript'),
      wrapper('empty'),
      wrapper('silent'),
      tracked('broken', 'code=[ERRORCODE]&at=%5BADPLAYHEAD%5D&[OTHER]'),
      wrapper('never'),
      inline('spare').replaceAll('@', `${servers}/own-ads/`),
    )}`,
    empty: vast(),
  })
  const adBreak = () => page.evaluate(() => bench.playerStore.getState().adBreak)
  await expect.poll(adBreak).toMatchObject({ adPosition: 1, totalAds: 1 })
  await expect.poll(() => requested).toContain('seen-spare')
  expect(requested).toContain('error-broken?code=400&at=00%3A00%3A00.000&[OTHER]')
  expect(requested).not.toContain('never')
  await page.evaluate(() => bench.handle.current!.skipAd())
  await expectFilm(page)
})

const tracking = (event: string, offset = '') =>
  `<Tracking event="${event}" offset="${offset}">@${event}${offset}</Tracking>`

test('an ad whose first file is missing plays from another file, muted if autoplay needs that, and reports all its events', async ({
  page,
  baseURL,
}) => {
  await page.addInitScript(() => {
    const { play } = HTMLMediaElement.prototype
    HTMLMediaElement.prototype.play = async function () {
      if (!this.muted) throw new DOMException('No press yet', 'NotAllowedError')
      return play.call(this)
    }
  })
  const events = ['creativeView', 'start', 'firstQuartile', 'midpoint', 'thirdQuartile', 'complete']
  const trackings = [...events.map(event => tracking(event)), tracking('progress', '00:00:02')]
  const ad = inline('one')
    .replace('@one.mp4', '@broken.mp4')
    // The ad's file is shorter than this duration.
    .replace('00:00:08', '00:00:30')
    .replace('<MediaFiles>', `<TrackingEvents>${trackings.join('')}</TrackingEvents><MediaFiles>`)
  const requested = await playWithAds(page, baseURL!, { first: vast(ad) })
  await expect(page.locator('.media-ad')).toHaveJSProperty('muted', true)
  await expect.poll(() => requested, { timeout: 20_000 }).toContain('complete')
  expect(requested).toEqual(expect.arrayContaining([...events, 'progress00:00:02', 'seen-one']))
})

test('ad requests bypass caches, and ad servers get the reason why no ad plays', async ({ page, baseURL }) => {
  const withError = (ad: string) => ad.replace(/<(InLine|Wrapper)>/, '$&<Error>@error-$1?[ERRORCODE]</Error>')
  const requested = await playWithAds(page, baseURL!, {
    first: vast(
      withError(wrapper('empty?[CACHEBUSTING]')),
      withError(inline('script').replaceAll('video/mp4', 'text/javascript')),
    ),
    empty: '<VAST><Error>@error-empty?[ERRORCODE]</Error></VAST>',
  })
  await expectFilm(page)
  expect(requested.map(name => name.replace(/\d{8}/, 'random')).sort()).toEqual([
    'empty?random',
    'error-InLine?403',
    'error-Wrapper?303',
    'error-empty?303',
    'first?random',
  ])
})

test('an ad break whose files never load delays its film no longer than a single ad', async ({ page, baseURL }) => {
  const pod = [1, 2, 3, 4, 5].map(number => inline('silent', `sequence="${number}"`))
  await playWithAds(page, baseURL!, { first: vast(...pod) })
  const started = Date.now()
  await expect
    .poll(() => page.evaluate(() => bench.handle.current?.currentTime), { timeout: 15_000 })
    .toBeGreaterThan(0)
  expect(Date.now() - started).toBeLessThan(10_000)
})

test('without autoplay an ad waits for the viewer; after an interruption it resumes once, but not in the background', async ({
  page,
  baseURL,
  host,
}) => {
  await playWithAds(page, baseURL!, { first: vast(inline('one')) }, { autoplay: false })
  const ad = page.locator('.media-ad')
  await expect(page.locator('.media > video')).toHaveJSProperty('readyState', 4)
  await expect(ad).toHaveCount(0)
  await page.evaluate(() => bench.handle.current!.play())
  const isPaused = () => ad.evaluate((element: HTMLVideoElement) => element.paused)
  const position = () => ad.evaluate((element: HTMLVideoElement) => element.currentTime)
  await expect.poll(position).toBeGreaterThan(0.1)
  await host.call('appState', 'report', 'background')
  await interruptPlayback(page)
  await page.waitForTimeout(500)
  expect(await isPaused()).toBe(true)
  await host.call('appState', 'report', 'active')
  await page.evaluate(() => bench.handle.current!.play())
  for (const staysPaused of [false, true]) {
    await interruptPlayback(page)
    await page.waitForTimeout(500)
    expect(await isPaused()).toBe(staysPaused)
  }
})

for (const [problem, first, requests] of [
  ['is no valid XML', '<VAST><Ad>sorry', 1],
  ['is a wrapper of itself', vast(wrapper('first')), 5],
] as const) {
  test(`the film plays when the response ${problem}`, async ({ page, baseURL }) => {
    const requested = await playWithAds(page, baseURL!, { first })
    await expectFilm(page)
    expect(requested.map(name => name.split('?')[0])).toEqual(Array(requests).fill('first'))
  })
}

test.describe('in a browser', () => {
  test.use(browser)

  test('a film that fails during its ads is loaded again after them', async ({ page, baseURL, expectedErrors }) => {
    expectedErrors.push(/503/)
    await page.addInitScript(() => Object.defineProperty(window, 'PLATFORM', { get: () => 'web', set() {} }))
    const failed: string[] = []
    await page.route('**/media/vod/**', route => {
      failed.push(route.request().url())
      return route.fulfill({ status: 503 })
    })
    await playWithAds(page, baseURL!, { first: vast(inline('one', 'sequence="1"'), inline('two', 'sequence="2"')) })
    await expect.poll(() => failed.length).toBeGreaterThan(2)
    await page.waitForTimeout(1000)
    await page.unroute('**/media/vod/**')
    for (const adPosition of [1, 2]) {
      await expect.poll(() => page.evaluate(() => bench.playerStore.getState().adBreak)).toMatchObject({ adPosition })
      await page.evaluate(() => bench.handle.current!.skipAd())
    }
    await expectFilm(page)
  })

  test('a channel that has loaded during its ads is live after them', async ({ page, baseURL }) => {
    await page.addInitScript(() => Object.defineProperty(window, 'PLATFORM', { get: () => 'web', set() {} }))
    await playWithAds(page, baseURL!, { first: vast(inline('one')) }, { isChannel: true })
    const channel = page.locator('.media > video:not(.media-ad)')
    await expect(channel).toHaveJSProperty('readyState', 4)
    const position = () => channel.evaluate((element: HTMLVideoElement) => element.currentTime)
    const loadedAt = await position()
    await page.waitForTimeout(4000)
    await page.evaluate(() => bench.handle.current!.skipAd())
    await expect.poll(position, { timeout: 3000 }).toBeGreaterThan(loadedAt + 4)
  })

  test('the buttons of an ad stay visible, and disappear with it', async ({ page, signedIn, picture }) => {
    await setDirectPlayHome(page, 'Movies', ['m14'])
    await signedIn('Home', '/web/')
    await page
      .getByTestId(/^item_movies_.*_pressable_element/)
      .first()
      .click()
    await expect(page.getByTestId('player_ad_progress')).toBeVisible()
    await expect(page.getByTestId('player_button_row').getByRole('button')).toHaveCount(2)
    await picture('player-ad-browser')
    const opened = page.waitForEvent('popup')
    await page.getByTestId('player_toggle_area').click({ position: { x: 200, y: 200 } })
    expect((await opened).url()).toContain('/ads/offer.html')
    await expect(page.locator('.media-ad')).toHaveJSProperty('paused', true)
    await page.keyboard.press('Space')
    await page.locator('[data-focus-key="skip-ad"]').click()
    await expect(page.getByTestId('player_ad_progress')).toHaveCount(0)
    await expect(page.getByTestId('player_button_row')).toHaveCount(0)
  })
})
