import type { Locator, Page } from '@playwright/test'
import dayjs from 'dayjs'
import { changeDescriptor } from './steps/changeDescriptor'
import { browser, rotateDevice, tablet } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { watchFocus } from './steps/focusWatch'
import {
  byFocusKey,
  chooseDay,
  chooseOption,
  DAY_SELECTOR,
  expectFocusOnLiveProgram,
  expectTimelineStart,
  GUIDE_FILES,
  guideRows,
  setHourlyPrograms,
  setUpcomingReminder,
  startClockAt,
  yesterdaysCatchUpRequest,
} from './steps/guideSteps'
import { expectHomeLoaded } from './steps/homeLoaded'
import { expectPlaying, leavePlayer, playbackPosition } from './steps/playerSteps'
import { expectFocusOn, focused } from './steps/railSteps'
import { expectRoute } from './steps/route'
import { createTouchInput } from './steps/touchInput'

const GENRE_SELECTOR = 'tv-guide-genre-selector'

const marker = (page: Page) => page.getByTestId('guide_time_marker')
const toast = (page: Page) => page.getByTestId(/^toast_/)
const emptyTexts = (page: Page) => page.getByTestId('tvguide_horizontal_no_content_text_label')

test("rounded cells don't clip their tags", async ({ page, signedIn }) => {
  await changeDescriptor(page, descriptor => {
    const round = (key: string, value: unknown) => (key === 'borderRadius' ? 40 : value)
    descriptor.screens = JSON.parse(JSON.stringify(descriptor.screens), round)
  })
  await startClockAt(page, 13, 30)
  await setHourlyPrograms(page)
  await signedIn('TV Guide')
  for (const label of ['REPLAY', 'LIVE']) {
    const tag = page.locator('.guide-ribbon', { hasText: label }).first()
    const isWhole = tag.evaluate(element => {
      const { right, top, height } = element.getBoundingClientRect()
      return document.elementFromPoint(right - 1, top + height / 2) === element
    })
    expect(await isWhole, label).toBe(true)
  }
})

test('the arrow keys cross gaps and turn the pages of the timeline, and Back leads out step by step', async ({
  page,
  remote,
  signedIn,
}) => {
  await startClockAt(page, 13, 30)
  await setHourlyPrograms(page)
  await signedIn('TV Guide')
  await remote.expectFocus(DAY_SELECTOR)
  await expect(page.getByTestId('guide_timeline').locator('div')).toHaveText(['12:00', '12:30', '13:00', '13:30'])
  await expect(byFocusKey(page, 'epg-0-0')).toContainText('REPLAY')
  await expect(byFocusKey(page, 'epg-0-1')).toContainText('LIVE')
  await expect(marker(page)).toHaveAttribute('style', /left: 7[56]/)
  const violations = await watchFocus(page)

  await remote.press('down')
  await remote.expectFocus('epg-0-1')
  await remote.press('down', 'left')
  await remote.expectFocus('epg-1-0')
  await expect(byFocusKey(page, 'epg-1-0')).toContainText('11:00 - 12:30')
  await remote.press('right')
  await remote.expectFocus('epg-1-2')
  await expectFocusOn(page, /^No program data/)
  await remote.press('select', 'right')
  await expectTimelineStart(page, '14:00')
  await remote.expectFocus('epg-1-0')
  await expect(marker(page)).toHaveCount(0)
  await remote.press('left')
  await expectTimelineStart(page, '12:00')
  await remote.expectFocus('epg-1-2')

  await remote.repeat('down', 20)
  await remote.expectFocus('epg-18-1')
  await remote.repeat('right', 12)
  await expectFocusOn(page, /hour 23/)
  await remote.repeat('left', 26)
  await remote.expectFocus('epg-18-0')
  await expectTimelineStart(page, '00:00')
  expect(await violations()).toEqual([])
  await remote.press('left')
  await expect.poll(remote.focused).toContain('menuitem')
  await remote.press('right')
  await remote.expectFocus('epg-18-0')

  await remote.press('back')
  await chooseDay(remote, 1)
  await expect(byFocusKey(page, 'epg-0-0')).toContainText('hour 0')
  await remote.press('down')
  await remote.repeat('down', 10)
  await remote.press('back')
  await chooseDay(remote, 0)
  await expectTimelineStart(page, '12:00')
  await expect(byFocusKey(page, 'epg-0-0')).toBeInViewport()
  await remote.expectFocus(DAY_SELECTOR)
  await remote.press('back')
  await expectHomeLoaded(page)
})

test('a day that failed to load can be chosen again and searched, and Back from a programme restores the guide', async ({
  page,
  remote,
  signedIn,
  operator,
  expectedErrors,
  picture,
}) => {
  expectedErrors.push(/503/)
  await signedIn('TV Guide')
  const endOutage = operator.rule({ path: GUIDE_FILES, status: 503, delay: 300 })
  await chooseDay(remote, 1)
  await expect(page.getByTestId('tvguide_horizontal_loading_view_container')).toBeVisible()
  await expect(toast(page)).toContainText('The service isn’t available')
  await expect(emptyTexts(page)).toHaveText(['Nothing here yet'])
  endOutage()
  await chooseDay(remote, 1)
  await expectTimelineStart(page, '00:00')
  await expect(marker(page)).toHaveCount(0)

  await remote.press('right')
  await chooseOption(remote, 'tv-guide-category-selector', 2)
  await expect(guideRows(page)).toHaveCount(4)
  await remote.press('right', 'right', 'select')
  await expect(page.getByTestId('keyboard_view_container').locator('[data-focused]')).toBeVisible()
  await page.keyboard.type('zzz')
  await expect(emptyTexts(page)).toHaveText(['No programs found', 'Try another word or genre'])
  await remote.press('back')
  await remote.expectFocus('tv-guide-search-input')
  await remote.press('down')
  await remote.expectFocus('tv-guide-search-input')
  await remote.press('select')
  await expect(page.getByTestId('keyboard_view_container').locator('[data-focused]')).toBeVisible()
  for (const key of ['Backspace', 'Backspace', 'Backspace', '1']) await page.keyboard.press(key)
  await expect(guideRows(page)).toHaveCount(3)
  await picture('guide-search')
  await remote.press('back')
  await remote.expectFocus('tv-guide-search-input')

  await remote.press('down', 'down')
  await remote.repeat('right', 6)
  const [key, label] = [await remote.focused(), await focused(page).getAttribute('aria-label')]
  const [title] = label!.split(/, \d/)
  await remote.press('select')
  await expectFocusOn(page, 'Set reminder')
  await remote.press('select')
  await remote.expectFocus('modal-cancel')
  await remote.press('right', 'select')
  await expect(toast(page)).toContainText(`Reminder set${title}`)
  await expectFocusOn(page, 'Remove reminder')
  await remote.press('down')
  await expect.poll(async () => (await remote.focused()) === 'btn-recording' || remote.press('right')).toBe(true)
  await remote.press('select')
  await remote.expectFocus('modal-cancel')
  await remote.press('right', 'select')
  await expect(toast(page)).toContainText(`Recording planned${title}`)

  await remote.press('back')
  await remote.expectFocus(key!)
  await expectFocusOn(page, label!)
  await expect(guideRows(page)).toHaveCount(3)
  await expect(byFocusKey(page, 'tv-guide-category-selector')).toHaveText('News')
})

test('a genre filters the channels on any day and in any category, and the menu leads back to the same cell', async ({
  page,
  remote,
  signedIn,
  operator,
}) => {
  const logos = () => guideRows(page).getByRole('img')
  await setHourlyPrograms(page)
  await signedIn('TV Guide')
  await chooseDay(remote, 1)
  await expectTimelineStart(page, '00:00')
  await remote.press('right', 'right')
  const countLoads = () => operator.requests.filter(({ path }) => GUIDE_FILES.test(path)).length
  const before = countLoads()
  await chooseOption(remote, GENRE_SELECTOR, 2)
  await expect(byFocusKey(page, GENRE_SELECTOR)).toHaveText('Films')
  await expect(logos()).toHaveCount(4)
  await expect(logos().first()).toHaveAttribute('alt', 'Nocturne')
  expect(countLoads()).toBe(before)

  await remote.press('down', 'down', 'down')
  await expectFocusOn(page, new RegExp(`^Day ${dayjs().add(1, 'day').date()} hour 0`))
  await remote.press('left')
  await expect.poll(remote.focused).toContain('menuitem')
  await remote.press('right')
  await remote.expectFocus('epg-2-0')

  await remote.press('back', 'right')
  await chooseOption(remote, 'tv-guide-category-selector', 2)
  await expect(emptyTexts(page)).toHaveText(['No programs found', 'Try another word or genre'])
  await remote.press('right')
  await chooseOption(remote, GENRE_SELECTOR, 0)
  await expect(logos()).toHaveCount(4)
})

test('a programme on air plays live, and a programme of yesterday from its start', async ({
  page,
  remote,
  signedIn,
  operator,
}) => {
  await setHourlyPrograms(page)
  await signedIn('TV Guide')
  await remote.expectFocus(DAY_SELECTOR)
  // The programme on air must not end before it plays.
  const remainingMs = 3_600_000 - (Date.now() % 3_600_000)
  if (remainingMs < 15_000) await page.waitForTimeout(remainingMs + 1000)
  await remote.press('down')
  await expectFocusOnLiveProgram(page)
  await remote.press('select')
  await expectFocusOn(page, 'Watch now')
  await remote.press('select')
  await expectRoute(page, 'Channel_Player')
  await expectPlaying(page)
  await leavePlayer(page, remote)
  await expectFocusOn(page, 'Watch now')
  await remote.press('back')
  await expectFocusOn(page, /^Day/)
  await remote.press('back')

  await chooseDay(remote, -1)
  await expectTimelineStart(page, '00:00')
  await remote.press('down', 'right', 'select')
  await expectFocusOn(page, 'Watch now')
  await remote.press('select')
  await expectRoute(page, 'CatchupTV_Player')
  await expectPlaying(page)
  expect(operator.requests).toContainEqual(yesterdaysCatchUpRequest(1))
  expect(await playbackPosition(page)).toBeLessThan(60)
})

test('an open guide follows the clock past the end of a programme and past midnight', async ({
  page,
  remote,
  signedIn,
}) => {
  await startClockAt(page, 22, 57)
  await setHourlyPrograms(page)
  await signedIn('TV Guide')
  await remote.expectFocus(DAY_SELECTOR)
  const today = await byFocusKey(page, DAY_SELECTOR).innerText()
  await remote.press('down')
  await expect(byFocusKey(page, 'epg-0-0')).toContainText('LIVE')
  await page.clock.fastForward('04:00')
  await expect(byFocusKey(page, 'epg-0-0')).toContainText('REPLAY')
  await expect(byFocusKey(page, 'epg-0-1')).toContainText('LIVE')

  await page.clock.fastForward('01:00:00')
  await expectTimelineStart(page, '00:00')
  await expectFocusOn(page, new RegExp(`^Day ${dayjs().add(1, 'day').date()} hour 0`))
  await expect(focused(page)).toContainText('LIVE')
  await expect(byFocusKey(page, DAY_SELECTOR)).not.toHaveText(today)
  await remote.press('back')
  await chooseDay(remote, -1)
  await expect(byFocusKey(page, DAY_SELECTOR)).toHaveText(today)
  await expect(byFocusKey(page, 'epg-0-0')).toContainText(`Day ${dayjs().date()} hour 0`)
})

test('after a reminder over the grid has closed, the day selector has the focus', async ({
  page,
  remote,
  signedIn,
}) => {
  await setUpcomingReminder(page)
  await signedIn('TV Guide')
  await remote.expectFocus(DAY_SELECTOR)
  await remote.press('down')
  await expectFocusOnLiveProgram(page)
  await page.clock.fastForward('29:00')
  await expectFocusOn(page, /Cancel|Watch now/)
  await remote.press('back')
  await remote.expectFocus(DAY_SELECTOR)
})

test.describe('in a browser', () => {
  test.use(browser)
  test('the mouse turns pages, scrolls, searches and opens a programme', async ({ page, signedIn, picture }) => {
    await startClockAt(page, 13, 30)
    await signedIn('TV Guide', '/web/')
    await byFocusKey(page, 'epg-1-0').hover()
    await picture('guide-web')
    await page.getByTestId('rail_scroll_arrows_right_button_pressable_element').click()
    await expectTimelineStart(page, '14:00')
    await page.getByTestId('rail_scroll_arrows_left_button_pressable_element').dblclick()
    await expectTimelineStart(page, '10:00')
    await page.mouse.wheel(0, 5000)
    await expect(page.getByAltText('The Chamber')).toBeInViewport()

    await page.getByTestId('tvguide_search_input').fill('saltcel')
    await expect(guideRows(page)).toHaveCount(1)
    await byFocusKey(page, 'epg-0-0').click({ position: { x: 10, y: 5 } })
    await expectRoute(page, 'Program')
  })

  test('an open list stays aligned with its button when the window is resized', async ({ page, signedIn, picture }) => {
    await signedIn('TV Guide', '/web/')
    const toggle = page.locator('[data-focus-key="tv-guide-genre-selector"]')
    await toggle.click()
    const list = page.getByTestId('dropdown_floating_view_container')
    const rightEdgeDistance = async () => {
      const [above, below] = [await toggle.boundingBox(), await list.boundingBox()]
      return above && below && Math.round(below.x + below.width - above.x - above.width)
    }
    await expect.poll(rightEdgeDistance).toBe(0)
    await page.setViewportSize({ width: 960, height: 540 })
    await expect.poll(rightEdgeDistance).toBe(0)
    await picture('guide-web-resized-list')
  })
})

test.describe('in a time zone behind that of the operator', () => {
  test.use({ timezoneId: 'America/New_York' })
  test('in the evening, which belongs to the next day of the operator, the guide has programmes', async ({
    page,
    signedIn,
  }) => {
    await page.clock.install({ time: new Date().setHours(26, 10, 0, 0) })
    await signedIn('TV Guide')
    await expect(page.locator('.guide-cell-live').first()).toBeVisible()
  })
})

test.describe('on a tablet', () => {
  test.use(tablet)
  test('a swipe turns the page, unless it is short', async ({ page, signedIn, picture }) => {
    await startClockAt(page, 13, 30)
    await setHourlyPrograms(page)
    await signedIn('TV Guide', '/phone/')
    await expectTimelineStart(page, '12:00')
    const touch = await page.context().newCDPSession(page)
    for (const [distance, label] of [
      [-200, '14:00'],
      [40, '14:00'],
      [200, '12:00'],
    ] as const) {
      const at = (share: number) => [{ x: 700 + distance * share, y: 400 }]
      await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) })
      for (const share of [0.5, 1])
        await touch.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(share) })
      await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
      await expectTimelineStart(page, label)
    }
    await expectRoute(page, 'TV Guide')
    await picture('guide-tablet')

    // A tap directly after a flick counts.
    const finger = await createTouchInput(page)
    await finger.drag([800, 400], [600, 400], 4)
    await finger.lift()
    await page.touchscreen.tap(800, 400)
    await expectRoute(page, 'Program')

    // Back on the guide, the pressed programme has the focus, but isn't highlighted after a touch.
    await page.goBack()
    await expectRoute(page, 'TV Guide')
    const backgroundOf = (cell: Locator) => cell.evaluate(element => getComputedStyle(element).backgroundColor)
    const pressed = page.locator('.guide-cell[data-focused]')
    await expect(pressed).toBeVisible()
    const another = page.locator('.guide-cell:not([data-focused], .guide-cell-live)').first()
    expect(await backgroundOf(pressed)).toBe(await backgroundOf(another))
  })

  test('the chosen day and the search stay when the tablet is rotated', async ({ page, signedIn }) => {
    await signedIn('TV Guide', '/phone/')
    const tomorrow = dayjs().add(1, 'day').format('MMM D, YYYY')
    await byFocusKey(page, DAY_SELECTOR).tap()
    await byFocusKey(page, `${DAY_SELECTOR}-item-7`).tap()
    await expect(byFocusKey(page, DAY_SELECTOR)).toHaveText(tomorrow)
    await page.getByRole('textbox').fill('zzz')
    await expect(emptyTexts(page)).toHaveCount(2)
    await rotateDevice(page)
    await expect(page.getByRole('textbox')).toHaveValue('zzz')
    await expect(byFocusKey(page, DAY_SELECTOR)).toHaveText(tomorrow)
    const isCut = (text: Locator) => text.evaluate(element => element.scrollWidth > element.clientWidth)
    expect(await isCut(byFocusKey(page, DAY_SELECTOR).getByTestId('dropdown_text_label'))).toBe(false)
  })
})
