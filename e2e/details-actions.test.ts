/*
 * Plays through the details pages of films, series, programmes and recordings with remote-control
 * presses, and checks focus, playback positions and the requests that reach the demo server. Most
 * tests begin with `open`, which signs in when needed and then pushes a screen through the host,
 * so a second call in the same test stacks one page on another. A press acts on whatever has the
 * focus at that moment, so tests wait for the expected focus before they go on. Playback tests
 * start the player, seek, leave it and then read the result from the page's buttons. Routes,
 * profile changes and the fake clock have to be in place before the page is opened.
 */
import type { Page } from '@playwright/test'
import type { DemoServer } from '../demo/server'
import { changeProfile } from './steps/changeProfile'
import { moveToButton } from './steps/detailsSteps'
import { test as base, expect } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { enterCode } from './steps/parentalCode'
import { expectPlaying, leavePlayer, playbackPosition, video } from './steps/playerSteps'
import { expectFocusOn, focused, goToRail } from './steps/railSteps'
import { expectRoute } from './steps/route'
import { settledFocusBox } from './steps/settledFocusBox'

const HOUR = 3600
/**
 * Rounds the current time down to a full hour before it shifts it. At 14:25 UTC, `hours` 3 gives a
 * start of 17:00 and, with the default length, an end of 18:00; a negative number lies in the
 * past. The id comes from the start, so two programmes with the same start would share it.
 */
const program = (n: string, hours: number, length = 1) => {
  const s = (Math.floor(Date.now() / 1000 / HOUR) + hours) * HOUR
  return { i: `p${s}`, n, s, e: s + length * HOUR }
}

const toast = (page: Page) => page.getByTestId(/^toast_/)
/**
 * Filters the log as it is at the time of the call and doesn't wait, so call it after the page has
 * shown the outcome.
 */
const recordingRequests = ({ requests }: DemoServer) => requests.filter(({ path }) => path.endsWith('/recording/add'))

/**
 * Sets the time on the video element itself instead of using the player's controls. The poll wants
 * half a second more than the target (above 20.5 for 20), which shows that playback goes on after
 * the jump and not just that the jump has landed.
 */
async function seekAndPlay(page: Page, seconds: number) {
  await video(page).evaluate((element: HTMLVideoElement, to) => {
    element.currentTime = to
  }, seconds)
  await expect.poll(() => playbackPosition(page)).toBeGreaterThan(seconds + 0.5)
}

const test = base.extend<{ open: (screen: string, contentId: string, state?: object) => Promise<unknown> }>({
  open: ({ page, signedIn, host }, use) =>
    use(async (screen, contentId, state) => {
      // A new page has the address about:blank, so the first call in a test signs in and waits for
      // Home. Later calls skip this and push onto the existing history, which is what lets Back
      // return to the page before.
      if (page.url() === 'about:blank') {
        await signedIn()
        await expectHomeLoaded(page)
      }
      await host.call('navigation', 'push', screen, { contentId }, state)
    }),
})

test('a film that was played from Home offers to continue', async ({ page, remote, signedIn }) => {
  await signedIn()
  await goToRail(page, remote, 'Top picks', 'Where Rivers Go to Sleep')
  await remote.press('select')
  await expect(page.getByTestId('details_movies_where_rivers_go_to_sleep')).toBeVisible()
  await expectFocusOn(page, 'Play movie')
  await remote.press('select')
  await expectRoute(page, 'Movie_Player')
  await expectPlaying(page)
  await seekAndPlay(page, 20)

  await leavePlayer(page, remote)
  await expectFocusOn(page, 'Continue')
  await remote.press('select')
  await expectPlaying(page)
  // Slightly less than the 20 seconds that were sought, and far more than a film reaches when it
  // has just begun again.
  expect(await playbackPosition(page)).toBeGreaterThan(19)

  await leavePlayer(page, remote)
  await expectFocusOn(page, 'Continue')
  await remote.press('down')
  await moveToButton(page, remote, 'Replay')
  await remote.press('select')
  await expectPlaying(page)
  // Below the saved 20 seconds, so a resumed film would fail, with some leeway for the time that
  // playback runs before it is measured.
  expect(await playbackPosition(page)).toBeLessThan(15)
})

test('between a tile and its page the focus never moves to the menu, however slow the connection is', async ({
  page,
  remote,
  signedIn,
}) => {
  // Delays both the page's script and its data by 700 ms, which keeps the loader on screen long
  // enough to matter. Set before sign-in, so that an early request for the script is delayed too.
  await page.route(/DetailsMiracle.*\.js|movies\/details\//, async route => {
    await new Promise(resolve => setTimeout(resolve, 700))
    await route.continue()
  })
  await signedIn()
  await goToRail(page, remote, 'Top picks', 'Where Rivers Go to Sleep')
  // Focus that rests on the menu for a moment would slip past repeated checks, so an observer in
  // the page logs each change of the attribute. The handle refers to the live array, and
  // `jsonValue` copies it after the page has opened. It has to be installed before the press.
  const focusHistory = await page.evaluateHandle(() => {
    const keys: string[] = []
    new MutationObserver(changes => {
      // Both gaining and losing the focus change the attribute, so one element can appear several
      // times. An element without a key is logged as an empty string, which keeps the list free of
      // undefined values.
      for (const { target } of changes) keys.push((target as HTMLElement).dataset.focusKey ?? '')
    }).observe(document.body, { subtree: true, attributeFilter: ['data-focused'] })
    return keys
  })
  await remote.press('select')
  await expectFocusOn(page, 'Play movie')
  const keys = await focusHistory.jsonValue()
  // Shows that the slow phase really took place; without it, the empty list of menu items would
  // prove little.
  expect(keys).toContain('loader-focus')
  expect(keys.filter(key => key.startsWith('menuitem-'))).toEqual([])
})

test('a film that is removed from the watchlist and added again with the same button keeps its position', async ({
  page,
  remote,
  open,
}) => {
  await open('Movie', 'm40')
  await expectFocusOn(page, 'Continue')
  await remote.press('down')
  await moveToButton(page, remote, 'Watchlist')
  const rectangle = await settledFocusBox(page)
  // The film starts on the watchlist with a saved position. The first press removes it, so the
  // main button changes to Play movie; the second adds it again, and Continue shows that the
  // position has survived. The focus stays on the Watchlist button in both rounds, although the
  // label of another button changes.
  for (const [label, isOn] of [
    ['Play movie', 'false'],
    ['Continue', 'true'],
  ] as const) {
    await remote.press('select')
    await expect(page.getByText(label, { exact: true }).last()).toBeVisible()
    await expectFocusOn(page, 'Watchlist')
    await expect(focused(page)).toHaveAttribute('aria-pressed', isOn)
    // If the button moved, a second press would hit another one.
    expect(await settledFocusBox(page)).toEqual(rectangle)
  }
})

test('a film that was left during its credits starts from the beginning', async ({ page, open }) => {
  await open('Movie', 'm18')
  await expectFocusOn(page, 'Play movie')
  // Comes after the check of the focus, because a count of zero would also pass on a page that
  // hasn't rendered its buttons yet.
  await expect(page.getByLabel('Replay')).toHaveCount(0)
})

test('after a visit to another series, a page plays its own episode', async ({ page, remote, open }) => {
  await open('Seasons', 's3')
  await expectFocusOn(page, 'Continue Season 3 Episode 4')
  await open('Seasons', 's2')
  await expectFocusOn(page, 'Play Season 1 Episode 1')
  // The page of the second series lay on top of this one. If the two shared their state, the label
  // or the episode that is played next would belong to the wrong series.
  await remote.press('back')
  await expectFocusOn(page, 'Continue Season 3 Episode 4')
  await remote.press('select')
  await expectPlaying(page)
  await remote.press('up')
  await expect(page.getByTestId('player_title_info')).toContainText('Murder Among the Beans')
  // Accepts any text without digits between season and episode, such as "S3 E4" or "Season 3
  // Episode 4".
  await expect(page.getByTestId('player_title_info')).toContainText(/3\D+4/)
})

test('a locked film plays after the parental code was entered once', async ({ page, remote, open }) => {
  await open('Movie', 'm2')
  await expectFocusOn(page, 'Play movie')
  await remote.press('select')
  await remote.expectFocus('pin-1')
  // Back has to cancel the code entry alone: the film's page stays open, and its button gets the
  // focus again. The next press then asks for the code once more.
  await remote.press('back')
  await expectFocusOn(page, 'Play movie')
  await expectRoute(page, 'Movie')
  await remote.press('select')
  await enterCode(remote, '6092')
  await expectPlaying(page)
})

test("a title that can't be loaded shows the reason and a Back button", async ({
  page,
  host,
  remote,
  open,
  network,
  expectedErrors,
  picture,
}) => {
  // Registered before the page is opened, since the request for an unknown title is what causes
  // this error.
  expectedErrors.push(/404/)
  await open('Movie', 'nothing')
  await expect(page.getByTestId('details_failure')).toContainText('This title isn’t available.')
  await remote.expectFocus('details-failure-back')
  await picture('details-failure')
  await remote.press('select')
  await expectHomeLoaded(page)
  // Reaches the same failure page by another way, for a person instead of a title.
  await host.call('navigation', 'showPerson', 'Actor', 'actors', '')
  await remote.expectFocus('details-failure-back')
  await remote.press('select')
  await expectHomeLoaded(page)

  await network(false)
  await open('Movie', 'm1')
  await expect(page.getByTestId('details_failure')).toContainText(/could not reach the service/)
  await remote.expectFocus('details-failure-back')
  // Nothing is pressed after the connection returns, so the page has to load the title by itself
  // and move the focus from Back to its main button.
  await network(true)
  await expectFocusOn(page, /Play movie|Continue/)
})

test('a future programme gets a reminder and is recorded', async ({ page, remote, open, operator, picture }) => {
  await open('Program', 'ch1', { program: program('Late Harvest', 3) })
  await expectFocusOn(page, 'Set reminder')
  await remote.press('select')
  await remote.expectFocus('modal-cancel')
  // The dialog opens with the focus on Cancel, so one step to the right is needed before select
  // confirms.
  await remote.press('right', 'select')
  await expect(toast(page)).toContainText(/Reminder set.*Late Harvest/)
  await expectFocusOn(page, 'Remove reminder')
  await remote.press('select')
  await expect(toast(page)).toContainText('Reminder removed')
  await expectFocusOn(page, 'Set reminder')

  let respond = () => {}
  // A promise runs its callback at once, so `respond` already holds the real resolver when the
  // route is registered. The empty function before it just gives the variable a value that can be
  // called.
  const isResponseDue = new Promise<void>(resolve => (respond = resolve))
  await page.route('**/recording/add*', route => isResponseDue.then(() => route.continue()))
  await moveToButton(page, remote, 'Record')
  await remote.press('select')
  await remote.expectFocus('modal-cancel')
  await picture('details-record')
  await remote.press('right', 'select')
  const waitingDialog = page.getByTestId('top_landscape_modal_recording_waiting_modal_view_container')
  await expect(waitingDialog).toContainText('Planning your recording')
  // Neither key may close the dialog while the answer is pending, nor send the request again; the
  // count of one at the end covers the latter.
  await remote.press('select', 'back')
  await expect(waitingDialog).toBeVisible()
  respond()
  await expect(toast(page)).toContainText(/Recording planned.*Late Harvest/)
  await expectFocusOn(page, 'Delete recording')
  await picture('details-recorded')
  expect(recordingRequests(operator)).toHaveLength(1)
})

test("a programme's page changes when the programme begins and ends", async ({ page, open }) => {
  // Installed before the page loads, so that the timers the page sets run on this clock and can be
  // moved forward.
  await page.clock.install()
  // Five minutes after the start of the current minute. At 12:00:40 the programme runs from
  // 12:05:00 to 12:10:00, so the first jump of five minutes lands at 12:05:40, just after the
  // beginning, and the second at 12:10:40, just after the end.
  const s = (Math.floor(Date.now() / 60_000) + 5) * 60
  await open('Program', 'ch1', { program: { i: 'soon', n: 'Late Harvest', s, e: s + 300 } })
  await expectFocusOn(page, 'Set reminder')
  await expect(page.getByLabel('Record', { exact: true })).toBeVisible()
  await page.clock.fastForward('05:00')
  await expectFocusOn(page, 'Watch now')
  await expect(page.getByLabel('Record', { exact: true })).toHaveCount(0)
  await page.clock.fastForward('05:00')
  await expect(page.getByTestId('content_tag_channels_status_view_container').last()).toHaveText('REPLAY')
  await expect(page.getByLabel('Restart')).toHaveCount(0)
  await expectFocusOn(page, 'Watch now')
})

test('without recording hours left, no recording is requested', async ({ page, remote, open, operator }) => {
  // A programme that began 20 hours ago and lasted nine. These recorded hours use up what the
  // viewer has.
  await changeProfile(page, { recordings: [{ _id: 'ch2', program: program('Marathon', -20, 9) }] })
  await open('Program', 'ch1', { program: program('Late Harvest', 3) })
  await expectFocusOn(page, 'Set reminder')
  await moveToButton(page, remote, 'Record')
  await remote.press('select')
  await remote.expectFocus('modal-cancel')
  await remote.press('right', 'select')
  await expect(toast(page)).toContainText('You have no recording hours left')
  await expectFocusOn(page, 'Record')
  // The refusal comes from the page itself: the dialog was confirmed, yet the server has received
  // no request. The message is awaited first, so the log isn't read too early.
  expect(recordingRequests(operator)).toEqual([])
})

test('two recordings of one channel each have their own programme and position', async ({
  page,
  remote,
  open,
  operator,
  picture,
}) => {
  // Both programmes are too old for catch-up.
  const [first, second] = [program('First Light', -24 * 20), program('Second Wind', -24 * 20 + 1)]
  // Both entries have the same channel id, so the programme is the one thing that tells them
  // apart. The second begins when the first ends.
  await changeProfile(page, {
    recordings: [first, second].map(program => ({ _id: 'ch1', _contentType: 'Recordings', program })),
  })
  const credits = { ac: [{ name: 'Ida Roth', image: '' }] }
  // One answer holds both programmes, and just the first has a cast. The name that is checked
  // below therefore comes from this answer, as the state passed to `open` has no cast.
  await page.route('**/epg/details/ch1_*', route =>
    route.fulfill({ json: [{ ...first, mt: { cr: credits } }, second] }),
  )

  /** Returns the position at which playback has begun. */
  async function watch(program: typeof first, leaveAt: number) {
    await expect(page.getByTestId('details_recordings_linden').last()).toContainText(program.n)
    await expectFocusOn(page, 'Watch recording')
    // Empties the log in place, so that the check below sees requests of this playback and not
    // those of an earlier one.
    operator.requests.length = 0
    await remote.press('select')
    await expectPlaying(page)
    // The start time in the path proves that the right recording is streamed; the channel alone
    // would fit both. 3600 is the length of one hour in seconds.
    expect(operator.requests.some(({ path }) => path.includes(`/ch1/index-${program.s}-3600`))).toBe(true)
    const began = await playbackPosition(page)
    await seekAndPlay(page, leaveAt)
    await leavePlayer(page, remote)
    await expectFocusOn(page, 'Watch recording')
    return began
  }

  await open('Recording', 'ch1', { program: first })
  await expect(page.getByTestId('actors_list_landscape_name')).toHaveText(/Ida\s+Roth/)
  expect(await watch(first, 600)).toBeLessThan(15)
  // 600 of 3600 seconds are 16.7 percent, shown as 17.
  await expect(page.getByTestId('helpers_landscape_Recording_progress_view_container')).toHaveAttribute(
    'aria-valuenow',
    '17',
  )
  await picture('details-recording')
  await open('Recording', 'ch1', { program: second })
  // The first recording was left at 600 seconds. A position saved per channel would make this one
  // begin there too.
  expect(await watch(second, 1800)).toBeLessThan(15)
  // Begins near 1800, where the previous call left it, and then moves the position on to 1900.
  expect(Math.abs((await watch(second, 1900)) - 1800)).toBeLessThan(20)

  await moveToButton(page, remote, 'Delete recording')
  await remote.press('select')
  await expect(toast(page)).toContainText(/Recording deleted.*Second Wind/)
  // The page of the deleted recording is gone, and the one of the first recording, which lay below
  // it, is left.
  await expect(page.getByTestId('details_recordings_linden')).toHaveCount(1)
  // Still near 600, so neither playing nor deleting the second recording has touched the first
  // one's position.
  expect(Math.abs((await watch(first, 700)) - 600)).toBeLessThan(20)
  // A request that saves the position may still be running.
  await page.unrouteAll({ behavior: 'wait' })
})

test('the time that a viewer spends in the player is reported', async ({ page, remote, open }) => {
  await page.clock.install()
  await open('Movie', 'm18')
  await expectFocusOn(page, 'Play movie')
  await remote.press('select')
  await expectPlaying(page)
  await page.clock.fastForward(400_000)
  // Starts to listen before the player is left, because the report could otherwise be sent before
  // anyone waits for it.
  const report = page.waitForRequest(request => /"pt":"Movie Player"/.test(request.postData() ?? ''))
  await leavePlayer(page, remote)
  // A precision of -2 allows a difference of less than 50, so values between 370 and 470 pass.
  // That covers the jump of 400 seconds plus the real seconds that the test needs.
  expect((await report).postDataJSON()).toMatchObject({ ut: 'page', d: expect.closeTo(420, -2) })
})
