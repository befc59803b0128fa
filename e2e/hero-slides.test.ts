/*
 * Checks the large hero at the top of a page: how its slides change by timer, key, mouse and
 * finger, and how it collapses over a grid and expands again. Changed descriptors and intercepted
 * lists are set up before the sign-in, so that they already apply when the page first loads them.
 * The timed tests then stop the page's clock and advance it by hand, which makes a slide change
 * due at a known moment, between 7 and 8.1 seconds after the timer starts. Focus, mouse,
 * visibility and touch decide whether that timer runs.
 */
import type { Page, Route } from '@playwright/test'
import { changeDescriptor } from './steps/changeDescriptor'
import { browser, phone, rotateDevice, tablet } from './steps/devices'
import { expect, test } from './steps/fixtures'
import {
  button,
  changeHero,
  description,
  expectHeroImagesLoaded,
  expectSlide,
  hero,
  inCurrentSlide,
  pagingDot,
  setHeroList,
} from './steps/heroSteps'
import { expectHomeLoaded } from './steps/homeLoaded'
import { accessibleName, focused, goToRail, railOf } from './steps/railSteps'
import type { Remote } from './steps/remote'
import { expectRoute } from './steps/route'
import { settledFocusBox } from './steps/settledFocusBox'
import { profileAt, signInAddress } from './steps/signInSteps'
import { stopClock } from './steps/stopClock'
import { createTouchInput } from './steps/touchInput'

const PROMOTION_INDEX = 6

const layout = (page: Page) => page.getByTestId('collapsible_hero_layout')
const tile = (page: Page, index: number) => button(page, `grid-${index}`)
const expectSnap = (page: Page, state: string) => expect(layout(page)).toHaveAttribute('data-snap', state)
/** Waits until the dots have the browser's focus. By then, the hero has stopped the timer for its next slide. */
async function stopClockOnDots(page: Page): Promise<void> {
  await expect(button(page, 'swiper-pagination')).toBeFocused()
  await stopClock(page)
}
/** Moves the focus to the first slide, and stops the page's clock. */
async function stopClockOnFirstSlide(page: Page, remote: Remote): Promise<void> {
  await remote.press('down')
  await stopClockOnDots(page)
  // A dispatched click reaches the dot without moving the mouse. It makes slide 0 the starting
  // point, however many slides have changed before the clock stopped. The press on up then takes
  // the focus off the dots, so the timer can run again.
  await pagingDot(page, 0).dispatchEvent('click')
  await remote.press('up')
}
const scrolled = (page: Page) =>
  layout(page)
    .locator('.scrolls-y')
    .evaluate(list => list.scrollTop)

/** Turns the films page into a hero over a grid. */
const setHeroOverGrid = (page: Page, change = (_hero: Record<string, unknown>) => {}) =>
  changeDescriptor(page, ({ screens, extrascreens }) => {
    const home = screens!.find(({ type }) => type === 'Home')!
    const movies = screens!.find(({ type }) => type === 'Movies')!
    const kids = extrascreens!.find(({ type }) => type === 'Kids')!
    // Movies gets the same hero array as Home, not a copy, so the change below to Home's hero
    // applies to Movies too.
    Object.assign(movies, { hero: home.hero, content: kids.content })
    change(home.hero![0]!.sliders!)
  })

/** The hero over the grid has no titles until the returned function is called. */
async function setLateHeroOverGrid(page: Page) {
  let isAvailable = false
  // With slides emptied, the list is the hero's only source of slides, so the 503 leaves it with
  // nothing to show.
  await setHeroOverGrid(page, hero => Object.assign(hero, { slides: [] }))
  await page.route(/hero_list\.json/, route => (isAvailable ? route.continue() : route.fulfill({ status: 503 })))
  // The route checks the flag at every request, so calling this function is enough to let the next
  // one through. The hero can appear only when the page asks for the list again.
  return () => {
    isAvailable = true
  }
}

for (const platform of ['androidtv', 'tizen']) {
  test(`on ${platform} slides change automatically and by key`, async ({ page, remote, host, signedIn, picture }) => {
    // The script runs before the page's own. The empty setter makes a later assignment to PLATFORM
    // go without effect, and the platform is passed as an argument because a function sent to the
    // page can't see the test's variables.
    await page.addInitScript(
      value => Object.defineProperty(window, 'PLATFORM', { get: () => value, set() {} }),
      platform,
    )
    await host.preset('performance', { flags: { heroMode: 'full' } })
    await host.preset('hero', { advances: true })
    await signedIn()
    await expectHomeLoaded(page)
    await expect(hero(page).getByTestId('swiper_swap_view_container')).toHaveCount(platform === 'tizen' ? 1 : 0)
    await remote.press('down')
    await stopClockOnDots(page)
    await pagingDot(page, 0).dispatchEvent('click')
    const first = await description(page).innerText()
    await remote.press('up')
    // After 7 seconds the slide must still be there, and after 8.2 in all it must have changed,
    // which bounds the interval from both sides.
    await page.clock.runFor(7000)
    await expectSlide(page, 0)
    await page.clock.runFor(1200)
    await expectSlide(page, 1)
    await expect(description(page)).not.toHaveText(first)
    expect(await remote.focused()).toBe('btn-main')

    // No key press is lost during the animation of a slide, and slides don't change automatically while the dots have
    // the focus.
    await remote.press('down', 'right', 'right', 'left', 'left', 'left')
    // The presses start on slide 1: down goes to the dots, right twice leads to 3, and left three
    // times back to 0. A lost press would end on another slide and another text.
    await expect(description(page)).toHaveText(first)
    // Left from slide 0 wraps round to the last one, 6. The 20 seconds would be enough for two
    // automatic changes.
    await remote.press('left')
    await page.clock.runFor(20_000)
    await expectSlide(page, PROMOTION_INDEX)
    await expect(inCurrentSlide(page, 'slide_promo_visual_container')).toBeInViewport({ ratio: 0.99 })
    await expectHeroImagesLoaded(page)
    await picture(`slider-promotion-${platform}`)
    await remote.press('up')
    expect(await remote.focused()).toBe('swiper-pagination')

    // A promotion has no buttons. If it appears automatically, the focus moves to the dots.
    await remote.press('left', 'up')
    expect(await remote.focused()).toBe('btn-main')
    await page.clock.runFor(8200)
    await expectSlide(page, PROMOTION_INDEX)
    await remote.expectFocus('swiper-pagination')
    await page.clock.runFor(20_000)
    await remote.press('down')
    await remote.expectFocus('home-rail-0-0')
    await expectSlide(page, PROMOTION_INDEX)
  })
}

test('on the next slide the focus stays on the same button, or moves to the first if that one is missing', async ({
  page,
  remote,
  host,
  signedIn,
}) => {
  await host.preset('hero', { advances: true })
  await setHeroList(page, 'Movies', 'featured')
  // The first film is for sale, the others are free.
  await page.route(/featured_list\.json/, route =>
    route.fulfill({ json: [{ items: ['m6', 'm26', 'm25'].map(_id => ({ _id })) }] }),
  )
  await signedIn()
  await expect(page.locator('[data-filling]')).toHaveCount(0)
  await expect(hero(page).locator('[data-focused]')).toBeAttached()
  await stopClockOnFirstSlide(page, remote)
  await remote.expectFocus('purchase_option')
  // The first film's purchase button has no counterpart on slide 1, so the focus falls back to
  // that slide's first button.
  await page.clock.runFor(8200)
  await remote.expectFocus('btn-main')
  await remote.repeat('right', 5)
  await page.clock.runFor(8200)
  await expectSlide(page, 2)
  await remote.expectFocus('watchlist')
})

test('OK right after an automatic slide change opens the title before it', async ({ page, remote, host, signedIn }) => {
  await host.preset('hero', { advances: true })
  await host.preset('guard', { ms: 600 })
  await changeHero(page, hero => {
    // With this setting off, the button leads to the title's page instead of the player, and the
    // description can be compared there. The other settings of the content are kept.
    hero.content = { ...hero.content, play_directly: false }
  })
  await signedIn()
  await expectHomeLoaded(page)
  await stopClockOnFirstSlide(page, remote)
  const text = await description(page).innerText()
  await page.clock.runFor(8100)
  await expectSlide(page, 1)
  // The clock is still stopped, so on the page no time passes between the check above and this
  // press, however slow the test is. The clock has to go on afterwards for the page's timers to
  // work during the navigation.
  await remote.press('select')
  await page.clock.resume()
  await expectRoute(page, 'Movie')
  await expect(page.locator('[data-route="Movie"]')).toContainText(text.slice(0, 40))
})

test('the buttons fade out before an automatic slide change, which a key press cancels', async ({
  page,
  remote,
  host,
  signedIn,
}) => {
  await host.preset('hero', { advances: true })
  await signedIn()
  await expectHomeLoaded(page)
  await stopClockOnFirstSlide(page, remote)
  const buttons = hero(page).getByTestId('slider_landscape_button_row_view_container')
  await expect(buttons).toHaveCSS('opacity', '1')
  // The page's clock doesn't control CSS animations.
  const session = await page.context().newCDPSession(page)
  // At rate 0 a fade-out can start but never end. The slide change waits for that end, so slide 0
  // is still there after 8.1 seconds, which are otherwise enough for a change.
  await session.send('Animation.setPlaybackRate', { playbackRate: 0 })
  await page.clock.runFor(8100)
  expect(await buttons.evaluate(row => row.getAnimations().length)).toBe(1)
  await expectSlide(page, 0)
  await remote.press('right')
  expect(await buttons.evaluate(row => row.getAnimations().length)).toBe(0)
  await session.send('Animation.setPlaybackRate', { playbackRate: 1 })
  await page.clock.runFor(8100)
  await expectSlide(page, 1)
  await expect(buttons).toHaveCSS('opacity', '1')
})

test('the link preview describes the focused title, but shows only the image of a promotion', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await changeDescriptor(page, ({ screens }) => {
    const home = screens!.find(({ type }) => type === 'Home')!
    const linked = home.content!.find(entry => entry?.widescreen_rails?.content?.link_to_hero)!
    // A copy of Home's promotion is put at position 1, behind the first title of the linked
    // preview, so one press on right reaches it. Home is then reduced to this rail.
    linked.widescreen_rails!.slides = [{ ...home.hero![0]!.sliders!.slides![0], position: 1 }]
    home.content = [linked]
  })
  await signedIn()
  await goToRail(page, remote, 'A closer look')
  const texts = page.getByTestId('compact_hero_band_text_view_container')
  await expect(texts).toContainText(await accessibleName(focused(page)))
  await expect(texts.getByTestId(/description_.*_text_label/)).toBeInViewport({ ratio: 0.99 })
  await remote.press('right')
  await expect(page.getByTestId('slide_promo_compact_image')).toHaveAttribute('data-loaded')
  await expect(texts).toHaveCount(0)
  await picture('linked-promotion')
})

test('a hero over a grid collapses and expands', async ({ page, remote, host, signedIn, picture }) => {
  await signedIn()
  await expectHomeLoaded(page)
  await host.call('navigation', 'push', 'ExtraScreen', { extraType: 'Kids' })
  await expect(layout(page).locator('[data-focus-key="btn-main"]')).toHaveAttribute('data-focused')
  await expect(tile(page, 0)).toBeAttached()
  expect((await hero(page).boundingBox())?.height).toBe(972)
  await expectHeroImagesLoaded(page)
  await picture('sleek')
  await remote.press('down', 'down')
  await expect(layout(page).locator('[data-focus-key^="grid-"][data-focused]')).toBeInViewport({ ratio: 0.99 })
  await expect(hero(page)).not.toBeInViewport()
  await picture('sleek-collapsed')
  // Some televisions cut off the outer 5 % of the screen.
  await expect.poll(async () => (await tile(page, 1).boundingBox())?.y).toBeGreaterThanOrEqual(54)
  // The keys are pressed during the animations.
  await remote.press('up', 'down', 'up')
  // The presses lead from the grid to the dots, back to the grid and to the dots again. The last
  // one decides, even though the animations of the earlier ones haven't ended.
  await remote.expectFocus('swiper-pagination')
  await expect(hero(page)).toBeInViewport({ ratio: 0.99 })
})

test('a collapsed hero without dots can be reached again', async ({ page, remote, signedIn }) => {
  await setHeroOverGrid(page, hero => Object.assign(hero, { slides: [] }))
  // One title and no promotions make a single slide, which has no dots. One press on down
  // therefore goes straight from the button to the grid, and up must find the way back without
  // them.
  await page.route(/hero_list\.json/, route => route.fulfill({ json: [{ items: [{ _id: 'm26' }] }] }))
  await signedIn('Movies')
  await expect(tile(page, 0)).toBeAttached()
  await remote.expectFocus('btn-main')
  await remote.press('down')
  await expectSnap(page, 'collapsed')
  await remote.press('up')
  await remote.expectFocus('btn-main')
  await expectSnap(page, 'expanded')
})

test('a hero without titles leaves its space to the grid', async ({ page, remote, signedIn }) => {
  // Only the content is emptied. The slides of the descriptor are left as they are, and without
  // titles they mustn't reserve any space.
  await setHeroOverGrid(page, hero => Object.assign(hero, { content: {} }))
  await signedIn('Movies')
  await remote.expectFocus('grid-0')
  expect((await tile(page, 0).boundingBox())?.y).toBeLessThan(200)
})

test("a hero over a grid whose list loads late appears above the grid, and the viewer's place there is kept", async ({
  page,
  remote,
  signedIn,
  expectedErrors,
}) => {
  expectedErrors.push(/503/)
  const restoreList = await setLateHeroOverGrid(page)
  await signedIn('Movies')
  await remote.expectFocus('grid-0')
  // Down leads from tile 0 to the one below it, 6, as a row has six tiles, and right leads on to
  // 7.
  await remote.press('down', 'right')
  await remote.expectFocus('grid-7')
  const before = await settledFocusBox(page)
  restoreList()
  await expectSnap(page, 'collapsed')
  // The hero must come in collapsed, and leave both the focused tile and its place on the screen
  // exactly as they were.
  expect([await remote.focused(), await settledFocusBox(page)]).toEqual(['grid-7', before])
  await remote.press('select')
  await expectRoute(page, 'Movie')
  await remote.press('back')
  await remote.expectFocus('grid-7')
  await remote.press('up', 'up')
  await remote.expectFocus('swiper-pagination')
  await expect(hero(page)).toBeInViewport({ ratio: 0.99 })
})

test('the titles behind the profile picker change automatically, and are different for a child', async ({
  page,
  remote,
  host,
  picture,
}) => {
  await host.preset('hero', { advances: true })
  // The clock is installed before the page loads, so that the page's timers are under its control
  // from the start.
  await page.clock.install()
  await page.goto(signInAddress('demo'))
  const logo = page.getByTestId('profiles_hero_meta').getByRole('img')
  const currentTitle = () => logo.getAttribute('alt')
  await expect(logo).toHaveAttribute('data-loaded')
  await expect(page.getByTestId('profiles_hero').locator('img:not([data-loaded])')).toHaveCount(0)
  await picture('picker-hero')
  const first = await currentTitle()
  await page.clock.runFor(8100)
  await expect.poll(currentTitle).not.toBe(first)
  await expect(profileAt(page, 0)).toHaveAttribute('data-focused')

  // The wait begins before the key presses, because a request sent in between would be missed.
  // Moving the focus to the child's profile is enough to ask for the list, without choosing the
  // profile.
  const kidsList = page.waitForRequest(/kids_list/)
  await remote.press('right', 'right')
  await kidsList
  await expect(page.getByTestId('profiles_hero')).toHaveCount(1)
  await expect(logo).toBeVisible()
})

test.describe('in a browser', () => {
  test.use(browser)

  test('slides change automatically, but not under the mouse, out of view or while a screen reader reads them', async ({
    page,
    host,
    signedIn,
    picture,
  }) => {
    await host.preset('hero', { advances: true })
    await signedIn('Home', '/web/')
    await expectHomeLoaded(page)
    await expectHeroImagesLoaded(page)
    await picture('slider-browser')
    // The mouse is on a dot before the clock stops, so no slide can change in between. The click
    // then sets slide 2 while the mouse keeps holding the timer.
    await pagingDot(page, 2).hover()
    await stopClock(page)
    await pagingDot(page, 2).click()
    await page.clock.runFor(20_000)
    await expectSlide(page, 2)

    // A drag that begins and ends on a button doesn't press it.
    const { x, y } = (await button(page, 'btn-main').boundingBox())!
    await page.mouse.move(x + 10, y + 10)
    await page.mouse.down()
    // The mouse goes 590 pixels to the right and returns to 2 pixels from its start. For the
    // browser, press and release on the same button count as a click, which the hero has to
    // ignore. As the clock is stopped, the 200 ms before the release are run by hand.
    await page.mouse.move(x + 600, y + 10, { steps: 3 })
    await page.mouse.move(x + 12, y + 10, { steps: 3 })
    await page.clock.runFor(200)
    await page.mouse.up()
    await expectSlide(page, 2)
    await expectRoute(page, 'Home')

    await page.mouse.move(400, 715)
    await page.clock.runFor(8100)
    await expectSlide(page, 3)
    await page.mouse.wheel(0, 900)
    await expect(hero(page)).not.toBeInViewport()
    await page.clock.runFor(20_000)
    await expectSlide(page, 3)

    // A screen reader can move the browser's focus. The slide that it reads must stay, and Enter opens the title that
    // it reads.
    await page.mouse.wheel(0, -900)
    await expect(hero(page)).toBeInViewport()
    await button(page, 'btn-main').evaluate(element => element.focus())
    await page.clock.runFor(20_000)
    await expectSlide(page, 3)
    const third = page.locator('[data-focus-key^="Widescreen-0"]').nth(2)
    // A focus set by script stands for the screen reader's. The page's own focus, shown by
    // data-focused, has to follow it, or Enter could open another title.
    await third.evaluate(element => element.focus())
    await expect(third).toHaveAttribute('data-focused')
    await page.keyboard.press('Enter')
    await expectRoute(page, 'Movie')
  })

  test('a slide with the focus stays, and with reduced motion every slide stays', async ({ page, host }) => {
    await host.preset('hero', { advances: true })
    await page.goto(signInAddress('demo', '/web/'))
    // Enter chooses the focused profile, so it is pressed only once a profile has the focus. On
    // this path by keyboard, the focus ends on the hero's button and holds the slide there.
    await expect(profileAt(page, 0)).toHaveAttribute('data-focused')
    await page.keyboard.press('Enter')
    await expectHomeLoaded(page)
    await expect(button(page, 'btn-main')).toBeFocused()
    await stopClock(page)
    await page.clock.runFor(20_000)
    await expectSlide(page, 0)
    await page.mouse.move(400, 700)
    await page.mouse.move(400, 715)
    await page.clock.runFor(9000)
    await expectSlide(page, 1)
    await page.emulateMedia({ reducedMotion: 'reduce' })
    await pagingDot(page, 2).click()
    await page.mouse.move(400, 715)
    await page.clock.runFor(20_000)
    await expectSlide(page, 2)
  })

  test('a slide stays when Back has returned the focus to it, even after a click', async ({ page, host, signedIn }) => {
    await host.preset('hero', { advances: true })
    await signedIn('Home', '/web/')
    await button(page, 'btn-main').click()
    await expectRoute(page, 'Movie_Player')
    // The mouse leaves the button while the player is open. After the return, it is the focus that
    // has to hold the slide, not the mouse.
    await page.mouse.move(400, 715)
    await expect(async () => {
      await page.keyboard.press('Escape')
      await expectRoute(page, 'Home')
    }).toPass()
    await expect(button(page, 'btn-main')).toBeFocused()
    // The clock ran until here, so the index of the slide isn't known. The label of its button
    // shows instead whether the slide has stayed.
    const title = await button(page, 'btn-main').getAttribute('aria-label')
    await stopClock(page)
    await page.clock.runFor(20_000)
    await expect(button(page, 'btn-main')).toHaveAttribute('aria-label', title!)
  })

  test("a hero that loads late doesn't take the focus from the rails", async ({ page, remote, signedIn }) => {
    // The route is handed out unanswered, which keeps the request pending until the test continues
    // it. The promise takes only the first request, and a second one would get no answer at all.
    const heldRequest = new Promise<Route>(resolve => void page.route(/hero_list\.json/, resolve))
    await signedIn('Home', '/web/')
    const request = await heldRequest
    await remote.expectFocus('menuitem-Home')
    await expect(page.locator('[data-focus-key^="Widescreen-0"]').first()).toBeAttached()
    await remote.press('down')
    await expect.poll(remote.focused).toMatch(/^Widescreen-/)
    // The hidden top menu reappears when the focus moves to it.
    const bar = page.getByTestId('top_menu_view_container')
    await expect(bar).toBeHidden()
    await remote.press('up')
    await remote.expectFocus('menuitem-Home')
    await expect(bar).toBeVisible()
    await remote.press('down')
    await request.continue()
    await expect(button(page, 'btn-main')).toBeAttached()
    // The focus is back on the rails before the list arrives. The check comes once the hero's
    // button exists, because only then could the hero have taken the focus.
    expect(await remote.focused()).toMatch(/^Widescreen-/)
  })

  test("the mouse wheel collapses and expands the hero, but moving the mouse doesn't", async ({
    page,
    signedIn,
    picture,
  }) => {
    await setHeroOverGrid(page)
    await signedIn('Movies', '/web/')
    await expect(tile(page, 1)).toBeAttached()
    await expectHeroImagesLoaded(page)
    const { x, y } = (await tile(page, 1).boundingBox())!
    expect(y).toBeLessThan(700)
    await page.mouse.move(x + 40, y + 10)
    await expect(tile(page, 1)).toHaveAttribute('data-focused')
    await picture('collapsible-browser')
    // The mouse gives the tile the focus without collapsing the hero, unlike the keys of a remote
    // control.
    await expectSnap(page, 'expanded')
    await page.mouse.wheel(0, 12)
    await expect(hero(page)).not.toBeInViewport()
    // The wheel step that collapses the hero mustn't also scroll the grid.
    expect(await scrolled(page)).toBe(0)
    await page.mouse.move(640, 400)
    // 100 pixels upwards aren't enough to expand the hero. It takes the further 170 below.
    await page.mouse.wheel(0, -100)
    await picture('collapsible-browser-collapsed')
    await expectSnap(page, 'collapsed')
    await page.mouse.wheel(0, -170)
    await expectSnap(page, 'expanded')
  })
})

test.describe('on a phone', () => {
  test.use(phone)

  test('the cards follow the finger, and a vertical drag scrolls the page', async ({ page, signedIn, picture }) => {
    await signedIn('Home', '/phone/')
    await expectHomeLoaded(page)
    await expectHeroImagesLoaded(page)
    await expect(page.locator('[data-rail]').first()).toBeAttached()
    await picture('slider-phone')
    const card = inCurrentSlide(page, 'single_portrait_background_container')
    const play = inCurrentSlide(page, 'helpers_portrait_button_action_button_pressable_element')
    const initialBox = (await card.boundingBox())!
    const y = (await play.boundingBox())!.y + 20
    const finger = await createTouchInput(page)
    await finger.drag([340, y], [100, y])
    // The card moves as far as the finger, from 340 to 100, which is 240 pixels to the left. The
    // comparison allows a difference of less than half a pixel.
    await expect.poll(async () => (await card.boundingBox())?.x).toBeCloseTo(initialBox.x - 240, 0)
    await picture('slider-phone-dragged')
    const widthOfDot = async (index: number) => (await pagingDot(page, index).boundingBox())!.width
    // During the drag, the widths of the dots show the progress: dot 1 is already the widest, dot
    // 0 is still wider than at rest, and dot 2 is at rest.
    expect(await widthOfDot(1)).toBeGreaterThan(await widthOfDot(0))
    expect(await widthOfDot(0)).toBeGreaterThan(await widthOfDot(2))
    await finger.lift()
    await expectSlide(page, 1)
    await expect.poll(() => card.boundingBox()).toEqual(initialBox)
    await expect.poll(async () => (await widthOfDot(0)) - (await widthOfDot(2))).toBeCloseTo(0)

    // The finger moves 100 pixels up and only 10 sideways, so the page has to scroll and the slide
    // has to stay. It then rests before it lifts, so that the page doesn't go on scrolling by
    // momentum.
    await finger.drag([200, 500], [190, 400])
    await expect.poll(async () => (await card.boundingBox())?.y).toBeLessThan(initialBox.y - 50)
    await page.waitForTimeout(150)
    await finger.lift()
    await expectSlide(page, 1)
    await play.tap()
    await expectRoute(page, 'Movie_Player')
  })

  test('a drag collapses the hero, and a drag at the top of the grid expands it', async ({
    page,
    signedIn,
    picture,
  }) => {
    await setHeroOverGrid(page)
    await signedIn('Movies', '/phone/')
    await expect(tile(page, 0)).toBeInViewport()
    const finger = await createTouchInput(page)
    // 35 pixels are too few to collapse the hero, and the 70 of the next swipe are enough.
    await finger.swipe([200, 400], [200, 365])
    await expectSnap(page, 'expanded')
    await finger.swipe([200, 400], [200, 330])
    await expect(hero(page)).not.toBeInViewport()
    await picture('collapsed-phone')

    await finger.drag([200, 600], [200, 400])
    await expect.poll(() => scrolled(page)).toBeGreaterThan(100)
    await page.waitForTimeout(150)
    await finger.lift()
    // A swipe of 500 pixels brings the grid back to its top, but this gesture must end there. It
    // takes a new one that starts at the top, here of 80 pixels, to expand the hero.
    await finger.swipe([200, 200], [200, 700])
    await expect.poll(() => scrolled(page)).toBe(0)
    await expectSnap(page, 'collapsed')
    await finger.swipe([200, 200], [200, 280])
    await expect(hero(page)).toBeInViewport({ ratio: 0.99 })
    await tile(page, 0).tap({ position: { x: 30, y: 10 } })
    await expectRoute(page, 'Movie')
  })

  test('a drag at the top of the grid expands a hero only once its list has loaded', async ({
    page,
    signedIn,
    expectedErrors,
  }) => {
    expectedErrors.push(/503/)
    const restoreList = await setLateHeroOverGrid(page)
    await signedIn('Movies', '/phone/')
    // Without a hero, the layout has no snap state.
    await expect(layout(page)).not.toHaveAttribute('data-snap')
    await expect(tile(page, 0)).toBeInViewport({ ratio: 0.99 })
    await expect(hero(page)).toHaveCount(0)
    const before = await tile(page, 0).boundingBox()
    const finger = await createTouchInput(page)
    // Without a hero, this swipe must have no effect, now or later: when the list loads, the hero
    // comes in collapsed and the tile stays where it is. The same swipe then expands it.
    await finger.swipe([200, 200], [200, 280])
    restoreList()
    await expectSnap(page, 'collapsed')
    expect(await tile(page, 0).boundingBox()).toEqual(before)
    await finger.swipe([200, 200], [200, 280])
    await expect(hero(page)).toBeInViewport({ ratio: 0.99 })
  })

  for (const build of ['/web/', '/phone/'] as const)
    test(`a page of "${build}" that stays in portrait on a rotated phone scrolls and collapses as usual`, async ({
      page,
      signedIn,
      picture,
    }) => {
      await setHeroOverGrid(page)
      await signedIn('Home', build)
      await expectHomeLoaded(page)
      await expectHeroImagesLoaded(page)
      await rotateDevice(page)
      await picture('slider-phone-sideways')
      const { x } = (await hero(page).boundingBox())!
      const finger = await createTouchInput(page)
      // The page is turned against the screen, so its vertical axis lies along the screen's
      // horizontal one. A swipe from 600 to 300 scrolls the page, and the hero's x falls.
      await finger.swipe([600, 200], [300, 200])
      await expect.poll(async () => (await hero(page).boundingBox())?.x).toBeLessThan(x - 100)

      const row = railOf(page, 'Top picks').locator('.scrolls-x')
      await row.scrollIntoViewIfNeeded()
      const box = (await row.boundingBox())!
      const middle = box.x + box.width / 2
      // On the turned page, a vertical swipe moves the rail's cards, while the horizontal one
      // after it scrolls the page and takes the whole rail with it.
      await finger.swipe([middle, 100], [middle, 300])
      await expect.poll(() => row.evaluate(({ scrollLeft }) => scrollLeft)).toBeGreaterThan(100)
      await finger.swipe([middle, 200], [middle - 300, 200])
      await expect.poll(async () => (await row.boundingBox())?.x).toBeLessThan(box.x - 100)

      await page.evaluate(() => {
        location.hash = 'Movies'
      })
      await expect(tile(page, 0)).toBeInViewport()
      await finger.swipe([400, 200], [330, 200])
      await expect(hero(page)).not.toBeInViewport()
      await picture('collapsed-phone-sideways')
    })

  test('slides only change automatically after a touch, because screen readers press without one', async ({
    page,
    host,
    signedIn,
  }) => {
    await host.preset('hero', { advances: true })
    await signedIn('Home', '/phone/')
    await expectHomeLoaded(page)
    await stopClock(page)
    await page.clock.runFor(20_000)
    await expectSlide(page, 0)
    // The tap near the top of the screen serves as the first touch. The slide that stayed for 20
    // seconds without one changes within 9 afterwards.
    await page.touchscreen.tap(200, 20)
    await page.clock.runFor(9000)
    await expectSlide(page, 1)
  })

  test('the profile picker has a poster in the background', async ({ page, picture }) => {
    await page.goto(signInAddress('demo', '/phone/'))
    await expect(page.getByTestId('profiles_hero_meta')).toBeInViewport({ ratio: 1 })
    await expect(page.getByTestId('profiles_hero').locator('img:not([data-loaded])')).toHaveCount(0)
    await picture('picker-hero-phone')
    await profileAt(page, 0).tap()
    await expectRoute(page, 'Home')
  })

  test('a card of the sleek hero shows the remaining rental time', async ({ page, signedIn, picture }) => {
    await setHeroList(page, 'Movies', 'featured', 'sleeks')
    await page.route(/featured_list\.json/, route =>
      route.fulfill({ json: [{ items: [{ _id: 'm19' }, { _id: 'm26' }] }] }),
    )
    await signedIn('Home', '/phone/')
    // The list puts the rented title, m19, first, so its card is the current one. Only the start
    // of the label is compared, and the rest may vary.
    await expect(inCurrentSlide(page, 'helpers_portrait_payperview_text_label')).toHaveText(/^2 days /)
    await expectHeroImagesLoaded(page)
    await picture('sleek-phone')
  })
})

test.describe('on a tablet', () => {
  test.use(tablet)

  test('a collapsed hero stays collapsed when the tablet is rotated, and can be expanded again', async ({
    page,
    signedIn,
  }) => {
    await setHeroOverGrid(page)
    await signedIn('Movies', '/phone/')
    await expect(tile(page, 0)).toBeInViewport()
    const finger = await createTouchInput(page)
    await finger.swipe([500, 600], [500, 450])
    await expectSnap(page, 'collapsed')
    await rotateDevice(page)
    await expect(page.getByTestId('rotation_overlay')).toHaveCount(0)
    await expectSnap(page, 'collapsed')
    await expect(hero(page)).not.toBeInViewport()
    await expect(tile(page, 0)).toBeInViewport({ ratio: 0.99 })
    await finger.swipe([500, 400], [500, 550])
    await expectSnap(page, 'expanded')
    await expect(hero(page)).toBeInViewport()
  })

  test('while Home is idle, the hero and the menu for the other orientation are loaded', async ({ page, signedIn }) => {
    // Both waits begin before the sign-in, so that neither request can be missed. The tablet
    // starts in landscape, where the portrait modules aren't needed yet.
    const loaded = ['PortraitHeroes', 'MyTabBar'].map(name => page.waitForRequest(new RegExp(`/${name}`)))
    await signedIn('Home', '/phone/')
    await Promise.all(loaded)
  })

  for (const kind of ['singles', 'sliders', 'sleeks'] as const) {
    test(`"${kind}" change to their portrait layout when the tablet is rotated`, async ({
      page,
      signedIn,
      picture,
    }) => {
      await changeHero(page, () => {}, kind)
      await signedIn('Home', '/phone/')
      await expect(page.locator('[data-focus-key^="btn-main"]')).toBeInViewport({ ratio: 1 })
      await expectHeroImagesLoaded(page)
      await picture(`${kind}-tablet`)
      // Slide 1 is chosen before the rotation, so that the portrait layout has to start from a
      // slide other than the first.
      await pagingDot(page, 1).tap()
      await expectSlide(page, 1)
      await rotateDevice(page)
      await expect(hero(page).getByTestId('slider_landscape_swiper_view_container')).toBeInViewport({ ratio: 1 })
      await expectHeroImagesLoaded(page)
      await picture(`${kind}-tablet-portrait`)
    })
  }
})
