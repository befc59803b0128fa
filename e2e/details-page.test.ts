/*
 * Checks what the wide details pages show and where the remote control leads: seasons and
 * episodes, long descriptions, cast, programme data and the loader. `open` signs in, waits for
 * Home, pushes a route and returns when a button of the new page has the focus, so that tests can
 * press keys at once. Further pages are reached by key presses or through the host, and locators
 * are limited to visible elements so that a hidden page below doesn't match. Tests that need other
 * screens change the descriptor before they call `open`.
 */
import type { Page } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import { test as base, expect } from './steps/fixtures'
import { expectPlaying } from './steps/playerSteps'
import { expectFocusOn, focused, railOf } from './steps/railSteps'
import { expectRoute } from './steps/route'

/**
 * A locator is looked up again at each use, so a constant such as `info` follows the page when the
 * season or the page on top changes.
 */
const visible = (page: Page, testId: string) => page.locator(`[data-testid="${testId}"]:visible`)

const test = base.extend<{ open: (route: string, params: object) => Promise<void> }>({
  // Signs in on each call, unlike a plain push, so a test calls it once and opens later pages by
  // other means.
  open: ({ page, host, signedIn }, use) =>
    use(async (route, params) => {
      await signedIn()
      await expect(page.getByTestId('slider_landscape_main_view_container')).toBeVisible()
      await host.call('navigation', 'push', route, params)
      // The focus arrives after the page's code and data have loaded. A key that is pressed
      // earlier would go to Home or to the loader.
      await expect(visible(page, 'miracle_buttons_container').locator('[data-focused]')).toBeVisible()
    }),
})

test('a series opens at the season that is being watched, another season can be selected, and an episode plays', async ({
  page,
  remote,
  open,
  picture,
}) => {
  const info = visible(page, 'miracle_episode_info')
  await open('Seasons', { contentId: 's3' })
  await expect(focused(page)).toHaveText('Continue Season 3 Episode 4')
  await expect(visible(page, 'miracle_metadata_container')).toContainText('For twelve summers')
  await picture('details-twelve-seasons')
  await remote.press('down', 'down')
  await remote.expectFocus('miracle-season-picker-2')
  // Nine steps lead from the third season to the twelfth. The three extra presses show that the
  // focus stops at the last one and neither wraps around nor leaves the row.
  await remote.press(...Array<'right'>(12).fill('right'))
  await remote.expectFocus('miracle-season-picker-11')
  await expect(focused(page)).toBeInViewport({ ratio: 0.99 })
  // The selected season must not look focused.
  await expect(page.locator('[data-focus-key="miracle-season-picker-2"]')).toHaveCSS(
    'background-color',
    'rgb(59, 74, 112)',
  )
  await remote.press(...Array<'left'>(11).fill('left'))
  await remote.expectFocus('miracle-season-picker-0')
  // Moving the focus along the seasons changes nothing yet: the first season has the focus while
  // the episodes are still those of season 3. Select makes the change.
  await expect(info).toContainText('S3 E1')

  await remote.press('select')
  await expect(info).toContainText('S1 E1 - First Frost')
  await expect(visible(page, 'miracle_metadata_tags')).toContainText('2013')
  await remote.press('down')
  await expectFocusOn(page, 'S1 E1')
  await remote.press('right', 'right')
  await expect(info).toContainText('S1 E3 - Slug Pellets')
  await expect(info).toBeInViewport({ ratio: 0.99 })
  await picture('details-episodes')
  // Up leads to the selected season and not to whichever one lies above the third episode.
  await remote.press('up')
  await remote.expectFocus('miracle-season-picker-0')
  // Down returns to the third episode, not to the first, which is why the player shows season 1
  // and episode 3 below.
  await remote.press('down', 'select')
  await expectRoute(page, 'Series_Player')
  await expectPlaying(page)
  await remote.press('up')
  await expect(page.getByTestId('player_title_info')).toContainText(/1\D+3/)
})

test("the operator's category menu and season tiles change the season of the page", async ({ page, remote, open }) => {
  // Adds a category menu and a rail of seasons to the series screen. Has to run before `open`, so
  // that the app starts with the changed screen.
  await changeDescriptor(page, ({ menus = [], screens = [] }) => {
    menus.push({ name: 'Seasons', hidden: true })
    const screen = screens.find(candidate => candidate?.type === 'Seasons')!
    screen.header = [{ menus: {} }]
    screen.content = [{ genre_rails: { content: { type: 'Content List', list: { type: 'Seasons' } } } }]
  })
  await open('Seasons', { contentId: 's3' })
  const info = visible(page, 'miracle_episode_info')
  await expect(visible(page, 'navigation_menu_container')).toBeVisible()
  await remote.press('up', 'right', 'select')
  await expectFocusOn(page, 'Season 4 (5)')
  await expect(info).toContainText('S4 E1')
  // The indexes count from zero, so this is the second tile of the first rail.
  const tile = page.locator('[data-focus-key="genre-0-1"]')
  await expect(tile).toHaveText('Season 2')
  await tile.click()
  await expect(info).toContainText('S2 E1')
  // The tile has changed the season without leading to a different kind of screen.
  await expectRoute(page, 'Seasons')
})

test('a series that is opened for an episode scrolls to it', async ({ page, open }) => {
  await open('Seasons', { contentId: 's4', seasonId: 's4-1', episodeId: 's4-1-6' })
  // Gives undefined as long as the button has no box, for example before the episodes have loaded.
  const left = async () => (await page.getByRole('button', { name: 'S1 E6' }).boundingBox())?.x
  // Polls because the row may still be scrolling when the page gets its focus.
  await expect.poll(left).toBeLessThan(1300)
})

test('a long description opens in full and scrolls to its end, and Back returns to it', async ({
  page,
  remote,
  open,
  picture,
}) => {
  await open('Movie', { contentId: 'm21' })
  await picture('details-long-text')
  await remote.press('right')
  await remote.expectFocus('miracle-description')
  await remote.press('select')
  await remote.expectFocus('more-info-ok-button')
  await picture('details-more-info')
  // Measures how far the text reaches below the box that scrolls it. A text that ends at 900
  // pixels in a box that ends at 700 gives 200; a negative result means that the end of the text
  // has come into the box.
  const unread = () =>
    page.getByTestId('more_info_description').evaluate(text => {
      return text.getBoundingClientRect().bottom - text.closest('.scrolls-y')!.getBoundingClientRect().bottom
    })
  expect(await unread()).toBeGreaterThan(0)
  await remote.press(...Array<'down'>(12).fill('down'))
  await expect.poll(unread).toBeLessThan(0)
  // The presses have scrolled the text and left the focus on the button, so select could still
  // close the dialog.
  await remote.expectFocus('more-info-ok-button')

  // Back closes the dialog but not the page, and the focus returns to the description that opened
  // it.
  await remote.press('back')
  await remote.expectFocus('miracle-description')
  await expect(page.getByTestId('more_info_description')).toHaveCount(0)
  await remote.press('left')
  await expectFocusOn(page, 'Play movie')
})

test("a course's description is cut to one line, and opens in full", async ({ page, remote, open }) => {
  await changeDescriptor(page, ({ screens = [] }) => {
    screens.find(screen => screen?.type === 'Course Details')!.hero = [{ details_miracle: {} }]
  })
  await open('Course', { contentId: 'co1' })
  // Divides the height of the text by the height of a line: 60 pixels at 30 per line would be two
  // lines. The result has to be within 0.05 of one.
  const lines = await visible(page, 'helpers_landscape_description_text_label').evaluate(
    text => text.clientHeight / Number.parseFloat(getComputedStyle(text).lineHeight),
  )
  expect(lines).toBeCloseTo(1, 1)
  await remote.press('right', 'select')
  await remote.expectFocus('more-info-ok-button')
})

test("a film without images shows its name, and its short description can't have the focus", async ({
  page,
  open,
  picture,
}) => {
  await open('Movie', { contentId: 'm13' })
  await expect(visible(page, 'logo_landscape_Movie_text')).toHaveText('The Blank Reel')
  await expect(visible(page, 'helpers_landscape_description_text_label')).toContainText('polar hut')
  // The text is already visible at this point, so the missing key can't be due to a page that is
  // still loading.
  await expect(page.locator('[data-focus-key="miracle-description"]')).toHaveCount(0)
  await picture('details-no-pictures')
})

test('a programme on air shows its channel, its times and its progress', async ({ page, host, open, picture }) => {
  const now = Math.floor(Date.now() / 1000)
  const mt = { ye: '2024', ge: ['Drama'] }
  // Began 30 minutes ago and ends in 30 minutes, so its progress is 50 percent when the test
  // starts.
  const program = { i: 'own', n: 'Low Tide', d: 'The sea stays out.', s: now - 1800, e: now + 1800, p: '12', mt }
  // `open` can't pass a state, so it opens a film first. The programme is then pushed through the
  // host with its data as the state.
  await open('Movie', { contentId: 'm13' })
  await host.call('navigation', 'push', 'Program', { contentId: 'ch1' }, { program })
  await expect(visible(page, 'logo_landscape_Program_text')).toHaveText('Low Tide')
  await expect(visible(page, 'logo_landscape_Program_channel_image')).toBeVisible()
  await expect(visible(page, 'helpers_landscape_Program_meta_text_label')).toHaveText(/\d:\d\d.* - .*\d:\d\d/)
  await expect(visible(page, 'helpers_landscape_Program_status_time_view_container')).toHaveText(
    /^TVLIVE.*2024DRAMA12$/,
  )
  // Accepts 48 to 52. One percent of this hour is 36 seconds, so the upper end leaves more than a
  // minute for a slow run.
  await expect(visible(page, 'helpers_landscape_Program_progress_view_container')).toHaveAttribute(
    'aria-valuenow',
    /^(4[89]|5[0-2])$/,
  )
  await picture('details-programme')
})

test('on the way from actor to film to actor and back, every page keeps its own person', async ({
  page,
  remote,
  open,
  picture,
}) => {
  const person = visible(page, 'actor_details_view_container').getByRole('heading').first()
  // Waits for the focus on the buttons first, because the two presses count from there. The final
  // check makes sure that they have ended in the cast, whichever person is focused.
  const moveToCast = async () => {
    await expect(visible(page, 'miracle_buttons_container').locator('[data-focused]')).toBeVisible()
    await remote.press('down', 'down')
    await expect(focused(page)).toHaveAttribute('data-testid', /^actors_list/)
  }
  await open('Movie', { contentId: 'm1' })
  await moveToCast()
  await expectFocusOn(page, 'Mira Solberg')
  await remote.press('select')
  await expect(person).toHaveText('Mira Solberg')
  await expect(visible(page, 'actor_details_view_container')).toContainText('Ida Brenner')
  await expect(focused(page)).toHaveAttribute('data-testid', 'actor_details_back_button_pressable_element')
  // Attached is enough here, as the rail may lie outside the window.
  await expect(railOf(page, 'Films').getByLabel('The Harbour Keeps Count', { exact: true })).toBeAttached()
  await picture('details-person')

  await remote.press('down')
  await expectFocusOn(page, 'The Harbour Keeps Count')
  await remote.press('select')
  await moveToCast()
  await remote.press('right', 'select')
  await expect(person).toHaveText('Kofi Anders')

  // Four pages were opened: film, actor, second film, second actor. Each Back removes one, and the
  // page below has to show its own person or return the focus to the person who was selected
  // there.
  await remote.press('back')
  await expectFocusOn(page, 'Kofi Anders')
  await remote.press('back')
  await expect(person).toHaveText('Mira Solberg')
  await remote.press('back')
  await expectFocusOn(page, 'Mira Solberg')
})

test('without a screen for actors a press on an actor does nothing, and a rail leads to another film', async ({
  page,
  remote,
  open,
}) => {
  await changeDescriptor(page, descriptor => {
    // Takes away the screen to which a press on an actor would lead.
    descriptor.screens = descriptor.screens!.filter(({ type }) => type !== 'Actor Details')
  })
  await open('Movie', { contentId: 'm13' })
  // The rail loads apart from the buttons, and the presses below need it as their target.
  await expect(railOf(page, 'More films')).toBeAttached()
  await remote.press('down', 'down', 'select')
  // The press was ignored, and the focus hasn't been lost by it.
  await expectFocusOn(page, 'Hana Corvin')
  await remote.press('down', 'down', 'select')
  await expect(visible(page, 'details_movies_the_harbour_keeps_count')).toBeVisible()
})

test('the loader keeps the focus while the code of the page loads', async ({ page, remote, host, signedIn }) => {
  let release = () => {}
  const released = new Promise<void>(resolve => (release = resolve))
  // Holds the page's script until `release` is called. The route is set before sign-in, so that a
  // script that is requested early is held as well.
  await page.route('**/DetailsMiracle*.js', route => released.then(() => route.continue()))
  await signedIn()
  await remote.expectFocus('btn-main')
  await host.call('navigation', 'push', 'Movie', { contentId: 'm13' })
  // The focus leaves the menu for the loader as soon as the page is pushed, and stays there until
  // the script has arrived.
  await remote.expectFocus('loader-focus')
  await expect(page.getByRole('progressbar')).toBeVisible()
  release()
  await expectFocusOn(page, 'Play movie')
})
