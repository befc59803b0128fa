import { expect, test } from './steps/fixtures'
import { expectPlaying, playbackPosition, setDirectPlayHome, video } from './steps/playerSteps'
import { changeProfiles } from './steps/profilePicker'
import { expectRoute } from './steps/route'

test('a player that is closed by another page saves its position', async ({ page, remote, signedIn, host }) => {
  async function play() {
    await remote.expectFocus('home-rail-0-0')
    await remote.press('select')
    await expectPlaying(page)
  }
  await setDirectPlayHome(page, 'Movies', ['m22'])
  await signedIn()
  await play()
  // The player is closed right after this seek, before the next regular save of the position.
  await video(page).evaluate((element: HTMLVideoElement) => {
    element.pause()
    element.currentTime = 150
  })
  await host.call('navigation', 'startAt', 'Home')
  await expect(video(page)).toHaveCount(0)
  await play()
  expect(await playbackPosition(page)).toBeGreaterThanOrEqual(150)
})

for (const [device, build] of [
  ['television', '/'],
  ['phone', '/phone/'],
] as const) {
  test(`a ${device} keeps its film open during a network outage, and continues it afterwards`, async ({
    page,
    signedIn,
    host,
    network,
  }) => {
    await page.clock.install()
    await signedIn('Home', build)
    await host.call('navigation', 'playTitle', 'Movies', 'm1')
    await expectPlaying(page)
    await page.clock.fastForward(5000)
    const dialog = page.getByRole('dialog')

    await network(false)
    await page.clock.fastForward(7000)
    // Gives the application time to notice that the network is lost.
    await page.waitForTimeout(2000)
    await expect(dialog).toHaveCount(0)
    await expectPlaying(page)
    await page.route(/\/media\//, route => route.abort('internetdisconnected'))
    await video(page).evaluate((element: HTMLVideoElement) => {
      element.currentTime = 600
    })
    await page.clock.fastForward(70_000)
    await expect(dialog).toContainText('No internet connection')

    await page.unroute(/\/media\//)
    await network(true)
    await expect(dialog).toHaveCount(0)
    await expectRoute(page, 'Movie_Player')
    await expectPlaying(page)
    expect(await playbackPosition(page)).toBeGreaterThanOrEqual(600)
  })
}

test('a film continues after an outage in which a gateway responds with HTML pages', async ({
  page,
  signedIn,
  host,
}) => {
  await signedIn()
  await host.call('navigation', 'playTitle', 'Movies', 'm1')
  await expectPlaying(page)
  const pages: string[] = []
  await page.route(/\/media\/segments\//, route => {
    pages.push(route.request().url())
    return route.fulfill({ contentType: 'text/html', body: '<!DOCTYPE html><title>Bad gateway</title>' })
  })
  await video(page).evaluate((element: HTMLVideoElement) => {
    element.currentTime = 1200
  })
  await expect.poll(() => pages.length).toBeGreaterThan(4)
  await page.unroute(/\/media\/segments\//)
  await expectPlaying(page)
  expect(await playbackPosition(page)).toBeGreaterThanOrEqual(1200)
})

test('a film plays on with its subtitles while the server refuses requests for some seconds', async ({
  page,
  signedIn,
  host,
  operator,
  expectedErrors,
}) => {
  expectedErrors.push(/503|403/)
  await changeProfiles(page, profiles => profiles.map(profile => ({ ...profile, subtitles: 'en' })))
  operator.rule({ path: 'subtitles-en.vtt', status: 503, times: 1 })
  await signedIn()
  await host.call('navigation', 'playTitle', 'Movies', 'm1')
  await expectPlaying(page)
  await expect(page.getByTestId('player_subtitles')).not.toBeEmpty()
  const bufferedSeconds = () =>
    video(page).evaluate(({ buffered, currentTime }: HTMLVideoElement) => buffered.end(0) - currentTime)
  await expect.poll(bufferedSeconds).toBeGreaterThan(9)
  const interruptions = await video(page).evaluateHandle((film: HTMLVideoElement) => {
    const events: string[] = []
    for (const name of ['pause', 'waiting', 'emptied']) film.addEventListener(name, () => events.push(name))
    return events
  })
  const refusals = () => operator.requests.filter(({ path }) => path.startsWith('/media/segments/')).length
  const endRefusal = operator.rule({ path: '/media/', status: 403 })
  const before = refusals()
  await expect.poll(refusals).toBeGreaterThan(before + 5)
  endRefusal()
  await expect.poll(bufferedSeconds).toBeGreaterThan(9)
  expect(await interruptions.jsonValue()).toEqual([])
})
