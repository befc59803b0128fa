// The pages and content types come from the application's own lists, so that new ones are tested as well.
import { ACCOUNT_ROUTES, MENU_ROUTES, type MenuRoute } from '../src/base/app/routes/routeNames'
import type { ContentTypeName } from '../src/base/schemas/contentItem'
import {
  adultTitlesShown,
  makeAllTitlesPayPerView,
  rateAllTitles,
  signInAsChild,
  watchForAdultTitles,
} from './steps/adultTitles'
import { expect, test } from './steps/fixtures'
import { currentPage, openScreen } from './steps/menuSteps'
import { expectNoFaults } from './steps/pageFaults'
import { PAGE_OPENERS } from './steps/pageOpeners'

/** Skipped because they show a title or a list that the test itself would open, or what the account has paid for. */
const SKIPPED_PAGES: readonly MenuRoute[] = [
  ...(['Movie', 'Seasons', 'Short', 'Course', 'Podcast', 'Podcast_Episode', 'Album', 'Audiobook'] as const),
  ...(['Playlists Details', 'Feed', 'News_Details', 'Program', 'Programs', 'Recording', 'Sharing'] as const),
  ...(['Wallet', 'Overview'] as const),
]
const isAccountPage = (name: MenuRoute) => (ACCOUNT_ROUTES as readonly string[]).includes(name)
const testedPages = MENU_ROUTES.filter(name => !SKIPPED_PAGES.includes(name) && !isAccountPage(name))

test('the kids profile sees no title above its age rating', async ({ page, baseURL, host, expectedErrors }) => {
  test.slow()
  // The demo has no screens for these pages.
  expectedErrors.push(/no screen "(Education|Purchases|Rentals)"/)
  await watchForAdultTitles(page)
  await signInAsChild(page, baseURL)
  for (const name of testedPages) {
    await test.step(name, async () => {
      if (!(await host.call('navigation', 'has', name))) return
      await PAGE_OPENERS[name](page)
      await expectNoFaults(page, name)
      for (let row = 0; row < 8; row++) await page.keyboard.press('ArrowDown')
      await expect(page.locator('[data-filling]')).toHaveCount(0)
      expect(await adultTitlesShown(page)).toEqual([])
      await openScreen(page, 'Home')
    })
  }
})

/** A title for each type that this test covers. */
const TITLES: Readonly<Record<ContentTypeName, string | undefined>> = {
  Movies: 'm18',
  Series: 's1',
  Shorts: 'sh1',
  Courses: 'co1',
  Channels: 'ch1',
  Cams: 'ca1',
  Radios: 'ra1',
  Podcasts: 'po1',
  Albums: 'al1',
  Audiobooks: 'ab1',
  Playlists: 'pl1',
  Verticals: undefined,
  Games: undefined,
  RSSFeeds: undefined,
  Recordings: undefined,
}

for (const [state, change, promptText] of [
  ['above the age rating', rateAllTitles, /Enter PIN/],
  ['that is not paid for', makeAllTitlesPayPerView, /Rent or buy/],
] as const) {
  test(`a title ${state} doesn't play, whatever its type`, async ({ page, baseURL, host, remote }) => {
    test.slow()
    await change(page)
    await signInAsChild(page, baseURL)
    const prompt = page.getByText(promptText).filter({ visible: true }).first()
    for (const [type, id] of Object.entries(TITLES)) {
      if (!id) continue
      await test.step(type, async () => {
        await host.call('navigation', 'startAt', 'Settings')
        // The dialog for an audio title stays open when the page changes, so it is closed first.
        await expect(async () => {
          if (await prompt.isVisible()) await remote.press('back')
          await expect(prompt).toBeHidden({ timeout: 1000 })
        }).toPass()
        await host.call('navigation', 'playTitle', type, id)
        // If this has opened the title's page instead of a player, the first button there plays the title.
        await expect(async () => {
          const hasLeft = (await currentPage(page).and(page.locator('[data-route="Settings"]')).count()) === 0
          if (hasLeft && !(await prompt.isVisible())) await remote.press('select')
          await expect(prompt).toBeVisible({ timeout: 2000 })
        }).toPass()
        const mediaElements = page.locator('video, audio')
        expect(
          await mediaElements.evaluateAll(elements => elements.some(element => !(element as HTMLMediaElement).paused)),
        ).toBe(false)
      })
    }
  })
}
