// The title of a page for the browser's window: the name of the item that the page is about, or else that of the page.
import { findContentAdapter } from '../../base/app/items/contentAdapters'
import type { Route } from '../../base/app/routes/routeTree'
import { ScreenNames as S } from '../../base/app/routes/screenNames'
import type { contentStore } from '../../base/app/stores/contentStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { findTextByKey } from '../../base/app/texts/texts'

/** Text keys that differ from the name of the route. */
const TEXTS: Record<string, string | undefined> = {
  [S.Language]: 'selected_language',
  [S.Profiles]: 'whoiswatching',
  [S.Profile_Edit]: 'edit_profile',
  [S.Profile_Add]: 'add_profile',
  [S.Change]: 'change_password',
  [S.Forgot_Code]: 'forgot',
  [S.Forgot_NewPassword]: 'forgot',
  [S.Forgot_Success]: 'forgot',
  [S.LoginForConnect]: 'login',
  [S.LoginCode]: 'login',
  [S.Connect]: 'login',
  [S.Library_Section]: 'my_library',
  [S.Trailer_Player]: 'trailer',
}

type Content = ReturnType<typeof contentStore.getState>

const PEOPLE: readonly string[] = [S.Actor, S.Artist, S.Host, S.Teacher, S.Author]
const PLAYLIST_PLAYERS: readonly string[] = [S.Playlist_Player, S.Playlist_Audio_Player]
const PROGRAMS: readonly string[] = [S.Program, S.CatchupTV_Player, S.Recording, S.Recording_Player]

/** The item that a page is about; undefined for other pages. */
function subjectOf({ name, params = {} }: Route, content: Content): { name?: string } | undefined {
  if (PEOPLE.includes(name)) return content.contributorNav.item ?? {}
  if (PLAYLIST_PLAYERS.includes(name)) return content.playlistNav.playlist ?? {}
  if (name === S.Overview) return { name: String(params.title ?? '') }
  if (name === S.Playlist_Details) {
    const { custom } = profileStore.getState().currentProfile.playlists ?? {}
    return custom?.find(({ id }) => id === params.contentId) ?? { name: findTextByKey('default_playlist') }
  }
  const config = findContentAdapter(name)?.config
  if (!config || name === config.listRoute) return undefined
  const navState = content[config.navKey]
  const program = PROGRAMS.includes(name) && 'program' in navState && navState.program?.n
  if (program) return { name: program }
  // The route's parameters have priority: until the page has loaded its item, the store may still contain that of the
  // previous page.
  const id = params.contentId ?? params.channel_id ?? navState.item?._id
  return (navState.item?._id === id ? navState.item : content[config.flatListKey].get(String(id))) ?? {}
}

export function titleOfPage(route: Route, content: Content): string {
  const subject = subjectOf(route, content)
  if (subject) return subject.name ?? ''
  // The operator's own pages share a route, so they are distinguished by their type.
  const extraType = String(route.params?.extraType ?? '')
  return findTextByKey(TEXTS[route.name] ?? (extraType || route.name)) ?? extraType
}
