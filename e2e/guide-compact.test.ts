import type { Page } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import { browser } from './steps/devices'
import { expect, test } from './steps/fixtures'
import {
  byFocusKey,
  DAY_SELECTOR,
  expectFocusOnLiveProgram,
  expectTimelineStart,
  GUIDE_FILES,
  setHourlyPrograms,
  startClockAt,
  yesterdaysCatchUpRequest,
} from './steps/guideSteps'
import { expectHomeLoaded } from './steps/homeLoaded'
import { openVariant } from './steps/menuSteps'
import { expectPlaying, video } from './steps/playerSteps'
import { expectFocusOn } from './steps/railSteps'
import { expectRoute } from './steps/route'
import type { Build } from './steps/signInSteps'

const title = (page: Page) => page.getByTestId('tvguide_compact_title_text')

async function openGuide(page: Page, build: Build) {
  await setHourlyPrograms(page)
  await openVariant(page, 'compactguide', build)
  await page.evaluate("hostSwitches.navigation.startAt('TV Guide')")
  await expect(title(page)).toBeVisible()
}

test('a programme on air is previewed after a delay, unless it is locked, unpaid or covered', async ({
  page,
  remote,
  operator,
  picture,
}) => {
  // The programme on air must last as long as the test.
  const now = new Date()
  await startClockAt(page, now.getHours(), Math.min(now.getMinutes(), 55))
  await openGuide(page, '/')
  await expectFocusOnLiveProgram(page)
  await expect(page.getByTestId('tvguide_compact_recording_view_container')).toBeVisible()
  await expectPlaying(page)
  await picture('guide-compact')

  await remote.press('select')
  await expectFocusOn(page, 'Watch now')
  await expect(video(page)).toHaveCount(0)
  await remote.press('back')
  await expectFocusOn(page, /^Day/)

  // The channels are locked, for sale, part of another subscription, and free.
  await remote.press('down', 'down')
  for (const row of [3, 4, 5, 6]) {
    await remote.press('down')
    await expect.poll(remote.focused).toContain(`epg-${row}-`)
    await page.clock.runFor(200)
    await expect(video(page)).toHaveCount(0)
    await page.clock.runFor(3000)
  }
  await expectPlaying(page)
  expect(operator.requests.filter(({ path }) => /\/ch[567]\/index/.test(path))).toEqual([])

  await remote.press('back')
  await remote.expectFocus(DAY_SELECTOR)
  await remote.press('back')
  await expectRoute(page, 'Home')
})

test('a guide that failed to load at the start loads when it is opened, and then gets the focus', async ({
  page,
  operator,
  expectedErrors,
}) => {
  expectedErrors.push(/503/)
  const endOutage = operator.rule({ path: GUIDE_FILES, status: 503 })
  await openVariant(page, 'compactguide', '/')
  await expectHomeLoaded(page)
  // Home retries the request as well. The delay keeps its response from arriving before the guide is open.
  operator.rule({ path: GUIDE_FILES, delay: 3000 })
  endOutage()
  await page.evaluate("hostSwitches.navigation.startAt('TV Guide')")
  await expect(page.getByTestId('tvguide_compact_loading_view_container')).toBeVisible()
  await expectFocusOnLiveProgram(page)
})

test('on Home the guide has its rows, and Back leads from it to the exit dialog', async ({ page, remote }) => {
  await changeDescriptor(page, ({ screens }) => {
    const screenOf = (name: string) => screens!.find(({ type }) => type === name)!
    Object.assign(screenOf('Home'), { hero: [], content: screenOf('TV Guide').content })
  })
  await openVariant(page, 'compactguide', '/')
  await expectFocusOnLiveProgram(page)
  await expect(byFocusKey(page, 'epg-3-0')).toBeInViewport({ ratio: 1 })
  await remote.press('back')
  await remote.expectFocus(DAY_SELECTOR)
  await remote.press('back')
  await remote.expectFocus('modal-yes')
})

test.describe('in a browser', () => {
  test.use(browser)
  test('a click selects a programme of yesterday, and a click on its image plays it', async ({
    page,
    operator,
    picture,
  }) => {
    await openGuide(page, '/web/')
    await byFocusKey(page, DAY_SELECTOR).click()
    await byFocusKey(page, `${DAY_SELECTOR}-item-5`).click()
    await expectTimelineStart(page, '00:00')
    await byFocusKey(page, 'epg-0-1').click()
    await expect(title(page)).toHaveText(/hour 1$/)
    await picture('guide-compact-web')
    await page.getByTestId('tvguide_compact_pressable_element').click()
    await expectRoute(page, 'CatchupTV_Player')
    await expect.poll(() => operator.requests).toContainEqual(yesterdaysCatchUpRequest(1))
  })

  test('the preview plays when the guide opens, and then while the mouse points at its programme or at the panel', async ({
    page,
  }) => {
    const now = new Date()
    await startClockAt(page, now.getHours(), Math.min(now.getMinutes(), 55))
    await setHourlyPrograms(page)
    await openVariant(page, 'compactguide', '/web/')
    await expectHomeLoaded(page)
    await byFocusKey(page, 'menuitem-TV Guide').click()
    await expectPlaying(page)
    const panel = page.getByTestId('tvguide_compact_selected_program_view_container')
    const pointAtProgram = () =>
      page
        .locator('.guide-cell-live')
        .first()
        .hover({ position: { x: 20, y: 10 } })
    await pointAtProgram()
    await expectPlaying(page)
    // The pointer jumps there, because it would select the programmes on its way.
    await panel.hover()
    await expectPlaying(page)
    await page.mouse.move(1270, 5)
    await expect(video(page)).toHaveCount(0)
    await pointAtProgram()
    await expectPlaying(page)
  })

  test('a day that is chosen during an outage loads afterwards', async ({ page, operator, expectedErrors }) => {
    expectedErrors.push(/503/)
    await openVariant(page, 'compactguide', '/web/')
    await page.evaluate("hostSwitches.navigation.startAt('TV Guide')")
    await expect(title(page)).toBeVisible()
    const endOutage = operator.rule({ path: GUIDE_FILES, status: 503 })
    await byFocusKey(page, DAY_SELECTOR).click()
    await byFocusKey(page, `${DAY_SELECTOR}-item-5`).click()
    await expect(page.getByText('Nothing here yet')).toBeVisible()
    endOutage()
    await expect(byFocusKey(page, 'epg-0-1')).toBeVisible()
  })

  test('a day that has failed is not requested again while another page covers the guide', async ({
    page,
    operator,
    host,
    expectedErrors,
  }) => {
    expectedErrors.push(/503/)
    await openVariant(page, 'compactguide', '/web/')
    await page.evaluate("hostSwitches.navigation.startAt('TV Guide')")
    await expect(title(page)).toBeVisible()
    operator.rule({ path: GUIDE_FILES, status: 503 })
    await byFocusKey(page, DAY_SELECTOR).click()
    await byFocusKey(page, `${DAY_SELECTOR}-item-5`).click()
    await expect(page.getByText('Nothing here yet')).toBeVisible()
    await host.call('navigation', 'open', 'Settings')
    await expectRoute(page, 'Settings')
    operator.requests.length = 0
    await page.evaluate(() => document.body.click())
    await page.waitForTimeout(500)
    expect(operator.requests.filter(({ path }) => GUIDE_FILES.test(path))).toEqual([])
  })

  test.describe('on a touchscreen', () => {
    test.use({ hasTouch: true })
    test('a tap on a programme starts its preview', async ({ page, host }) => {
      // A laptop, whose mouse counts first.
      await host.preset('device', { coarsePointer: false })
      const now = new Date()
      await startClockAt(page, now.getHours(), Math.min(now.getMinutes(), 55))
      await openGuide(page, '/web/')
      // The third channel: the second one may have its break.
      await page
        .locator('.guide-cell-live')
        .nth(2)
        .tap({ position: { x: 20, y: 10 } })
      await expectPlaying(page)
    })
  })
})
