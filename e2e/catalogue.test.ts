/*
 * Checks how the catalogue shows in the menu when content types are missing or fail, and that
 * titles opened from Home return the focus to their own tile.
 */
import { expect, test } from './steps/fixtures'
import { expectHomeLoaded } from './steps/homeLoaded'
import { accessibleName } from './steps/railSteps'

test('a content type without titles has no menu entry, one that failed to load keeps its entry', async ({
  page,
  operator,
  signedIn,
  expectedErrors,
}) => {
  expectedErrors.push(/series\/bundles/, /channels\/bundles/)
  operator.rule({ path: 'series/bundles', status: 404 })
  operator.rule({ path: 'channels/bundles', status: 500 })
  await signedIn('Movies')
  // The visible entries are awaited first, because the absence of Series would also hold for a
  // menu that hasn't loaded yet.
  await expect(page.locator('[data-focus-key="menuitem-Movies"]')).toBeVisible()
  await expect(page.locator('[data-focus-key="menuitem-Channels"]')).toBeVisible()
  await expect(page.locator('[data-focus-key="menuitem-Series"]')).toHaveCount(0)
})

test('a film, a series and a channel open from Home, and lead back to their tile', async ({
  page,
  remote,
  signedIn,
}) => {
  const focusedName = () => accessibleName(page.locator('[data-focused]').first())
  await signedIn()
  await expectHomeLoaded(page)
  for (const [name, route] of [
    ['The Harbour Keeps Count', 'Movie'],
    ['The Ferry Families', 'Seasons'],
    ['Linden', 'Channel_Player'],
  ]) {
    // Presses down until the wanted tile has the focus. It never goes back up, so the titles must
    // be listed from top to bottom.
    await expect(async () => {
      await remote.press('down')
      expect(await focusedName()).toBe(name)
    }).toPass()
    await remote.press('select')
    await expect(page.locator(`[data-route="${route}"]`)).toBeVisible()
    await remote.press('back')
    await expect.poll(focusedName).toBe(name)
  }
})
