/*
 * Opens the dialogs of a workbench page by remote, mouse and clock, and reads the result from text
 * on that page, which shows the last answer and how often Back reached the page itself. Before
 * each test the page is loaded afresh and the exit button has to have the focus, so a test may
 * press select at once to get the exit dialog. Other dialogs are opened through the button whose
 * focus key is the name of their type. A test that opens several closes one before it goes on to
 * the next.
 */
import { expect, test } from './steps/fixtures'
import { stopClock } from './steps/stopClock'

const dialog = 'dialog_modal_view_container'

test.beforeEach(async ({ page, remote }) => {
  await page.goto('/workbench/controls.html?page=modals')
  await remote.expectFocus('exit')
})

test('a dialog gets the focus, keeps it, and returns it when Back closes the dialog', async ({ page, remote }) => {
  // The button that has the focus first is the one a hasty select would press. For delete_profile
  // that is cancel, so such a press deletes nothing.
  const firstFocus = {
    exit: 'modal-yes',
    delete_profile: 'modal-cancel',
    remove_download: 'modal-remove',
    affinity_opt_in: 'modal-no',
    device_login_request: 'modal-back',
    reminder_start: 'modal-cancel',
    recording_waiting: 'modal-holder',
    network_status_changed: 'modal-restart',
    live_start_mode: 'modal-play_live',
    leaving_feedsplayer: 'modal-continue_listening',
    description: 'modal-back',
  }
  for (const [type, key] of Object.entries(firstFocus)) {
    await page.locator(`[data-focus-key="${type}"]`).click()
    await remote.expectFocus(key)
    await expect(page.getByRole('dialog'), type).toHaveAccessibleName(/\w/)
    // The keys push in all four directions. One focused element inside the dialog afterwards means
    // that the focus neither left it nor got lost.
    await remote.press('up', 'left', 'left', 'down', 'right', 'right', 'up')
    expect(await page.getByTestId(dialog).locator('[data-focused]').count(), type).toBe(1)
    await remote.press('back')
    await remote.expectFocus(type)
    await expect(page.getByTestId(dialog)).toHaveCount(0)
    // The count of 0 shows that the dialog used up the Back key. Without a dialog, the same key
    // reaches the page and raises it to 1.
    await expect(page.getByText('Answer: close. Back pressed: 0')).toBeVisible()
  }
  await remote.press('back')
  await expect(page.getByText('Back pressed: 1')).toBeVisible()
})

test('screen readers announce the programme and the question of a dialog about it', async ({ page, remote }) => {
  for (const [type, name] of [
    ['reminder', /^Reminder .*20:00/],
    ['live_start_mode', /^Where do you want to start\? .*20:00/],
  ] as const) {
    await page.locator(`[data-focus-key="${type}"]`).click()
    await expect(page.getByRole('dialog')).toHaveAccessibleName(name)
    await remote.press('back')
  }
})

test('each button of a dialog gives its own answer', async ({ page, remote }) => {
  // The keys start from the button that has the focus first. For delete_profile, select alone
  // presses cancel and gives "close", while right and select give "submit".
  for (const [type, keys, answer] of [
    ['delete_profile', ['select'], 'close'],
    ['delete_profile', ['right', 'select'], 'submit'],
    ['device_login_request', ['select'], 'submit2'],
    ['network_status_changed', ['select'], 'submit'],
    ['error', ['select'], 'close'],
    ['live_start_mode', ['right', 'select'], 'submit2'],
  ] as const) {
    await page.locator(`[data-focus-key="${type}"]`).click()
    await expect(page.getByTestId(dialog)).toBeVisible()
    await remote.press(...keys)
    // The full stop belongs to the check: without it, "Answer: submit" would also match "Answer:
    // submit2".
    await expect(page.getByText(`Answer: ${answer}.`), `${type} ${keys}`).toBeVisible()
  }
})

test('a click beside a dialog closes it, one inside does not', async ({ page }) => {
  await page.locator('[data-focus-key="recording"]').click()
  await page.getByText('Monday 20:00 - 21:30').click()
  await expect(page.getByTestId(dialog)).toBeVisible()
  await page.mouse.click(100, 1000)
  await expect(page.getByTestId(dialog)).toHaveCount(0)
})

test('a countdown shows its seconds and acts once, unless the viewer answers first', async ({
  page,
  remote,
  picture,
}) => {
  // The clock has to stop before a dialog opens. From then on seconds pass only through runFor,
  // however slow the machine is.
  await stopClock(page)
  const countdown = page.getByTestId('dialog_banner')

  await remote.press('select')
  // Each text is checked before its second passes, so the fifth step takes the countdown from 1 to
  // its end and the dialog closes by itself.
  for (const seconds of [5, 4, 3, 2, 1]) {
    await expect(countdown).toHaveText(`This question closes in ${seconds} seconds`)
    if (seconds === 5) await picture('modal-exit')
    await page.clock.runFor(1000)
  }
  await expect(countdown).toHaveCount(0)
  await expect(page.getByText('Answer: close.')).toBeVisible()

  // Two of the five seconds pass before the viewer answers. The ten seconds after that would turn
  // the answer into "close" if the countdown were still running.
  await remote.press('select')
  await page.clock.runFor(2000)
  await remote.press('select')
  await expect(page.getByText('Answer: submit.')).toBeVisible()
  await page.clock.runFor(10_000)
  await expect(page.getByText('Answer: submit.')).toBeVisible()

  await remote.press('select')
  await expect(countdown).toContainText('in 5 seconds')
  // Back sets the shown answer to "close", so the "submit" at the end must come from the sleep
  // timer and can't be left over from before.
  await remote.press('back')
  await page.locator('[data-focus-key="sleeptimer"]').click()
  await expect(countdown).toContainText('in 10 seconds')
  await page.clock.runFor(10_000)
  await expect(page.getByText('Answer: submit.')).toBeVisible()
})

test('the arrow keys scroll a long description from end to end', async ({ page, remote, picture }) => {
  const text = page.getByTestId('modal_description_scroll_view_container')
  const offset = () => text.evaluate(element => element.scrollTop)
  // A busy machine sends fewer key repeats in the same time, so the key is held until the offset is reached.
  const holdUntil = (key: 'up' | 'down', goal: number) =>
    expect(async () => {
      await remote.hold(key, 1000)
      // A precision of 0 accepts a difference below half a pixel, which fractional scroll offsets
      // need.
      expect(await offset()).toBeCloseTo(goal, 0)
    }).toPass({ intervals: [0] })

  await page.locator('[data-focus-key="description"]').click()
  await remote.expectFocus('modal-back')
  await picture('modal-description')
  // Measured before the first scroll, because the transform of a scroll animation can make `scrollHeight` larger.
  await page.evaluate(() => document.fonts.ready.then(() => undefined))
  // This is the largest scrollTop that the text can reach. A single press moves it by 50 pixels,
  // and at either end it stays where it is.
  const end = await text.evaluate(element => element.scrollHeight - element.clientHeight)
  await remote.press('up')
  expect(await offset()).toBe(0)
  await remote.press('down')
  expect(await offset()).toBe(50)
  await holdUntil('down', end)
  await remote.press('up')
  expect(await offset()).toBeCloseTo(end - 50, 0)
  await holdUntil('up', 0)
  await remote.expectFocus('modal-back')
  await remote.press('select')

  // A text that fits has nothing to scroll, so the same key must leave it at 0.
  await page.locator('[data-focus-key="short description"]').click()
  await remote.expectFocus('modal-back')
  await remote.press('down')
  expect(await offset()).toBe(0)
})

test('a long press opens the quick menu, whose entries show what has been chosen before', async ({
  page,
  remote,
  picture,
}) => {
  const menu = page.getByTestId('modal_quickmenu_view_container')
  // Hovering gives the button the focus without pressing it, so the long press below is the first
  // one it gets.
  await page.locator('[data-focus-key="quickmenu"]').hover()
  await remote.expectFocus('quickmenu')

  await remote.hold('select', 700)
  await remote.expectFocus('quickmenu-favorite')
  await expect(menu).toHaveText('Quick menuAdd to favoritesAdd to watchlistCancel')
  await picture('modal-quickmenu')
  await remote.press('select')
  await remote.expectFocus('quickmenu')
  await expect(menu).toHaveCount(0)

  await remote.hold('select', 700)
  await remote.expectFocus('quickmenu-favorite')
  // The first entry has changed from add to remove through the choice made before, and the
  // watchlist entry is untouched.
  await expect(menu).toHaveText('Quick menuRemove from favoritesAdd to watchlistCancel')
})
