// Podcasts and news from other publishers' feeds.
import type { Page } from '@playwright/test'
import { expectAudible, leaveWithAudioPlaying, mediaSessionTitle, skipAudioToEnd } from './steps/audioSteps'
import { phone } from './steps/devices'
import { expect, test } from './steps/fixtures'
import { currentPage } from './steps/menuSteps'
import { focused } from './steps/railSteps'
import type { Remote } from './steps/remote'
import { expectRoute } from './steps/route'

/** In the order of the page's grid. */
const FEEDS = ['Harbour Talk', 'Field Notes', 'The Morning Ferry', 'Quiet Hours', 'Lantern Street', 'Notice Board']
/**
 * With six feeds, indexes 0 to 4 fill the first row and index 5, Notice Board, stands alone in the
 * second.
 */
const COLUMNS = 5

/**
 * Expects the Feeds page to be open. Moves the focus through the grid one key at a time, selects
 * the feed and waits for its page. A name that isn't in FEEDS gives index -1, which no focus can
 * match, so the poll would run until its timeout.
 */
async function openFeed(page: Page, remote: Remote, name: string): Promise<void> {
  const targetIndex = FEEDS.indexOf(name)
  await expect(currentPage(page).getByRole('button', { name, exact: true })).toBeVisible()
  // Presses at most one key per call and returns false after it, so that the next call reads where
  // the focus really went instead of assuming it.
  async function step(): Promise<boolean> {
    // NaN stands for a focus outside the grid, such as on the menu or on nothing. It equals no
    // index, so the step goes on to press a key.
    const focusedIndex = Number(/^grid-(\d+)$/.exec((await remote.focused()) ?? '')?.[1] ?? Number.NaN)
    if (focusedIndex === targetIndex) return true
    const isBelow = Math.floor(targetIndex / COLUMNS) > Math.floor(focusedIndex / COLUMNS)
    // Rows come before columns. From 0 to 5, row 1 is below row 0, so the key is down. From 5 to
    // 4, the target is smaller but 5 % 5 is 0, so there is nothing to the left and the key is up.
    // From 3 to 4 it is right.
    await remote.press(
      Number.isNaN(focusedIndex) || isBelow
        ? 'down'
        : focusedIndex < targetIndex
          ? 'right'
          : focusedIndex % COLUMNS
            ? 'left'
            : 'up',
    )
    return false
  }
  // The poll is the loop: it calls the step again every 50 ms until the target has the focus.
  await expect.poll(step, { intervals: [50] }).toBe(true)
  await remote.press('select')
  await expectRoute(page, 'Feed')
}

/** On a television, the focused element is the image of a row, beside its texts. */
const expectEpisode = (page: Page, title: string) => expect(focused(page).locator('..')).toContainText(title)

/**
 * The distance in pixels that the full-screen reader has been scrolled from its top.
 */
const scrolled = (page: Page) => page.getByTestId('rss_fullscreen_scroll_view').evaluate(({ scrollTop }) => scrollTop)

test('an episode continues while its list or another feed is open', async ({ page, remote, signedIn, picture }) => {
  await signedIn('Feeds')
  await openFeed(page, remote, 'Harbour Talk')
  await expect(currentPage(page)).toContainText('12 Episodes | Ines Adler | Updated 3 days ago')
  await expectEpisode(page, 'The Pilot Who Gets Off')
  await picture('feed-podcast')

  // The audio file is on another server, which doesn't allow cross-origin requests.
  await remote.press('down', 'select')
  await expectRoute(page, 'Feed_Player')
  await remote.expectFocus('playpause')
  // The list begins with the newest of the 12 episodes, so one press down from the first row gives
  // number 11.
  await expectAudible(page, 'harbour-talk-11')
  await expect(currentPage(page)).toContainText('StoriesWorkThe Sea')
  await picture('feed-player')
  // The four presses to the right lead from the play button to the one for the speed.
  await remote.press('right', 'right', 'right', 'right', 'select')
  await expect(focused(page)).toContainText('1.25x')
  await leaveWithAudioPlaying(page, remote)
  await expectRoute(page, 'Feed')
  // The focus is back on the row of the episode that was started, not on the first row.
  await expectEpisode(page, 'Ropes, Mostly')
  await expectAudible(page, 'harbour-talk-11')

  // The next episode starts while the other feed is open, whose page must keep its own episodes.
  await remote.press('back')
  await openFeed(page, remote, 'Field Notes')
  await expectEpisode(page, 'Blackbird, 4.12 a.m.')
  await page.keyboard.press('MediaTrackNext')
  // Episode 11 was playing, so the next one is number 12, the newest. The title comes from the
  // media session because the open page belongs to the other feed.
  await expect.poll(() => mediaSessionTitle(page)).toBe('The Pilot Who Gets Off')
  await remote.press('down', 'select')
  // If the page had taken over the episodes of the playing feed, this row would have started one
  // of Harbour Talk's.
  await expectAudible(page, 'field-notes-3')
  await expect(currentPage(page)).toContainText('Under the Ice')
})

test('an episode with video shows it on request', async ({ page, remote, signedIn }) => {
  await signedIn('Feeds')
  await openFeed(page, remote, 'Harbour Talk')
  await expectEpisode(page, 'The Pilot Who Gets Off')
  // Three rows below number 12 is number 9, so Next below leads to number 10.
  await remote.press('down', 'down', 'down', 'select')
  await expect(currentPage(page).getByText('Show video')).toBeVisible()
  await currentPage(page).getByText('Show video').click()
  await expect(currentPage(page).locator('video')).toBeVisible()
  await currentPage(page).getByLabel('Next', { exact: true }).click()
  await expect(currentPage(page).getByText('What the Gulls Know')).toBeVisible()
  // A count of zero means that the video element is removed, not merely hidden, once an episode
  // without a shown video plays.
  await expect(currentPage(page).locator('video')).toHaveCount(0)

  // At the end of an episode the next newer one follows, which is above it in the list.
  await expectAudible(page, 'harbour-talk-10')
  await skipAudioToEnd(page)
  await expectAudible(page, 'harbour-talk-11')
})

test('the articles of a news feed open one after another, and can be read in full screen', async ({
  page,
  remote,
  host,
  signedIn,
  operator,
  picture,
}) => {
  await signedIn('Feeds')
  await openFeed(page, remote, 'The Morning Ferry')
  await remote.expectFocus('news-0')
  await picture('feed-news')
  await remote.press('down', 'right', 'select')
  await expectRoute(page, 'News_Details')
  await expect(currentPage(page)).toContainText('After a winter behind scaffolding')
  await expect(focused(page)).toContainText('Lighthouse Lamp')
  await remote.press('right', 'select')
  await expect(currentPage(page)).toContainText('Rehearsals are on Wednesdays')
  await remote.press('back')
  await remote.expectFocus('news-4')

  // These moves start from the entry checked just above, so they depend on that focus.
  await remote.press('up', 'left', 'select')
  await remote.expectFocus('fullscreen-button')
  await picture('feed-article')
  // A new article has appeared before the open one.
  const news = [
    ['Fog on the Bay', ''],
    ['Eighteen Minutes, Eighty Thousand Times: The Captain Goes Ashore', ''],
    ['Bridge Opens Twice a Day Until Spring', 'The lifting bridge opens only at seven and at four.'],
  ].map(([title, text]) => `<item><title>${title}</title><description>${text}</description></item>`)
  // The open article moves to index 1 in the new feed. A page that remembered only its position
  // would now show a different article.
  operator.rule({ path: 'fe3.xml', body: `<rss><channel><title>News</title>${news.join('')}</channel></rss>` })
  await currentPage(page).getByLabel('Refresh').click()
  await expect(currentPage(page)).toContainText('Fog on the Bay')
  // Loading the list again must not move the focus away from the button that was used.
  await expect(focused(page)).toHaveAccessibleName('Refresh')
  await page.getByTestId('rss_news_details_landscape_fullscreen_button_pressable_element').click()
  const reader = page.getByTestId('rss_fullscreen_view_container')
  await expect(reader).toContainText('The Captain Goes Ashore')
  await remote.press('down')
  // One press scrolls by 90 pixels.
  await expect.poll(() => scrolled(page)).toBe(90)
  await remote.repeat('down', 40)
  // More than three single steps, which shows that a held key keeps scrolling.
  await expect.poll(() => scrolled(page)).toBeGreaterThan(270)
  await picture('feed-reader')
  await page.getByTestId('rss_fullscreen_autoscroll_button_pressable_element').click()
  // What is left to scroll: with a content height of 2000, a view of 600 and a scroll position of
  // 1400, it is 0.
  const distanceToEnd = () =>
    page
      .getByTestId('rss_fullscreen_scroll_view')
      .evaluate(({ scrollTop, scrollHeight, clientHeight }) => scrollHeight - clientHeight - scrollTop)
  // The limit is 2 and not 0 because scroll positions can be fractions of a pixel.
  await expect.poll(distanceToEnd, { timeout: 20_000 }).toBeLessThan(2)
  await reader.getByLabel('Next').click()
  await expect(reader).toContainText('Bridge Opens Twice a Day')
  // The previous article was scrolled to its end, so the next one has to be set back to the top.
  await expect.poll(() => scrolled(page)).toBe(0)
  await remote.press('back')
  await expect(reader).toHaveCount(0)
  await expectRoute(page, 'News_Details')
  // The page behind the reader has followed it to the article that was opened last.
  await expect(currentPage(page)).toContainText('The lifting bridge')

  // Another feed that is opened from here has its own page.
  await host.call('navigation', 'showTitle', 'Feeds', 'fe1')
  await expectEpisode(page, 'The Pilot Who Gets Off')
  await remote.press('back')
  await expectRoute(page, 'News_Details')
  await expect(currentPage(page)).toContainText('The lifting bridge')
})

test('an empty feed has a Back button', async ({ page, remote, signedIn, operator }) => {
  // Matches both fe1.xml and fe3.xml, so the loop covers a podcast feed and a news feed. It is set
  // before signing in so that neither feed can be loaded with its usual content.
  operator.rule({ path: /fe[13].xml/, body: '<rss><channel><title>Still quiet</title></channel></rss>' })
  await signedIn('Feeds')
  for (const name of ['Harbour Talk', 'The Morning Ferry']) {
    await openFeed(page, remote, name)
    await expect(currentPage(page)).toContainText('Still quiet')
    // Without episodes or articles there is no row to focus, and a remote control needs a focused
    // element to leave the page with select.
    await expect(focused(page)).toHaveAccessibleName('Back')
    await expect(currentPage(page).getByRole('progressbar')).toHaveCount(0)
    await remote.press('select')
    await expectRoute(page, 'Feeds')
  }
})

test('a feed is loaded through the proxy if necessary, and shows an error if that fails too', async ({
  page,
  remote,
  signedIn,
  picture,
  expectedErrors,
  operator,
}) => {
  expectedErrors.push(/status of 4\d\d/)
  await signedIn('Feeds')
  await openFeed(page, remote, 'Quiet Hours')
  await expectEpisode(page, "The Baker's First Hour")
  await remote.press('down')
  await currentPage(page).getByLabel('Refresh').click()
  // The focus returns to the pressed button.
  await expect(focused(page)).toHaveAccessibleName('Refresh')
  await expect(currentPage(page)).toContainText("The Baker's First Hour")
  for (const name of ['Lantern Street', 'Notice Board']) {
    await remote.press('back')
    await openFeed(page, remote, name)
    await expect(currentPage(page)).toContainText('Error loading RSS')
    await expect(currentPage(page).getByRole('progressbar')).toHaveCount(0)
  }
  await picture('feed-failure')
  // A direct request has the file name in its path, a proxied one in its `url` parameter, so both
  // are joined before the search.
  const feedRequests = operator.requests.filter(({ path, query }) => /fe5.xml/.test(`${path}${query.url}`))
  // Two loads, one on opening and one by Refresh. Each tries the direct address first and then the
  // proxy, so the earlier failure doesn't make the second load skip the direct attempt.
  expect(feedRequests.map(({ path }) => path)).toEqual(['/feeds/fe5.xml', '/proxy/', '/feeds/fe5.xml', '/proxy/'])

  // A feed whose entities expand to a huge text must not freeze the page.
  await remote.press('back')
  // The file itself has only about 459,000 characters, but 150,000 references to a text of 9,000
  // characters would expand to 1.35 billion.
  const bomb = `<!DOCTYPE rss [<!ENTITY a "${'a'.repeat(9000)}">]><rss><channel><title>${'&a;'.repeat(150_000)}</title>`
  operator.rule({ path: 'fe1.xml', body: bomb })
  await openFeed(page, remote, 'Harbour Talk')
  await expect(currentPage(page)).toContainText('Error loading RSS')
  await remote.press('back')
  await expectRoute(page, 'Feeds')
})

test("a feed that loads when the network returns doesn't take the focus from the menu", async ({
  page,
  remote,
  host,
  signedIn,
  operator,
  expectedErrors,
}) => {
  expectedErrors.push(/status of 503/)
  await signedIn('Feeds')
  // The pattern includes the proxy; otherwise the fallback would still load the feed and no error
  // would appear.
  const endOutage = operator.rule({ path: /fe1\.xml|proxy/, status: 503 })
  await openFeed(page, remote, 'Harbour Talk')
  await expect(currentPage(page)).toContainText('Error loading RSS')
  // The focus has to be on the menu before the network returns, since the test is about whether
  // the loaded feed takes it from there.
  await remote.press('left')
  await remote.expectFocus('menuitem-Feeds')
  endOutage()
  // Long enough for the spinner to appear.
  operator.rule({ path: 'fe1.xml', delay: 1000 })
  await host.call('reachability', 'report', true)
  await expect(currentPage(page).getByRole('progressbar')).toBeVisible()
  // The Refresh button shows that the feed has arrived. Checking the focus earlier would pass
  // before the page had any chance to take it.
  await expect(currentPage(page).getByLabel('Refresh')).toBeVisible()
  await remote.expectFocus('menuitem-Feeds')
})

test.describe('on a phone', () => {
  test.use(phone)

  test('an episode plays from the list below the player', async ({ page, signedIn, picture }) => {
    await signedIn('Feeds', '/phone/')
    await currentPage(page).getByRole('button', { name: 'Harbour Talk' }).tap()
    await currentPage(page).getByText('The Pilot Who Gets Off').tap()
    await expectRoute(page, 'Feed_Player')
    // The first row is number 12, the newest.
    await expectAudible(page, 'harbour-talk-12')
    await picture('feed-player-phone')
    // The rows are found by their test id because the title of an episode can also stand elsewhere
    // in the player.
    const row = currentPage(page)
      .getByTestId(/^player_feed_episode_button/)
      .getByText('What the Gulls Know')
    await row.scrollIntoViewIfNeeded()
    await row.tap()
    await expectAudible(page, 'harbour-talk-10')

    // A video takes less height than a cover, so the sticky bar appears after less scrolling.
    await currentPage(page)
      .getByTestId(/^player_feed_episode_button/)
      .getByText('Night Shift at the Lock')
      .tap()
    await currentPage(page).getByText('Show video').tap()
    // The position is handed over as an argument because the callback runs in the page and can't
    // see the variables of the test.
    const scrollTo = (top: number) =>
      currentPage(page)
        .locator('.scrolls-y')
        .evaluate((list, top) => list.scrollTo({ top }), top)
    await scrollTo(380)
    const bar = page.getByTestId('audio_portrait_sticky_bar_view_container')
    await expect(bar).toBeVisible()
    // Back at the top, the player itself is in view again and the bar has to go.
    await scrollTo(0)
    await expect(bar).toBeHidden()
    // `exact` is needed because names are otherwise matched as parts of longer ones.
    await currentPage(page).getByRole('button', { name: 'Back', exact: true }).tap()
    await expectRoute(page, 'Feed')
    await picture('feed-podcast-phone')

    // Playback also continues with the next newer episode if the list begins with the oldest.
    await currentPage(page).getByText('Newest first', { exact: true }).tap()
    // Searched for in the whole page, not only in the current one as the other controls are.
    await page.getByText('Oldest first', { exact: true }).tap()
    await currentPage(page).getByText('Play', { exact: true }).tap()
    await expectAudible(page, 'harbour-talk-1')
    await skipAudioToEnd(page)
    // With the oldest first, number 2 is below number 1, while in the default order the newer
    // episode is above. What follows is decided by age, not by the direction of the list.
    await expectAudible(page, 'harbour-talk-2')
  })

  test('news articles open from the list and from each other', async ({ page, signedIn, picture }) => {
    await signedIn('Feeds', '/phone/')
    await currentPage(page).getByRole('button', { name: 'The Morning Ferry' }).tap()
    await expect(currentPage(page).getByText(/^Eighteen Minutes/)).toBeVisible()
    await picture('feed-news-phone')
    // A tap fails if a locator matches several elements, so the list must have just one such
    // button here.
    const heart = currentPage(page).getByTestId(/rss_news_.*favorite/)
    await heart.tap()
    await expect(heart).toHaveAttribute('aria-pressed', 'true')
    await currentPage(page)
      .getByText(/^Eighteen Minutes/)
      .tap()
    await expectRoute(page, 'News_Details')
    await expect(currentPage(page)).toContainText('She had asked for no ceremony')
    await picture('feed-article-phone')
    // This button is on the page of the open article, so the second article is reached without
    // returning to the list.
    await currentPage(page)
      .getByRole('button', { name: /Bridge Opens/ })
      .tap()
    await expect(currentPage(page)).toContainText('The lifting bridge')
  })
})
