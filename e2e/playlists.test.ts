import type { Page } from '@playwright/test'
import { expectAudible, leaveWithAudioPlaying } from './steps/audioSteps'
import { changeProfile } from './steps/changeProfile'
import { changeRecords } from './steps/changeRecords'
import { phone } from './steps/devices'
import { typeInDialog } from './steps/dialogSteps'
import { expect, test } from './steps/fixtures'
import { enterCode } from './steps/parentalCode'
import { focused } from './steps/railSteps'
import type { Remote } from './steps/remote'
import { expectRoute } from './steps/route'
import { storedDocument } from './steps/storedDocument'
import { storedPendingChanges } from './steps/storedPendingChanges'
import { createTouchInput } from './steps/touchInput'

const pressable = (page: Page, id: string) => page.getByTestId(`${id}_pressable_element`)
const names = (page: Page) => page.getByTestId('playlist_tile_name')
const expectToast = (page: Page, text: string) => expect(page.getByText(text, { exact: true })).toBeVisible()

async function storedPlaylists(page: Page): Promise<[string, string[]][]> {
  const { playlists } = await storedDocument(page, 'profile_a1.json')
  return playlists.custom.map(({ name, items }: { name: string; items: { id: string }[] }) => [
    name,
    items.map(({ id }) => id),
  ])
}

async function submitName(page: Page, remote: Remote, name: string): Promise<void> {
  await typeInDialog(page, remote, name)
  await remote.expectFocus('dialog-submit')
  await remote.press('select')
}

test("a playlist needs a new name, and a film's page can add the film to it", async ({
  page,
  remote,
  host,
  signedIn,
  picture,
}) => {
  await signedIn('My Playlists')
  await remote.expectFocus('menu-item-0')
  await expect(names(page)).toHaveText(['My playlist', 'Evening walk'])
  await picture('playlists-audio')
  await remote.press('right', 'select')
  await expect(names(page)).toHaveText(['My playlist', 'Weekend'])

  // The name of a playlist is unique, regardless of upper and lower case.
  await remote.press('left', 'left')
  await remote.expectFocus('category-management')
  await remote.press('select')
  await expect(focused(page)).toHaveText('New playlist')
  await remote.press('select')
  // The name of the group announces this step to screen reader users.
  await expect(page.getByRole('group', { name: 'New playlist' })).toBeVisible()
  await submitName(page, remote, 'weekend')
  await expect(page.getByTestId('dialog_name_error')).toBeVisible()
  await picture('playlist-name-error')
  await remote.press('up')
  await submitName(page, remote, ' trip')
  await remote.expectFocus('category-management')
  await expect(names(page)).toHaveText(['My playlist', 'Weekend', 'weekend trip'])
  await remote.press('down', 'right')
  await picture('playlists-video')

  await host.call('navigation', 'push', 'Movie', { contentId: 'm1' })
  const add = page.getByRole('button', { name: 'Add to playlist' })
  await expect(add).toBeVisible()
  await expect.poll(() => remote.press('right').then(() => add.getAttribute('data-focused'))).not.toBeNull()
  await remote.press('select')
  await expect(focused(page)).toHaveText(/^My playlist/)
  await remote.press('down', 'down')
  await expect(focused(page)).toHaveText(/^weekend trip/)
  await picture('playlist-save')
  await remote.press('select')
  await expectToast(page, 'Added to playlist')
  await expect.poll(() => storedPlaylists(page)).toContainEqual(['weekend trip', ['m1']])
})

test('a playlist can be renamed, and is deleted only after a confirmation', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn('My Playlists')
  await remote.expectFocus('menu-item-0')
  await expect(names(page)).toHaveText(['My playlist', 'Evening walk'])
  await remote.press('down', 'right', 'select')
  await remote.expectFocus('playlist-play')
  await remote.press('up')
  await expect(focused(page)).toHaveAttribute('aria-label', 'Manage')
  await remote.press('select')
  await expect(focused(page)).toHaveText('Rename playlist')
  await remote.press('select')
  await submitName(page, remote, 's')
  await expectToast(page, 'Playlist renamed')
  await expect(page.getByTestId('details_playlist_landscape_name')).toHaveText('Evening walks')

  await remote.press('select')
  await expect(focused(page)).toHaveText('Rename playlist')
  await remote.press('down', 'select')
  await expect(focused(page)).toHaveText('Cancel')
  await picture('playlist-delete')
  await remote.press('right', 'select')
  // The page of the deleted playlist closes.
  await expectRoute(page, 'My Playlists')
  await expect(names(page)).toHaveText(['My playlist'])
  await expect.poll(() => storedPlaylists(page).then(playlists => playlists.map(([name]) => name))).toEqual(['Weekend'])
})

test('a playlist plays from its page, and a song can be removed from it', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn('My Playlists')
  await remote.expectFocus('menu-item-0')
  await expect(names(page)).toHaveText(['My playlist', 'Evening walk'])
  await remote.press('down', 'right', 'select')
  await remote.expectFocus('playlist-play')
  await expect(page.getByTestId('details_playlist_landscape_header_meta')).toHaveText('16 Items · Updated today')
  await picture('playlist-page')
  await remote.press('select')
  await expectRoute(page, 'Playlist Audio Player')
  await expectAudible(page, 'al2-1')
  await leaveWithAudioPlaying(page, remote)
  await remote.expectFocus('playlist-play')

  await remote.press('right', 'right', 'right')
  await expect(focused(page)).toHaveAttribute('aria-label', 'Options')
  await remote.press('select')
  await expect(focused(page)).toHaveText('Play')
  await picture('playlist-row-options')
  await remote.press('down', 'down', 'down', 'down')
  await expect(focused(page)).toHaveText('Remove from playlist')
  await remote.press('select')
  await expectToast(page, 'Removed from the playlist')
  await expect(pressable(page, 'playlist_row_options_al2_3')).toHaveAttribute('data-focused')
  await expect(page.getByTestId('details_playlist_landscape_header_meta')).toHaveText('15 Items · Updated today')
})

/** A playlist of three albums: one is locked, one is for sale, and one isn't part of the subscription. */
async function withGatedAlbums(page: Page): Promise<void> {
  const items = ['al3', 'al4', 'al1'].map((id, index) => ({ type: 'Albums', id, all: true, addedAt: index + 1 }))
  const lists = { video: { items: [], updatedAt: 0 }, audio: { items, updatedAt: 3 } }
  await changeProfile(page, { playlists: { custom: [], default: lists } })
  await changeRecords(page, /\/albums\/.*\.json/, (album: { _id?: string }) =>
    album._id === 'al1' ? { ...album, upsell: true } : album,
  )
}

test('songs that are locked, for sale or outside the subscription open a dialog, which returns the focus', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  const expectRow = (id: string) => expect(pressable(page, `playlist_row_play_${id}`)).toHaveAttribute('data-focused')
  await withGatedAlbums(page)
  await signedIn('My Playlists')
  await remote.expectFocus('menu-item-0')
  await expect(names(page)).toHaveText(['My playlist'])
  await remote.press('down', 'select')
  await remote.expectFocus('playlist-play')
  await expect(pressable(page, 'playlist_row_play_al3_1')).toBeVisible()
  await remote.press('select')
  await remote.expectFocus('pin-1')
  await remote.press('back', 'right', 'right')
  await expectRow('al3_2')
  await remote.press('right', 'select')
  await expect(focused(page)).toHaveText('Play')
  await remote.press('select')
  await remote.expectFocus('pin-1')
  await remote.press('back', 'left')
  await expectRow('al3_2')

  await remote.press('down', 'down', 'select')
  await remote.expectFocus('payperview-rent')
  await picture('playlist-offer')
  await remote.press('back', 'down', 'down', 'down')
  await expectRow('al1_1')
  await remote.press('select')
  await expect(page.getByTestId('upsell_main_view_container')).toContainText('Watch more with Plus')
  await remote.press('back', 'up')
  await expectRow('al4_3')
  await remote.press('select')
  await remote.expectFocus('payperview-rent')
  await remote.press('select')
  await expectAudible(page, 'al4-3')
  await leaveWithAudioPlaying(page, remote)
  await expectRow('al4_3')
  await remote.press('left', 'select')
  await enterCode(remote, '6092')
  await expectAudible(page, 'al3-1')
})

test("a slow addition to a full playlist doesn't close a menu that was opened in the meantime", async ({
  page,
  host,
  signedIn,
  remote,
  expectedErrors,
}) => {
  expectedErrors.push(/gone/)
  const items = Array.from({ length: 100 }, (_, at) => ({
    type: 'Albums',
    id: `gone${at}`,
    all: true,
    addedAt: at + 1,
  }))
  const lists = { video: { items: [], updatedAt: 0 }, audio: { items, updatedAt: 100 } }
  await changeProfile(page, { playlists: { custom: [], default: lists } })
  let release = () => {}
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  await page.route(/details\/gone/, route => released.then(() => route.fulfill({ status: 404 })))
  await signedIn()
  await host.call('navigation', 'push', 'Album', { contentId: 'al1' })
  const options = page.getByTestId(/^audiolist_row_options_al1.*_pressable_element$/)
  await options.first().click()
  await pressable(page, 'audio_row_actions_add_to_playlist').click()
  await pressable(page, 'save_to_playlist_0').click()
  // The addition that is still running doesn't delay the creation of a new playlist.
  await pressable(page, 'save_to_playlist_new').click()
  await submitName(page, remote, 'Trip')
  await expectToast(page, 'Added to playlist')
  await expect(pressable(page, 'dialog_name_submit')).toHaveCount(0)

  await options.nth(1).click()
  await expect(pressable(page, 'audio_row_actions_add_to_playlist')).toBeVisible()
  await expect(page.getByText('Added to playlist', { exact: true })).toHaveCount(0)
  release()
  await expectToast(page, 'Added to playlist')
  await expect(pressable(page, 'audio_row_actions_add_to_playlist')).toBeVisible()
})

test("leaving the player of a playlist that another device has deleted doesn't return to the playlist's page", async ({
  page,
  remote,
  signedIn,
}) => {
  await signedIn('My Playlists')
  await remote.expectFocus('menu-item-0')
  await expect(names(page)).toHaveText(['My playlist', 'Evening walk'])
  await remote.press('down', 'right', 'select')
  await remote.expectFocus('playlist-play')
  await remote.press('right', 'right')
  const episode = page.locator('[data-focused][data-testid^="playlist_row_play_po1"]')
  await expect.poll(async () => (await episode.count()) > 0 || remote.press('down')).toBe(true)
  const stored = await storedDocument(page, 'profile_a1.json')
  stored.playlists.custom = []
  const request = { fileName: 'profile_a1.json', username: 'demo' }
  const { url } = await (await page.request.post('/api/v1/auth/presigned-url', { data: request })).json()
  await page.request.put(`/proxy/?url=${encodeURIComponent(url)}`, { data: stored })
  await remote.press('select')
  await expectRoute(page, 'Playlist Audio Player')
  // When the episode's position is saved, the profile is read again, now without the playlist.
  await expect(page.getByTestId('details_playlist_landscape_name')).toHaveText('', { timeout: 25_000 })
  await expectRoute(page, 'Playlist Audio Player')
  await leaveWithAudioPlaying(page, remote)
  await expectRoute(page, 'My Playlists')
  await expect(names(page)).toHaveText(['My playlist'])
})

test('a playlist that was created offline is stored on the device until the network returns', async ({
  page,
  remote,
  signedIn,
  network,
}) => {
  await signedIn('My Playlists')
  await remote.expectFocus('menu-item-0')
  await page.route('**/proxy/**', route => route.abort('internetdisconnected'))
  await remote.press('left', 'select')
  await expect(focused(page)).toHaveText('New playlist')
  await remote.press('select')
  await submitName(page, remote, 'Offline')
  await expect(names(page)).toHaveText(['My playlist', 'Evening walk', 'Offline'])
  await network(false)
  await expectRoute(page, 'NoInternet')
  expect(await storedPendingChanges(page)).toMatchObject([{ kind: 'playlist', mutation: { op: 'create' } }])
  await page.unroute('**/proxy/**')
  await network(true)
  await expect.poll(() => storedPendingChanges(page)).toEqual([])
  expect(await storedPlaylists(page)).toContainEqual(['Offline', []])
})

test.describe('on a phone', () => {
  test.use(phone)

  test('the cover disappears while scrolling, and the dialogs are bottom sheets', async ({
    page,
    signedIn,
    picture,
  }) => {
    await signedIn('My Playlists', '/phone/')
    await expect(names(page)).toHaveText(['My playlist', 'Evening walk'])
    await picture('playlists-phone')
    await pressable(page, 'playlist_tile_1').tap()
    const name = page.getByTestId('details_playlist_portrait_name')
    await expect(name).toHaveText('Evening walk')
    await expect(page.getByTestId('details_playlist_portrait_meta')).toHaveText(
      /^16 Items · Audio · .* · Updated today$/,
    )
    await picture('playlist-phone')
    await pressable(page, 'details_playlist_portrait_manage').tap()
    await expect(pressable(page, 'playlist_parameters_rename')).toBeVisible()
    await picture('playlist-phone-sheet')
    await pressable(page, 'playlist_parameters_rename').tap()
    await page.getByTestId('dialog_field_input').fill('Morning walk')
    await pressable(page, 'dialog_name_submit').tap()
    await expect(name).toHaveText('Morning walk')

    await page.mouse.move(200, 600)
    await page.mouse.wheel(0, 500)
    await expect(page.getByTestId('details_playlist_portrait_pinned_title')).toBeVisible()
    await expect(page.getByTestId('details_playlist_portrait_pinned_play_pressable_element')).toBeVisible()
    await picture('playlist-phone-scrolled')
    await pressable(page, 'details_playlist_portrait_back').tap()
    await expectRoute(page, 'My Playlists')
    await expect(names(page)).toHaveText(['My playlist', 'Morning walk'])

    // A long press opens the sheet under the finger, whose release must not press anything there.
    // The trial waits until the page has stopped sliding in.
    await pressable(page, 'playlist_tile_1').tap({ trial: true })
    const tile = (await pressable(page, 'playlist_tile_1').boundingBox())!
    const touch = await createTouchInput(page)
    await touch.drag([tile.x + 50, tile.y + 50], [tile.x + 50, tile.y + 50], 1)
    await expect(pressable(page, 'playlist_parameters_rename')).toBeVisible()
    await touch.lift()
    await pressable(page, 'playlist_parameters_rename').tap()
    await expect(page.getByTestId('dialog_field_input')).toHaveValue('Morning walk')
  })

  test('a title is added to a new playlist as soon as that is created', async ({ page, host, signedIn, picture }) => {
    await signedIn('Home', '/phone/')
    await host.call('navigation', 'push', 'Movie', { contentId: 'm1' })
    const add = page.getByRole('button', { name: 'Add to playlist' })
    await add.tap()
    // A swipe down on its handle closes the sheet.
    await pressable(page, 'save_to_playlist_new').tap({ trial: true })
    const sheet = page.getByTestId('bottom_sheet')
    const { y } = (await sheet.boundingBox())!
    await (await createTouchInput(page)).swipe([200, y + 12], [200, y + 150])
    await expect(sheet).toHaveCount(0)
    await add.tap()
    await pressable(page, 'save_to_playlist_new').tap()
    await page.getByTestId('dialog_field_input').fill('By the sea')
    await picture('playlist-phone-new')
    await pressable(page, 'dialog_name_submit').tap()
    await expectToast(page, 'Added to playlist')
    await expect.poll(() => storedPlaylists(page)).toContainEqual(['By the sea', ['m1']])
  })

  test('without a network, a playlist shows and plays what was downloaded', async ({
    page,
    host,
    signedIn,
    network,
    picture,
  }) => {
    await signedIn('My Playlists', '/phone/')
    await pressable(page, 'playlist_tile_1').tap()
    await pressable(page, 'playlist_row_options_al2_2').tap()
    await pressable(page, 'item_actions_download').tap()
    await expect(page.getByTestId(/^media_row_download_downloaded_/)).toBeVisible({ timeout: 20_000 })
    await network(false)
    const meta = page.getByTestId('details_playlist_portrait_meta')
    await expect(meta).toHaveText('1 Items · Audio · 2m · Updated today', { timeout: 20_000 })
    await expect(page.getByRole('button', { name: 'My playlists' })).toBeVisible()
    // A tap beside the dialog about the lost connection closes it.
    await expect(page.getByRole('dialog')).toBeVisible()
    await page.touchscreen.tap(200, 100)
    await expect(page.getByRole('dialog')).toHaveCount(0)
    await picture('playlist-phone-offline')
    await pressable(page, 'details_playlist_portrait_play').tap()
    await expectRoute(page, 'Playlist Audio Player')
    await expectAudible(page, 'stream')

    // Offline, playlists without downloads aren't listed.
    await host.call('navigation', 'startAt', 'My Playlists')
    await expect(names(page)).toHaveText(['Evening walk'])
    await pressable(page, 'playlist_tile_0').tap()
    await pressable(page, 'playlist_row_options_al2_2').tap()
    await pressable(page, 'item_actions_remove').tap()
    await expect(page.getByText('This playlist is still empty')).toBeVisible()
  })
})
