import type { Page, Route } from '@playwright/test'
import type { ContentItem } from '../src/base/schemas/contentItem'
import { changeDescriptor } from './steps/changeDescriptor'
import { changeRecords } from './steps/changeRecords'
import { BROWSER_AND_PHONE, browser, phone } from './steps/devices'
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
import { enterCode } from './steps/parentalCode'
import { expectPlaying } from './steps/playerSteps'
import type { Remote } from './steps/remote'
import { expectRoute } from './steps/route'
import { chooseFirstProfile } from './steps/signInSteps'
import { stopClock } from './steps/stopClock'
import { createTouchInput } from './steps/touchInput'

/** Reduces the hero to this title, and merges `access` into the title's record in the catalogue. */
async function showTitle(page: Page, type: 'Movies' | 'Series', id: string, access: Partial<ContentItem> = {}) {
  await setHeroList(page, type, 'featured')
  await page.route(/featured_list\.json/, route => route.fulfill({ json: [{ items: [{ _id: id }] }] }))
  await page.route(new RegExp(`/${type.toLowerCase()}/bundles/\\w+_bundle`), async route => {
    const response = await route.fetch()
    const change = (_: string, value?: { _id?: string }) => (value?._id === id ? { ...value, ...access } : value)
    await route.fulfill(response.ok() ? { json: JSON.parse(await response.text(), change) } : { response })
  })
}

async function rent(page: Page, remote: Remote) {
  await remote.expectFocus('payperview-rent')
  await remote.press('select')
  await expect(page.getByTestId('payperview_result')).toHaveText('All set. Enjoy.', { timeout: 15_000 })
}

test('the hero plays its first film, and the focus returns to the button', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await signedIn()
  await expectHomeLoaded(page)
  await expect(button(page, 'btn-main')).toHaveText('Watch now')
  await expect(description(page)).not.toBeEmpty()
  await expect(inCurrentSlide(page, 'hero_meta_runtime_big_text_label')).toHaveText(/^\dH:\d\dM$/)
  await expectHeroImagesLoaded(page)
  await picture('hero')
  await remote.press('select')
  await expectRoute(page, 'Movie_Player')
  await expect(async () => {
    await remote.press('back')
    await expect(button(page, 'btn-main')).toHaveAttribute('data-focused', '', { timeout: 1000 })
  }).toPass()
})

test('a film that was started offers to continue', async ({ page, remote, signedIn }) => {
  await setHeroList(page, 'Movies', 'top')
  await signedIn()
  await remote.expectFocus('btn-main')
  await expect(button(page, 'btn-main')).toHaveText(/^Continue/)
  await expect(inCurrentSlide(page, 'progress_bar_progress_view_container')).toBeVisible()
  await remote.press('select')
  await expectRoute(page, 'Movie_Player')
})

test('the title under the focus stays when the guide is late and brings a channel before it', async ({
  page,
  remote,
  signedIn,
}) => {
  await setHeroList(page, 'Mixed', 'evening')
  const items = [
    { _id: 'ch1', contentType: 'Channels' },
    { _id: 'm41', contentType: 'Movies' },
    { _id: 'm3', contentType: 'Movies' },
  ]
  await page.route(/evening_list\.json/, route => route.fulfill({ json: [{ items }] }))
  let sendGuide = () => {}
  const isGuideDue = new Promise<void>(resolve => {
    sendGuide = resolve
  })
  await page.route(/\/epg\//, async route => {
    await isGuideDue
    await route.continue()
  })
  await signedIn()
  await remote.expectFocus('btn-main')
  await expect(hero(page).locator('.hero-paging > *')).toHaveCount(2)
  const title = await description(page).innerText()
  sendGuide()
  await expect(hero(page).locator('.hero-paging > *')).toHaveCount(3)
  await expect(description(page)).toHaveText(title)
  await expectSlide(page, 1)
  await remote.press('select')
  await expectRoute(page, 'Movie_Player')
})

test('without direct play the button leads to the details', async ({ page, remote, signedIn }) => {
  await changeHero(page, hero => {
    hero.content = { ...hero.content, play_directly: false }
  })
  await signedIn()
  await remote.expectFocus('btn-main')
  await expect(button(page, 'btn-main')).toHaveText('More info')
  await remote.press('select')
  await expectRoute(page, 'Movie')
  await remote.press('back')
  await remote.expectFocus('btn-main')
})

test('the slides of a single hero change automatically and by key, and the focus stays on the same button', async ({
  page,
  remote,
  host,
  signedIn,
  picture,
}) => {
  await host.preset('performance', { flags: { heroMode: 'full' } })
  await host.preset('hero', { advances: true })
  await changeHero(page, hero => Object.assign(hero, { slides: [] }), 'singles')
  await signedIn()
  await expectHomeLoaded(page)
  // After a slow start the hero may show another slide. Slides don't change automatically while the dots have the
  // focus.
  await remote.press('down')
  // By then, the hero has stopped the timer for its next slide.
  await expect(button(page, 'carousel-paging')).toBeFocused()
  await stopClock(page)
  await pagingDot(page, 0).dispatchEvent('click')
  const first = await description(page).innerText()
  await remote.press('up')
  await page.clock.runFor(7000)
  // A key press restarts the delay.
  await remote.press('right', 'right')
  await page.clock.runFor(7000)
  expect(await remote.focused()).toBe('favorites-0')
  await page.clock.runFor(1100)
  await remote.expectFocus('favorites-1')
  await expect(description(page)).not.toHaveText(first)

  // No key press is lost during the animation of a slide. At the last button, the right key leads to the next slide.
  await remote.press('right', 'right')
  expect(await remote.focused()).toBe('watchlist-2')
  await remote.press('right', 'left', 'left')
  expect(await remote.focused()).toBe('btn-main-3')
  await remote.repeat('right', 6)
  expect(await remote.focused()).toBe('watchlist-3')

  await remote.press('down', 'left', 'left', 'left')
  await expect(description(page)).toHaveText(first)
  await remote.press('left')
  await page.clock.runFor(20_000)
  await remote.expectFocus('carousel-paging')
  await picture('hero-dots')
  await remote.press('up')
  await remote.expectFocus('btn-main-5')
  await remote.press('down', 'down')
  await remote.expectFocus('home-rail-0-0')
  await remote.press('up')
  await remote.expectFocus('carousel-paging')
})

test('favourite and watchlist survive a restart', async ({ page, remote, signedIn }) => {
  await signedIn()
  await remote.expectFocus('btn-main')
  const expectMarked = async (marked: boolean) => {
    for (const key of ['favorites', 'watchlist']) {
      await expect(button(page, key)).toHaveAttribute('aria-pressed', String(marked))
    }
  }
  await expectMarked(false)
  await remote.press('right', 'right', 'select', 'right', 'select')
  await expectMarked(true)
  await page.reload()
  await chooseFirstProfile(page)
  await expectMarked(true)
})

test('a locked film asks for the parental code', async ({ page, remote, signedIn }) => {
  await setHeroList(page, 'Movies', 'tonight')
  await signedIn()
  await remote.expectFocus('btn-main')
  await remote.press('down', 'right', 'up', 'select')
  await expectRoute(page, 'Movie_Player')
  await enterCode(remote, '6092')
  await expect(button(page, 'pin-1')).toHaveCount(0)
})

test('a film that is locked and for sale needs both the payment and the code', async ({ page, remote, signedIn }) => {
  await showTitle(page, 'Movies', 'm6', { parental: { enabled: true } })
  await signedIn()
  await remote.expectFocus('purchase_option')
  await remote.press('select')
  await rent(page, remote)
  await expectRoute(page, 'Movie_Player')
  await enterCode(remote, '6092')
  await expectPlaying(page)
})

test('a rented film can be played, and shows the remaining rental time', async ({
  page,
  remote,
  signedIn,
  picture,
}) => {
  await showTitle(page, 'Movies', 'm19')
  await signedIn()
  await remote.expectFocus('btn-main')
  await expect(button(page, 'btn-main')).toHaveText('Watch now')
  await expect(inCurrentSlide(page, /payperview_button_row_text_label/)).toHaveText(/^2 days /)
  await picture('hero-rented')
  await remote.press('right', 'right', 'right', 'right')
  await remote.expectFocus('watchlist')
})

for (const [id, expectation, episode] of [
  ['s3', 'continues with the episode that was being watched', 'S3 E4'],
  ['s1', 'begins with its newest season', 'S2 E1'],
] as const) {
  test(`a series that is rented from the hero ${expectation}`, async ({ page, remote, signedIn }) => {
    const currencies = [{ iso3: 'EUR', credits_rented: 1, credits_purchased: 2 }]
    const rule = { access_type: 'day', access_length: 2 }
    await showTitle(page, 'Series', id, { payperview: { enable: true, rule, currencies } })
    await page.route(/payperview\/rent/, route => route.fulfill({ json: { success: true, reason: 'ppv_success' } }))
    await signedIn()
    await remote.expectFocus('btn-main')
    await remote.press('right', 'select')
    await rent(page, remote)
    await expectRoute(page, 'Series_Player')
    await expectPlaying(page)
    await remote.expectFocus('player-picture')
    await remote.press('select')
    await expect(page.getByTestId('player_title_info')).toContainText(episode)
  })
}

test('a promotion of the operator passes the focus to the dots', async ({ page, remote, signedIn }) => {
  await changeHero(
    page,
    hero => {
      hero.slides = [{ url: 'slide.png', position: 1 }]
    },
    'singles',
  )
  await page.route('**/*slide.png*', route => route.fulfill({ status: 204 }))
  await signedIn()
  await remote.expectFocus('btn-main-0')
  await remote.press('right', 'right', 'right', 'right')
  await remote.expectFocus('carousel-paging')
  await remote.press('right', 'up')
  await remote.expectFocus('btn-main-2')
})

/** Reduces Home to a hero with one album. */
async function showAlbumAlone(page: Page) {
  await changeDescriptor(page, ({ screens }) => {
    const home = screens!.find(({ type }) => type === 'Home')!
    const { sliders } = home.hero![0]!
    Object.assign(sliders!, {
      content: { ...sliders!.content, list: { type: 'Albums', list: 'featured' } },
      slides: [],
    })
    home.content = []
  })
  await page.route(/featured_list\.json/, route => route.fulfill({ json: [{ items: [{ _id: 'al1' }] }] }))
}

test('a hero without rails shows its album, which opens', async ({ page, remote, signedIn, picture }) => {
  await showAlbumAlone(page)
  // The album has no image except its cover.
  await changeRecords<{ square?: string }>(page, /albums\/bundles/, record =>
    record.square ? { square: record.square } : record,
  )
  await signedIn()
  await remote.expectFocus('btn-main')
  await expect(button(page, 'btn-main')).toHaveText('More info')
  await expect(page.locator('[data-filling]')).toHaveCount(0)
  await expectHeroImagesLoaded(page)
  await expect(page.getByTestId('hero_portrait_square_overlay_container')).toBeInViewport({ ratio: 1 })
  await picture('hero-alone')
  await remote.press('select')
  await expectRoute(page, 'Album')
})

test.describe('on a television with a 720p screen', () => {
  test.use({ viewport: { width: 1280, height: 720 } })

  test('a channel shows its programme and can restart it', async ({ page, remote, signedIn, picture }) => {
    await setHeroList(page, 'Channels', 'live', 'singles')
    await signedIn()
    await remote.expectFocus('btn-main-0')
    await expect(hero(page).getByTestId('helpers_landscape_logo_boxed_Channels_text_label')).not.toBeEmpty()
    await expectHeroImagesLoaded(page)
    await picture('hero-channel')
    await remote.press('right')
    await remote.expectFocus('restart-0')
    await remote.press('select')
    await expectRoute(page, 'CatchupTV_Player')
  })
})

test.describe('in a browser', () => {
  test.use(browser)

  test('slides change automatically, but not behind an open offer', async ({ page, host, signedIn, picture }) => {
    await host.preset('hero', { advances: true })
    await setHeroList(page, 'Movies', 'tonight', 'singles')
    await signedIn('Home', '/web/')
    await expect(button(page, 'btn-main-0')).toBeVisible()
    await stopClock(page)
    await host.call('performance', 'set', { heroMode: 'full' })
    await pagingDot(page, 2).click()
    await expect(button(page, 'btn-main-2')).toHaveCount(0)
    await page.clock.runFor(1500)
    await picture('hero-browser')
    await button(page, 'purchase_option-2').click()
    await expect(page.getByTestId('payperview_modal_view_container')).toBeVisible()
    await page.mouse.move(640, 715)
    await page.clock.runFor(9000)
    await expect(button(page, 'purchase_option-2')).toBeAttached()
    await page.keyboard.press('Escape')
    await expect(page.getByTestId('payperview_modal_view_container')).toHaveCount(0)
    // The focus is back on the slide, which therefore stays.
    await page.clock.runFor(9000)
    await expect(button(page, 'purchase_option-2')).toBeAttached()
    await page.mouse.move(640, 700)
    await page.clock.runFor(8100)
    await expect(button(page, 'btn-main-3')).toBeVisible()
  })

  test('an empty hero takes no space', async ({ page, signedIn }) => {
    await changeHero(page, hero => {
      hero.content = {}
    })
    await signedIn('Home', '/web/')
    await expect(page.locator('[data-rail]').first()).toBeInViewport({ ratio: 0.9 })
    await expect(page.getByTestId('page_home_view_hero_container')).toHaveCount(0)
  })

  for (const kind of ['singles', 'sliders'] as const) {
    const scrolls = kind === 'singles'
    test(`a wide logo is below the menu and ${scrolls ? 'scrolls with' : 'stays over'} the page, with ${kind}`, async ({
      page,
      signedIn,
    }) => {
      await changeDescriptor(page, ({ screens }) => {
        const home = screens!.find(({ type }) => type === 'Home')!
        home.header = screens!.find(({ type }) => type === 'Favorites')!.header
        home.hero = [{ [kind]: home.hero![0]!.sliders }]
      })
      await signedIn('Home', '/web/')
      const logo = page.getByTestId('logowide_view_container').locator('img')
      const menu = (await page.getByRole('navigation').boundingBox())!
      await expect.poll(async () => (await logo.boundingBox())!.y).toBeGreaterThanOrEqual(menu.y + menu.height)
      await page.mouse.move(640, 400)
      await page.mouse.wheel(0, 600)
      await expect(page.getByTestId('page_home_view_hero_container')).not.toBeInViewport({ ratio: 0.7 })
      const expectLogo = expect(logo)
      await (scrolls ? expectLogo.not : expectLogo).toBeInViewport()
    })
  }
})

for (const [name, device, build] of BROWSER_AND_PHONE) {
  test.describe(`in the ${name} build`, () => {
    test.use(device)

    test('a hero whose list loads after the timeout appears above the rails, which stay in place', async ({
      page,
      signedIn,
    }) => {
      await changeHero(page, hero => Object.assign(hero, { slides: [] }))
      let sendList = () => {}
      const listSent = new Promise<void>(resolve => {
        sendList = resolve
      })
      await page.route(/hero_list\.json/, route => listSent.then(() => route.continue()))
      await signedIn('Home', build)
      const rail = page.locator('[data-rail]').first()
      await expect(rail).toBeInViewport({ ratio: 0.9, timeout: 20_000 })
      const { y } = (await rail.boundingBox())!
      sendList()
      await expect(hero(page)).toBeAttached()
      expect((await rail.boundingBox())!.y).toBeCloseTo(y, 0)
      await page.getByTestId('page_scrollview_element').evaluate(view => view.scrollTo(0, 0))
      await expect(hero(page)).toBeInViewport({ ratio: 0.9 })
    })

    test('the rails that the viewer has scrolled to stay in place when the hero turns out to be empty', async ({
      page,
      signedIn,
    }) => {
      await changeHero(page, hero => Object.assign(hero, { slides: [] }))
      const heldRequest = new Promise<Route>(hold => void page.route(/hero_list\.json/, hold))
      await signedIn('Home', build)
      const rail = page.locator('[data-rail]').nth(3)
      await expect(rail.locator('img[data-loaded]').first()).toBeAttached()
      await page.getByTestId('page_scrollview_element').evaluate(view => view.scrollTo(0, 1500))
      const { y } = (await rail.boundingBox())!
      await (await heldRequest).fulfill({ json: [] })
      await expect(page.getByTestId('page_home_view_hero_container')).toHaveCount(0)
      expect((await rail.boundingBox())!.y).toBeCloseTo(y, -1)
    })
  })
}

test.describe('on a phone', () => {
  test.use(phone)

  test('a swipe changes the cards of a single hero, and a tap opens a card', async ({ page, signedIn, picture }) => {
    await signedIn('Movies', '/phone/')
    const card = inCurrentSlide(page, 'hero_single_button_pressable_element')
    await expect(card).toBeInViewport({ ratio: 1 })
    await expectHeroImagesLoaded(page)
    await picture('hero-phone')
    const first = await card.innerText()
    await (await createTouchInput(page)).swipe([340, 300], [120, 300])
    await expect(card).not.toHaveText(first, { useInnerText: true })
    await card.tap()
    await expectRoute(page, 'Movie')
  })

  test('a hero without rails shows its album, which opens', async ({ page, signedIn, picture }) => {
    await showAlbumAlone(page)
    await signedIn('Home', '/phone/')
    const information = page.getByRole('button', { name: /^More info/ })
    await expect(information).toBeInViewport({ ratio: 1 })
    await picture('hero-alone-phone')
    await information.tap()
    await expectRoute(page, 'Album')
  })
})
