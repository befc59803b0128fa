// Opens every page of the application with content to show. A page that is missing here fails to compile.
import type { Page } from '@playwright/test'
import type { MenuRoute, RootRoute } from '../../src/app/routes/routeNames'
import { hostOf } from './fixtures'
import { currentPage } from './menuSteps'
import { remoteFor } from './remote'
import { typeInto } from './signInSteps'

export type PageName = MenuRoute | RootRoute

/** Starts from Home or, for pages of signed-out viewers, from the sign-in form. */
type PageOpener = (page: Page) => Promise<unknown>

const navigated =
  (operation: string, ...values: unknown[]): PageOpener =>
  page =>
    hostOf(page).call('navigation', operation, ...values)

const named = (name: string) => navigated('open', name)
const pushed = (name: string, params: object, state?: object) => navigated('push', name, params, state)
const title = (type: string, id: string) => navigated('showTitle', type, id)
const played = (type: string, id: string) => navigated('playTitle', type, id)
const person = (page: string, source: string, name: string) => navigated('showPerson', page, source, name)

/** Opens another page, and presses the element with this test id or name there, even if it is outside the window. */
const pressed =
  (openPage: PageOpener, target: string | RegExp): PageOpener =>
  async page => {
    await openPage(page)
    const byName = currentPage(page).getByRole('button', { name: target })
    await currentPage(page).getByTestId(target).or(byName).first().dispatchEvent('click')
  }

const codeRequested: PageOpener = async page => {
  await named('Forgot')(page)
  const field = currentPage(page).getByTestId('forgot_username_input')
  if (await page.evaluate("window.PLATFORM === 'androidtv'")) await typeInto(page, remoteFor(page), 'userid', 'demo')
  else await field.fill('demo')
  await currentPage(page).getByTestId('forgot_submit_button_text_label').click()
}

export const PAGE_OPENERS: Readonly<Record<PageName, PageOpener>> = {
  Home: named('Home'),
  Movies: named('Movies'),
  Series: named('Series'),
  Channels: named('Channels'),
  Categories: named('Categories'),
  Shorts: named('Shorts'),
  Verticals: named('Verticals'),
  Courses: named('Courses'),
  Radio: named('Radio'),
  Podcasts: named('Podcasts'),
  Music: named('Music'),
  Playlists: named('Playlists'),
  Games: named('Games'),
  Cams: named('Cams'),
  Recordings: named('Recordings'),
  Feeds: named('Feeds'),
  Audiobooks: named('Audiobooks'),
  Education: named('Education'),
  Search: named('Search'),
  'TV Guide': named('TV Guide'),
  Watchlist: named('Watchlist'),
  Favorites: named('Favorites'),
  Downloads: named('Downloads'),
  'My Playlists': named('My Playlists'),
  'My Library': named('My Library'),
  'Library Section': pushed('Library Section', { section: 'watchlist' }),
  Rentals: named('Rentals'),
  Purchases: named('Purchases'),
  Wallet: named('Wallet'),
  Settings: named('Settings'),
  Disclaimer: named('Disclaimer'),
  Overview: named('Overview'),
  ExtraScreen: pushed('ExtraScreen', { extraType: 'Kids' }),

  Movie: title('Movies', 'm1'),
  Seasons: title('Series', 's1'),
  Short: title('Shorts', 'sh1'),
  Course: title('Courses', 'co1'),
  Podcast: title('Podcasts', 'po1'),
  Podcast_Episode: pushed('Podcast_Episode', { contentId: 'po1', episodeIndex: 0 }),
  Album: title('Albums', 'al1'),
  Audiobook: title('Audiobooks', 'ab1'),
  'Playlists Details': title('Playlists', 'pl1'),
  'Playlist Details': pushed('Playlist Details', { contentId: 'pl_walk' }),
  Feed: title('Feeds', 'fe1'),
  News_Details: pressed(title('Feeds', 'fe3'), /^rss_news_\w+_(tile|item_button)_/),
  Program: pushed(
    'Program',
    { contentId: 'ch1' },
    { program: { i: 'p', n: 'Low Tide', d: 'The sea.', s: 0, e: 1800 } },
  ),
  Programs: pressed(named('TV Guide'), 'tvguide_vertical_row_pressable_element'),
  Recording: pressed(named('Recordings'), /^item_recordings_/),
  Actor: person('Actor', 'actors', 'Mira Solberg'),
  Artist: person('Artist', 'artists', 'The Tidewater Band'),
  Host: person('Host', 'hosts', 'Maren Oduya'),
  Teacher: person('Teacher', 'teachers', 'Maren Oduya'),
  Author: person('Author', 'authors', 'Elin Rooke'),

  Movie_Player: played('Movies', 'm18'),
  Series_Player: pressed(title('Series', 's1'), /^(Play|Continue)/),
  Short_Player: played('Shorts', 'sh1'),
  Vertical_Player: played('Verticals', 've1'),
  Course_Player: pressed(title('Courses', 'co1'), /^(Play|Continue)/),
  Channel_Player: played('Channels', 'ch1'),
  CatchupTV_Player: navigated('catchUp', 'ch1', 0),
  Recording_Player: pressed(pressed(named('Recordings'), /^item_recordings_/), /^Watch/),
  Cam_Player: played('Cams', 'ca1'),
  Trailer_Player: navigated('showTrailer', '/media/vod/coast/45/master.m3u8'),
  Game_Webview: played('Games', 'ga1'),
  Radio_Player: played('Radio', 'ra1'),
  Podcast_Player: played('Podcasts', 'po1'),
  Album_Player: played('Albums', 'al1'),
  Playlists_Player: played('Playlists', 'pl1'),
  Audiobook_Player: pressed(title('Audiobooks', 'ab1'), /^audiolist_row_play_/),
  Feed_Player: pressed(title('Feeds', 'fe1'), /^audiolist_row_play_/),
  'Playlist Player': pressed(pushed('Playlist Details', { contentId: 'pl_weekend' }), /^playlist_row_play_/),
  'Playlist Audio Player': pressed(pushed('Playlist Details', { contentId: 'pl_walk' }), /^playlist_row_play_/),

  Profiles: named('Profiles'),
  'Switch Profile': named('Switch Profile'),
  Profile_Add: named('Profile_Add'),
  Profile_Edit: pushed('Profile_Edit', { profileId: 'a1' }),
  Pwa: named('Pwa'),
  Loader: named('Loader'),
  NoInternet: named('NoInternet'),

  Language: named('Language'),
  Login: named('Login'),
  Sharing: pushed('Sharing', { kind: 'video', contentType: 'Movies', contentId: 'm1' }),
  OnBoarding: named('OnBoarding'),
  Services: named('Services'),
  Anonymous: named('Anonymous'),
  Connect: named('Connect'),
  LoginCode: named('LoginCode'),
  LoginForConnect: named('LoginForConnect'),
  Code: named('Code'),
  Register: named('Register'),
  GetStarted: named('GetStarted'),
  Change: named('Change'),
  Forgot: named('Forgot'),
  Forgot_Code: codeRequested,
  Forgot_NewPassword: named('Forgot_NewPassword'),
  Forgot_Success: named('Forgot_Success'),
}

/** Pages that can only be opened from one element of the descriptor. */
const REQUIRED_ELEMENT: Partial<Record<PageName, string>> = { Programs: 'guide_vertical' }

/** Whether this kind of device has the page, as the application itself decides it. */
export async function hasPage(page: Page, name: PageName): Promise<boolean> {
  const { call } = hostOf(page)
  const element = REQUIRED_ELEMENT[name]
  if (element && !(await call('elements', 'has', 'content', element))) return false
  return Boolean(await call('navigation', 'has', name))
}
