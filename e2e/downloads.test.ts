/*
 * Drives the application through downloading, playing without a network and removing, on a phone
 * whose power and network the tests control and in a browser. The tests follow a download by the
 * test id of its button, which goes from `download` over `downloading` to `remove`, or to `error`.
 * Rules on the demo operator delay or refuse answers for matching paths until the function that
 * `rule` returned is called. Whether data is really stored is judged by playback, by the sizes of
 * images and by counting the segments in the browser's database.
 */
import type { Page } from '@playwright/test'
import { audioPosition } from './steps/audioSteps'
import { changeProfile } from './steps/changeProfile'
import { expect, hostOf } from './steps/fixtures'
import { currentPage, menuEntryLocator } from './steps/menuSteps'
import { expectPlaying, playbackPosition, video } from './steps/playerSteps'
import { type RestartablePhone, test } from './steps/restartablePhone'
import { expectRoute } from './steps/route'
import { chooseFirstProfile, profileAt, signInAddress } from './steps/signInSteps'

/**
 * Covers both forms of the test id, `download_remove_` and `downloadbutton_remove_`. The
 * underscore after the state matters: with `download` the pattern ends in `_download_`, which
 * doesn't match an id that contains `_downloading_`.
 */
const button = (page: Page, state: string) => currentPage(page).getByTestId(new RegExp(`download(button)?_${state}_`))

/** Downloads can take long on a busy machine. */
const SLOW = { timeout: 60_000 }

const openDownloads = (page: Page) => hostOf(page).call('navigation', 'startAt', 'Downloads')

/**
 * Loads the address anew each time, so calling it on a page that is already signed in also acts as
 * a reload.
 */
async function signIn(page: Page, phone: RestartablePhone): Promise<void> {
  await page.goto(phone.address + signInAddress('demo', '/phone/'))
  await chooseFirstProfile(page)
}

test('a downloaded film, two episodes and an album play on a phone that starts without a network', async ({
  restartablePhone,
}) => {
  test.setTimeout(240_000)
  const takeScreenshot = async (page: Page, name: string) => {
    // Pictures are taken only when the environment variable is set. The test itself doesn't depend
    // on them.
    if (process.env.PICTURES) await page.screenshot({ path: `pictures/downloads-${name}.png` })
  }
  // Switching the phone on again gives a new page, so the variable is reassigned later. The
  // helpers take the page as an argument for the same reason.
  let page = await restartablePhone.switchOn()
  await signIn(page, restartablePhone)
  await restartablePhone.push(page, 'Movie', { contentId: 'm60' })
  await button(page, 'download').tap()
  await expect(button(page, 'remove')).toBeVisible(SLOW)
  await restartablePhone.push(page, 'Seasons', { contentId: 's1' })
  const cards = currentPage(page).getByTestId(/^episode_item_portrait_button/)
  // Takes the first two episodes. Their download buttons stand beside the cards' own buttons, not
  // inside them, so the locator goes up to the parent before it searches.
  for (const index of [0, 1])
    await cards
      .nth(index)
      .locator('..')
      .getByTestId(/^downloadbutton_download_/)
      .tap()
  await takeScreenshot(page, 'season')
  await restartablePhone.push(page, 'Album', { contentId: 'al1' })
  await button(page, 'download').tap()
  await expect(button(page, 'remove')).toBeVisible(SLOW)
  // This download fails, because the test browser doesn't support persistent DRM licences.
  await restartablePhone.push(page, 'Movie', { contentId: 'm16' })
  await button(page, 'download').tap()
  await expect(button(page, 'error')).toBeVisible(SLOW)
  // Only a page controlled by the service worker can be started again from stored files. If the
  // network went away before that, the next start would have nothing to load.
  await page.waitForFunction(() => navigator.serviceWorker.controller !== null, undefined, SLOW)
  await restartablePhone.loseNetwork()
  await restartablePhone.switchOff()

  page = await restartablePhone.switchOn({ isOffline: true })
  await page.goto(`${restartablePhone.address}/phone/`)
  await profileAt(page, 0).tap(SLOW)
  // Without a network, choosing a profile leads straight to the downloads.
  await expectRoute(page, 'Downloads')
  for (const tile of ['item_movies_between_two_tides', 'item_series_fifty_seconds', 'item_albums_harbour']) {
    const image = currentPage(page)
      .getByTestId(new RegExp(`^${tile}`))
      .locator('img')
      .first()
    // `naturalWidth` is 0 for an image that hasn't loaded or is broken, while its element can
    // still be visible. A width above 0 shows that the picture came from the phone's storage.
    await expect.poll(() => image.evaluate((element: HTMLImageElement) => element.naturalWidth)).toBeGreaterThan(0)
  }
  await expect(currentPage(page).getByTestId(/^item_movies_vault_.*pressable_element/)).toBeVisible()
  await takeScreenshot(page, 'offline')

  await currentPage(page)
    .getByTestId(/^item_movies_.*pressable_element/)
    .first()
    .tap()
  await currentPage(page).getByRole('button', { name: 'Play movie' }).tap()
  await expect.poll(() => playbackPosition(page), SLOW).toBeGreaterThan(0)
  // Jumps to 95 seconds and then waits for more than 96, so the film must really play on from
  // there; the jump alone would give only 95.
  await video(page).evaluate((element: HTMLVideoElement) => {
    element.currentTime = 95
  })
  await expect.poll(() => playbackPosition(page)).toBeGreaterThan(96)
  await takeScreenshot(page, 'film')

  // The second episode follows automatically.
  await openDownloads(page)
  await currentPage(page)
    .getByTestId(/^item_series_.*pressable_element/)
    .first()
    .tap()
  await currentPage(page).getByRole('button', { name: /^Play/ }).first().tap()
  await expect.poll(() => playbackPosition(page), SLOW).toBeGreaterThan(0)
  // Jumps to one second before the end. The position then falls below 30 only when the next
  // episode has begun, which needs an episode of at least 31 seconds: at 40 seconds, the jump
  // leads to 39.
  await video(page).evaluate((element: HTMLVideoElement) => {
    element.currentTime = element.duration - 1
  })
  await expect.poll(() => playbackPosition(page), SLOW).toBeLessThan(30)
  await expectPlaying(page)

  await openDownloads(page)
  await currentPage(page)
    .getByTestId(/^item_albums_.*pressable_element/)
    .first()
    .tap()
  await currentPage(page).getByRole('button', { name: 'Play', exact: true }).first().tap()
  await expect.poll(() => audioPosition(page), SLOW).toBeGreaterThan(0)
  await takeScreenshot(page, 'album')
  // When the network returns, the film's position is sent to the service.
  await restartablePhone.restoreNetwork()
  // Looks for a PUT whose `url` parameter names the profile's document. Requests without that
  // parameter are skipped by the `?.`.
  const hasSaved = () =>
    restartablePhone
      .operator()
      .requests.some(({ method, query }) => method === 'PUT' && query.url?.includes('profile_a1.json'))
  await expect.poll(hasSaved, SLOW).toBe(true)
  // The music must go on while the connection returns, so the position has to move past the value
  // read here.
  const before = await audioPosition(page)
  await expect.poll(() => audioPosition(page)).toBeGreaterThan(before)
  await openDownloads(page)
  // The Movies entry serves as the sign of the connection: it is in the menu when the service can
  // be reached, and gone when it can't.
  await expect(menuEntryLocator(page, 'Movies')).toBeAttached(SLOW)
  // The downloads page shows no message about the lost network.
  await restartablePhone.loseNetwork()
  await expect(menuEntryLocator(page, 'Movies')).toHaveCount(0, SLOW)
  // Checked only after the entry has gone, because by then the application has noticed the loss
  // and would have shown its message.
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await restartablePhone.restoreNetwork()
  await expect(menuEntryLocator(page, 'Movies')).toBeAttached(SLOW)
  // A page that opened before the catalogue had loaded may lack the profile's lists, so it is opened again.
  await expect(async () => {
    await openDownloads(page)
    await hostOf(page).call('navigation', 'startAt', 'Movies')
    // The short limit ends an attempt after three seconds, so that the page is opened again and
    // the outer limit isn't spent on one that will never show the list.
    await expect(currentPage(page).getByText('Watchlist', { exact: true })).toBeAttached({ timeout: 3000 })
  }).toPass(SLOW)
  await takeScreenshot(page, 'own-categories')
})

test('a phone on a slow connection starts with stored data, and then reaches the service', async ({
  restartablePhone,
}) => {
  test.setTimeout(120_000)
  // The first start fills the phone's storage, which the second start then relies on.
  await signIn(await restartablePhone.switchOn(), restartablePhone)
  await restartablePhone.switchOff()
  // Set while the phone is off, so that the very first requests of the next start are answered six
  // seconds late.
  restartablePhone.operator().rule({ path: /ip\.php|app\.json/, delay: 6000 })
  const page = await restartablePhone.switchOn()
  await page.goto(`${restartablePhone.address}/phone/`)
  await profileAt(page, 0).tap(SLOW)
  await expect(menuEntryLocator(page, 'Movies')).toBeAttached(SLOW)
})

test('a download continues after a reload, shows why it has failed, and leaves no data when it is removed', async ({
  restartablePhone,
}) => {
  test.setTimeout(240_000)
  const page = await restartablePhone.switchOn()
  await signIn(page, restartablePhone)
  // Slows down each segment so that the download is still running when the page is loaded again.
  // Without the delay it could finish before `downloading` is ever seen.
  restartablePhone.operator().rule({ path: /segments/, delay: 100 })
  await restartablePhone.push(page, 'Movie', { contentId: 'm60' })
  await button(page, 'download').tap()
  await expect(button(page, 'downloading')).toBeVisible(SLOW)
  // Nothing presses the download button after this reload, so `remove` can appear only if the
  // application continues the download by itself.
  await signIn(page, restartablePhone)
  await restartablePhone.push(page, 'Movie', { contentId: 'm60' })
  await expect(button(page, 'remove')).toBeVisible(SLOW)

  await button(page, 'remove').tap()
  await page.getByRole('dialog', { name: 'Between Two Tides' }).getByRole('button', { name: 'Remove' }).tap()
  await expect(button(page, 'download')).toBeVisible()
  // Counts the records in the first store whose name begins with `segment` in the database of
  // Shaka Player. The work runs in the page, because the database belongs to the page's origin.
  const countStoredSegments = () =>
    page.evaluate(
      () =>
        new Promise(resolve => {
          // Opened without a version number, which takes the database at its present version and
          // doesn't trigger an upgrade.
          const opening = indexedDB.open('shaka_offline_db')
          opening.onsuccess = () => {
            const [store = ''] = [...opening.result.objectStoreNames].filter(name => name.startsWith('segment'))
            const counting = opening.result.transaction(store).objectStore(store).count()
            counting.onsuccess = () => {
              // An open connection would block a later upgrade or deletion of the database by the
              // player.
              opening.result.close()
              resolve(counting.result)
            }
          }
        }),
    )
  await expect.poll(countStoredSegments, SLOW).toBe(0)

  // This download fails for lack of persistent DRM licences. A slow connection must not be taken for the cause.
  const removeDelay = restartablePhone.operator().rule({ path: /ip\.php/, delay: 3000 })
  await restartablePhone.push(page, 'Movie', { contentId: 'm16' })
  await button(page, 'download').tap()
  await expect(button(page, 'error')).toBeVisible(SLOW)
  removeDelay()
  // Counted once, without polling: when the button shows the error, the segments of the failed
  // download must already be gone.
  expect(await countStoredSegments()).toBe(0)
  await restartablePhone.push(page, 'Movie', { contentId: 'm60' })

  // A segment that is missing on the server makes the download fail, while an outage delays it.
  await (await page.context().newCDPSession(page)).send('Network.clearBrowserCache')
  // The cache was emptied just before, because segments kept from the first download could be
  // answered without asking the server, and the rule would have no effect.
  const restoreSegments = restartablePhone.operator().rule({ path: /segments/, status: 404 })
  await button(page, 'download').tap()
  await expect(button(page, 'error')).toBeVisible(SLOW)
  // Lifted before the outage begins, so that the segments are refused with 503 alone and the two
  // cases stay apart.
  restoreSegments()
  const endOutage = restartablePhone.operator().rule({ path: /segments/, status: 503 })
  await button(page, 'error').tap()
  await page.getByRole('dialog').getByRole('button', { name: 'Download' }).tap()
  // Right after the press the button would show `downloading` in any case. Only after ten seconds
  // of refused segments does it tell that an outage isn't treated as a failure.
  await page.waitForTimeout(10_000)
  await expect(button(page, 'downloading')).toBeVisible()
  endOutage()
  await expect(button(page, 'remove')).toBeVisible(SLOW)
  await button(page, 'remove').tap()
  await page.getByRole('dialog').getByRole('button', { name: 'Remove' }).tap()
  await expect(button(page, 'download')).toBeVisible()

  // Simulates a full device, whose database aborts additions.
  await page.evaluate(() => {
    // Keeps the browser's own method, which the replacement still calls. The change lasts until
    // the page is loaded again.
    const { add } = IDBObjectStore.prototype
    // Must be a `function` and not an arrow function, since `this` is the store whose transaction
    // gets aborted.
    IDBObjectStore.prototype.add = function (...args) {
      const request = add.apply(this, args)
      // The abort undoes the addition that was just requested. The flag is looked up at each call,
      // so setting it later makes space without a reload, and the same page can try the download
      // again.
      if (!('hasSpace' in window)) this.transaction.abort()
      return request
    }
  })
  await button(page, 'download').tap()
  await expect(button(page, 'error')).toBeVisible(SLOW)
  await button(page, 'error').tap()
  const failure = page.getByRole('dialog', { name: 'Between Two Tides' })
  await expect(failure).toContainText('Not enough storage')
  if (process.env.PICTURES) await page.screenshot({ path: 'pictures/downloads-full.png' })
  await page.evaluate(() => Object.assign(window, { hasSpace: true }))
  await failure.getByRole('button', { name: 'Download' }).tap()
  await expect(button(page, 'remove')).toBeVisible(SLOW)

  // The download can be removed without a network too.
  await page.context().setOffline(true)
  // A press beside the message about the lost network closes it.
  await expect(page.getByRole('dialog')).toBeVisible({ timeout: 20_000 })
  await page.touchscreen.tap(200, 80)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await openDownloads(page)
  await currentPage(page)
    .getByTestId(/^item_movies_between.*pressable_element/)
    .first()
    .tap()
  // Without a network, the menu contains My Playlists only while a playlist has a downloaded title.
  await expect(menuEntryLocator(page, 'My Playlists')).toHaveCount(0)
  await currentPage(page).getByRole('button', { name: 'Add to playlist' }).tap()
  await page.getByRole('button', { name: 'My playlist' }).tap()
  await expect(menuEntryLocator(page, 'My Playlists')).toBeAttached()
  await button(page, 'remove').tap()
  await page.getByRole('dialog', { name: 'Between Two Tides' }).getByRole('button', { name: 'Remove' }).tap()
  await expect(button(page, 'remove')).toHaveCount(0)
  await expect(menuEntryLocator(page, 'My Playlists')).toHaveCount(0)
  // The removal without a network must also free the storage, not just take the title off the
  // page.
  await expect.poll(countStoredSegments, SLOW).toBe(0)
})

/**
 * The playlist has a single entry, a whole album. Its four songs account for the `4/4` on the
 * button and the four rows that are expected later.
 */
const WALK = {
  ...{ id: 'walk', name: 'Evening walk', kind: 'audio', createdAt: 1, updatedAt: 1 },
  items: [{ type: 'Albums', id: 'al7', all: true, addedAt: 1 }],
}

test('a browser downloads a whole playlist, and plays it when the network is lost', async ({
  page,
  host,
  signedIn,
  network,
  operator,
  picture,
  expectedErrors,
}) => {
  test.setTimeout(180_000)
  expectedErrors.push(/BatchDownloadOptions/)
  const setNetworkType = (type: string) =>
    page.evaluate(type => {
      // The cast is needed because the standard type of `window` doesn't know this property. It
      // has to exist in the page already, so the function can be called only after signing in.
      const { hostSwitches } = window as unknown as { hostSwitches: { reachability: { type: string } } }
      hostSwitches.reachability.type = type
    }, type)
  const downloadAll = page.getByTestId('details_playlist_landscape_download_all_pressable_element')
  // Comes before signing in, so that the profile already has the playlist when the page below is
  // opened by its id, `walk`.
  await changeProfile(page, { playlists: { custom: [WALK] } })
  await signedIn('Home', '/web/')
  await host.call('navigation', 'push', 'Playlist Details', { contentId: 'walk' })

  await setNetworkType('cellular')
  await downloadAll.click()
  const warning = page.getByTestId(/^cellular_download/).first()
  await expect(warning).toBeVisible()
  await picture('downloads-cellular')
  // Cancelling leaves the playlist without downloads, so the next press, on wifi, starts from the
  // beginning and without the warning.
  await warning.getByRole('button', { name: 'Cancel' }).click()
  await setNetworkType('wifi')

  // Without the delay the download could be over before its progress is read. The pattern accepts
  // `Downloading 2/4`, for instance, but not the finished state, which reads `Remove 4/4`.
  const removeDelay = operator.rule({ path: /segments/, delay: 50 })
  await downloadAll.click()
  await expect(downloadAll).toHaveAccessibleName(/^Downloading [1-3]\/4$/, SLOW)
  await picture('downloads-playlist-loading')
  removeDelay()
  await expect(downloadAll).toHaveAccessibleName('Remove 4/4', SLOW)
  // If the code of the options can't be loaded, the viewer gets a message.
  const restoreCode = operator.rule({ path: /BatchDownloadOptions/, status: 503 })
  // With everything downloaded, a press opens the options, whose code is loaded only now. That is
  // why the rule can still make it fail.
  await downloadAll.click()
  await expect(page.getByTestId('toast_error_container')).toContainText('The service isn’t available', SLOW)
  restoreCode()
  await host.call('navigation', 'push', 'Movie', { contentId: 'm1' })
  await page.goBack()
  await downloadAll.click()
  await expect(page.getByTestId(/^batch_download_remove/).first()).toBeVisible()
  // All four songs are stored, so there is nothing left to offer for download. The check above
  // comes first, because it shows that the dialog is open.
  await expect(page.getByTestId(/^batch_download_missing/)).toHaveCount(0)
  await picture('downloads-playlist-options')
  // The dialog closes when another page opens.
  await host.call('navigation', 'push', 'Movie', { contentId: 'm1' })
  await expect(page.getByTestId(/^batch_download_remove/)).toHaveCount(0)
  await page.goBack()
  await expect(downloadAll).toBeVisible()

  await network(false)
  const songs = page.getByTestId(/^playlist_row_play_.*_pressable_element$/)
  // A press beside the message about the lost network closes it.
  await expect(page.getByRole('dialog')).toBeVisible({ timeout: 20_000 })
  await page.mouse.click(200, 1000)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  // All four rows must still be there without a network, and the second one is then played from
  // storage.
  await expect(songs).toHaveCount(4)
  await picture('downloads-playlist-offline')
  await songs.nth(1).click()
  await expect.poll(() => audioPosition(page), SLOW).toBeGreaterThan(0)
})

test('in a browser, an episode is downloaded with the button on its image, without console warnings', async ({
  page,
  host,
  signedIn,
}) => {
  // The listener is added before signing in, so that warnings from the start of the application
  // are collected too.
  const warnings: string[] = []
  page.on('console', message => message.type() === 'warning' && warnings.push(message.text()))
  await signedIn('Home', '/web/')
  await host.call('navigation', 'playTitle', 'Radio', 'ra1')
  // A `readyState` of 4 means that the browser has enough data to play through. The radio is
  // therefore running when the episode's download begins.
  await expect(page.locator('audio, video').first()).toHaveJSProperty('readyState', 4, SLOW)
  await host.call('navigation', 'push', 'Seasons', { contentId: 's1' })
  // The buttons are searched within this one element, because other episodes on the page can have
  // buttons of the same name.
  const episode = currentPage(page).getByTestId('widescreen_main_view_container').nth(1)
  await episode.getByRole('button', { name: 'Download' }).click(SLOW)
  await expect(episode.getByRole('button', { name: 'Remove' })).toBeVisible(SLOW)
  // Messages that mention Playwright are left out. Comparing the texts with an empty list, and not
  // their number with 0, prints the unexpected ones when the test fails.
  expect(warnings.filter(text => !text.includes('Playwright'))).toEqual([])
  // The button lies on the episode's image, so a press could also have opened the episode. The
  // route shows that it only started the download.
  await expectRoute(page, 'Seasons')
})
