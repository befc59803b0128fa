// Under the kids profile no page shows a title above its age, and nothing plays that is above it or not paid for. Pages and
// types are the application's own lists, so that a new one can't be forgotten.
import { ACCOUNT_ROUTES, MENU_ROUTES, type MenuRoute } from '../src/app/routes/routeNames'
import type { ContentTypeName } from '../src/schemas/contentItem'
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

/** These show the title that they are opened for, all that the account has paid for, or a rail too long for a child's. */
const LEFT_OUT: readonly MenuRoute[] = [
  ...(['Movie', 'Seasons', 'Short', 'Course', 'Podcast', 'Podcast_Episode', 'Album', 'Audiobook'] as const),
  ...(['Playlists Details', 'Feed', 'News_Details', 'Program', 'Programs', 'Recording', 'Sharing'] as const),
  ...(['Wallet', 'Overview'] as const),
]
const isForStrangers = (name: MenuRoute) => (ACCOUNT_ROUTES as readonly string[]).includes(name)
const lists = MENU_ROUTES.filter(name => !LEFT_OUT.includes(name) && !isForStrangers(name))

test('a child meets no title above its age', async ({ page, baseURL, host }) => {
  test.slow()
  await watchForAdultTitles(page)
  await signInAsChild(page, baseURL)
  for (const name of lists) {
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

/** One of each type. Games and feeds have no gate, a recording has that of its channel, and reels play on phones only. */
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

for (const [state, change, question] of [
  ['above the age', rateAllTitles, /Enter PIN/],
  ['that is not paid for', makeAllTitlesPayPerView, /Rent or buy/],
] as const) {
  test(`nothing plays of a title ${state}, whatever its type`, async ({ page, baseURL, host, remote }) => {
    test.slow()
    await change(page)
    await signInAsChild(page, baseURL)
    const asked = page.getByText(question).filter({ visible: true }).first()
    for (const [type, id] of Object.entries(TITLES)) {
      if (!id) continue
      await test.step(type, async () => {
        await host.call('navigation', 'startAt', 'Settings')
        // The question of the sound that goes on stays over all pages.
        await expect(async () => {
          if (await asked.isVisible()) await remote.press('back')
          await expect(asked).toBeHidden({ timeout: 1000 })
        }).toPass()
        await host.call('navigation', 'playTitle', type, id)
        // Where that has led to the title's page, its first button plays.
        await expect(async () => {
          const hasLeft = (await currentPage(page).and(page.locator('[data-route="Settings"]')).count()) === 0
          if (hasLeft && !(await asked.isVisible())) await remote.press('select')
          await expect(asked).toBeVisible({ timeout: 2000 })
        }).toPass()
        const sounds = page.locator('video, audio')
        expect(await sounds.evaluateAll(all => all.some(one => !(one as HTMLMediaElement).paused))).toBe(false)
      })
    }
  })
}
