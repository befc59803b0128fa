// What the browser's window, tab and history call the page in front: the title that it is about, or its own name.
import { findContentAdapter } from '../app/items/contentAdapters'
import type { Route } from '../app/routes/routeTree'
import { ScreenNames as S } from '../app/routes/screenNames'
import type { contentStore } from '../app/stores/contentStore'
import { knownText } from '../app/texts/texts'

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
}

export function titleOfPage({ name, params }: Route, content: ReturnType<typeof contentStore.getState>): string {
  const config = findContentAdapter(name)?.config
  const item = config && name !== config.listRoute ? content[config.navKey].item : undefined
  const about = name === S.Program ? content.channelNav.program?.n : item?.name
  if (about) return about
  // The operator's own pages share a route.
  const own = String(params?.extraType ?? '')
  return knownText(TEXTS[name] ?? (own || name)) ?? own
}
