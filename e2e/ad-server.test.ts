// What the player makes of the answers of an ad server.
import type { Page } from '@playwright/test'
import type { MediaBench } from '../workbench/pages/media'
import { browser } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { homeThatPlays, interrupt } from './steps/playerSteps'

declare const bench: MediaBench

const vast = (...ads: string[]) => `<VAST xmlns="http://www.iab.com/VAST" version="4.0">${ads.join('')}</VAST>`

/** Plays a film behind the tag `first`. The list that it returns fills with what is asked of the ad server. */
async function playWithAds(
  page: Page,
  origin: string,
  answers: Record<string, string>,
  autoplay = true,
): Promise<string[]> {
  const asked: string[] = []
  await page.route('**/own-ads/*', async route => {
    const name = route.request().url().split('/').pop()!
    asked.push(name)
    if (name.startsWith('silent')) return
    if (name.endsWith('.mp4') && !name.startsWith('broken'))
      await route.fulfill({ response: await page.request.get('/ads/spot.mp4') })
    else await route.fulfill({ body: (answers[name.split('?')[0]!] ?? '').replaceAll('@', `${origin}/own-ads/`) })
  })
  await page.goto('/workbench/controls.html?page=media')
  await page.waitForFunction(() => 'bench' in window)
  // Sound needs a press.
  await page.keyboard.press('Enter')
  const stream = { url: '/media/vod/coast/600/master.m3u8', type: 'application/x-mpegurl', contentType: 'Movies' }
  await page.evaluate(props => bench.show(props), {
    stream: { ...stream, vast: `${origin}/own-ads/first?[CACHEBUSTING]` },
    adsEnabled: true,
    autoplay,
  })
  return asked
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

test('a break plays in its sequence, without its spares, and a wrapper hears of its ad', async ({ page, baseURL }) => {
  const asked = await playWithAds(page, baseURL!, {
    first: vast(inline('spare'), inline('two', 'sequence="2"'), wrapper('inner', 'sequence="1"')),
    inner: vast(inline('one')),
  })
  for (const adPosition of [1, 2]) {
    const adBreak = () => page.evaluate(() => bench.playerStore.getState().adBreak)
    await expect.poll(adBreak).toMatchObject({ adPosition, totalAds: 2 })
    await page.evaluate(() => bench.handle.current!.skipAd())
  }
  await expectFilm(page)
  const named = (form: RegExp) => [...new Set(asked.filter(name => form.test(name)))]
  expect(named(/\./)).toEqual(['one.mp4', 'two.mp4'])
  await expect.poll(() => named(/^seen/).sort()).toEqual(['seen-one', 'seen-two', 'seen-wrapper'])
})

test('the next ad plays where others fail, and trackers hear of the moment', async ({ page, baseURL }) => {
  const servers = baseURL!.replace(/^http:/, '')
  const tracked = (name: string, query: string) =>
    inline(name).replace('<Creatives>', `<Error><![CDATA[@error-${name}?${query}]]></Error><Creatives>`)
  const asked = await playWithAds(page, baseURL!, {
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
  await expect.poll(() => asked).toContain('seen-spare')
  expect(asked).toContain('error-broken?code=400&at=00%3A00%3A00.000&[OTHER]')
  expect(asked).not.toContain('never')
  await page.evaluate(() => bench.handle.current!.skipAd())
  await expectFilm(page)
})

const tracking = (event: string, offset = '') =>
  `<Tracking event="${event}" offset="${offset}">@${event}${offset}</Tracking>`

test('an ad whose first file is missing plays from another, silently where there may be no sound, and all of it counts', async ({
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
  const marks = [...events.map(event => tracking(event)), tracking('progress', '00:00:02')]
  const ad = inline('one')
    .replace('@one.mp4', '@broken.mp4')
    // It ends sooner than it says.
    .replace('00:00:08', '00:00:30')
    .replace('<MediaFiles>', `<TrackingEvents>${marks.join('')}</TrackingEvents><MediaFiles>`)
  const asked = await playWithAds(page, baseURL!, { first: vast(ad) })
  await expect(page.locator('.media-ad')).toHaveJSProperty('muted', true)
  await expect.poll(() => asked, { timeout: 20_000 }).toContain('complete')
  expect(asked).toEqual(expect.arrayContaining([...events, 'progress00:00:02', 'seen-one']))
})

test('no answer comes from a cache, and servers hear why there is no ad', async ({ page, baseURL }) => {
  const withError = (ad: string) => ad.replace(/<(InLine|Wrapper)>/, '$&<Error>@error-$1?[ERRORCODE]</Error>')
  const asked = await playWithAds(page, baseURL!, {
    first: vast(
      withError(wrapper('empty?[CACHEBUSTING]')),
      withError(inline('script').replaceAll('video/mp4', 'text/javascript')),
    ),
    empty: '<VAST><Error>@error-empty?[ERRORCODE]</Error></VAST>',
  })
  await expectFilm(page)
  expect(asked.map(name => name.replace(/\d{8}/, 'random')).sort()).toEqual([
    'empty?random',
    'error-InLine?403',
    'error-Wrapper?303',
    'error-empty?303',
    'first?random',
  ])
})

test('a break whose files never come holds its film back no longer than one ad would', async ({ page, baseURL }) => {
  const pod = [1, 2, 3, 4, 5].map(place => inline('silent', `sequence="${place}"`))
  await playWithAds(page, baseURL!, { first: vast(...pod) })
  const started = Date.now()
  await expect
    .poll(() => page.evaluate(() => bench.handle.current?.currentTime), { timeout: 15_000 })
    .toBeGreaterThan(0)
  expect(Date.now() - started).toBeLessThan(10_000)
})

test('an ad waits with its film; one that a call pauses goes on once, and in the background not at all', async ({
  page,
  baseURL,
  host,
}) => {
  await playWithAds(page, baseURL!, { first: vast(inline('one')) }, false)
  const ad = page.locator('.media-ad')
  await expect(page.locator('.media > video')).toHaveJSProperty('readyState', 4)
  await expect(ad).toHaveCount(0)
  await page.evaluate(() => bench.handle.current!.play())
  const isPaused = () => ad.evaluate((element: HTMLVideoElement) => element.paused)
  const position = () => ad.evaluate((element: HTMLVideoElement) => element.currentTime)
  await expect.poll(position).toBeGreaterThan(0.1)
  await host.call('appState', 'report', 'background')
  await interrupt(page)
  await page.waitForTimeout(500)
  expect(await isPaused()).toBe(true)
  await host.call('appState', 'report', 'active')
  await page.evaluate(() => bench.handle.current!.play())
  for (const stays of [false, true]) {
    await interrupt(page)
    await page.waitForTimeout(500)
    expect(await isPaused()).toBe(stays)
  }
})

for (const [what, first, requests] of [
  ['is no XML', '<VAST><Ad>sorry', 1],
  ['leads to itself', vast(wrapper('first')), 5],
] as const) {
  test(`the film plays when the answer ${what}`, async ({ page, baseURL }) => {
    const asked = await playWithAds(page, baseURL!, { first })
    await expectFilm(page)
    expect(asked.map(name => name.split('?')[0])).toEqual(Array(requests).fill('first'))
  })
}

test.describe('in a browser', () => {
  test.use(browser)

  test('the buttons of an ad stay in view, and go with it', async ({ page, signedIn, picture }) => {
    await homeThatPlays(page, 'Movies', ['m14'])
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
