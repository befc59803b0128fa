import type { Page } from '@playwright/test'
import { setServiceClockOffset } from '../demo/accounts/documents'
import { expect, test } from './steps/fixtures'
import { enterCode } from './steps/parentalCode'
import { expectPlaying, setDirectPlayHome } from './steps/playerSteps'
import { changeProfiles } from './steps/profilePicker'
import type { Remote } from './steps/remote'

const card = (page: Page) => page.getByTestId('player_zapper')

async function expectChannel(page: Page, remote: Remote, title: string) {
  await expect(card(page)).toHaveCount(0)
  await expectPlaying(page)
  await remote.press('up')
  await expect(page.getByTestId('player_title_info')).toContainText(title)
  await remote.press('back')
  await remote.expectFocus('player-picture')
}

async function tune(page: Page, remote: Remote, signedIn: () => Promise<void>, channel: string) {
  await setDirectPlayHome(page, 'Channels', [channel])
  await signedIn()
  await remote.expectFocus('home-rail-0-0')
  await remote.press('select')
}

async function watch(...args: Parameters<typeof tune>) {
  await tune(...args)
  await expectPlaying(args[0])
}

test('the arrow keys, the digits and the last-channel key change the channel', async ({
  page,
  remote,
  signedIn,
  host,
  picture,
}) => {
  await host.preset('guard', { ms: 600_000 })
  await watch(page, remote, signedIn, 'ch1')
  await remote.press('up')
  await remote.expectFocus('playpause')
  await expect(page.getByTestId('player_time_label')).toHaveText(/^\d\d:\d\d \/ \d\d:\d\d$/)
  await picture('player-channel')
  await remote.press('back', 'right')
  await expect(card(page)).toContainText('2. Linden Two')
  await picture('player-zapper')
  await expectChannel(page, remote, '2. Linden Two')

  // This channel can't be paused, so the first focus is on Back: a second OK must not leave the player.
  await remote.press('select')
  await remote.expectFocus('back')
  await remote.press('select', 'back')
  await host.call('keys', 'press', 'previousChannel')
  await expectChannel(page, remote, '1. Linden')

  await page.keyboard.type('11')
  await expect(page.getByTestId('player_channel_number')).toHaveText('11')
  await expect(page.getByTestId('player_channel_number')).toHaveCount(0)
  await expectChannel(page, remote, '11. Buzzer')
})

test('of many channels that are zapped through quickly, only the last one plays', async ({
  page,
  remote,
  signedIn,
  operator,
}) => {
  await watch(page, remote, signedIn, 'ch1')
  await remote.expectFocus('player-picture')
  await page.evaluate(() => {
    const element = document.querySelector('video')!
    element.addEventListener('loadeddata', () =>
      element.setAttribute('data-starts', `${element.dataset.starts ?? ''}x`),
    )
  })
  await remote.press(...Array(10).fill('right'), 'left', 'right', 'right')
  const last = (await card(page).innerText()).split('\n')[0]!
  await expectChannel(page, remote, last)
  await expect(page.locator('video')).toHaveAttribute('data-starts', 'x')
  expect(operator.requests.some(({ path }) => /ch1\/index-\d+-now\.m3u8/.test(path))).toBe(true)
})

test("a locked channel asks for the code once, and an unpaid one doesn't play", async ({
  page,
  remote,
  signedIn,
  operator,
  picture,
}) => {
  const isRequested = (channel: string) => operator.requests.some(({ path }) => path.includes(`/${channel}/index`))
  await watch(page, remote, signedIn, 'ch1')
  await page.keyboard.type('5')
  await remote.expectFocus('pin-1')
  await remote.press('back')
  await remote.expectFocus('playpause')
  await expect(page.getByTestId('player_notice')).toHaveText('Locked. Enter your PIN to watch.')
  await picture('player-locked')
  expect(isRequested('ch5')).toBe(false)
  await remote.press('select')
  await enterCode(remote, '6092')
  await expectChannel(page, remote, '5. Nocturne')

  await page.keyboard.type('6')
  await expect(page.getByTestId('player_notice')).toHaveText('Rent or buy this title to watch it.')
  await remote.press('select')
  await remote.expectFocus('playpause')
  expect(isRequested('ch6')).toBe(false)
  await page.keyboard.type('5')
  await expect(page.getByTestId('player_notice')).toHaveCount(0)
  await expectChannel(page, remote, '5. Nocturne')
})

const HOUR = 3600
const unixTime = () => Math.floor(Date.now() / 1000)

/** Replaces the programmes of every channel. */
const changeGuide = (page: Page, programs: { n: string; s: number; e: number; p?: string }[]) =>
  page.route(/epg\/\w+_[\d-]+_minified_bundle\.json/, async route => {
    const guide = await (await route.fetch()).json()
    for (const channel of guide.channels ?? guide)
      channel.epg = programs.map(program => ({ ...program, i: `${program.s}` }))
    await route.fulfill({ json: guide })
  })

test('a past programme plays from its beginning, and resumes at the position where it was left', async ({
  page,
  remote,
  signedIn,
  host,
  operator,
  picture,
}) => {
  const start = (Math.floor(unixTime() / HOUR) - 2) * HOUR
  await changeGuide(page, [{ n: 'Earlier', s: start, e: start + HOUR }])
  await signedIn()
  await expect(async () => {
    await host.call('navigation', 'catchUp', 'ch1', 0)
    await expect(page.locator('video')).toHaveCount(1, { timeout: 1000 })
  }).toPass()
  await expectPlaying(page)
  expect(operator.requests).toContainEqual({
    method: 'GET',
    path: expect.stringContaining(`/ch1/index-${start}-3600.m3u8`),
    query: { ignore_gaps: 'true' },
  })
  await remote.press('select')
  await remote.expectFocus('playpause')
  await remote.press('up')
  await remote.hold('right', 2000)
  await remote.press('select')
  await expectPlaying(page)
  await picture('player-catch-up')
  const playedFraction = () =>
    page.getByTestId('player_scrubber').evaluate(bar => Number(bar.style.getPropertyValue('--at')))
  const savedFraction = await playedFraction()
  expect(savedFraction * HOUR).toBeGreaterThan(30)
  expect(savedFraction * HOUR).toBeLessThan(400)

  await remote.press('back', 'back')
  await expect(page.locator('video')).toHaveCount(0)
  await host.call('navigation', 'catchUp', 'ch1', 0)
  await expectPlaying(page)
  await remote.press('select')
  await expect.poll(async () => Math.abs((await playedFraction()) - savedFraction) * HOUR).toBeLessThan(15)
})

for (const [when, sleeps] of [
  ['it begins', false],
  ['the device wakes up during it', true],
] as const) {
  test(`a programme above the profile's age rating asks for the code when ${when}`, async ({
    page,
    remote,
    signedIn,
    host,
  }) => {
    const programStart = unixTime() - 60
    await changeGuide(page, [
      { n: 'For all', s: programStart - HOUR, e: programStart, p: 'AL' },
      { n: 'For teens', s: programStart, e: programStart + HOUR, p: '12' },
    ])
    await changeProfiles(page, profiles =>
      profiles.map(profile => ({ ...profile, parental: { ...profile.parental, index: 1 } })),
    )
    await page.clock.install({ time: (programStart - 600) * 1000 })
    await watch(page, remote, signedIn, 'ch15')
    if (sleeps) {
      await page.clock.setSystemTime((programStart + 60) * 1000)
      await host.call('appState', 'report', 'active')
    } else await page.clock.fastForward(600_000)
    await remote.expectFocus('pin-1')
    await expect(page.getByTestId('player_notice')).toHaveText('Locked. Enter your PIN to watch.')
    await enterCode(remote, '6092')
    await expect(page.getByTestId('player_notice')).toHaveCount(0)
    await remote.press('up')
    await expect(page.getByTestId('player_title_info')).toContainText('For teens')
  })
}

test('a channel whose stream fails can be retried, and recovers automatically', async ({
  page,
  remote,
  signedIn,
  operator,
  expectedErrors,
}) => {
  expectedErrors.push(/503/)
  const restoreStream = operator.rule({ path: '/ch15/', status: 503 })
  await tune(page, remote, signedIn, 'ch15')
  await expect(page.getByTestId('player_error')).toContainText('BAD_HTTP_STATUS 503', { timeout: 30_000 })
  await remote.expectFocus('playpause')
  // There is no play button while the live stream loads. Without this delay, the next failure could bring it back before
  // the second press.
  const endDelay = operator.rule({ path: '/ch15/index.m3u8', status: 503, delay: 3000 })
  await remote.press('select')
  await remote.expectFocus('hide')
  await remote.press('select')
  endDelay()
  restoreStream()
  await expect(page.getByTestId('player_error')).toHaveCount(0, { timeout: 30_000 })
  await expectPlaying(page)
})

test('a channel resumes automatically after its encoder has restarted', async ({ page, remote, signedIn }) => {
  test.slow()
  await watch(page, remote, signedIn, 'ch1')
  const endedPlaylists = new Map<string, string>()
  const playlists = /\/media\/live\/.*\/(picture|sound)[^/]*\.m3u8/
  await page.route(playlists, async route => {
    const url = route.request().url()
    if (!endedPlaylists.has(url)) endedPlaylists.set(url, `${await (await route.fetch()).text()}#EXT-X-ENDLIST\n`)
    await route.fulfill({ contentType: 'application/vnd.apple.mpegurl', body: endedPlaylists.get(url) })
  })
  const error = page.getByTestId('player_error')
  await expect(error).toContainText('NO_STREAM', { timeout: 40_000 })
  await page.waitForTimeout(7000)
  await expect(error).toBeVisible()
  await page.unroute(playlists)
  await expect(error).toHaveCount(0, { timeout: 40_000 })
  await expectPlaying(page)
})

test('channels with timeshift play on a device whose clock is an hour ahead', async ({
  page,
  remote,
  signedIn,
  expectedErrors,
}) => {
  expectedErrors.push(/404/)
  await page.clock.install({ time: (unixTime() + HOUR) * 1000 })
  setServiceClockOffset(0)
  await watch(page, remote, signedIn, 'ch1')
  await expect(page.getByTestId('player_error')).toHaveCount(0)
})

test('a channel without any segments is reported once, however often it is retried', async ({
  page,
  remote,
  signedIn,
  operator,
  expectedErrors,
}) => {
  test.slow()
  expectedErrors.push(/404/)
  operator.rule({ path: '/media/segments/', status: 404 })
  const reports = () => operator.requests.filter(({ path }) => path.endsWith('/apps/error'))
  await tune(page, remote, signedIn, 'ch2')
  const error = page.getByTestId('player_error')
  await expect(error).toContainText('BAD_HTTP_STATUS 404', { timeout: 30_000 })
  await expect(error).toHaveCount(0, { timeout: 30_000 })
  await expect(error).toContainText('BAD_HTTP_STATUS 404', { timeout: 30_000 })
  expect(reports()).toHaveLength(1)
})

test('a channel with timeshift plays in the first second of a programme', async ({ page, remote, signedIn }) => {
  // The page's clock is ahead of the stream server's, which has no segments of the programme yet.
  const programStart = unixTime() + 15
  await changeGuide(page, [{ n: 'Just begun', s: programStart, e: programStart + HOUR }])
  await page.clock.install({ time: programStart * 1000 })
  await watch(page, remote, signedIn, 'ch1')
  await remote.press('up')
  await expect(page.getByTestId('player_title_info')).toContainText('Just begun')
})
