// Pages of collections, such as albums and podcasts.
import type { Page } from '@playwright/test'
import { audibleSources, expectAudible, leaveWithAudioPlaying, moveToFirstCard } from './steps/audioSteps'
import { changeRecords } from './steps/changeRecords'
import { browser, phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { currentPage } from './steps/menuSteps'
import { enterCode } from './steps/parentalCode'
import { expectPlaying } from './steps/playerSteps'
import { focused } from './steps/railSteps'
import { expectRoute } from './steps/route'

const row = (page: Page, id: string, control = 'play') =>
  currentPage(page).getByTestId(`audiolist_row_${control}_${id.replace('-', '_')}_pressable_element`)
const expectRow = (page: Page, id: string, control?: string) =>
  expect(row(page, id, control)).toHaveAttribute('data-focused', '')
const rows = (page: Page) => currentPage(page).locator('[data-testid^="audiolist_row_play"]')

async function openAlbum(page: Page, id: string): Promise<void> {
  await page.evaluate(`hostSwitches.navigation.push('Album', { contentId: '${id}' })`)
  // The page's code and the songs have to load first.
  await expect(row(page, `${id}-1`)).toHaveAttribute('data-focused', '', { timeout: 25_000 })
}

test('an album plays from a row, from its buttons and shuffled, and marks what plays', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn('Audiobooks')
  await openAlbum(page, 'al1')
  await expect(rows(page)).toHaveText(['1. Low Tide3m', '2. Second Wind3m', '3. Home Port2m'])
  await picture('collection-album')
  await remote.press('down', 'select')
  await expectAudible(page, 'al1-2')
  await leaveWithAudioPlaying(page, remote)
  await expectRow(page, 'al1-2')
  await expect(currentPage(page).getByTestId('audiolist_row_nowplaying_al1-2')).toBeVisible()

  const shuffle = currentPage(page).getByTestId('audiostandard_landsc_collection_shuffle_button_pressable_element')
  const isGreen = () => shuffle.getByText('Shuffle').evaluate(text => getComputedStyle(text).color === 'rgb(0, 128, 0)')
  await remote.press('left')
  await remote.expectFocus('collection-play')
  await remote.press('right')
  await remote.expectFocus('collection-shuffle')
  await remote.press('select')
  await expectRoute(page, 'Album_Player')
  await expect.poll(() => audibleSources(page)).toHaveLength(1)
  const [first = ''] = await audibleSources(page)
  await leaveWithAudioPlaying(page, remote)
  await remote.press('right')
  await expectRow(page, 'al1-2')
  await expect.poll(isGreen).toBe(true)
  await picture('collection-shuffled')
  const other = first === 'al1-2' ? 'al1-3' : 'al1-2'
  if (first === 'al1-2') await remote.press('down')
  await expectRow(page, other)
  await remote.press('select')
  await expectAudible(page, other)
  await leaveWithAudioPlaying(page, remote)
  await expect.poll(isGreen).toBe(false)
})

test('Play starts an audiobook with its first chapter, and resumes it after a pause', async ({
  page,
  remote,
  signedIn,
}) => {
  await signedIn('Audiobooks')
  await page.evaluate(`hostSwitches.navigation.push('Audiobook', { contentId: 'ab3' })`)
  await expectRow(page, 'ab3-3')
  await remote.press('left')
  await remote.expectFocus('collection-play')
  await remote.press('select')
  await expectAudible(page, 'ab3-1')
  await page.keyboard.press('MediaPlayPause')
  await expectAudible(page)
  await leaveWithAudioPlaying(page, remote)
  await remote.expectFocus('collection-play')
  await remote.press('select')
  await expectAudible(page, 'ab3-1')
})

test('the options of a song add it to a playlist', async ({ page, remote, signedIn, picture }) => {
  await signedIn('Audiobooks')
  await openAlbum(page, 'al1')
  await remote.press('right')
  await expectRow(page, 'al1-1', 'options')
  await remote.press('select')
  await expect(focused(page)).toHaveText('Play')
  await picture('collection-options')
  await remote.press('down', 'select')
  await expect(focused(page)).toContainText('My playlist')
  await remote.press('select')
  await expect(page.getByText('Added to playlist')).toBeVisible()
  await expectRow(page, 'al1-1', 'options')
})

test('an album without songs has a Back button, whether its list is empty or missing', async ({
  page,
  remote,
  host,
  signedIn,
  operator,
}) => {
  await signedIn('Music')
  for (const songs of [[], undefined]) {
    operator.rule({ path: 'al5_details.json', body: { _id: 'al5', name: 'Paper Kites', songs } })
    await host.call('navigation', 'push', 'Album', { contentId: 'al5' })
    await expect(currentPage(page)).toContainText('Nothing here yet')
    await expect(focused(page)).toHaveAccessibleName('Back')
    await expect(currentPage(page).getByRole('progressbar')).toHaveCount(0)
    await remote.press('select')
    await expectRoute(page, 'Music')
  }
})

test('a long list of artists ends before the buttons of the album', async ({ page, signedIn }) => {
  const artist = Array(20).fill('The Tidewater Band').join(', ')
  await changeRecords<{ artist?: string }>(page, /al1_details\.json/, record =>
    record.artist ? { ...record, artist } : record,
  )
  await signedIn('Audiobooks')
  await openAlbum(page, 'al1')
  const artists = await currentPage(page).getByText(artist, { exact: true }).boundingBox()
  const buttons = await currentPage(page)
    .getByTestId('audiostandard_landsc_text_fade_with_context_button_view_container')
    .boundingBox()
  expect(artists!.x + artists!.width).toBeLessThan(buttons!.x)
})

test('a podcast is searched and sorted with the remote control', async ({ page, remote, signedIn, picture }) => {
  await signedIn('Podcasts')
  await expect(page.getByTestId('interactivecard_card_po1_pressable_element')).toContainText('The Lighthouse Lens')
  await moveToFirstCard(remote)
  await remote.press('select')
  await expect(focused(page)).toHaveAccessibleName('Play')
  await remote.press('up', 'select')
  await expectRoute(page, 'Podcast')
  await expectRow(page, 'po1-4')
  await picture('collection-podcast')

  await remote.press('up')
  await remote.expectFocus('search-bar')
  await remote.press('right', 'select')
  await expect(focused(page)).toHaveText('Newest first')
  await remote.press('down', 'select')
  await expect(rows(page).first()).toHaveAttribute('data-testid', /po1_1/)
  await remote.press('left')
  await remote.expectFocus('search-bar')
  await remote.press('select')
  await remote.expectFocus('keyboard-key-a')
  await remote.press('select', 'select')
  await expect(rows(page)).toHaveCount(4)
  await remote.press('select')
  await expect(currentPage(page).getByText('No results for "aaa"')).toBeVisible()
  await picture('collection-search')
  await remote.press('back')
  await remote.expectFocus('search-bar')
  await remote.press('select')
  await remote.expectFocus('keyboard-key-a')
  await remote.press('back')
  await remote.expectFocus('search-bar')
  await expectRoute(page, 'Podcast')
})

test('a locked album asks for the parental code, and an unpaid one for payment', async ({ page, remote, signedIn }) => {
  await signedIn('Audiobooks')
  await openAlbum(page, 'al3')
  await remote.press('select')
  await enterCode(remote, '6092')
  await expectAudible(page, 'al3-1')
  await leaveWithAudioPlaying(page, remote)

  await openAlbum(page, 'al4')
  await remote.press('select')
  await remote.expectFocus('payperview-rent')
  await remote.press('back')
  await expectRow(page, 'al4-1')
  await expectAudible(page, 'al3-1')
  await remote.press('select')
  await remote.expectFocus('payperview-rent')
  await remote.press('select')
  await expect(page.getByTestId('payperview_result')).toHaveText('All set. Enjoy.')
  await remote.press('select')
  await expectAudible(page, 'al4-1')
})

test("an artist's page plays all albums, and leads to the page of each", async ({
  page,
  operator,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn('Audiobooks')
  await openAlbum(page, 'al1')
  await remote.press('up', 'up', 'left')
  await expect(focused(page)).toHaveText('The Tidewater Band')
  await picture('collection-artist-link')
  await remote.press('select')
  await expectRoute(page, 'Artist')
  await expect(focused(page)).toHaveAccessibleName('Play')
  await picture('artist')
  // With this delay, the second press comes while the albums are loading.
  operator.rule({ path: /albums\/details/, delay: 1000 })
  await remote.press('select', 'select')
  await expectAudible(page, 'al1-1')
  await expectRoute(page, 'Playlist Audio Player')
  await leaveWithAudioPlaying(page, remote)
  await expectRoute(page, 'Artist')
  await remote.press('down', 'select')
  await expectRoute(page, 'Album')
  await expectRow(page, 'al1-1')
  await remote.press('back')
  await expectRoute(page, 'Artist')
  await remote.press('back')
  await expect(focused(page)).toHaveText('The Tidewater Band')
})

test('a course plays the lesson that is pressed', async ({ page, remote, signedIn, picture }) => {
  await signedIn('Courses')
  await expect(page.locator('[data-rail]:visible [data-focused]')).toHaveCount(1)
  await remote.press('select')
  await expectRoute(page, 'Course')
  await expect(focused(page)).toHaveText('Play Lesson 1')
  await picture('course')
  await remote.press('down', 'right', 'select')
  await expectRoute(page, 'Course_Player')
  await expectPlaying(page)
  await remote.expectFocus('player-picture')
  await remote.press('select')
  await expect(currentPage(page)).toContainText('The Jar on the Shelf')
  await picture('course-player')
})

test.describe('in a browser', () => {
  test.use(browser)

  test('rows that reappear during a search leave the cursor in the search field', async ({ page, signedIn }) => {
    await signedIn('Music', '/web/')
    await openAlbum(page, 'al1')
    const field = currentPage(page).getByRole('textbox')
    await field.click()
    await page.keyboard.type('zzz')
    await expect(currentPage(page).getByText('No results for "zzz"')).toBeVisible()
    await page.keyboard.press('Backspace')
    await expect(rows(page).first()).toBeVisible()
    await expect(field).toBeFocused()
  })
})

test.describe('on a phone', () => {
  test.use(phone)

  test('a search without results keeps the search field, and clearing it shows the rows again', async ({
    page,
    signedIn,
    picture,
  }) => {
    await signedIn('Podcasts', '/phone/')
    await page.getByTestId('interactivecard_open_po1_pressable_element').tap()
    await expectRoute(page, 'Podcast')
    const field = currentPage(page).getByRole('textbox')
    await field.fill('teasp')
    await expect(rows(page)).toHaveCount(1)
    await field.fill('teaspx')
    await expect(currentPage(page).getByText('No results for "teaspx"')).toBeVisible()
    await picture('collection-search-phone')
    await field.fill('')
    await expect(rows(page).first()).toBeVisible()
    await row(page, 'po1-4', 'options').tap()
    await page.getByTestId('audio_row_actions_trailer_pressable_element').tap()
    await expectRoute(page, 'Trailer_Player')
  })

  test("the operator's playlist shuffles", async ({ page, signedIn, picture }) => {
    await signedIn('Playlists', '/phone/')
    await page.locator('[data-rail]:visible [data-focus-key$="-0"]').first().tap()
    await expectRoute(page, 'Playlists Details')
    await expect(currentPage(page)).toContainText('Artists: Anouk Terrell Trio, The Tidewater Band')
    await picture('collection-playlist-phone')
    await currentPage(page).getByText('Shuffle').tap()
    await expectRoute(page, 'Playlists_Player')
    await expect.poll(() => audibleSources(page)).toHaveLength(1)
  })

  test('a lesson and a game open', async ({ page, signedIn, picture }) => {
    await signedIn('Courses', '/phone/')
    await page.locator('[data-rail]:visible [data-focus-key$="-0"]').first().tap()
    await expectRoute(page, 'Course')
    await currentPage(page).getByText('2. The Jar on the Shelf').tap()
    await expectRoute(page, 'Course_Player')
    await expectPlaying(page)
    await page.evaluate(() => (location.hash = 'Games'))
    await page.locator('[data-rail]:visible [data-focus-key$="-0"]').first().tap()
    await expectRoute(page, 'Game_Webview')
    await expect(currentPage(page).getByText('Tug Boats')).toBeVisible()
    await picture('game-phone')
    await currentPage(page).getByText('Back', { exact: true }).tap()
    await expectRoute(page, 'Games')
  })
})
