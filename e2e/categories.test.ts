// Categories that viewers add to a screen.
import type { Page } from '@playwright/test'
import { typeInDialog } from './steps/dialogSteps'
import { expect, test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { focused } from './steps/railSteps'
import { expectRoute } from './steps/route'
import { storedDocument } from './steps/storedDocument'

const pills = (page: Page) => page.locator('[data-testid^="navigation_menu_category_name"]')

test('a category is created, filled, renamed and deleted', async ({ page, remote, signedIn, picture }) => {
  await signedIn('Series')
  await remote.expectFocus('menu-item-0')
  await remote.press('left')
  await remote.expectFocus('category-management')
  await remote.press('select')
  await expect(focused(page)).toHaveAttribute('aria-label', 'Favorites')
  await remote.press('select')
  await expect(pills(page).nth(0)).toHaveText('Favorites')
  await remote.press('down', 'down')
  await expect(focused(page)).toHaveText('New category')
  await picture('category-manage')
  await remote.press('select')
  await typeInDialog(page, remote, 'Quiet')
  await remote.press('select')

  // A press on a search result adds it to the category.
  await typeInDialog(page, remote, 'mus')
  await expect(focused(page)).toHaveText(/^Very Small Museums/)
  await remote.press('select')
  await picture('category-titles')
  await expect(async () => {
    const { customCategories } = await storedDocument(page, 'profile_a1.json')
    expect(customCategories.at(-1)).toMatchObject({ name: 'Quiet', content: [expect.any(String)] })
  }).toPass()
  await remote.press('back')
  await expect(pills(page).nth(1)).toHaveText('Quiet')
  await expect(page.getByText('Very Small Museums')).toBeVisible()

  await expect(focused(page)).toHaveAttribute('aria-label', 'Favorites')
  await remote.press('down', 'down', 'select')
  await expect(focused(page)).toHaveText('Add titles')
  await remote.press('down', 'select')
  await typeInDialog(page, remote, ' days')
  await remote.press('select')
  await expect(pills(page).nth(1)).toHaveText('Quiet days')

  await expect(focused(page)).toHaveText('Quiet days')
  await remote.press('select', 'down', 'down', 'select')
  await expect(focused(page)).toHaveText('Cancel')
  await remote.press('right', 'select')
  await expect(pills(page).nth(1)).not.toHaveText('Quiet days')
  // If the focus were on one of the lists, a second press on OK would toggle that list.
  await expect(focused(page)).toHaveText('New category')
  await remote.press('back')
  await remote.expectFocus('category-management')
  await expectRoute(page, 'Series')
  await expect(async () => {
    const { haveFavorites, customCategories } = await storedDocument(page, 'profile_a1.json')
    expect([haveFavorites, customCategories.length]).toEqual([['Movies', 'Series'], 1])
  }).toPass()
})

test('an empty category offers to add titles', async ({ page, remote, signedIn, picture }) => {
  await signedIn('Series')
  await remote.expectFocus('menu-item-0')
  await remote.press('left', 'select')
  await expect(focused(page)).toHaveAttribute('aria-label', 'Favorites')
  await remote.press('down', 'down', 'select')
  await typeInDialog(page, remote, 'New')
  await remote.press('select')
  await expect(page.getByText('Add titles', { exact: true }).last()).toBeVisible()
  await remote.expectFocus('dialog-field')
  // Keys that are pressed right after the dialog has closed work on the page.
  await remote.press('back', 'back', 'down')
  await remote.expectFocus('add-content-button')
  await picture('category-empty')
  await remote.press('select')
  await expect(page.getByText('Add titles', { exact: true }).last()).toBeVisible()
  await remote.expectFocus('dialog-field')
  await remote.press('down', 'select', 'back')
  await expect(page.locator('[data-focus-key="grid-0"]')).toBeVisible()
})

test("categories that load late don't take the focus from the titles", async ({ page, remote, signedIn }) => {
  await signedIn()
  await expectHomeLoaded(page)
  let release = () => {}
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  await page.route('**/NavigationMenu*.js', route => released.then(() => route.continue()))
  await page.evaluate(() => {
    location.hash = 'Series'
  })
  await expect(page.locator('[data-focus-key="grid-0"]')).toBeVisible()
  await remote.expectFocus('categories-loading')
  await remote.press('down', 'right')
  await remote.expectFocus('grid-1')
  release()
  await expect(pills(page).first()).toBeVisible()
  await remote.expectFocus('grid-1')
  await remote.press('up')
  await remote.expectFocus('menu-item-0')
})
