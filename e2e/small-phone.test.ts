// The smallest phones: pages are scaled down, but texts keep a readable size, so that long words may not fit.
import type { Locator, Page } from '@playwright/test'
import { phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { changeHero, inCurrentSlide } from './steps/heroSteps'
import { currentPage, openScreen } from './steps/menuSteps'
import { expectNoFaults } from './steps/pageFaults'
import { PAGE_OPENERS } from './steps/pageOpeners'
import { changeProfiles } from './steps/profilePicker'

const SMALLEST = { width: 320, height: 568 }
test.use({ ...phone, viewport: SMALLEST, contextOptions: { screen: SMALLEST } })

/** The bounding boxes of the texts themselves, without the padding of their elements. */
const textBoxesOf = (texts: Locator) =>
  texts.evaluateAll(elements =>
    elements.map(element => {
      const range = document.createRange()
      range.selectNodeContents(element)
      const { left, right, top, bottom } = range.getBoundingClientRect()
      return { left, right, top, bottom }
    }),
  )

/** The number of visible lines of each text. A line that is cut off counts as a fraction. */
const lineCountsOf = (texts: Locator) =>
  texts.evaluateAll(elements =>
    elements.map(element =>
      Number((element.clientHeight / Number.parseFloat(getComputedStyle(element).lineHeight)).toFixed(1)),
    ),
  )

async function expectNoOverlap(page: Page, texts: Locator): Promise<void> {
  const boxes = await textBoxesOf(texts)
  expect(boxes.length).toBeGreaterThan(2)
  for (const [index, { left }] of boxes.slice(1).entries()) expect(left - boxes[index]!.right).toBeGreaterThan(2)
  expect(boxes.at(-1)!.right).toBeLessThan(page.viewportSize()!.width)
}

test('long Greek words wrap before they overlap', async ({ page, signedIn }) => {
  const greek = { replay: 'Επανάληψη', favorite: 'Αγαπημένο', watchlist: 'Λίστα παρακολούθησης', download: 'Λήψη' }
  await page.route('**/translations/English.json', async route => {
    const { language } = await (await route.fetch()).json()
    await route.fulfill({ json: { language: { ...language, ...greek } } })
  })
  await signedIn('Home', '/phone/')
  await PAGE_OPENERS.Movie(page)
  const buttons = currentPage(page).getByTestId('standard_portrait_secondary_buttons')
  for (const word of Object.values(greek)) await expect(buttons).toContainText(word, { timeout: 30_000 })
  await expectNoOverlap(page, buttons.locator('.text'))
})

test('in German, no text is cut off or overlaps another', async ({ page, signedIn, picture }) => {
  test.slow()
  await changeProfiles(page, profiles => profiles.map(profile => ({ ...profile, language: 'Deutsch' })))
  await changeHero(page, hero => Object.assign(hero, { slides: [] }), 'sleeks')
  await signedIn('Home', '/phone/')

  await test.step('the hero', async () => {
    await expect(inCurrentSlide(page, 'helpers_rating_big_view_container')).toBeInViewport({ ratio: 1 })
    await picture('small-phone-hero')
  })

  await test.step('a film', async () => {
    await PAGE_OPENERS.Movie(page)
    const buttons = currentPage(page).getByTestId('standard_portrait_secondary_buttons')
    await expect(buttons).toContainText('Herunterladen', { timeout: 30_000 })
    await expectNoOverlap(page, buttons.locator('.text'))
    const names = currentPage(page).getByTestId('actors_list_portrait_name')
    expect(await lineCountsOf(names.first())).toEqual([2])
    await picture('small-phone-film')
  })

  await test.step('an article', async () => {
    await PAGE_OPENERS.News_Details(page)
    await expectNoFaults(page, 'News_Details')
    const title = currentPage(page)
      .getByTestId('news_details_landscape_item_title_view_container')
      .first()
      .locator('.text')
      .first()
    await expect(title).toBeVisible()
    expect(await lineCountsOf(title)).toEqual([2])
    await picture('small-phone-article')
  })

  await test.step('the library', async () => {
    await openScreen(page, 'My Library')
    const title = currentPage(page).getByTestId('library_group_favorites_title')
    await expect(title).toBeInViewport()
    await expect(
      currentPage(page)
        .getByTestId(/^item_/)
        .first(),
    ).toBeVisible()
    const pills = (await currentPage(page).getByTestId('library_tabs_row').boundingBox())!
    expect((await title.boundingBox())!.y).toBeGreaterThan(pills.y + pills.height)
    await picture('small-phone-library')
  })

  await test.step('the wallet', async () => {
    await openScreen(page, 'Wallet')
    const kind = currentPage(page).getByText('GELIEHEN', { exact: true }).first()
    await expect(kind).toBeVisible()
    const amount = currentPage(page).getByText(/^\d+$/).first()
    // Amounts are long in some currencies.
    await amount.evaluate(element => {
      element.textContent = '1499000'
    })
    for (const text of [kind, amount]) {
      const { top, bottom } = (await textBoxesOf(text))[0]!
      expect(bottom - top).toBeLessThan(20)
    }
    await picture('small-phone-wallet')
  })

  await test.step('the profile picker', async () => {
    await openScreen(page, 'Switch Profile')
    const metadata = currentPage(page).getByTestId('profiles_hero_meta')
    await expect(metadata).toContainText('ABENTEUER')
    const edit = (await textBoxesOf(currentPage(page).getByText('Bearbeiten')))[0]!
    expect((await textBoxesOf(metadata))[0]!.top).toBeGreaterThan(edit.bottom)
    await picture('small-phone-picker')
  })
})

test("the message that a service can't be opened keeps a distance from the edges", async ({
  page,
  expectedErrors,
  picture,
}) => {
  expectedErrors.push(/ERR_FAILED/)
  await page.route('**/com.demo.two/**', route => route.abort())
  await page.goto('/phone/?packageid=com.velqora.services')
  await page.getByText('Deutsch', { exact: true }).click()
  await page.getByText('Velqora Two', { exact: true }).click()
  const message = page.getByTestId('services_error_text_label')
  await expect(message).toContainText('Wir konnten diesen Dienst nicht öffnen.')
  await picture('small-phone-service')
  const [{ left, right }] = (await textBoxesOf(message)) as [DOMRect]
  expect(Math.min(left, SMALLEST.width - right)).toBeGreaterThan(10)
})
