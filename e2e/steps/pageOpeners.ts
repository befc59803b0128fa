// Opens every page of the application with content to show. TypeScript reports a page that is missing here.
import type { Page } from '@playwright/test'
import type { MenuRoute, RootRoute } from '../../src/base/app/routes/routeNames'
import { hostOf } from './fixtures'
import { currentPage } from './menuSteps'
import { remoteFor } from './remote'
import { typeInto } from './signInSteps'

/**
 * The two unions together form the keys of `PAGE_OPENERS`, so a name added to either route type
 * needs an entry in that table before the code compiles again.
 */
export type PageName = MenuRoute | RootRoute

/** Starts from Home or, for pages of signed-out viewers, from the sign-in form. */
type PageOpener = (page: Page) => Promise<unknown>

/**
 * Calling this opens nothing yet: it fixes the operation and its values, and returns a function
 * that waits for a page. `navigate('open', 'Home')` becomes `page =>
 * hostOf(page).call('navigation', 'open', 'Home')`. That lets the table below be built once, when
 * the module loads, before any page exists.
 */
const navigate =
  (operation: string, ...values: unknown[]): PageOpener =>
  page =>
    hostOf(page).call('navigation', operation, ...values)

/**
 * `name` is a plain string, so the compiler checks the keys of the table but not the names passed
 * here. The two have to be kept equal by hand.
 */
const open = (name: string) => navigate('open', name)
/**
 * `params` and `state` are separate arguments of the call. Program is the one entry that passes a
 * state, its programme; for the others the last value is undefined.
 */
const push = (name: string, params: object, state?: object) => navigate('push', name, params, state)
/**
 * `type` is the kind of content, not the name of the page that opens: 'Movies' with 'm1' leads to
 * Movie, and 'Series' with 's1' to Seasons.
 */
const showTitle = (type: string, id: string) => navigate('showTitle', type, id)
const playTitle = (type: string, id: string) => navigate('playTitle', type, id)
/**
 * The name alone doesn't decide the page: Host and Teacher both use 'Maren Oduya', and differ in
 * the page and the source.
 */
const showPerson = (page: string, source: string, name: string) => navigate('showPerson', page, source, name)

/** Opens another page, and presses the element with this test id or name there, even if it is outside the window. */
const openAndPress =
  (openPage: PageOpener, target: string | RegExp): PageOpener =>
  async page => {
    // `openPage` may itself come from `openAndPress`. Recording_Player uses this: it opens
    // Recordings, presses an item, and then presses "Watch" on the page that follows.
    await openPage(page)
    // Locators are evaluated when they are used, so this searches whichever page is in front at
    // the time of the press.
    const byName = currentPage(page).getByRole('button', { name: target })
    // A target may match several elements, such as the rows of a list, and `first()` takes the
    // first in document order, where Playwright would otherwise reject the ambiguity.
    // `dispatchEvent` waits for the element to be attached, but doesn't scroll or check visibility
    // as `click` does.
    await currentPage(page).getByTestId(target).or(byName).first().dispatchEvent('click')
  }

/**
 * Reaches the code page through the form for a forgotten password, by submitting a username,
 * instead of opening its route directly.
 */
const requestResetCode: PageOpener = async page => {
  await open('Forgot')(page)
  const field = currentPage(page).getByTestId('forgot_username_input')
  // On this platform the name is entered through the remote; elsewhere `fill` sets the field's
  // value at once.
  if (await page.evaluate("window.PLATFORM === 'androidtv'")) await typeInto(page, remoteFor(page), 'userid', 'demo')
  else await field.fill('demo')
  // Unlike the press in `openAndPress`, this is a real click, which needs the label to be visible.
  // It doesn't wait for the code page to appear, so callers have to do that.
  await currentPage(page).getByTestId('forgot_submit_button_text_label').click()
}

export const PAGE_OPENERS: Readonly<Record<PageName, PageOpener>> = {
  Home: open('Home'),
  Movies: open('Movies'),
  Series: open('Series'),
  Channels: open('Channels'),
  Categories: open('Categories'),
  Shorts: open('Shorts'),
  Verticals: open('Verticals'),
  Courses: open('Courses'),
  Radio: open('Radio'),
  Podcasts: open('Podcasts'),
  Music: open('Music'),
  Playlists: open('Playlists'),
  Games: open('Games'),
  Cams: open('Cams'),
  Recordings: open('Recordings'),
  Feeds: open('Feeds'),
  Audiobooks: open('Audiobooks'),
  Education: open('Education'),
  Search: open('Search'),
  'TV Guide': open('TV Guide'),
  Watchlist: open('Watchlist'),
  Favorites: open('Favorites'),
  Downloads: open('Downloads'),
  'My Playlists': open('My Playlists'),
  'My Library': open('My Library'),
  'Library Section': push('Library Section', { section: 'watchlist' }),
  Rentals: open('Rentals'),
  Purchases: open('Purchases'),
  Wallet: open('Wallet'),
  Settings: open('Settings'),
  Disclaimer: open('Disclaimer'),
  Overview: open('Overview'),
  ExtraScreen: push('ExtraScreen', { extraType: 'Kids' }),

  Movie: showTitle('Movies', 'm1'),
  Seasons: showTitle('Series', 's1'),
  Short: showTitle('Shorts', 'sh1'),
  Course: showTitle('Courses', 'co1'),
  Podcast: showTitle('Podcasts', 'po1'),
  Podcast_Episode: push('Podcast_Episode', { contentId: 'po1', episodeIndex: 0 }),
  Album: showTitle('Albums', 'al1'),
  Audiobook: showTitle('Audiobooks', 'ab1'),
  'Playlists Details': showTitle('Playlists', 'pl1'),
  'Playlist Details': push('Playlist Details', { contentId: 'pl_walk' }),
  Feed: showTitle('Feeds', 'fe1'),
  News_Details: openAndPress(showTitle('Feeds', 'fe3'), /^rss_news_\w+_(tile|item_button)_/),
  Program: push('Program', { contentId: 'ch1' }, { program: { i: 'p', n: 'Low Tide', d: 'The sea.', s: 0, e: 1800 } }),
  Programs: openAndPress(open('TV Guide'), 'tvguide_vertical_row_pressable_element'),
  Recording: openAndPress(open('Recordings'), /^item_recordings_/),
  Actor: showPerson('Actor', 'actors', 'Mira Solberg'),
  Artist: showPerson('Artist', 'artists', 'The Tidewater Band'),
  Host: showPerson('Host', 'hosts', 'Maren Oduya'),
  Teacher: showPerson('Teacher', 'teachers', 'Maren Oduya'),
  Author: showPerson('Author', 'authors', 'Elin Rooke'),

  Movie_Player: playTitle('Movies', 'm18'),
  Series_Player: openAndPress(showTitle('Series', 's1'), /^(Play|Continue)/),
  Short_Player: playTitle('Shorts', 'sh1'),
  Vertical_Player: playTitle('Verticals', 've1'),
  Course_Player: openAndPress(showTitle('Courses', 'co1'), /^(Play|Continue)/),
  Channel_Player: playTitle('Channels', 'ch1'),
  CatchupTV_Player: navigate('catchUp', 'ch1', 0),
  Recording_Player: openAndPress(openAndPress(open('Recordings'), /^item_recordings_/), /^Watch/),
  Cam_Player: playTitle('Cams', 'ca1'),
  Trailer_Player: navigate('showTrailer', '/media/vod/coast/45/master.m3u8'),
  Game_Webview: playTitle('Games', 'ga1'),
  Radio_Player: playTitle('Radio', 'ra1'),
  Podcast_Player: playTitle('Podcasts', 'po1'),
  Album_Player: playTitle('Albums', 'al1'),
  Playlists_Player: playTitle('Playlists', 'pl1'),
  Audiobook_Player: openAndPress(showTitle('Audiobooks', 'ab1'), /^audiolist_row_play_/),
  Feed_Player: openAndPress(showTitle('Feeds', 'fe1'), /^audiolist_row_play_/),
  'Playlist Player': openAndPress(push('Playlist Details', { contentId: 'pl_weekend' }), /^playlist_row_play_/),
  'Playlist Audio Player': openAndPress(push('Playlist Details', { contentId: 'pl_walk' }), /^playlist_row_play_/),

  Profiles: open('Profiles'),
  'Switch Profile': open('Switch Profile'),
  Profile_Add: open('Profile_Add'),
  Profile_Edit: push('Profile_Edit', { profileId: 'a1' }),
  Pwa: open('Pwa'),
  Loader: open('Loader'),
  NoInternet: open('NoInternet'),

  Language: open('Language'),
  Login: open('Login'),
  Sharing: push('Sharing', { kind: 'video', contentType: 'Movies', contentId: 'm1' }),
  OnBoarding: open('OnBoarding'),
  Services: open('Services'),
  Anonymous: open('Anonymous'),
  Connect: open('Connect'),
  LoginCode: open('LoginCode'),
  LoginForConnect: open('LoginForConnect'),
  Code: open('Code'),
  Register: open('Register'),
  GetStarted: open('GetStarted'),
  Change: open('Change'),
  Forgot: open('Forgot'),
  Forgot_Code: requestResetCode,
  Forgot_NewPassword: open('Forgot_NewPassword'),
  Forgot_Success: open('Forgot_Success'),
}

/** Pages that can only be opened from one element of the descriptor. */
const REQUIRED_ELEMENT: Partial<Record<PageName, string>> = { Programs: 'guide_vertical' }

/** Whether this kind of device has the page, as the application itself decides it. */
export async function hasPage(page: Page, name: PageName): Promise<boolean> {
  const { call } = hostOf(page)
  // Undefined for pages without such a requirement, which skips the first check.
  const element = REQUIRED_ELEMENT[name]
  // Programs is opened by pressing a row of the vertical guide, so without that element in the
  // descriptor its opener would find nothing to press.
  if (element && !(await call('elements', 'has', 'content', element))) return false
  return Boolean(await call('navigation', 'has', name))
}
