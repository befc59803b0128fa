// Shared links, push notifications, and devices that are rotated or unfolded.
import type { Locator, Page } from '@playwright/test'
import { browser as desktop, phone, rotateDevice, showKeyboard, tablet } from './steps/devices'
import { typePlaylistName } from './steps/dialogSteps'
import { expect, test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { currentPage, menuEntryLocator, openScreen } from './steps/menuSteps'
import { expectPlaying, setDirectPlayHome, video } from './steps/playerSteps'
import { expectFocusOn } from './steps/railSteps'
import { expectRoute } from './steps/route'
import { chooseFirstProfile, profileAt, signInAddress } from './steps/signInSteps'
import { stopClock } from './steps/stopClock'

const linkTo = (content: string, id: string, type = 'video') =>
  `/web/?sharing=true&type=${type}&content=${content}&id=${id}`

async function expectPreview(page: Page, text: string) {
  await expectRoute(page, 'Sharing')
  await expect(page.getByText(text).first()).toBeVisible({ timeout: 30_000 })
  await expect(page.getByTestId(/^detail_button/)).toHaveCount(0)
  expect(new URL(page.url()).search).toBe('')
}

test.describe('on a phone', () => {
  test.use(phone)

  test('a shared film has a preview for visitors, and opens once they sign in', async ({
    page,
    host,
    signedIn,
    browser,
    baseURL,
  }) => {
    test.slow()
    await page.addInitScript(() => {
      Object.assign(navigator, { share: async ({ url }: ShareData) => Object.assign(window, { sharedLink: url }) })
    })
    await signedIn('Home', '/phone/')
    await host.call('navigation', 'push', 'Movie', { contentId: 'm1' })
    await page
      .getByTestId(/share_button|details_share/)
      .first()
      .tap()
    const link = new URL(linkTo('Movie', 'm1'), baseURL).href
    await expect.poll(() => page.evaluate(() => (window as Window & { sharedLink?: string }).sharedLink)).toBe(link)

    const visitor = await (await browser.newContext({ serviceWorkers: 'block' })).newPage()
    await visitor.goto(link)
    await expectPreview(visitor, 'A night watchwoman finds a ledger')
    if (process.env.PICTURES) await visitor.screenshot({ path: 'pictures/shared-phone.png', animations: 'disabled' })
    await visitor.getByTestId(/^details_back_button/).tap()
    await visitor.getByText('English', { exact: true }).tap()
    await visitor.getByTestId('login_username_input').fill('demo')
    await visitor.getByTestId('login_password_input').fill('demo')
    await visitor.keyboard.press('Enter')
    await chooseFirstProfile(visitor)
    await expectRoute(visitor, 'Movie')
    await visitor.keyboard.press('Escape')
    await expectRoute(visitor, 'Home')
    await visitor.context().close()
  })

  test('a link to an episode of a reel opens Home, and a notification opens its title from the reels player', async ({
    page,
    host,
  }) => {
    await page.goto(`${linkTo('Verticals', 've9-2')}&username=demo&password=demo`)
    await chooseFirstProfile(page)
    await expectRoute(page, 'Home')
    await host.call('navigation', 'open', 'Vertical_Player')
    await expect(page.getByTestId(/^verticals_back_button/)).toBeVisible()
    await host.call('pushMessages', 'press', { data: { action: 'content', contentType: 'Movies', contentId: 'm1' } })
    await expectRoute(page, 'Movie')
    await page.keyboard.press('Escape')
    await expectRoute(page, 'Home')
  })
})

test('a link with another account asks before it replaces the remembered one', async ({ page, remote, picture }) => {
  const usernames: string[] = []
  page.on('request', request => {
    if (request.url().includes('auth/login')) usernames.push(atob(request.postDataJSON().username))
  })
  await page.goto(signInAddress('demo'))
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
  for (const keys of [['select'], ['right', 'select']] as const) {
    await page.goto(signInAddress('trial'))
    await expect(page.getByText('Sign in: trial')).toBeVisible()
    await picture('link-other-account')
    await remote.press(...keys)
    await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
  }
  expect(usernames).toEqual(['demo', 'demo', 'trial'])
})

test.describe('in a browser', () => {
  test.use(desktop)

  test('a link is opened only once, and never a title that the profile may not see', async ({ page, picture }) => {
    const remembered = '&username=demo&password=demo'
    await page.goto(linkTo('Movies', 'm3') + remembered)
    await expect(page.getByText('Kids', { exact: true })).toBeVisible({ timeout: 30_000 })
    await profileAt(page, 2).click()
    await expect(page.locator('[data-rail]').first()).toBeAttached()
    await expectRoute(page, 'Home')

    await page.goto(linkTo('Seasons', 's3') + remembered)
    await chooseFirstProfile(page)
    await expectRoute(page, 'Seasons')
    await page.reload()
    await chooseFirstProfile(page)
    await expect(page.locator('[data-rail]').first()).toBeAttached()
    await expectRoute(page, 'Home')
    await picture('shared-after-reload')
  })

  test('visitors see a preview of a series or an album, and links without a preview lead to the start page', async ({
    page,
    picture,
    expectedErrors,
  }) => {
    expectedErrors.push(/details\/gone_details/)
    await page.goto(linkTo('Seasons', 's3'))
    await expectPreview(page, 'For twelve summers Winnie Plum')
    await picture('shared-desktop')
    await page.goBack()
    await expectRoute(page, 'Language')
    await page.goto(linkTo('Albums', 'al1', 'audio'))
    await expect(page.getByTestId('audiostandard_landsc_view_container')).toBeVisible({ timeout: 30_000 })
    await picture('shared-album-desktop')
    await page.getByTestId(/^details_back_button/).click()
    await expectRoute(page, 'Language')
    await page.goto(linkTo('Movie', 'gone'))
    await expect(page.getByText('This title isn’t available.')).toBeVisible({ timeout: 30_000 })
    for (const link of [linkTo('Movie', 'gone'), linkTo('Movie', 'm1', 'game'), linkTo('Verticals', 'v1')]) {
      await page.goto(link)
      await expect(page.getByText('English', { exact: true })).toBeVisible()
    }
  })
})

test.describe('a push notification', () => {
  test.use(phone)

  test('ends a film, and opens its title above the page before the player', async ({
    page,
    host,
    signedIn,
    remote,
  }) => {
    await setDirectPlayHome(page, 'Movies', ['m1'])
    await signedIn('Home', '/phone/')
    await page.locator('[data-rail] [data-focus-key]').first().tap()
    await expectPlaying(page)
    const message = { action: 'content', contentType: 'Series', contentId: 's3' }
    await host.call('pushMessages', 'press', { id: 'first', data: { ...message, contentId: 3 } })
    await expectPlaying(page)
    await host.call('pushMessages', 'press', { id: 'second', data: message })
    await expectRoute(page, 'Seasons')
    await expect(video(page)).toHaveCount(0)
    await remote.press('back')
    await expectRoute(page, 'Home')
  })
})

test('a page that opens automatically after a film gets the focus, even if the menu had it before', async ({
  page,
  host,
  signedIn,
  remote,
}) => {
  await signedIn()
  await expectHomeLoaded(page)
  await host.call('navigation', 'showTitle', 'Movies', 'm18')
  await expectFocusOn(page, 'Play movie')
  await remote.press('select')
  await expectPlaying(page)
  await host.call('navigation', 'open', 'Home')
  await expectHomeLoaded(page)
  await host.call('navigation', 'showTitle', 'Movies', 'm3')
  await expectFocusOn(page, 'Play movie')

  await remote.press('left')
  await remote.expectFocus('menuitem-Movies')
  await host.call('navigation', 'playTitle', 'Movies', 'm18')
  await expectPlaying(page)
  const data = { action: 'content', contentType: 'Series', contentId: 's3' }
  await host.call('pushMessages', 'press', { id: 'first', data })
  await expectFocusOn(page, 'Continue Season 3 Episode 4')
})

test.describe('a tablet', () => {
  test.use(tablet)

  const endOf = async (element: Locator) => {
    const box = await element.boundingBox()
    return box ? box.y + box.height : Number.NaN
  }

  test('is covered while it rotates, and ignores touches', async ({ page, signedIn, picture }) => {
    await signedIn('Home', '/phone/')
    await expect(page.locator('[data-rail]').first()).toBeAttached()
    const scrim = page.getByTestId('rotation_overlay')
    await stopClock(page)
    await rotateDevice(page)
    await expect(scrim).toHaveCSS('opacity', '1')
    await page.touchscreen.tap(400, 400)
    await picture('tablet-turning')
    await page.clock.runFor(1000)
    await expect(scrim).toHaveCount(0)
    await expectRoute(page, 'Home')
  })

  test('lays out its pages for its orientation', async ({ page, host, signedIn, picture }) => {
    await page.setViewportSize({ width: 820, height: 1180 })
    await signedIn('Search', '/phone/')
    const tile = currentPage(page).locator('[data-rail] [data-focus-key]').first()
    const startOf = async (element: Locator) => (await element.boundingBox())?.x ?? Number.NaN
    await expect.poll(() => startOf(tile)).toBeLessThan(30)
    await rotateDevice(page)
    const menu = page.getByRole('navigation')
    const expectBesideMenu = async (element: Locator) => {
      await expect(menu).toBeVisible()
      const distance = async () => (await startOf(element)) - (await menu.boundingBox())!.width
      await expect.poll(distance).toBeGreaterThan(0)
    }
    await expectBesideMenu(tile)
    await picture('tablet-turned-search')

    await host.call('navigation', 'showTitle', 'Series', 's1')
    const episodes = currentPage(page).getByTestId('miracle_episodes_title')
    await expectBesideMenu(episodes)
    await rotateDevice(page)
    await expect.poll(() => startOf(episodes)).toBeLessThan(60)
    await rotateDevice(page)
    await expectBesideMenu(episodes)
    await picture('tablet-turned-series')

    // A dropdown list that is longer than the window is shortened to fit.
    await page.setViewportSize({ width: 1180, height: 350 })
    await openScreen(page, 'TV Guide')
    await currentPage(page)
      .getByRole('button', { name: /2\d\d\d/ })
      .first()
      .tap()
    const list = page.getByTestId('dropdown_floating_view_container')
    await expect.poll(() => endOf(list)).toBeLessThan(350)
    await picture('tablet-turned-list')
  })

  test('lays out the next page for a split screen that was resized while the viewer was typing', async ({
    page,
    host,
    signedIn,
  }) => {
    await signedIn('Search', '/phone/')
    await currentPage(page).locator('input').first().tap()
    await page.setViewportSize({ width: 1180, height: 400 })
    await host.call('navigation', 'open', 'Home')
    await expect.poll(() => endOf(page.locator('[data-focus-key="btn-main"]').first())).toBeLessThan(400)
  })

  test('shows a dialog above the on-screen keyboard', async ({ page, signedIn, picture }) => {
    await signedIn('My Playlists', '/phone/')
    await page.getByTestId('playlist_tile_1_pressable_element').tap()
    await currentPage(page)
      .getByTestId(/_manage_pressable_element$/)
      .tap()
    await page
      .getByTestId(/^playlist_manage_rename/)
      .first()
      .tap()
    await showKeyboard(page, 420)
    const submit = page.getByTestId('dialog_name_submit_pressable_element')
    await expect.poll(() => endOf(submit)).toBeLessThan(820 - 420)
    await picture('tablet-dialog-keyboard')
  })

  test('keeps the text in a dialog while it rotates, and then updates the layout of the page below', async ({
    page,
    signedIn,
    picture,
  }) => {
    await signedIn('My Playlists', '/phone/')
    await page.getByTestId('playlist_tile_1_pressable_element').tap()
    const field = await typePlaylistName(page, 'tap', 'Night walk')
    const submit = page.getByTestId('dialog_name_submit_pressable_element')
    for (const orientation of ['upright', 'wide', 'upright']) {
      await rotateDevice(page)
      await expect(page.getByTestId('rotation_overlay')).toHaveCount(0)
      await expect(field).toHaveValue('Night walk')
      await expect(submit).toBeInViewport({ ratio: 1 })
      await picture(`tablet-dialog-turned-${orientation}`)
    }
    await submit.tap()
    const name = currentPage(page).getByText('Night walk').first()
    await expect(name).toBeVisible()
    await expect.poll(async () => (await name.boundingBox())?.x).toBeLessThan(60)
    await picture('tablet-dialog-turned-closed')
  })

  test('shows the whole assistant above the on-screen keyboard', async ({ page, picture }) => {
    await page.goto('/phone/?packageid=com.velqora.assistant')
    await page.getByText('English', { exact: true }).tap()
    await page.getByTestId('assistant_bubble_pressable_element').tap()
    const field = page.getByTestId('assistant_input')
    await expect(field).toBeVisible()
    await showKeyboard(page, 420)
    await expect.poll(() => endOf(field)).toBeLessThan(820 - 420)
    await expect(page.getByTestId('assistant_close_pressable_element')).toBeInViewport({ ratio: 1 })
    await picture('tablet-assistant-keyboard')
  })
})

test.describe('a phone', () => {
  test.use(phone)

  test('turns its pages while it is held sideways, but not above a keyboard or when it unfolds', async ({ page }) => {
    await page.goto('/phone/')
    for (const [width, height, transform] of [
      [839, 412, /^matrix/],
      [412, 360, 'none'],
      [839, 412, /^matrix/],
      [883, 736, 'none'],
    ] as const) {
      await page.setViewportSize({ width, height })
      await expect(page.locator('#root')).toHaveCSS('transform', transform)
    }
  })

  test('that unfolds scales its menu and pages to the new width', async ({ page, signedIn, picture }) => {
    await signedIn('Home', '/phone/')
    const tile = currentPage(page).locator('[data-rail] [data-focus-key]').first()
    const widthOf = async (element: Locator) => (await element.boundingBox())?.width ?? Number.NaN
    await expect(tile).toBeAttached()
    const folded = await widthOf(tile)
    await page.setViewportSize({ width: 701, height: 817 })
    await expect.poll(async () => (await widthOf(tile)) / folded).toBeCloseTo(701 / 412, 1)
    await expect(menuEntryLocator(page, 'Home').getByTestId('bottom_text_label')).toBeInViewport({ ratio: 1 })
    await picture('phone-unfolded')
  })
})
