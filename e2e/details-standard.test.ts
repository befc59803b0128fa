// The standard layout of details pages.
import { changeDescriptor } from './steps/changeDescriptor'
import { expectTrailer, moveToButton, test, visibleByTestId } from './steps/detailsSteps'
import { rotateDevice, tablet } from './steps/devices'
import { expect } from './steps/fixtures'
import { expectPlaying } from './steps/playerSteps'
import { expectFocusOn, focused, railOf } from './steps/railSteps'
import { expectRoute } from './steps/route'
import { settledFocusBox } from './steps/settledFocusBox'

// The steps depend on one another: the focus moves from the buttons to the trailer and back, and
// only then down through the cast to the rails, so a step added in between shifts what the later
// presses reach.
test("a film's page plays a preview and its trailer, and continues with its cast and rails", async ({
  page,
  remote,
  open,
  picture,
}) => {
  await open('Movie', 'm21', { variant: 'standard' })
  await expectFocusOn(page, 'Play movie')
  await expect(visibleByTestId(page, 'helpers_landscape_Movie_meta_view_container')).toContainText(/MOVIE.*20\d\d/)
  await expectTrailer(page, { paused: false, muted: true })
  await picture('details-standard-film')
  await remote.press('up')
  await remote.expectFocus('description-row')
  await remote.press('down')
  await moveToButton(page, remote, 'Trailer')
  await remote.press('select')
  await remote.expectFocus('back')
  // The container stays in the document and is only faded out. Playwright counts an element with
  // opacity 0 as visible, so a visibility check would pass in both states and the opacity itself
  // has to be read.
  await expect(visibleByTestId(page, 'top_landscape_view_container_10')).toHaveCSS('opacity', '0')
  await remote.press('back')
  await expect(visibleByTestId(page, 'top_landscape_view_container_10')).toHaveCSS('opacity', '1')

  await remote.press('down')
  await expect(focused(page)).toHaveAttribute('data-testid', /^actors_list/)
  await remote.press('down')
  // At least 99 percent of the focused element must lie on the screen, so one that is cut off at
  // an edge fails.
  await expect(railOf(page, 'More films').locator('[data-focused]')).toBeInViewport({ ratio: 0.99 })
  await expectTrailer(page, { paused: true })
  await picture('details-standard-rails')
})

test("a series' page shows the episodes and the text of the selected season, and plays an episode", async ({
  page,
  remote,
  open,
  picture,
}) => {
  await open('Seasons', 's3', { variant: 'nopreviews' })
  await expectFocusOn(page, 'Continue Season 3 Episode 4')
  // An absent element passes this check at once. The focus check above has to come first, because
  // it shows that the page's buttons are already there.
  await expect(page.getByLabel('Turn trailer sound on')).toHaveCount(0)
  await picture('details-standard-series')
  await remote.press('down')
  await remote.expectFocus('standard-season-picker-2')
  // The picker's index starts at 0, so `standard-season-picker-2` is season 3. One step to the
  // left reaches season 2, the select chooses it, and the step down lands on its first episode, S2
  // E1.
  await remote.press('left', 'select', 'down')
  await expectFocusOn(page, /^S2 E1 - /)
  await picture('details-standard-episodes')
  await remote.press('select')
  await expectRoute(page, 'Series_Player')
  await expectPlaying(page)
})

test('the buttons keep their position when a series that was started is removed from the watchlist', async ({
  page,
  remote,
  open,
}) => {
  await open('Seasons', 's3', { variant: 'nopreviews' })
  await expectFocusOn(page, 'Continue Season 3 Episode 4')
  await moveToButton(page, remote, 'Watchlist')
  const rectangle = await settledFocusBox(page)
  await remote.press('select')
  // The new label shows that the removal has reached the page. Measuring earlier could compare the
  // old layout with itself.
  await expect(page.getByLabel('Play Season 1 Episode 1')).toBeVisible()
  expect(await settledFocusBox(page)).toEqual(rectangle)
})

test('a page without buttons gives the focus to its rails, and a page without rails stops loading', async ({
  page,
  remote,
  open,
}) => {
  await changeDescriptor(page, ({ screens = [] }) => {
    // All three screens must be in the descriptor: for a type that isn't there `find` gives
    // undefined, and the lines below throw.
    const screenOf = (type: string) => screens.find(screen => screen?.type === type)!
    const { content = [] } = screenOf('Movie Details')
    // `slice` makes a new array without the first entry, so the film's own content stays as it
    // was.
    Object.assign(screenOf('Podcast Details'), { hero: [{ details_top: {} }], content: content.slice(1) })
    screenOf('Music Details').hero = [{ details_miracle: {} }]
  })
  await open('Podcast', 'po1')
  await expectFocusOn(page, 'The Harbour Keeps Count')
  await open('Album', 'al1')
  await expect(visibleByTestId(page, 'miracle_metadata_container')).toContainText('Three songs')
  // The text above comes first so that the page is known to have opened. The filter ignores
  // indicators that are in the document but hidden.
  await expect(page.getByRole('progressbar').filter({ visible: true })).toHaveCount(0)
  await remote.press('back')
  await expectFocusOn(page, 'The Harbour Keeps Count')
})

test.describe('on a tablet', () => {
  test.use(tablet)
  test('a dialog stays open when the tablet is rotated', async ({ page, open, picture }) => {
    await open('Movie', 'm21', { variant: 'nopreviews', build: '/phone/' })
    await page.getByLabel('More', { exact: true }).tap()
    const dialog = page.getByTestId('description_modal_element_modal_view_container')
    await expect(dialog).toBeVisible()
    await rotateDevice(page)
    // Gives the page time to change to its portrait layout.
    await page.waitForTimeout(1000)
    // The unrotated layout could satisfy this check at once, which is why a fixed wait stands
    // before it and not just a retrying assertion.
    await expect(dialog).toBeInViewport({ ratio: 1 })
    await picture('details-standard-turned-dialog')
    await dialog.getByLabel('Close').tap()
    await expect(dialog).toHaveCount(0)
    // These buttons belong to the portrait layout, so the page behind the dialog really did change
    // while the dialog was open.
    await expect(page.getByTestId('standard_portrait_secondary_buttons')).toBeVisible()
  })

  test('the selected season stays when the tablet is rotated', async ({ page, open }) => {
    await open('Seasons', 's3', { variant: 'nopreviews', build: '/phone/' })
    await page.getByRole('button', { name: 'Season 5', exact: true }).tap()
    await rotateDevice(page)
    // Portrait shows the season as the text of a dropdown, landscape as a pressed button. The
    // second rotation checks that the choice also survives the way back.
    await expect(visibleByTestId(page, 'dropdown_toggle_button_pressable_element')).toHaveText('Season 5')
    await rotateDevice(page)
    await expect(page.getByRole('button', { name: 'Season 5', pressed: true })).toBeVisible()
  })
})
