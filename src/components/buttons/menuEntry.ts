// Where a viewer goes on from a page that has nothing to show: to the page's entry in the menu.

import { getCurrentScreenNameByRef } from '../../app/routes/currentScreen'
import { ScreenNames } from '../../app/routes/screenNames'
import { setFocus } from '../../focus/focus'
import { holderOf } from '../../focus/focusKeys'

/** The menus that own routes of another name. */
const MENU_OF_ROUTE = new Map<string, string>([
  [ScreenNames.Settings, 'Account'],
  [ScreenNames.Movie, ScreenNames.Movies],
  [ScreenNames.Seasons, ScreenNames.Series],
  [ScreenNames.Album, ScreenNames.Music],
  [ScreenNames.Course, ScreenNames.Courses],
  [ScreenNames.Short, ScreenNames.Shorts],
  [ScreenNames.Recording, ScreenNames.Recordings],
  [ScreenNames.Podcast, ScreenNames.Podcasts],
  [ScreenNames.Feed, ScreenNames.Feeds],
  [ScreenNames.Playlists_Details, ScreenNames.Playlists],
  [ScreenNames.Program, ScreenNames.Channels],
])

/** Focuses the menu entry of the current page, or what comes nearest to it: not every page has one. */
export function focusMenuEntry(): void {
  const route = getCurrentScreenNameByRef()
  if (!route) return
  const entry = `menuitem-${MENU_OF_ROUTE.get(route) ?? route}`
  const key = [entry, 'side-menu', 'top-menu', 'content-screen'].find(holderOf)
  if (key) setFocus(key)
}
