/*
 * Checks how menus and the stack of pages behave on a phone, in a browser and on a television, in
 * cases that need more than opening a section. Where a test needs other data or settings, it sets
 * them through changeDescriptor or a host preset before it signs in or opens a package, because
 * the app reads them when it starts. It then moves by taps, clicks, keys or host calls, and
 * compares boxes, styles, routes and the browser's history. The sizes in the checks, such as 412
 * or 1280, follow from the device that the surrounding block selects.
 */
import { setTimeout as wait } from 'node:timers/promises'
import type { Locator, Page } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import { browser, phone, resizeFullScreen, showKeyboard, tablet } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { currentPage, menuEntryLocator, openScreen, openVariant, pressBrowserBack } from './steps/menuSteps'
import { expectPlaying } from './steps/playerSteps'
import { goDownToRail, railOf } from './steps/railSteps'
import { expectRoute } from './steps/route'
import { settledFocusBox } from './steps/settledFocusBox'

/**
 * The box is null while the element isn't visible, and reading a side of it would then throw, so
 * the element has to be on screen first. The values are relative to the viewport and change when
 * the page scrolls.
 */
const boxOf = async (element: Locator) => (await element.boundingBox())!

/**
 * Has to run before the app opens. Each added menu gets an extra screen of the same name, so that
 * its entry has a page to lead to.
 */
const withTwentyLongEntries = (page: Page) =>
  changeDescriptor(page, descriptor => {
    const names = Array.from({ length: 20 }, (_, at) => `Section ${at}`)
    // The plain name remains the key of the entry, as in menuitem-Section 19, and only the
    // displayed text becomes long.
    const long = names.map(name => ({ name, overrides: { English: `${name} with a very long name` } }))
    descriptor.menus = [{ name: 'Home' }, ...long]
    descriptor.extrascreens = names.map(type => ({ type, content: [] }))
  })

test('a missing navigator, or one of an unknown type, is replaced by a menu that works', async ({ page, signedIn }) => {
  // One change covers both cases: the only navigator left is the one for mobile, and its type
  // doesn't exist.
  await changeDescriptor(page, descriptor => {
    descriptor.navigators = { mobile: { type: 'Wheel' } } as never
  })
  for (const [build, menu] of [
    ['/web/', 'top_menu_view_container'],
    ['/phone/', 'bottom_menu_view_container'],
  ] as const) {
    await signedIn('Home', build)
    await page.getByTestId(menu).getByText('Series').click()
    await expectRoute(page, 'Series')
  }
})

test.describe('on a phone', () => {
  test.use(phone)
  const bar = (page: Page) => page.getByTestId('bottom_menu_view_container')

  test('a tapped tab is marked and centred without a focus style, and the bar hides for the on-screen keyboard', async ({
    page,
    signedIn,
  }) => {
    await signedIn('Home', '/phone/')
    // The bar takes the full width and the lowest 50 pixels: it begins at 789 in a screen 839
    // high.
    expect(await boxOf(bar(page))).toEqual({ x: 0, y: 839 - 50, width: 412, height: 50 })
    await expect(page.getByTestId('bottom_menubutton_scrollview_arrow_view_container')).toBeVisible()
    const tab = menuEntryLocator(page, 'Channels')
    const [icon, label] = [await boxOf(tab.locator('svg')), await boxOf(tab.getByTestId('bottom_text_label'))]
    // The lower edge of the icon may touch the label but not pass it, so the two are stacked and
    // not side by side.
    expect(icon.y + icon.height).toBeLessThanOrEqual(label.y)

    await tab.tap()
    await expect(tab).toHaveAttribute('aria-current', 'page')
    const centreOf = (element: Locator) => boxOf(element).then(({ x, width }) => Math.round(x + width / 2))
    // Half of the screen width of 412. The position is polled because the bar may still be
    // scrolling.
    await expect.poll(() => centreOf(tab)).toBe(206)
    // The page's first tile takes the focus when it is rendered, so the next tap has to come after that.
    await expect(currentPage(page).locator('[data-focused]')).toBeAttached()
    await tab.tap()
    await expect(tab).toHaveAttribute('data-focused')
    const backgroundOf = (tab: Locator) => tab.evaluate(element => getComputedStyle(element).backgroundColor)
    // The tab has the focus at this point, but the tap has hidden the focus style. The arrow key
    // below has to change this colour while the focus is the same.
    const unfocused = await backgroundOf(tab)
    await expect(tab.getByTestId('bottom_text_label')).toHaveCSS('user-select', 'none')
    // An arrow key makes the focus style visible again.
    await page.keyboard.press('ArrowDown')
    await expect.poll(() => backgroundOf(tab)).not.toBe(unfocused)

    await showKeyboard(page, 300)
    // The bar is taken out of the document and not just hidden. It comes back as a new element,
    // which has to scroll the chosen tab to the centre once more.
    await expect(bar(page)).toHaveCount(0)
    await showKeyboard(page, 0)
    await expect.poll(() => centreOf(tab)).toBe(206)
  })

  test('a page slides in above the previous one, and Back works during the transition', async ({
    page,
    host,
    signedIn,
  }) => {
    // Set before signing in, so that the app already starts with page transitions switched on.
    await host.preset('performance', { flags: { heroMode: 'static', pageTransitions: true } })
    await signedIn('Home', '/phone/')
    await expect(menuEntryLocator(page, 'Series')).toBeVisible()
    // Pausing each animation of a scene as it starts freezes the transition at its first frame, so
    // the checks below don't race against it. The patch is made after the app has loaded, because
    // loading a page would discard it.
    await page.evaluate(() => {
      const animate = Element.prototype.animate
      Element.prototype.animate = function (...values) {
        const animation = animate.apply(this, values)
        if (this.matches('.scene')) animation.pause()
        return animation
      }
    })
    await menuEntryLocator(page, 'Series').tap()
    await expectRoute(page, 'Series')
    // At the first frame the new page is one full screen width to the right, and Home is still
    // visible beneath it.
    expect((await boxOf(currentPage(page))).x).toBe(412)
    await expect(page.locator('[data-route="Home"]')).toBeVisible()
    // The transition is still paused, so Back has to remove a page that has not arrived yet and
    // leave no page marked as beneath.
    await pressBrowserBack(page)
    await expectRoute(page, 'Home')
    await expect(page.locator('[data-beneath]')).toHaveCount(0)
  })

  test('the categories are a dropdown, which the back gesture closes before it closes the page', async ({
    page,
    signedIn,
    picture,
  }) => {
    await signedIn('Home', '/phone/')
    await menuEntryLocator(page, 'Series').tap()
    const toggle = currentPage(page).getByTestId('dropdown_toggle_button_pressable_element')
    // The buttons are recognised by a count in brackets at the end of their name.
    const choices = page.locator('.overlay').getByRole('button', { name: /\(\d+\)$/ })
    await toggle.tap()
    await expect(choices.first()).toBeVisible()
    await picture('categories-phone')
    // The open dropdown has a step of its own in the history. The first Back uses up that step and
    // the route is still Series.
    await pressBrowserBack(page)
    await expect(choices).toHaveCount(0)
    await expectRoute(page, 'Series')

    await toggle.tap()
    // The count has to be a single digit, because it is read below as the last character but one:
    // "Drama (4)" gives "4", while "Drama (14)" would give "4" as well.
    const choice = choices.filter({ hasText: /\([1-6]\)$/ }).last()
    const label = await choice.innerText()
    await choice.tap()
    await expect(toggle).toHaveText(label)
    await expect(currentPage(page).getByTestId(/^item_series.*_pressable_element/)).toHaveCount(Number(label.at(-2)))
  })

  test('a focused tab with a wide border still fits into the bar', async ({ page, signedIn }) => {
    // A border of 6 pixels makes the tab higher. Its lower edge must still end above that of the
    // bar.
    await changeDescriptor(page, ({ theme }) => {
      theme!.focus!.navigators = { type: 'border', focus: { borderColor: '#ffffff', borderWidth: 6 } }
    })
    await signedIn('Home', '/phone/')
    const [tab, tabs] = [await boxOf(menuEntryLocator(page, 'Home')), await boxOf(bar(page))]
    expect(tab.y + tab.height).toBeLessThan(tabs.y + tabs.height)
  })

  test("a left menu doesn't cover the hint about the long press", async ({ page }) => {
    await openVariant(page, 'leftmenu', '/phone/')
    const menu = await boxOf(page.getByTestId('left_menu_view_container'))
    const hint = await boxOf(page.getByTestId('views_pressable_element_view_container'))
    // The hint has to fit between the right edge of the menu and the right edge of the screen.
    expect(hint.x).toBeGreaterThan(menu.x + menu.width)
    expect(hint.x + hint.width).toBeLessThan(412)
  })

  test("a tab bar at the top doesn't cover the page", async ({ page }) => {
    await openVariant(page, 'topmenu', '/phone/')
    await menuEntryLocator(page, 'Series').tap()
    // In this package the phone's tab bar is at the top, so the categories may begin where it ends
    // but no higher.
    const tabs = await boxOf(bar(page))
    const categories = await boxOf(currentPage(page).getByTestId('navigation_menu_container'))
    expect(categories.y).toBeGreaterThanOrEqual(tabs.y + tabs.height)
  })

  test('the extra menus of a split menu are in a row of their own, and not in the tab bar', async ({
    page,
    picture,
  }) => {
    await page.goto('/phone/workbench/controls.html?page=splitTabs')
    await expect(page.getByTestId('split_top_row').getByRole('button')).toHaveText(['Series', 'Live Radio'])
    await expect(menuEntryLocator(page, 'Home')).toBeVisible()
    // The top row does show Series, so finding no menu entry for it means that it isn't repeated
    // in the tab bar.
    await expect(menuEntryLocator(page, 'Series')).toHaveCount(0)
    await picture('split-tabs')
  })
})

test.describe('in a browser', () => {
  test.use(browser)
  const bar = (page: Page) => page.getByTestId('top_menu_view_container')

  test('the top bar hides while scrolling down and returns while scrolling up, and its logo opens Home', async ({
    page,
    signedIn,
  }) => {
    await signedIn('Home', '/web/')
    await expect(page.getByText('Top picks')).toBeVisible()
    await expect(bar(page).getByTestId('top_menu_profiles_button_pressable_element')).toBeVisible()
    await page.mouse.move(640, 500)
    await page.mouse.wheel(0, 500)
    await expect(bar(page)).toBeHidden()
    // Scrolling up brings the bar back long before the top is reached: 500 down and 150 up leave
    // the page 350 pixels down. The check of the opacity also waits for the end of a fade.
    await page.mouse.wheel(0, -150)
    await expect(bar(page)).toHaveCSS('opacity', '1')
    await menuEntryLocator(page, 'Series').click()
    await expectRoute(page, 'Series')
    await page.getByTestId('top_menu_logo_button_pressable_element').click()
    await expectRoute(page, 'Home')
    // The page had been scrolled before Series was opened, but the logo has to lead to the
    // beginning of Home.
    await expect.poll(() => page.getByTestId('page_scrollview_element').evaluate(view => view.scrollTop)).toBe(0)
  })

  test('the mouse wheel scrolls the page while the pointer is over the menu or the header of the page', async ({
    page,
    signedIn,
  }) => {
    // A low window makes sure that the grid is higher than the view and can scroll.
    await page.setViewportSize({ width: 1280, height: 500 })
    await signedIn('Series', '/web/')
    const tile = currentPage(page).locator('[data-focus-key="grid-0"]')
    await expect(tile).toBeVisible()
    for (const header of [bar(page), currentPage(page).getByTestId('navigation_menu_container')]) {
      // Measured again for each header, because the first turn of the wheel has already moved the
      // tile up by 100 pixels.
      const { y } = await boxOf(tile)
      await header.hover()
      await page.mouse.wheel(0, 100)
      await expect.poll(async () => (await boxOf(tile)).y).toBeCloseTo(y - 100, 0)
    }
  })

  test("a page that opens in a large window doesn't cover the top bar", async ({ page, signedIn }) => {
    // The size is set before the app starts, so the pages open in the large window and aren't
    // resized into it.
    await page.setViewportSize({ width: 1920, height: 1080 })
    await signedIn('Home', '/web/')
    await openScreen(page, 'Favorites')
    await expect(currentPage(page).locator('[data-rail] [data-focused]')).toBeAttached()
    await expect(currentPage(page).getByTestId('logowide_view_container').locator('img')).toBeVisible()
    await settledFocusBox(page)
    // Playwright clicks only if the entry itself would receive the event, so a page lying over the
    // bar lets this fail, after five seconds instead of the full test time.
    await menuEntryLocator(page, 'Series').click({ timeout: 5000 })
    await expectRoute(page, 'Series')
  })

  test('a top menu of twenty long entries scrolls by its arrow buttons and by the arrow keys', async ({
    page,
    remote,
    signedIn,
    picture,
  }) => {
    await withTwentyLongEntries(page)
    await signedIn('Home', '/web/')
    // The hero takes the focus when it appears, so the presses below have to come after that.
    await expect(currentPage(page).locator('.hero-paging')).toBeVisible()
    // An arrow exists only while there are entries beyond that side, so its absence tells that the
    // menu is at that end.
    const arrow = (side: string) => page.getByTestId(`top_menu_scroll_${side}_button_pressable_element`)
    await expect(arrow('right')).toBeVisible()
    await expect(arrow('left')).toHaveCount(0)
    await arrow('right').click()
    await expect(arrow('left')).toBeVisible()
    await expect(menuEntryLocator(page, 'Home')).not.toBeInViewport()
    await picture('top-menu-long')
    // Hovering moves the focus to Section 4, and fifteen steps to the right from there end at
    // Section 19, the last entry.
    await menuEntryLocator(page, 'Section 4').hover()
    await remote.press(...Array<'right'>(15).fill('right'))
    await remote.expectFocus('menuitem-Section 19')
    const last = menuEntryLocator(page, 'Section 19')
    await expect(last).toBeInViewport({ ratio: 0.9 })
    await expect(arrow('right')).toHaveCount(0)

    // A press on the visible half of an entry shows all of it.
    await last.evaluate(entry => entry.closest('.scrolls-x')?.scrollBy(-entry.clientWidth / 2, 0))
    await expect(arrow('right')).toBeVisible()
    // The right half of the entry is cut off now, so its centre lies on the edge. A point near the
    // left corner is visible, and Playwright needn't scroll to it, which would hide what the app
    // does.
    await last.click({ position: { x: 10, y: 10 } })
    await expect(arrow('right')).toHaveCount(0)
    await expect(last).toBeInViewport({ ratio: 0.9 })
  })

  for (const variant of ['bottommenu', 'topleftmenu']) {
    test(`the mouse wheel scrolls through twenty long entries of "${variant}"`, async ({ page }) => {
      await withTwentyLongEntries(page)
      await openVariant(page, variant, '/web/')
      await menuEntryLocator(page, 'Home').hover()
      await expect(menuEntryLocator(page, 'Section 19')).not.toBeInViewport()
      // A vertical turn of the wheel has to move a horizontal menu. The distance is far longer
      // than the menu needs, so it stops at the end.
      await page.mouse.wheel(0, 9000)
      await expect(menuEntryLocator(page, 'Section 19')).toBeInViewport({ ratio: 0.9 })
    })
  }

  test("the browser's back button closes one page after another, and leaves the site from Home", async ({
    page,
    host,
    signedIn,
  }) => {
    // Puts another address into the history before the app, so that there is a place to which the
    // last Back can lead.
    await page.goto('data:text/html,elsewhere')
    const elsewhere = page.url()
    await signedIn('Home', '/web/')
    const address = page.url()
    await menuEntryLocator(page, 'Series').click()
    // Adds a third page above Home and Series, so that two presses of Back have to close one page
    // each.
    await host.call('navigation', 'push', 'Movie', { contentId: 'm18' })
    await expectRoute(page, 'Movie')
    await pressBrowserBack(page)
    await expectRoute(page, 'Series')
    await pressBrowserBack(page)
    await expectRoute(page, 'Home')
    // Taken after both pages are closed, to be compared once another page has been opened and left
    // through the menu.
    const entries = await page.evaluate(() => history.length)

    // A page that is left through the menu removes its history entry as well.
    await menuEntryLocator(page, 'Series').click()
    await page.waitForFunction(() => history.state !== null)
    await menuEntryLocator(page, 'Home').click()
    // The history steps back some time after the click. The state is null again as soon as the
    // entry of Series is no longer the current one.
    await page.waitForFunction(() => history.state === null)
    expect([page.url(), await page.evaluate(() => history.length)]).toEqual([address, entries])
    // A single step must leave the app. An entry left behind by Series would keep the browser on
    // Home.
    await page.goBack()
    expect(page.url()).toBe(elsewhere)
  })

  test("a page that closes while another site loads doesn't cancel that navigation", async ({ page, signedIn }) => {
    await signedIn('Home', '/web/')
    await menuEntryLocator(page, 'Series').click()
    await page.waitForFunction(() => history.state !== null)
    // The answer comes after one second, and the click on Home after 300 ms. Series is thus closed
    // while the new address is still loading, and stepping back in the history at that moment
    // would cancel the load.
    await page.route('**/elsewhere', async route => {
      await wait(1000)
      await route.fulfill({ contentType: 'text/html', body: 'Elsewhere' })
    })
    // The click is scheduled inside the page and evaluate returns at once, because the test itself
    // is busy with goto when it happens.
    await menuEntryLocator(page, 'Home').evaluate((home: HTMLElement) => void setTimeout(() => home.click(), 300))
    await page.goto('/elsewhere')
    await expect(page.getByText('Elsewhere')).toBeVisible()
  })

  test('all open pages adapt to a resized window, and keep their titles', async ({ page, host, signedIn }) => {
    await signedIn('Home', '/web/')
    await expectHomeLoaded(page)
    // A locator is looked up anew at each use, so this one means the button of whichever page is
    // in front at the time.
    const play = currentPage(page)
      .getByRole('button', { name: /^(Play|Watch now|Continue)/ })
      .first()
    // Returns a function, as expect.poll needs one to measure again. A missing element counts as 0
    // and the poll continues.
    const heightOf = (element: Locator) => async () => (await element.boundingBox())?.height ?? 0
    const films = [
      { id: 'm18', text: 'From the roofs of' },
      { id: 'm3', text: 'five strangers play cards' },
    ]
    // Both films stay open above Home, which makes three pages with m3 in front.
    for (const { id, text } of films) {
      await host.call('navigation', 'push', 'Movie', { contentId: id })
      await expect(currentPage(page)).toContainText(text)
    }
    const [barHeight, playHeight] = [await heightOf(bar(page))(), await heightOf(play)()]
    const hero = page.getByTestId('slider_landscape_main_view_container')
    await expect(hero).toHaveCSS('width', '1280px')

    await page.setViewportSize({ width: 1920, height: 1080 })
    // The window grows from 1280 to 1920 pixels, and sizes grow with it by the same factor of 1.5.
    await expect.poll(heightOf(bar(page))).toBeCloseTo(1.5 * barHeight, 0)
    // The film opened last is in front, so the list is walked backwards, and each Back uncovers
    // the next page to be checked.
    for (const { text } of films.reverse()) {
      await expect.poll(heightOf(play)).toBeCloseTo(1.5 * playHeight, 0)
      await expect(currentPage(page)).toContainText(text)
      // A covered page keeps its size, so that it doesn't request its images in another one.
      await expect(hero).toHaveCSS('width', '1280px')
      await pressBrowserBack(page)
    }
    await expectRoute(page, 'Home')
    // Home takes the new width once it is in front again.
    await expect(hero).toHaveCSS('width', '1920px')
  })

  test('a film that is left in full screen returns to an unchanged page', async ({ page, host, signedIn }) => {
    await signedIn('Home', '/web/')
    await expectHomeLoaded(page)
    await host.call('navigation', 'push', 'Movie', { contentId: 'm3' })
    const play = currentPage(page).getByRole('button', { name: /^(Play|Continue)/ })
    await play.click()
    await expectPlaying(page)
    await pressBrowserBack(page)
    // Each size is listed once, because the rails get more tiles in the meantime.
    const sizes = () =>
      currentPage(page)
        .locator('.text')
        .evaluateAll(texts => [...new Set(texts.map(text => getComputedStyle(text).fontSize))].sort())
    await expectRoute(page, 'Movie')
    // Measured after one visit to the player without full screen, so that the second visit differs
    // from it in the full screen alone.
    const before = await sizes()

    await play.click()
    await expectPlaying(page)
    await page.mouse.move(640, 300)
    await page.locator('[data-focus-key="fullscreen"]').click()
    const isFullScreen = () => page.evaluate(() => document.fullscreenElement !== null)
    // The browser enters full screen some time after the click, so the window is resized only when
    // that has happened.
    await expect.poll(isFullScreen).toBe(true)
    // The window gets its full screen size from the test, and the wait below makes sure that the
    // page has seen it before Back is pressed.
    await resizeFullScreen(page, 1920, 1080, false)
    await expect.poll(() => page.evaluate(() => innerWidth)).toBe(1920)
    await pressBrowserBack(page)
    await expectRoute(page, 'Movie')
    await expect.poll(isFullScreen).toBe(false)
    // The page is in front before the window has its former size again.
    await expect.poll(sizes).not.toEqual(before)
    // With the former window size restored, the text of the page must have exactly the sizes it
    // had before.
    await resizeFullScreen(page, 1280, 720, false)
    await expect.poll(sizes).toEqual(before)
  })

  test('the text menu at the top left fades out for a trailer, and returns after it', async ({ page, host }) => {
    await host.preset('performance', { flags: { heroMode: 'static', chromeAnimations: true } })
    await openVariant(page, 'topleftmenu', '/web/')
    const menu = page.getByTestId('topleft_menu_view_container')
    await expect(menu).toBeVisible()
    await host.call('navigation', 'push', 'Movie', { contentId: 'm41' })
    await expectRoute(page, 'Movie')
    // A busy machine may render no frame of the animation, so its name is read as soon as the class changes.
    const fadeOut = await menu.evaluateHandle(({ parentElement: container }) => {
      // The object lives on in the page and the test holds a handle to it, so the name can still
      // be read after the menu has been removed.
      const recorded = { animation: '' }
      new MutationObserver(() => {
        // Reading the computed style here applies the new class at once, and so gives the name of
        // the animation without waiting for a frame.
        recorded.animation = getComputedStyle(container!).animationName
      }).observe(container!, { attributeFilter: ['class'] })
      return recorded
    })
    await currentPage(page).getByRole('button', { name: 'Trailer', exact: true }).click()
    await expect(menu).toHaveCount(0)
    expect(await fadeOut.jsonValue()).toEqual({ animation: 'fade-up-out' })
    // Back ends the trailer and not the page, so the menu returns while the route is still Movie.
    await pressBrowserBack(page)
    await expect(menu).toBeInViewport({ ratio: 0.99 })
    await expectRoute(page, 'Movie')
  })

  test('the header of a page shows a running clock or a wide logo', async ({ page, picture }) => {
    // A fixed time of 19:05:10 makes the pictures repeatable. One minute later it is 19:06:10, so
    // the shown minute has to change. The pattern allows for 12 and 24 hours.
    await page.clock.install({ time: new Date(new Date().setHours(19, 5, 10)) })
    await openVariant(page, 'logos', '/web/')
    await menuEntryLocator(page, 'Series').click()
    const clock = page.getByTestId('logotime_text_label')
    await expect(clock).toHaveText(/^(07|19):\d\d/)
    const before = (await clock.textContent()) ?? ''
    await page.clock.fastForward(60_000)
    await expect(clock).not.toHaveText(before)
    await expect(page.getByTestId('logotime_image_element')).toHaveCount(0)
    await picture('logo-time')
    await menuEntryLocator(page, 'Channels').click()
    await expect(page.getByTestId('logowide_view_container').locator('img')).toBeVisible()
    await picture('logo-wide')
  })
})

test('on a television, a top bar covers no headings, and the search shows its last row completely', async ({
  page,
  remote,
  host,
}) => {
  await openVariant(page, 'topmenu', '/')
  const bar = page.getByTestId('top_menu_view_container')
  const { height: barHeight } = await boxOf(bar)
  await openScreen(page, 'Favorites')
  const heading = railOf(page, 'Films').getByRole('heading')
  await settledFocusBox(page)
  // The heading has to begin below the bar, both when the page opens and after the focus has gone
  // down a row and come back.
  expect((await boxOf(heading)).y).toBeGreaterThan(barHeight)
  await remote.press('down', 'up')
  await settledFocusBox(page)
  await expect(bar).toBeVisible()
  expect((await boxOf(heading)).y).toBeGreaterThan(barHeight)

  await host.call('navigation', 'showTitle', 'Movies', 'm1')
  await expect(railOf(page, 'More like this')).toBeAttached()
  await expect(bar).toBeVisible()
  await goDownToRail(page, remote, 'More like this')
  // Further down the page the bar makes room for the rows and is removed from the document.
  await expect(bar).toHaveCount(0)

  await openScreen(page, 'Search')
  await remote.expectFocus('keyboard-key-a')
  const last = 'Trending series'
  await expect(railOf(page, last)).toBeAttached()
  // Counted from the key "a", which is why the focus is awaited there first. From here the way
  // leads down to the last row.
  await remote.press(...Array<'right'>(6).fill('right'))
  await goDownToRail(page, remote, last)
  await expect(railOf(page, last).locator('.caption').first()).toBeInViewport({ ratio: 0.99 })
})

test('pills choose the category of the grid below them', async ({ page, remote, signedIn, picture }) => {
  await signedIn()
  await expectHomeLoaded(page)
  await page.evaluate("location.hash = 'Series'")
  const pills = currentPage(page).getByTestId(/^navigation_menu_category_button/)
  // The locator combines both conditions and is looked up at each use, so it follows the mark from
  // one pill to another.
  const chosen = pills.and(page.locator('[aria-current]'))
  const tiles = currentPage(page).getByTestId(/^item_series.*_pressable_element/)
  await expect(tiles.first()).toBeVisible()
  await expect(chosen).toHaveAttribute('data-focused')
  const before = await chosen.innerText()

  await remote.press('right', 'select')
  await expect(chosen).not.toHaveText(before, { useInnerText: true })
  // The number in brackets on the pill has to equal the number of tiles: "Comedy (12)" asks for
  // twelve.
  await expect(tiles).toHaveCount(Number(/\((\d+)\)/.exec(await chosen.innerText())![1]))
  await expect(chosen).toHaveAttribute('data-focused')
  await picture('category-pills')
  await remote.press('down')
  await expect(tiles.and(page.locator('[data-focused]'))).toBeAttached()
  // Up from the grid has to return to the chosen pill, not to the first one or to whichever is
  // nearest.
  await remote.press('up')
  await expect(chosen).toHaveAttribute('data-focused')
  // With n pills the first is at most n - 1 steps away, so n presses are enough to get past it
  // into the menu. Further presses must leave the focus there.
  await remote.press(...Array<'left'>(await pills.count()).fill('left'))
  await remote.expectFocus('menuitem-Series')
})

for (const [name, device, build] of [
  ['phone', phone, '/phone/'],
  ['tablet', tablet, '/phone/'],
  ['browser', browser, '/web/'],
] as const) {
  test.describe(name, () => {
    test.use({ ...device, deviceScaleFactor: 1 })

    test('bars can float at a distance from the edges, and a top bar can consist of capsules', async ({
      page,
      picture,
    }) => {
      await openVariant(page, 'floating', build)
      const menu = page.getByRole('navigation')
      const { x, y, width, height } = await boxOf(menu)
      const window = page.viewportSize()!
      // The smallest of the four distances decides. In a window of 412 by 839, a bar at 12, 777
      // that is 388 wide and 50 high is 12 away from the left, right and lower edges, which
      // passes.
      expect(Math.min(x, y, window.width - x - width, window.height - y - height)).toBeGreaterThan(9)
      await expect(page.getByText('Top picks')).toBeAttached()
      await picture(`floating-${name}`)
      // Capsules are a form of the top bar, so the phone is done here.
      if (name === 'phone') return

      await openVariant(page, 'capsules', build)
      // The bar itself is transparent and the list of entries inside it has a background of its
      // own, which is what makes it a separate capsule.
      await expect(menu).toHaveCSS('background-color', 'rgba(0, 0, 0, 0)')
      await expect(page.getByTestId('top_menu_scrollview_view_container')).toHaveCSS(
        'background-color',
        'rgb(8, 12, 23)',
      )
      await expect(page.getByText('Top picks')).toBeAttached()
      await picture(`capsules-${name}`)
    })
  })
}
