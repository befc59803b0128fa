// Reopens a menu's page, or a player's title, after `reloadIfOutdated` has reloaded the application.
import { browserStorage } from '../../host/stored/storage'
import { serviceTimeMs } from '../clocks/serviceClock'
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
const MAX_AGE_MS = 10 * 60_000

type SavedRoute = {
  at: number
  profileId: string
  page?: { name: string; params?: RouteParams }
  /** The item of the open player. */
  title?: ContentIntent
  navigation: Partial<ContentNavigation>
  /** The text in the search field. */
  query?: string
}

/** Leaves out `itemList` and `queue`, which may be long. */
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
  const savedRoute: SavedRoute = { at: serviceTimeMs(), profileId, page, title, navigation, query }
  try {
    browserStorage.set(KEY, JSON.stringify(savedRoute, withoutLists))
  } catch {
    // Without a saved route, the new version starts as usual.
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

/** Opens the saved page or title if it was saved recently, and for the selected profile. */
export function restoreSavedRoute(): void {
  const { at = 0, profileId, page, title, navigation = {}, query } = takeSavedRoute() ?? {}
  if (Math.abs(serviceTimeMs() - at) > MAX_AGE_MS || profileId !== profileStore.getState().selectedProfileId) return
  if (title) notificationStore.getState().setPendingIntent(title)
  if (!page || page.name === Navigation.getCurrentRoute()?.name) return
  for (const [key, fields] of Object.entries(navigation) as [keyof ContentNavigation, object][])
    contentStore.setState(state => ({ [key]: { ...state[key], ...fields } }))
  if (query) searchStore.getState().setQuery(query)
  Navigation.push(page.name, page.params)
}
