/*
 * Plays reels on an emulated phone and checks their audio, swipes, pauses, seeking, episodes,
 * errors and downloads. The helpers work on the reel in view, which is the cell that isn't marked
 * as hidden; locators are resolved at each use, so they follow a swipe by themselves. A reel moves
 * on when it ends, so tests pause it before slow steps and resume it afterwards. Scripts that
 * change how media elements behave, and changes to the descriptor or the records, have to be in
 * place before signedIn loads the page.
 */
import type { Page } from '@playwright/test'
import { expectAudible, mediaSessionTitle } from './steps/audioSteps'
import { changeDescriptor } from './steps/changeDescriptor'
import { changeRecords } from './steps/changeRecords'
import { phone, rotateDevice } from './steps/devices'
import { expect } from './steps/fixtures'
import { currentPage } from './steps/menuSteps'
import { swipeReels } from './steps/reelSteps'
import { test } from './steps/restartablePhone'
import { expectRoute } from './steps/route'
import { chooseFirstProfile, profileAt, signInAddress } from './steps/signInSteps'
import { createTouchInput } from './steps/touchInput'

// Fewer pixels, so that a busy machine can keep up.
test.use({ ...phone, deviceScaleFactor: 1 })

const pressable = (page: Page, id: string) => page.getByTestId(`${id}_pressable_element`)
/** The reel in view. */
const cell = (page: Page) => page.locator('.reels-cell > [aria-hidden="false"]')
const title = (page: Page) => cell(page).getByTestId('verticals_title_text_label')
const tapTarget = (page: Page) => cell(page).getByTestId('verticalreels_tap_target')
const pausedIcon = (page: Page) => page.getByTestId('verticalreels_paused_icon')

/** Streams can take long to load on a busy machine. */
const SLOW = { timeout: 30_000 }

type VideoState = Pick<HTMLVideoElement, 'currentTime' | 'paused' | 'muted'>

/**
 * An element can't leave the browser, so its values are copied into a plain object. They are read
 * in one call and therefore belong to the same moment.
 */
const videoState = (page: Page): Promise<VideoState> =>
  cell(page)
    .locator('video')
    .evaluate(({ currentTime, paused, muted }: HTMLVideoElement) => ({ currentTime, paused, muted }))

/**
 * This is a single reading in seconds. A caller that waits for a change has to poll it.
 */
const position = async (page: Page) => (await videoState(page)).currentTime

/** The reel in view plays with its audio, and all others are muted. */
async function expectPlaying(page: Page): Promise<void> {
  const from = await position(page)
  // An element can report that it isn't paused while it still waits for data, so only a changed
  // position proves playback. A jump backwards counts as well.
  await expect.poll(() => position(page), SLOW).not.toBe(from)
  await expect.poll(() => videoState(page)).toMatchObject({ paused: false, muted: false })
  const unmuted = page
    .locator('.reels-cell video')
    .evaluateAll(videos => videos.filter(video => !(video as HTMLVideoElement).muted))
  // The reel in view was found unmuted just before, so a count of one means that the others are
  // muted. The elements turn into placeholders on their way out of the browser, which is enough
  // for counting them.
  expect(await unmuted).toHaveLength(1)
}

/** Pauses the reel, so that it doesn't end while the next steps take their time. */
async function pause(page: Page): Promise<void> {
  // The tap toggles, so the reel has to be playing here. On a paused one it would start playback,
  // and the icon would not appear.
  await tapTarget(page).tap()
  await expect(pausedIcon(page)).toBeVisible()
  await expectPaused(page)
}

/**
 * The counterpart of pause, with the same tap, so it needs a paused reel. It returns after the
 * position has moved, not merely after the icon has gone.
 */
async function resume(page: Page): Promise<void> {
  await tapTarget(page).tap()
  await expect(pausedIcon(page)).toHaveCount(0)
  await expectPlaying(page)
}

/**
 * Polls, because the element may stop a little later than the step that causes it. It reads the
 * element itself, while the icon only shows what the app believes.
 */
const expectPaused = (page: Page) => expect.poll(async () => (await videoState(page)).paused).toBe(true)

const seekBeforeEnd = (page: Page, secondsBeforeEnd: number) =>
  cell(page)
    .locator('video')
    .evaluate((video: HTMLVideoElement, seconds) => {
      // The length must be known by now: before the metadata is loaded, duration is NaN and the
      // assignment throws. Callers therefore seek after the reel has played. With a length of 24
      // and 2 seconds before the end, playback stands at 22.
      video.currentTime = video.duration - seconds
    }, secondsBeforeEnd)

async function openReel(page: Page, name: RegExp): Promise<void> {
  // The expression matches a part of the test id, and a reel may be listed more than once on the
  // page, so the first match is taken.
  await currentPage(page).getByTestId(name).first().tap()
  await expectRoute(page, 'Vertical_Player')
  await expectPlaying(page)
}

/**
 * Expects the reels to have been opened from the page Verticals, as back has to lead there.
 * Looking for videos in the whole page also catches one that would be left behind after closing.
 */
async function closeReels(page: Page): Promise<void> {
  await pressable(page, 'verticals_back_button').tap()
  await expectRoute(page, 'Verticals')
  await expect(page.locator('video')).toHaveCount(0)
}

/**
 * Refuses audio before the first touch. The browser itself wouldn't, because Playwright runs scripts as if the viewer
 * had pressed something.
 */
const refuseAudioBeforeTouch = (page: Page) =>
  page.addInitScript(() => {
    const { prototype } = HTMLMediaElement
    const { play } = prototype
    let isTouched = false
    // Listens in the capture phase, so the flag is set before the app's own handlers run and the
    // very first touch can already start audio.
    addEventListener('touchstart', () => (isTouched = true), true)
    // Shadows the built-in property, so assigning autoplay merely stores a value. Playback then
    // has to go through play, where it can be refused.
    Object.defineProperty(prototype, 'autoplay', { value: false, writable: true })
    prototype.play = function () {
      // Browsers reject with NotAllowedError when they refuse audio, so the app meets the same
      // error here. Muted playback is let through even before a touch.
      return isTouched || this.muted ? play.call(this) : Promise.reject(new DOMException('Not yet', 'NotAllowedError'))
    }
  })

/**
 * Imitates an iPhone: an element may play audio once it was played, muted or unmuted during a press. A swipe is no
 * press.
 */
const requirePressForEachElement = (page: Page) =>
  page.addInitScript(() => {
    // The empty setter lets the page assign its own value without effect. With a getter alone,
    // such an assignment would throw in strict mode.
    Object.defineProperty(window, 'PLATFORM', { get: () => 'ios', set() {} })
    const { prototype } = HTMLMediaElement
    const { play } = prototype
    const muted = Object.getOwnPropertyDescriptor(prototype, 'muted')!
    // Permission belongs to a single element and lasts as long as the element does. The weak set
    // doesn't keep removed videos in memory.
    const allowed = new WeakSet<HTMLMediaElement>()
    let isPressed = false
    const setPressed = (value: boolean) => (isPressed = value)
    // setPressed returns the value it was given, so the right side runs and schedules the reset.
    // The timer fires after the click's handlers are done, which limits the press to what they do
    // directly.
    addEventListener('click', () => setPressed(true) && setTimeout(setPressed, 0, false), true)
    Object.defineProperty(prototype, 'autoplay', { value: false, writable: true })
    Object.defineProperty(prototype, 'muted', {
      ...muted,
      set(isMuted) {
        // Setting muted to either value during a press is enough, so one press can enable several
        // elements, even some that aren't playing yet.
        if (isPressed) allowed.add(this)
        muted.set!.call(this, isMuted)
      },
    })
    prototype.play = function () {
      if (isPressed) allowed.add(this)
      // An element without permission may still play muted. One that is created after the press
      // and unmuted is refused, which is what a player would run into that makes a new element for
      // each reel.
      if (this.muted || allowed.has(this)) return play.call(this)
      return Promise.reject(new DOMException('No press for this one', 'NotAllowedError'))
    }
  })

test('reels and ads play with their audio on an iPhone, however long ago the last press was', async ({
  page,
  host,
  signedIn,
}) => {
  await requirePressForEachElement(page)
  await signedIn('Verticals', '/phone/')
  await openReel(page, /^item_verticals_last_ferry/)
  // Swipes don't count as presses, so the audio of all twelve reels depends on elements that were
  // enabled by the tap in openReel or earlier.
  for (let swipe = 0; swipe < 12; swipe++) {
    await swipeReels(page, 'up')
    await expectPlaying(page)
  }
  // The film is started by a call and not by a press, so its ad can be heard only if its element
  // was enabled before.
  await host.call('navigation', 'playTitle', 'Movies', 'm14')
  await expect(page.locator('.media-ad')).toHaveJSProperty('paused', false, SLOW)
  await expect(page.locator('.media-ad')).toHaveJSProperty('muted', false)
})

// Runs the same steps once for each player. The number is the most video elements that may exist
// after a swipe: 7 for the first player and 2 for the second.
for (const [engine, player, maxVideos] of [
  ['the streaming engine', 'theo', 7],
  ["the device's own engine", 'drovana', 2],
] as const) {
  test(`swiping, seeking and the episodes of reels work with ${engine}`, async ({
    page,
    host,
    signedIn,
    picture: screenshot,
  }) => {
    // The steps share one page and build on each other: a later one relies on the state in which
    // the earlier one left the reel and the lists.
    test.setTimeout(180_000)
    await changeDescriptor(page, descriptor => {
      descriptor.player = player
    })
    await refuseAudioBeforeTouch(page)
    await signedIn('Verticals', '/phone/')

    await test.step('a reel whose audio the browser refuses starts after a touch', async () => {
      // Opened by a call, so no touch has happened yet and play is refused. The app must show the
      // reel as paused, and the tap in resume is then the first touch.
      await host.call('navigation', 'push', 'Vertical_Player')
      await expect(pausedIcon(page)).toBeVisible(SLOW)
      await resume(page)
      await closeReels(page)
    })

    await test.step('a swipe leads to the next reel and back', async () => {
      await openReel(page, /^item_verticals_last_ferry/)
      await expect(title(page)).toHaveText('Last Ferry Home')
      await pause(page)
      await expect(page.getByTestId('verticals_swipe_hint')).toBeVisible()
      await screenshot(`reels-first-${player}`)
      await resume(page)
      // A single tap would pause. Two quick ones must mark the reel as a favourite instead and
      // leave it playing, which expectPlaying confirms below.
      await tapTarget(page).dblclick()
      await expect(page.getByTestId('verticalreels_heart')).toBeAttached()
      await expect(cell(page).getByTestId(/^verticals_action_favorite/)).toHaveAttribute('aria-pressed', 'true')
      await expectPlaying(page)
      await swipeReels(page, 'up')
      await expect(title(page)).not.toHaveText('Last Ferry Home')
      await expectPlaying(page)
      expect(await page.locator('video').count()).toBeLessThanOrEqual(maxVideos)
      await swipeReels(page, 'down')
      await expect(title(page)).toHaveText('Last Ferry Home')
      await expectPlaying(page)
      await expect(page.getByTestId('verticals_swipe_hint')).toHaveCount(0)
    })

    await test.step('a drag on the progress bar seeks, and the position is kept while the reel is on the watchlist', async () => {
      await pause(page)
      const before = await position(page)
      const bar = (await page.getByTestId('verticals_progress_bar').boundingBox())!
      // Turns a share of the bar's width into a point on the page, 10 pixels below the bar's top
      // edge. For a bar that starts at 20 and is 320 wide, 0.5 gives x = 180.
      const at = (share: number): [number, number] => [bar.x + share * bar.width, bar.y + 10]
      const readout = page.getByTestId('verticals_time_readout')
      const touch = await createTouchInput(page)
      // The finger stays down after the drag until lift is called. Half of the 24 seconds is 12,
      // which the readout shows already.
      await touch.drag(at(0.1), at(0.5))
      await expect(readout).toHaveText('0:12 / 0:24')
      await expect(readout).toHaveCSS('opacity', '0.85')
      await screenshot(`reels-scrub-${player}`)
      // Dragging only previews the target, and the video seeks when the finger is lifted. The
      // exact comparison works because the reel is paused.
      expect(await position(page)).toBe(before)
      await touch.lift()
      // With a precision of 0 digits, a difference of less than half a second is accepted, as a
      // seek may not land exactly on 12.
      await expect.poll(() => position(page)).toBeCloseTo(12, 0)
      await expect(readout).toHaveCSS('opacity', '0')
      // A finger that is lifted while it still moves must not swallow the next tap.
      await touch.drag(at(0.1), at(0.5))
      await touch.lift()
      await resume(page)
      await screenshot(`reels-scrub-after-${player}`)
      await expect.poll(() => position(page), SLOW).toBeGreaterThan(12.5)
      await closeReels(page)
      await openReel(page, /^item_verticals_last_ferry/)
      // A reel without a kept position would start near 0. The limit is a little below the 12
      // seconds that were sought, to leave some room.
      expect(await position(page)).toBeGreaterThan(11)
      const watchlist = cell(page).getByTestId(/^verticals_action_watchlist/)
      // The reel is on the watchlist already, without a tap by this test. The next tap takes it
      // off, and opening the reel again shows that the change lasted.
      await expect(watchlist).toHaveAttribute('aria-pressed', 'true')
      await watchlist.tap()
      await closeReels(page)
      await openReel(page, /^item_verticals_last_ferry/)
      await expect(watchlist).toHaveAttribute('aria-pressed', 'false')
      await closeReels(page)
    })

    await test.step('a series continues automatically, and its episodes can be chosen from a sheet', async () => {
      await page.getByTestId(/^verticals_type_tab_series/).tap()
      await openReel(page, /^item_verticals_three_cups/)
      await pause(page)
      const counter = page.getByTestId('verticals_episode_counter_text_label')
      await expect(counter).toHaveText('Ep 1 / 3')
      await expect(page.getByTestId('verticals_episode_dot')).toHaveCount(3)
      const card = cell(page).getByTestId('verticals_nextup_card')
      await expect(card).toHaveCSS('opacity', '0')
      // The reel is still paused, so the card has to follow from the position alone, and there is
      // time for a picture before the episode ends.
      await seekBeforeEnd(page, 2)
      await expect(card).toHaveCSS('opacity', '1')
      await expect(card).toContainText('The Second Cup')
      await screenshot(`reels-card-${player}`)
      // A plain tap instead of resume, because the episode ends within about two seconds and the
      // checks of resume could run into the change to the next one.
      await tapTarget(page).tap()
      await expect(counter).toHaveText('Ep 2 / 3', SLOW)
      await expect(title(page)).toHaveText('The Second Cup')
      await expectPlaying(page)

      const sheet = page.getByTestId('verticals_episodes_sheet')
      await pressable(page, 'verticals_episodes_open_button').tap()
      await expect(sheet).toBeVisible()
      await expectPaused(page)
      await screenshot(`reels-sheet-${player}`)
      // The back key must close just the sheet. The reel stays open and continues, although
      // opening the sheet had paused it.
      await host.call('backKey', 'press')
      await expect(sheet).toHaveCount(0)
      await expectPlaying(page)
      await pressable(page, 'verticals_episodes_open_button').tap()
      // Rows are counted from 0, so row 2 is the third episode.
      await pressable(page, 'verticals_episodes_row_2').tap()
      await expect(counter).toHaveText('Ep 3 / 3')
      await expect(title(page)).toHaveText('The Third Cup')
      await expectPlaying(page)
      // After the last of the three episodes, playback must move on to another reel instead of
      // stopping or repeating this one.
      await seekBeforeEnd(page, 1)
      await expect(title(page)).not.toHaveText('The Third Cup', SLOW)
      await expectPlaying(page)
    })
  })
}

test('a reel resumes after an interruption, unless the viewer has paused it', async ({ page, host, signedIn }) => {
  await signedIn('Verticals', '/phone/')
  await openReel(page, /^item_verticals_last_ferry/)
  // Stops the element directly, past the app's own controls, so the app has to notice the pause
  // from the element.
  const pauseFromOutside = () =>
    cell(page)
      .locator('video')
      .evaluate((video: HTMLVideoElement) => video.pause())
  const switchAppsBriefly = async () => {
    await host.call('appState', 'report', 'background')
    await expectPaused(page)
    await host.call('appState', 'report', 'active')
  }
  const openPageAbove = async () => {
    await host.call('navigation', 'push', 'Search')
    await expectRoute(page, 'Search')
    await expectPaused(page)
    await host.call('backKey', 'press')
    await expectRoute(page, 'Vertical_Player')
  }
  // Each interruption happens twice: a playing reel must continue by itself afterwards, and one
  // that the viewer has paused must stay paused.
  for (const interrupt of [switchAppsBriefly, openPageAbove]) {
    await interrupt()
    await expectPlaying(page)
    await pause(page)
    await interrupt()
    await expect(pausedIcon(page)).toBeVisible()
    await expectPaused(page)
    await resume(page)
  }
  await pauseFromOutside()
  await expect(pausedIcon(page)).toBeVisible()
  await resume(page)
  // The same pause from outside again, but this time the return to the app has to end it without a
  // tap. That sets it apart from a pause by the viewer.
  await pauseFromOutside()
  await expect(pausedIcon(page)).toBeVisible()
  await switchAppsBriefly()
  await expect(pausedIcon(page)).toHaveCount(0)
  await expectPlaying(page)
  await closeReels(page)

  // This reel is opened on its own, and at its end it stays in view as paused. Switching apps must
  // not restart it, but a tap does.
  await host.call('navigation', 'playTitle', 'Verticals', 've1')
  await expectRoute(page, 'Vertical_Player')
  await expectPlaying(page)
  await seekBeforeEnd(page, 1)
  await expect(pausedIcon(page)).toBeVisible(SLOW)
  await switchAppsBriefly()
  await expect(pausedIcon(page)).toBeVisible()
  await resume(page)
})

test('a reel has no buttons for lists that the operator has disabled', async ({ page, signedIn }) => {
  await changeDescriptor(page, ({ settings }) => {
    Object.assign(settings!, { allow_favorites: false, allow_watchlist: false })
  })
  await signedIn('Verticals', '/phone/')
  await openReel(page, /^item_verticals_last_ferry/)
  await expect(cell(page).getByTestId(/^verticals_action_(favorite|watchlist)/)).toHaveCount(0)
  // Without favourites, the double tap has nothing to mark. It must show no heart and must not
  // leave the reel paused either.
  await tapTarget(page).dblclick()
  await expectPlaying(page)
  await expect(page.getByTestId('verticalreels_heart')).toHaveCount(0)
})

test('if all reels are series, the page opens on them, and the list of episodes opens at the current one', async ({
  page,
  signedIn,
}) => {
  await changeRecords(page, '**/verticals/**/*.json*', (reel: { _id: string; contentItems?: object[] }) => {
    const [first] = reel.contentItems ?? []
    const episode = (_: unknown, at: number) => ({ ...first, _id: `${reel._id}-${at + 1}`, number: at + 1 })
    // Turns each reel that has at least one content item into a series of 40 copies of its first
    // item. The copies get the numbers 1 to 40 and ids that end accordingly; a reel without items
    // is left as it is.
    return first ? { ...reel, contentItems: Array.from({ length: 40 }, episode) } : reel
  })
  await signedIn('Verticals', '/phone/')
  // No tab is tapped before this, so the series can be found only if the page opens on the series
  // by itself.
  await openReel(page, /^item_verticals_three_cups/)
  const episodes = pressable(page, 'verticals_episodes_open_button')
  const row = pressable(page, 'verticals_episodes_row_29')
  await episodes.tap()
  await row.tap()
  // The sheet has to be gone before the button is tapped again.
  await expect(row).toHaveCount(0)
  await episodes.tap()
  // Row 29 is the thirtieth episode, too far down to be seen without scrolling. Merely existing in
  // the page wouldn't prove that the list was scrolled to it.
  await expect(row).toBeInViewport()
})

test.describe('a reel whose details or stream are missing', () => {
  test.use({ expectedErrors: [/404/] })

  test('shows an error, and the next one plays, also after an outage', async ({
    page,
    host,
    signedIn,
    operator,
    network,
    picture: screenshot,
  }) => {
    test.setTimeout(180_000)
    const MOON = 'A Moon You Can Walk To'
    const error = cell(page).getByTestId('verticalreels_error_text_label')
    // The catalogue lists this reel without its episodes, which are only in its details.
    await page.route('**/verticals/bundles/*_bundle_v3.json*', async route => {
      const text = await (await route.fetch()).text()
      const isMoon = (value: unknown) => (value as { name?: string } | null)?.name === MOON
      // The reviver visits each value of the parsed answer, however deeply nested, so the reel is
      // found wherever the bundle lists it. Null values are visited too, hence the optional
      // access.
      const bundle = JSON.parse(text, (_, value) => (isMoon(value) ? { ...value, contentItems: [] } : value))
      await route.fulfill({ json: bundle })
    })
    // Both rules return a function that lifts them, so the details and the stream can be restored
    // one after the other.
    const restoreDetails = operator.rule({ path: /verticals\/details\/ve4_/, status: 404 })
    const restoreStream = operator.rule({ path: /media\/vod\/orbit/, status: 404 })

    await signedIn('Radio', '/phone/')
    await currentPage(page)
      .getByTestId(/^item_radio.*_linden/)
      .first()
      .tap()
    await expectAudible(page, 'stream')
    await host.call('navigation', 'push', 'Verticals')
    await expectRoute(page, 'Verticals')
    // Opening the list of reels must not stop the radio. It falls silent only when a reel is
    // opened.
    await expectAudible(page, 'stream')
    await currentPage(page)
      .getByTestId(/^item_verticals_a_moon/)
      .first()
      .tap()
    await expect(error).toBeVisible(SLOW)
    await screenshot('reels-error')
    // Reels stop the music, even if they can't play.
    await expectAudible(page)
    await expect.poll(() => mediaSessionTitle(page), 'the title on a lock screen').toBeUndefined()
    await swipeReels(page, 'up')
    await expect(title(page)).not.toHaveText(MOON)
    await expectPlaying(page)

    // Without a network, the reel in view stays.
    const name = (await title(page).textContent())!
    await pause(page)
    await network(false)
    // The reels around the one in view are removed with the network. Their removal and return must
    // not change which reel is shown or start the paused one.
    await expect(page.locator('.reels-cell')).toHaveCount(1, SLOW)
    await expect(title(page)).toHaveText(name)
    await network(true)
    await expect(page.locator('.reels-cell')).not.toHaveCount(1, SLOW)
    await expect(title(page)).toHaveText(name)
    await expect(pausedIcon(page)).toBeVisible()
    await resume(page)

    // The reel's details are available again, but its stream isn't, until a touch retries it.
    restoreDetails()
    await swipeReels(page, 'down')
    await expect(title(page)).toHaveText(MOON)
    // Waits for a request for the stream, which shows that the details were loaded this time. The
    // error that follows then comes from the stream and not from the details.
    await expect.poll(() => operator.requests.some(({ path }) => path.includes('orbit')), SLOW).toBe(true)
    await expect(error).toBeVisible(SLOW)
    // Lifted before the tap, because the tap is what tries the stream again.
    restoreStream()
    await tapTarget(page).tap()
    await expectPlaying(page)
  })
})

test('a downloaded reel plays on a phone without any network', async ({ restartablePhone }) => {
  test.setTimeout(180_000)
  const slow = { timeout: 60_000 }
  // Not a constant, as switching the phone on again later gives a new page.
  let page = await restartablePhone.switchOn()
  await page.goto(restartablePhone.address + signInAddress('demo', '/phone/'))
  await chooseFirstProfile(page)
  await restartablePhone.push(page, 'Verticals')
  await openReel(page, /^item_verticals_the_quiet_summit/)
  // Paused, because the next reel would follow at its end.
  await tapTarget(page).tap()
  await expect(pausedIcon(page)).toBeVisible()
  const download = cell(page).getByTestId(/^verticals_action_download/)
  await download.tap()
  if (process.env.PICTURES) await page.screenshot({ path: 'pictures/reels-downloading.png' })
  await expect(download).toHaveAccessibleName('Remove', slow)
  // The controller is null until a service worker has taken charge of the page. Without one, the
  // app itself could not be loaded after the restart without a network.
  await page.waitForFunction(() => navigator.serviceWorker.controller !== null, undefined, slow)

  // The downloaded reel stays in view while the others disappear with the network and return with it.
  await closeReels(page)
  await openReel(page, /^item_verticals_last_ferry/)
  // Swipes as often as it takes, so the test doesn't depend on the order of the reels. If the
  // title never came up, the test's timeout would end the loop.
  while ((await title(page).textContent()) !== 'The Quiet Summit') await swipeReels(page, 'up')
  await pause(page)
  const others = page.locator('.reels-cell', { hasNotText: 'The Quiet Summit' })
  await restartablePhone.loseNetwork()
  await expect(others).toHaveCount(0, slow)
  await expect(title(page)).toHaveText('The Quiet Summit')
  await restartablePhone.restoreNetwork()
  await expect(others).not.toHaveCount(0, slow)
  await expect(title(page)).toHaveText('The Quiet Summit')
  // Cells that return before this one could shift it. A reel caught halfway between two places
  // would show about 0.5 of its area and fail.
  await expect(cell(page)).toBeInViewport({ ratio: 0.9 })

  await restartablePhone.loseNetwork()
  await restartablePhone.switchOff()

  // Starts without a network, so the page, the profiles and the reel have to come from what the
  // phone has stored.
  page = await restartablePhone.switchOn({ isOffline: true })
  await page.goto(`${restartablePhone.address}/phone/`)
  await profileAt(page, 0).tap(slow)
  await expectRoute(page, 'Downloads')
  // The expression fits any reel, as the downloads are expected to hold just this one; the title
  // confirms it. openReel also checks that it really plays.
  await openReel(page, /^item_verticals_.*pressable_element/)
  await expect(title(page)).toHaveText('The Quiet Summit')
  if (process.env.PICTURES) await page.screenshot({ path: 'pictures/reels-offline.png' })
})

test("a browser's page that stays in portrait on a rotated phone can be swiped as usual", async ({
  page,
  signedIn,
  picture: screenshot,
}) => {
  await signedIn('Verticals', '/web/')
  await openReel(page, /^item_verticals_last_ferry/)
  await pause(page)
  await rotateDevice(page)
  await screenshot('reels-sideways')
  // Gives the place of the reel in view once its corner is within a pixel of the window's corner,
  // and 'moving' until then, so a poll waits for the swipe to settle. Offsets of 0.6 and 0.6 give
  // about 0.85 and pass, while 0 and 40 don't.
  const restingIndex = () =>
    cell(page).evaluate(cell => {
      const { left, top } = cell.getBoundingClientRect()
      const index = Number(cell.parentElement!.style.getPropertyValue('--place'))
      return Math.hypot(left, top) < 1 ? index : 'moving'
    })
  const touch = await createTouchInput(page)
  // The page lies on its side, so the viewer's upward swipe runs along the window's width: 580
  // pixels to the left at the same height.
  await touch.swipe([700, 200], [120, 200])
  await expect.poll(restingIndex).toBe(1)
  await expect(title(page)).not.toHaveText('Last Ferry Home')
  await touch.swipe([700, 200], [120, 200])
  await expect.poll(restingIndex).toBe(2)
  // Turning the phone upright and sideways again must keep the place, although the cells change
  // their size and direction both times.
  await rotateDevice(page)
  await expect.poll(restingIndex).toBe(2)
  await rotateDevice(page)
  await expect.poll(restingIndex).toBe(2)
  // The opposite direction goes back by one, from place 2 to 1.
  await touch.swipe([120, 200], [700, 200])
  await expect.poll(restingIndex).toBe(1)
  await screenshot('reels-sideways-back')
})
