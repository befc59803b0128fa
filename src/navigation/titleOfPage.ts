// What the browser's window, tab and history call the page in front: the title that it is about, or its own name.
import { findContentAdapter } from '../app/items/contentAdapters'
import type { Route } from '../app/routes/routeTree'
import { ScreenNames as S } from '../app/routes/screenNames'
import type { contentStore } from '../app/stores/contentStore'
import { profileStore } from '../app/stores/profileStore'
import { findTextByKey } from '../app/texts/texts'

/** Of pages that no text is named after. */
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

/** What a page is about, if that is one thing. Its name may come later than the page. */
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
  const chosen = content[config.navKey]
  const program = PROGRAMS.includes(name) && 'program' in chosen && chosen.program?.n
  if (program) return { name: program }
  // Until the page has loaded its title, the one before it is still chosen.
  const id = params.contentId ?? params.channel_id ?? chosen.item?._id
  return (chosen.item?._id === id ? chosen.item : content[config.flatListKey].get(String(id))) ?? {}
}

export function titleOfPage(route: Route, content: Content): string {
  const subject = subjectOf(route, content)
  if (subject) return subject.name ?? ''
  // The operator's own pages share a route.
  const own = String(route.params?.extraType ?? '')
  return findTextByKey(TEXTS[route.name] ?? (own || route.name)) ?? own
}
