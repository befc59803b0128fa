// Ways into the application from outside: a shared link, a notification. And devices that turn or unfold.
import type { Locator, Page } from '@playwright/test'
import { browser as desktop, phone, rotateDevice, showKeyboard, tablet } from './steps/devices'
import { typeListName } from './steps/dialogSteps'
import { expect, test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { currentPage, menuEntryLocator, openScreen } from './steps/menuSteps'
import { expectPlaying, homeThatPlays, video } from './steps/playerSteps'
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

  test('a film is shared, seen by strangers, and theirs once they sign in', async ({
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

    const stranger = await (await browser.newContext({ serviceWorkers: 'block' })).newPage()
    await stranger.goto(link)
    await expectPreview(stranger, 'A night watchwoman finds a ledger')
    if (process.env.PICTURES) await stranger.screenshot({ path: 'pictures/shared-phone.png', animations: 'disabled' })
    await stranger.getByTestId(/^details_back_button/).tap()
    await stranger.getByText('English', { exact: true }).tap()
    await stranger.getByTestId('login_username_input').fill('demo')
    await stranger.getByTestId('login_password_input').fill('demo')
    await stranger.keyboard.press('Enter')
    await chooseFirstProfile(stranger)
    await expectRoute(stranger, 'Movie')
    await stranger.keyboard.press('Escape')
    await expectRoute(stranger, 'Home')
    await stranger.context().close()
  })

  test('a link to an episode of a reel leads Home, and a notification leads on from a reel', async ({ page, host }) => {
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

test('a link with another account asks before that takes the place of the remembered one', async ({
  page,
  remote,
  picture,
}) => {
  const signedIn: string[] = []
  page.on('request', request => {
    if (request.url().includes('auth/login')) signedIn.push(atob(request.postDataJSON().username))
  })
  await page.goto(signInAddress('demo'))
  await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
  for (const answer of [['select'], ['right', 'select']] as const) {
    await page.goto(signInAddress('trial'))
    await expect(page.getByText('Sign in: trial')).toBeVisible()
    await picture('link-other-account')
    await remote.press(...answer)
    await expect(profileAt(page, 0)).toBeVisible({ timeout: 30_000 })
  }
  expect(signedIn).toEqual(['demo', 'demo', 'trial'])
})

test.describe('in a browser', () => {
  test.use(desktop)

  test('a link is read once, and opens nothing that the profile may not see', async ({ page, picture }) => {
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

  test('a stranger sees a series or an album, and the start where there is nothing to see', async ({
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
    await expect(page.getByText('This title is not available.')).toBeVisible({ timeout: 30_000 })
    for (const link of [linkTo('Movie', 'gone'), linkTo('Movie', 'm1', 'game'), linkTo('Verticals', 'v1')]) {
      await page.goto(link)
      await expect(page.getByText('English', { exact: true })).toBeVisible()
    }
  })
})

test.describe('a notification', () => {
  test.use(phone)

  test('ends a film and opens its title above the page before', async ({ page, host, signedIn, remote }) => {
    await homeThatPlays(page, 'Movies', ['m1'])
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

test('a page that opens by itself after a film has the focus, also where the menu had it before', async ({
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

  test('is covered while it turns, and takes no touch', async ({ page, signedIn, picture }) => {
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

  test('what it shows fits the way in which it is held', async ({ page, host, signedIn, picture }) => {
    await page.setViewportSize({ width: 820, height: 1180 })
    await signedIn('Search', '/phone/')
    const tile = currentPage(page).locator('[data-rail] [data-focus-key]').first()
    const startOf = async (element: Locator) => (await element.boundingBox())?.x ?? Number.NaN
    await expect.poll(() => startOf(tile)).toBeLessThan(30)
    await rotateDevice(page)
    const menu = page.getByRole('navigation')
    const expectBesideMenu = async (element: Locator) => {
      await expect(menu).toBeVisible()
      const room = async () => (await startOf(element)) - (await menu.boundingBox())!.width
      await expect.poll(room).toBeGreaterThan(0)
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

    // A list that is longer than the window ends within it.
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

  test('a share of the screen that it got while somebody typed is what its pages are drawn for', async ({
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

  test('a dialog stands above the keyboard', async ({ page, signedIn, picture }) => {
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

  test('a dialog keeps what was typed when it is turned, and the page below it is laid out anew after', async ({
    page,
    signedIn,
    picture,
  }) => {
    await signedIn('My Playlists', '/phone/')
    await page.getByTestId('playlist_tile_1_pressable_element').tap()
    const field = await typeListName(page, 'tap', 'Night walk')
    const submit = page.getByTestId('dialog_name_submit_pressable_element')
    for (const way of ['upright', 'wide', 'upright']) {
      await rotateDevice(page)
      await expect(page.getByTestId('rotation_overlay')).toHaveCount(0)
      await expect(field).toHaveValue('Night walk')
      await expect(submit).toBeInViewport({ ratio: 1 })
      await picture(`tablet-dialog-turned-${way}`)
    }
    await submit.tap()
    const name = currentPage(page).getByText('Night walk').first()
    await expect(name).toBeVisible()
    await expect.poll(async () => (await name.boundingBox())?.x).toBeLessThan(60)
    await picture('tablet-dialog-turned-closed')
  })

  test('so does the assistant, with all that it has', async ({ page, picture }) => {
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

test.describe('a phone that unfolds', () => {
  test.use(phone)

  test('has its menu and pages in the new scale', async ({ page, signedIn, picture }) => {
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
