// The page that the viewer has asked for, while a reload brings another version. It opens above Home once the same profile
// is chosen again.
import { browserStorage } from '../../host/stored/storage'
import { findContentAdapter } from '../items/contentAdapters'
import { Navigation } from '../routes/navigation'
import { isMenuRoute, isPlayerRoute } from '../routes/routeNames'
import type { RouteParams } from '../routes/routeTree'
import { type ContentNavigation, initialNavigation } from '../stores/contentNavigation'
import { contentStore } from '../stores/contentStore'
import { type ContentIntent, notificationStore } from '../stores/notificationStore'
import { profileStore } from '../stores/profileStore'
import { searchStore } from '../stores/searchStore'

const KEY = 'page_after_update'
const LIFE_MS = 10 * 60_000

type SavedRoute = {
  at: number
  profileId: string
  page?: { name: string; params?: RouteParams }
  /** What a player was to play: its page opens. */
  title?: ContentIntent
  navigation: Partial<ContentNavigation>
  /** What was looked for. */
  query?: string
}

/** The lists around an item are long, and its page finds them anew. */
const withoutLists = (key: string, value: unknown) => (key === 'itemList' || key === 'queue' ? undefined : value)

function titleOf(player: string): ContentIntent | undefined {
  const adapter = findContentAdapter(player)
  const item = adapter?.getNavState().item
  return adapter && item ? { action: 'content', contentType: adapter.type, contentId: item._id } : undefined
}

export function saveRoute(): void {
  const { name = '', params } = Navigation.getCurrentRoute() ?? {}
  const { selectedProfileId: profileId } = profileStore.getState()
  const page = isMenuRoute(name) ? { name, params } : undefined
  const title = isPlayerRoute(name) ? titleOf(name) : undefined
  if (!profileId || !(page || title)) return
  const state = contentStore.getState()
  const navigation = Object.fromEntries(
    Object.keys(initialNavigation).map(key => [key, state[key as keyof ContentNavigation]]),
  )
  const { query } = searchStore.getState()
  const place: SavedRoute = { at: Date.now(), profileId, page, title, navigation, query }
  try {
    browserStorage.set(KEY, JSON.stringify(place, withoutLists))
  } catch {
    // On a full device the new version opens with Home.
  }
}

function takeSavedRoute(): SavedRoute | undefined {
  try {
    const text = browserStorage.get(KEY)
    if (text) browserStorage.remove(KEY)
    return text ? JSON.parse(text) : undefined
  } catch {
    return undefined
  }
}

/** Once Home is open. */
export function restoreSavedRoute(): void {
  const { at = 0, profileId, page, title, navigation = {}, query } = takeSavedRoute() ?? {}
  if (Math.abs(Date.now() - at) > LIFE_MS || profileId !== profileStore.getState().selectedProfileId) return
  if (title) notificationStore.getState().setPendingIntent(title)
  if (!page || page.name === Navigation.getCurrentRoute()?.name) return
  for (const [key, fields] of Object.entries(navigation) as [keyof ContentNavigation, object][])
    contentStore.setState(state => ({ [key]: { ...state[key], ...fields } }))
  if (query) searchStore.getState().setQuery(query)
  Navigation.push(page.name, page.params)
}
