// The guide inside the channel player.
import type { Page } from '@playwright/test'
import { changeProfile } from './steps/changeProfile'
import { moveToButton } from './steps/detailsSteps'
import { browser, phone, rotateDevice } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { expectPlaying, setDirectPlayHome } from './steps/playerSteps'
import type { Key, Remote } from './steps/remote'
import { shiftGuideToNoon } from './steps/shiftGuideToNoon'
import { type Build, chooseFirstProfile, pageOfRoute } from './steps/signInSteps'

const cells = (page: Page) => page.getByTestId('player_epg_program_cell')
const selectedCell = (page: Page) => page.locator('[data-testid="player_epg_program_cell"][aria-current="true"]')
const titleOf = (page: Page) => selectedCell(page).getByTestId('player_epg_program_title').innerText()
const playerTitle = (page: Page) => page.getByTestId('player_title_info')
const details = (page: Page) => page.getByTestId('program_modal')
const logo = (page: Page, id: string) => page.getByTestId(`player_epg_channel_button_${id}`)
const channelRows = (page: Page) => page.getByTestId('player_mini_epg_channel_pressable_element')

async function watchLinden(page: Page, signedIn: (screen?: string, build?: Build) => Promise<void>, build?: Build) {
  await shiftGuideToNoon(page)
  await setDirectPlayHome(page, 'Channels', ['ch1'])
  await signedIn('Home', build)
  await playLinden(page)
}

async function playLinden(page: Page) {
  await pageOfRoute(page, 'Home')
    .getByRole('button', { name: /Linden/ })
    .click({ timeout: 15_000 })
  await expectPlaying(page)
}

async function enterStrip(page: Page, remote: Remote) {
  await remote.expectFocus('player-picture')
  await remote.press('up')
  await remote.expectFocus('playpause')
  await remote.press('up', 'up')
  await remote.expectFocus('program_selector')
  await expect(selectedCell(page)).toContainText('LIVE')
}

test('the strip shows other programmes and channels while the current channel keeps playing', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await watchLinden(page, signedIn)
  await enterStrip(page, remote)
  await expect(logo(page, 'ch1')).toBeInViewport()
  await picture('strip')
  await remote.press('right')
  await expect(selectedCell(page)).not.toContainText('LIVE')
  await remote.press('left', 'left')
  await expect(selectedCell(page)).toContainText('REPLAY')
  await expect(selectedCell(page)).toBeInViewport({ ratio: 0.95 })

  // Up on the first channel wraps around to the last one.
  await remote.press('up')
  await expect(logo(page, 'ch1')).not.toBeInViewport()
  await remote.press('down', 'down')
  await expect(logo(page, 'ch2')).toBeInViewport()
  await expect(selectedCell(page)).toContainText('LIVE')
  await expect(playerTitle(page)).toContainText('1. Linden')

  // Outside the strip, the arrow keys move between the player's buttons again.
  await remote.press('back')
  await remote.expectFocus('back')
  await expect(selectedCell(page)).toHaveCount(0)
  await remote.press('right', 'down')
  await expect(logo(page, 'ch2')).toBeInViewport()

  // Channel 2 has no timeshift, so there is no question where to start. Channel 3 has no programmes at all.
  await remote.press('up', 'up', 'select')
  await expect(playerTitle(page)).toContainText('2. Linden Two')
  await remote.press('down')
  await expect(selectedCell(page)).toContainText('Hearth')
  await remote.press('select')
  await expect(playerTitle(page)).toContainText('3. Hearth')
  await expectPlaying(page)
})

test('an upcoming programme opens its details, and the controls stay visible behind them', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await page.clock.install()
  await watchLinden(page, signedIn)
  await enterStrip(page, remote)
  await remote.press('right')
  const title = await titleOf(page)
  await remote.press('select')
  await expect(details(page)).toContainText(title)
  await expect(details(page).locator('[data-focused]')).toContainText('Set reminder')
  await picture('strip-details')

  await remote.press('select')
  await remote.expectFocus('modal-cancel')
  await remote.press('right', 'select')
  await expect(details(page).locator('[data-focused]')).toContainText(/Remove reminder/i)
  await page.clock.fastForward(6000)
  await page.keyboard.press('PageUp')
  await remote.press('down', 'back')
  await expect(details(page)).toHaveCount(0)
  await remote.expectFocus('program_selector')
  expect(await titleOf(page)).toBe(title)
  await expect(playerTitle(page)).toContainText('1. Linden')
  await page.clock.fastForward(6000)
  await remote.expectFocus('player-picture')
})

test('programme details that fail to load are requested twice, and the dialog can be closed', async ({
  page,
  remote,
  signedIn,
  expectedErrors,
}) => {
  expectedErrors.push(/500/)
  await watchLinden(page, signedIn)
  let requestCount = 0
  await page.route(/epg\/details/, route => {
    requestCount++
    return route.fulfill({ status: 500 })
  })
  await enterStrip(page, remote)
  await remote.press('right')
  const title = await titleOf(page)
  await remote.press('select')
  await remote.expectFocus('program-details-close')
  await expect(page.getByTestId('program_unavailable_title_text')).toHaveText(title)
  expect(requestCount).toBe(2)
  await remote.press('select')
  await remote.expectFocus('program_selector')
})

test('a held arrow key scrolls through the strip until it is released, and details that never load time out', async ({
  page,
  remote,
  signedIn,
}) => {
  await page.clock.install()
  await watchLinden(page, signedIn)
  await enterStrip(page, remote)
  const selectedTime = async () => (await selectedCell(page).innerText()).match(/\d\d:\d\d/)?.[0]
  const visitedTimes = new Set([await selectedTime()])
  await page.keyboard.down('ArrowRight')
  await expect.poll(async () => visitedTimes.add(await selectedTime()).size, { intervals: [50] }).toBeGreaterThan(3)
  await page.keyboard.up('ArrowRight')
  await page.clock.runFor(300)
  const lastTime = await selectedTime()
  await page.clock.runFor(1000)
  expect(await selectedTime()).toBe(lastTime)
  await expect(playerTitle(page)).toContainText('1. Linden')

  await page.route(/epg\/details/, () => {})
  await remote.press('select')
  await remote.expectFocus('program-loading')
  await page.clock.fastForward(10_000)
  await remote.expectFocus('program-details-close')
})

test('the details record a programme, and play one that has been recorded', async ({ page, remote, signedIn }) => {
  await watchLinden(page, signedIn)
  await enterStrip(page, remote)
  type Program = { n: string; e: number }
  const hasEnded = ({ e }: Program) => e < Date.now() / 1000
  // Shortly before midnight, the file of the next day is requested first, which has no ended programmes.
  const fileWithEnded = page.waitForResponse(
    async response =>
      /epg\/details/.test(response.url()) && response.ok() && ((await response.json()) as Program[]).some(hasEnded),
  )
  await remote.press('right', 'select')
  await expect(details(page).locator('[data-focused]')).toContainText('Set reminder')
  await moveToButton(page, remote, 'Record')
  await remote.press('select')
  await remote.expectFocus('modal-cancel')
  await remote.press('right', 'select')
  await expect(details(page).locator('[data-focused]')).toHaveAttribute('aria-label', 'Delete recording')

  const programs: Program[] = await (await fileWithEnded).json()
  const program = programs.filter(hasEnded).at(-1)!
  await changeProfile(page, { recordings: [{ _id: 'ch1', _contentType: 'Recordings', program }] })
  await page.reload()
  await chooseFirstProfile(page)
  await playLinden(page)
  await enterStrip(page, remote)
  await remote.press('left', 'select')
  await expect(details(page).locator('[data-focused]')).toContainText('Watch recording')
  await remote.press('select')
  await expect(pageOfRoute(page, 'Recording_Player')).toBeVisible()
  await expectPlaying(page)
  await remote.press('up')
  await expect(playerTitle(page)).toContainText(program.n)
})

test("locked, unpaid and unsubscribed channels don't play from the strip", async ({
  page,
  remote,
  signedIn,
  operator,
}) => {
  await watchLinden(page, signedIn)
  await enterStrip(page, remote)
  const selectChannel = async (id: string, ...keys: Key[]) => {
    await remote.expectFocus('program_selector')
    await remote.press(...keys)
    await expect(logo(page, id)).toBeInViewport({ ratio: 0.9 })
  }
  const leaveDialogAndDetails = async () => {
    await remote.press('back')
    await expect(details(page).locator('[data-focused]')).toBeVisible()
    await remote.press('back')
  }

  await selectChannel('ch7', 'down', 'down', 'down', 'down', 'down', 'down')
  await remote.press('left', 'select')
  await expect(details(page).locator('[data-focused]')).toContainText('Watch now')
  await remote.press('select')
  await expect(page.getByTestId('upsell_main_view_container')).toBeVisible()
  await leaveDialogAndDetails()

  await selectChannel('ch6', 'up')
  await remote.press('left', 'select')
  await expect(details(page).locator('[data-focused]')).toContainText('Rent or buy')
  await expect(details(page)).not.toContainText('Watch now')
  await remote.press('select')
  await remote.expectFocus('payperview-rent')
  await leaveDialogAndDetails()
  await expect(playerTitle(page)).toContainText('1. Linden')

  await selectChannel('ch5', 'up')
  await remote.press('select')
  await remote.expectFocus('modal-play_live')
  await remote.press('right', 'select')
  await remote.expectFocus('pin-1')
  const streamsOf = (ids: RegExp) => operator.requests.filter(({ path }) => ids.test(path) && /m3u8|mpd/.test(path))
  expect(streamsOf(/\/ch1\//)).not.toEqual([])
  expect(streamsOf(/\/ch[567]\//)).toEqual([])
})

test('the strip plays a programme from its start, then an earlier one, and then the live channel', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await watchLinden(page, signedIn)
  await enterStrip(page, remote)
  await remote.press('select')
  await remote.expectFocus('modal-play_live')
  await picture('strip-start-choice')
  await remote.press('back')
  await remote.expectFocus('program_selector')
  // The buttons are beside each other, or below each other if the programme's texts are short.
  await remote.press('select', 'right', 'down')
  await remote.expectFocus('modal-play_from_start')
  await remote.press('select')
  await expect(pageOfRoute(page, 'CatchupTV_Player')).toBeVisible()
  await expect(pageOfRoute(page, 'Channel_Player')).toHaveCount(0)
  await expectPlaying(page)

  await enterStrip(page, remote)
  await remote.press('left')
  const earlier = await titleOf(page)
  await remote.press('select')
  await expect(details(page).locator('[data-focused]')).toContainText('Watch now')
  await remote.press('select')
  await expect(playerTitle(page)).toContainText(earlier)
  await expectPlaying(page)

  await remote.expectFocus('program_selector')
  await remote.press('right', 'select')
  await remote.expectFocus('modal-play_live')
  await remote.press('select')
  await expect(pageOfRoute(page, 'Channel_Player')).toBeVisible()
  await expectPlaying(page)
})

test('the mini guide leads from a category to a programme, and plays it', async ({
  page,
  remote,
  signedIn,
  host,
  picture,
}) => {
  await watchLinden(page, signedIn)
  await remote.expectFocus('player-picture')
  await host.call('keys', 'press', 'channelList')
  await expect.poll(remote.focused).toMatch(/^mini-epg-category-/)
  await expect(channelRows(page).and(page.locator('[aria-current="true"]'))).toContainText('1. Linden')
  await remote.press('right')
  await remote.expectFocus('mini-epg-channel-0')
  await remote.press('down', 'select', 'right')
  const focused = page.getByTestId('player_mini_epg').locator('[data-focused]')
  await expect(focused).toContainText('LIVE')
  await expect(focused).toBeInViewport({ ratio: 0.95 })
  await picture('mini-guide')

  await remote.press('select')
  await expect(details(page).locator('[data-focused]')).toContainText('Watch now')
  await remote.press('back')
  await expect(focused).toContainText('LIVE')
  await remote.press('back')
  await remote.expectFocus('list')

  await remote.press('select')
  await expect.poll(remote.focused).toMatch(/^mini-epg-category-/)
  await page.getByRole('button', { name: /^News \(/ }).click()
  await expect(channelRows(page).first()).toContainText('12. Headway')
  await remote.press('right', 'select', 'right', 'select')
  await expect(details(page).locator('[data-focused]')).toContainText('Watch now')
  await remote.press('select')
  await expect(page.getByTestId('player_mini_epg')).toHaveCount(0)
  await expect(playerTitle(page)).toContainText('12. Headway')
  // The player's button for the next channel stays within the category that was chosen in the mini guide.
  await page.getByRole('button', { name: 'Next', exact: true }).click()
  await expect(playerTitle(page)).toContainText('13. Plain Speaking')
})

test.describe('in a browser', () => {
  test.use(browser)
  test('the mouse scrolls through the channels, and plays a programme', async ({ page, signedIn, picture }) => {
    await watchLinden(page, signedIn, '/web/')
    await page.mouse.move(600, 200)
    await page.getByTestId('player_epg_scroll_vertical_button').last().click()
    await expect(logo(page, 'ch2')).toBeInViewport()
    const onAir = cells(page).filter({ hasText: 'LIVE' })
    await onAir.hover()
    await expect(selectedCell(page)).toContainText('LIVE')
    await expect(page.locator('.player-buttons-away')).toHaveCount(0)
    await picture('strip-browser')
    await onAir.click()
    await expect(playerTitle(page)).toContainText('2. Linden Two')

    await logo(page, 'ch2').hover({ force: true })
    await page.mouse.wheel(0, -45)
    await expect(logo(page, 'ch1')).toBeInViewport({ ratio: 0.95 })
    await page.getByTestId('player_epg_scroll_horizontal_button').last().click()
    await expect(onAir).not.toBeInViewport()
  })
})

test.describe('on a phone', () => {
  test.use(phone)
  test('a tap in the mini guide plays a channel, even one without programmes', async ({ page, signedIn, picture }) => {
    await watchLinden(page, signedIn, '/phone/')
    const list = page.locator('[data-focus-key="list"]')
    await page.touchscreen.tap(200, 300)
    await expect(cells(page).filter({ hasText: 'LIVE' })).toBeInViewport()
    await picture('strip-phone')
    await list.tap()
    await picture('mini-guide-phone')
    await channelRows(page).filter({ hasText: 'Hearth' }).tap()
    await expect(playerTitle(page)).toContainText('3. Hearth')
    await expectPlaying(page)
  })

  test('long texts and long words in the details fit the screen of a phone in portrait', async ({
    page,
    signedIn,
    picture,
  }) => {
    await page.route('**/translations/English.json', async route => {
      const { language } = await (await route.fetch()).json()
      await route.fulfill({ json: { language: { ...language, set_reminder: 'Ορισμός υπενθύμισης' } } })
    })
    await watchLinden(page, signedIn, '/phone/')
    await page.route(/epg\/details/, async route => {
      const programs: { s: number; e: number }[] = await (await route.fetch()).json()
      const tomorrow = ({ s, e }: { s: number; e: number }) => ({ s: s + 86_400, e: e + 86_400 })
      const d = 'A river, and who lives by it. '.repeat(20)
      await route.fulfill({ json: programs.map(program => ({ ...program, ...tomorrow(program), d })) })
    })
    if (!(await cells(page).first().isVisible())) await page.touchscreen.tap(200, 120)
    await cells(page).last().tap()
    await expect(details(page).getByText('More', { exact: true })).toBeInViewport({ ratio: 1 })
    await expect(details(page)).toContainText('Ορισμός υπενθύμισης')
    await picture('details-phone')
    for (const button of await details(page).getByRole('button').all())
      await expect(button).toBeInViewport({ ratio: 1 })
  })

  test('an offer in the details stays open while the application is in the background, and the strip adapts to a rotated phone', async ({
    page,
    signedIn,
    host,
  }) => {
    await watchLinden(page, signedIn, '/phone/')
    await page.keyboard.type('6')
    await expect(page.getByTestId('player_notice')).toBeVisible()
    if (!(await cells(page).first().isVisible())) await page.touchscreen.tap(200, 120)
    await cells(page).last().tap()
    await details(page).getByRole('button', { name: 'Rent or buy' }).tap()
    const rent = page.locator('[data-focus-key="payperview-rent"]')
    await expect(rent).toBeVisible()
    await host.call('appState', 'report', 'background')
    await host.call('appState', 'report', 'active')
    await expect(rent).toBeVisible()

    const cellWidth = async () => (await cells(page).first().boundingBox())!.width
    const upright = await cellWidth()
    await rotateDevice(page)
    await expect.poll(cellWidth).toBeGreaterThan(1.5 * upright)
  })
})
