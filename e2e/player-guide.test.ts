// What else is on, without leaving the picture: the programme strip, the mini guide and a programme's details.
import type { Page } from '@playwright/test'
import { changeProfile } from './steps/changeProfile'
import { moveToButton } from './steps/detailsSteps'
import { browser, phone, rotateDevice } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { expectPlaying, homeThatPlays } from './steps/playerSteps'
import type { Key, Remote } from './steps/remote'
import { shiftGuideToNoon } from './steps/shiftGuideToNoon'
import { type Build, chooseFirstProfile, routeOf } from './steps/signInSteps'

const cells = (page: Page) => page.getByTestId('player_epg_program_cell')
const framed = (page: Page) => page.locator('[data-testid="player_epg_program_cell"][aria-current="true"]')
const titleOf = (page: Page) => framed(page).getByTestId('player_epg_program_title').innerText()
const playing = (page: Page) => page.getByTestId('player_title_info')
const details = (page: Page) => page.getByTestId('program_modal')
const logo = (page: Page, id: string) => page.getByTestId(`player_epg_channel_button_${id}`)
const channelRows = (page: Page) => page.getByTestId('player_mini_epg_channel_pressable_element')

async function watchLinden(page: Page, signedIn: (screen?: string, build?: Build) => Promise<void>, build?: Build) {
  await shiftGuideToNoon(page)
  await homeThatPlays(page, 'Channels', ['ch1'])
  await signedIn('Home', build)
  await playLinden(page)
}

async function playLinden(page: Page) {
  await routeOf(page, 'Home')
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
  await expect(framed(page)).toContainText('LIVE')
}

test('the strip shows other programmes and channels while the picture stays', async ({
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
  await expect(framed(page)).not.toContainText('LIVE')
  await remote.press('left', 'left')
  await expect(framed(page)).toContainText('REPLAY')
  await expect(framed(page)).toBeInViewport({ ratio: 0.95 })

  // The channels go round.
  await remote.press('up')
  await expect(logo(page, 'ch1')).not.toBeInViewport()
  await remote.press('down', 'down')
  await expect(logo(page, 'ch2')).toBeInViewport()
  await expect(framed(page)).toContainText('LIVE')
  await expect(playing(page)).toContainText('1. Linden')

  // Out of the strip, the arrows are the buttons' again.
  await remote.press('back')
  await remote.expectFocus('back')
  await expect(framed(page)).toHaveCount(0)
  await remote.press('right', 'down')
  await expect(logo(page, 'ch2')).toBeInViewport()

  // This one can't be paused, so nothing is asked. The next one has no programmes.
  await remote.press('up', 'up', 'select')
  await expect(playing(page)).toContainText('2. Linden Two')
  await remote.press('down')
  await expect(framed(page)).toContainText('Hearth')
  await remote.press('select')
  await expect(playing(page)).toContainText('3. Hearth')
  await expectPlaying(page)
})

test('a coming programme opens its details, and the controls wait for them', async ({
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
  await expect(playing(page)).toContainText('1. Linden')
  await page.clock.fastForward(6000)
  await remote.expectFocus('player-picture')
})

test('details that fail are asked for twice, and can be closed', async ({ page, remote, signedIn, expectedErrors }) => {
  expectedErrors.push(/500/)
  await watchLinden(page, signedIn)
  let asked = 0
  await page.route(/epg\/details/, route => {
    asked++
    return route.fulfill({ status: 500 })
  })
  await enterStrip(page, remote)
  await remote.press('right')
  const title = await titleOf(page)
  await remote.press('select')
  await remote.expectFocus('program-details-close')
  await expect(page.getByTestId('program_unavailable_title_text')).toHaveText(title)
  expect(asked).toBe(2)
  await remote.press('select')
  await remote.expectFocus('program_selector')
})

test('a held key runs through the strip until it is let go, and details that never come give up', async ({
  page,
  remote,
  signedIn,
}) => {
  await page.clock.install()
  await watchLinden(page, signedIn)
  await enterStrip(page, remote)
  const framedTimes = async () => (await framed(page).innerText()).match(/\d\d:\d\d/)?.[0]
  const passed = new Set([await framedTimes()])
  await page.keyboard.down('ArrowRight')
  await expect.poll(async () => passed.add(await framedTimes()).size, { intervals: [50] }).toBeGreaterThan(3)
  await page.keyboard.up('ArrowRight')
  await page.clock.runFor(300)
  const reached = await framedTimes()
  await page.clock.runFor(1000)
  expect(await framedTimes()).toBe(reached)
  await expect(playing(page)).toContainText('1. Linden')

  await page.route(/epg\/details/, () => {})
  await remote.press('select')
  await remote.expectFocus('program-loading')
  await page.clock.fastForward(10_000)
  await remote.expectFocus('program-details-close')
})

test('the details record a programme, and play one that was recorded', async ({ page, remote, signedIn }) => {
  await watchLinden(page, signedIn)
  await enterStrip(page, remote)
  const file = page.waitForResponse(/epg\/details/).then(answer => answer.json() as Promise<{ n: string; e: number }[]>)
  await remote.press('right', 'select')
  await expect(details(page).locator('[data-focused]')).toContainText('Set reminder')
  await moveToButton(page, remote, 'Record')
  await remote.press('select')
  await remote.expectFocus('modal-cancel')
  await remote.press('right', 'select')
  await expect(details(page).locator('[data-focused]')).toHaveAttribute('aria-label', 'Delete recording')

  const program = (await file).filter(({ e }) => e < Date.now() / 1000).at(-1)!
  await changeProfile(page, { recordings: [{ _id: 'ch1', _contentType: 'Recordings', program }] })
  await page.reload()
  await chooseFirstProfile(page)
  await playLinden(page)
  await enterStrip(page, remote)
  await remote.press('left', 'select')
  await expect(details(page).locator('[data-focused]')).toContainText('Watch recording')
  await remote.press('select')
  await expect(routeOf(page, 'Recording_Player')).toBeVisible()
  await expectPlaying(page)
  await remote.press('up')
  await expect(playing(page)).toContainText(program.n)
})

test("what is locked, unpaid or not subscribed to doesn't play from the strip", async ({
  page,
  remote,
  signedIn,
  operator,
}) => {
  await watchLinden(page, signedIn)
  await enterStrip(page, remote)
  const turnTo = async (id: string, ...keys: Key[]) => {
    await remote.expectFocus('program_selector')
    await remote.press(...keys)
    await expect(logo(page, id)).toBeInViewport({ ratio: 0.9 })
  }
  const leaveDialogAndDetails = async () => {
    await remote.press('back')
    await expect(details(page).locator('[data-focused]')).toBeVisible()
    await remote.press('back')
  }

  await turnTo('ch7', 'down', 'down', 'down', 'down', 'down', 'down')
  await remote.press('left', 'select')
  await expect(details(page).locator('[data-focused]')).toContainText('Watch now')
  await remote.press('select')
  await expect(page.getByTestId('upsell_main_view_container')).toBeVisible()
  await leaveDialogAndDetails()

  await turnTo('ch6', 'up')
  await remote.press('left', 'select')
  await expect(details(page).locator('[data-focused]')).toContainText('Rent or buy')
  await expect(details(page)).not.toContainText('Watch now')
  await remote.press('select')
  await remote.expectFocus('payperview-rent')
  await leaveDialogAndDetails()
  await expect(playing(page)).toContainText('1. Linden')

  await turnTo('ch5', 'up')
  await remote.press('select')
  await remote.expectFocus('modal-play_live')
  await remote.press('right', 'select')
  await remote.expectFocus('pin-1')
  const streamsOf = (ids: RegExp) => operator.requests.filter(({ path }) => ids.test(path) && /m3u8|mpd/.test(path))
  expect(streamsOf(/\/ch1\//)).not.toEqual([])
  expect(streamsOf(/\/ch[567]\//)).toEqual([])
})

test('from the start, on to an earlier programme, and back to live', async ({ page, remote, signedIn, picture }) => {
  await watchLinden(page, signedIn)
  await enterStrip(page, remote)
  await remote.press('select')
  await remote.expectFocus('modal-play_live')
  await picture('strip-start-choice')
  await remote.press('back')
  await remote.expectFocus('program_selector')
  await remote.press('select', 'right')
  await remote.expectFocus('modal-play_from_start')
  await remote.press('select')
  await expect(routeOf(page, 'CatchupTV_Player')).toBeVisible()
  await expect(routeOf(page, 'Channel_Player')).toHaveCount(0)
  await expectPlaying(page)

  await enterStrip(page, remote)
  await remote.press('left')
  const earlier = await titleOf(page)
  await remote.press('select')
  await expect(details(page).locator('[data-focused]')).toContainText('Watch now')
  await remote.press('select')
  await expect(playing(page)).toContainText(earlier)
  await expectPlaying(page)

  await remote.expectFocus('program_selector')
  await remote.press('right', 'select')
  await remote.expectFocus('modal-play_live')
  await remote.press('select')
  await expect(routeOf(page, 'Channel_Player')).toBeVisible()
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
  await expect(playing(page)).toContainText('12. Headway')
  // The viewer now zaps through that category.
  await page.getByRole('button', { name: 'Next', exact: true }).click()
  await expect(playing(page)).toContainText('13. Plain Speaking')
})

test.describe('in a browser', () => {
  test.use(browser)
  test('the mouse turns the channels and presses a programme', async ({ page, signedIn, picture }) => {
    await watchLinden(page, signedIn, '/web/')
    await page.mouse.move(600, 200)
    await page.getByTestId('player_epg_scroll_vertical_button').last().click()
    await expect(logo(page, 'ch2')).toBeInViewport()
    const onAir = cells(page).filter({ hasText: 'LIVE' })
    await onAir.hover()
    await expect(framed(page)).toContainText('LIVE')
    await expect(page.locator('.player-buttons-away')).toHaveCount(0)
    await picture('strip-browser')
    await onAir.click()
    await expect(playing(page)).toContainText('2. Linden Two')

    await logo(page, 'ch2').hover({ force: true })
    await page.mouse.wheel(0, -45)
    await expect(logo(page, 'ch1')).toBeInViewport({ ratio: 0.95 })
    await page.getByTestId('player_epg_scroll_horizontal_button').last().click()
    await expect(onAir).not.toBeInViewport()
  })
})

test.describe('on a phone', () => {
  test.use(phone)
  test('a tap in the mini guide plays the channel, also one without programmes', async ({
    page,
    signedIn,
    picture,
  }) => {
    await watchLinden(page, signedIn, '/phone/')
    const list = page.locator('[data-focus-key="list"]')
    await page.touchscreen.tap(200, 300)
    await expect(cells(page).filter({ hasText: 'LIVE' })).toBeInViewport()
    await picture('strip-phone')
    await list.tap()
    await picture('mini-guide-phone')
    await channelRows(page).filter({ hasText: 'Hearth' }).tap()
    await expect(playing(page)).toContainText('3. Hearth')
    await expectPlaying(page)
  })

  test('a long text and long words in the details stay on an upright screen', async ({ page, signedIn, picture }) => {
    await page.route('**/translations/English.json', async route => {
      const { language } = await (await route.fetch()).json()
      await route.fulfill({ json: { language: { ...language, set_reminder: 'Ορισμός υπενθύμισης' } } })
    })
    await watchLinden(page, signedIn, '/phone/')
    await page.route(/epg\/details/, async route => {
      const programs: { s: number; e: number }[] = await (await route.fetch()).json()
      const tomorrow = ({ s, e }: { s: number; e: number }) => ({ s: s + 86_400, e: e + 86_400 })
      const d = 'A river, and who lives by it. '.repeat(20)
      await route.fulfill({ json: programs.map(one => ({ ...one, ...tomorrow(one), d })) })
    })
    if (!(await cells(page).first().isVisible())) await page.touchscreen.tap(200, 120)
    await cells(page).last().tap()
    await expect(details(page).getByText('More', { exact: true })).toBeInViewport({ ratio: 1 })
    await expect(details(page)).toContainText('Ορισμός υπενθύμισης')
    await picture('details-phone')
    for (const button of await details(page).getByRole('button').all())
      await expect(button).toBeInViewport({ ratio: 1 })
  })

  test('an offer in the details waits for who looks something up, and the strip follows a turned phone', async ({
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
