// Which menus this viewer may use, in this deployment and on this device.
import { useMemo } from 'react'
import { isPhone, isPWA, isTablet, isTV, isWeb, isWebTV } from '../../base/app/device/platform'
import { isFeatureEnabled } from '../../base/app/operator/features'
import { findScreen } from '../../base/app/routes/currentScreen'
import { appStore, useAppStore } from '../../base/app/stores/appStore'
import { authStore, useAuthStore } from '../../base/app/stores/authStore'
import { useProfileStore } from '../../base/app/stores/profileStore'
import type { AppDescriptor, MenuEntry } from '../../base/schemas/descriptor'
import { profileDownloads, registryStore } from '../downloads/registry'

export type MenuContext = {
  userId: string
  product: ReturnType<typeof appStore.getState>['product']
  allowFavorites: boolean
  allowWatchlist: boolean
  allowPlaylists: boolean
  allowDownloads: boolean
  /** The menus of the operator's descriptor. */
  configuredMenuNames: ReadonlySet<string | undefined>
  /** The configured menus after they are filtered for the viewer. */
  availableMenuNames: ReadonlySet<string | undefined>
  hiddenMenuNames: ReadonlySet<string | undefined>
}

/** The account with which an application store reviews the application. */
export const isReviewAccount = (userId: string): boolean => userId.includes('_review')

export const hasSearch = (userId: string): boolean =>
  !isReviewAccount(userId) && findScreen(appStore.getState().application, 'Search') !== undefined

const checkIfMenuHasWebview = (menu: string): boolean =>
  appStore
    .getState()
    .application.screens?.find(screen => screen.type === menu)
    ?.content?.some(({ kind }) => kind === 'webview') ?? false

export function isMenuItemAvailable(menu: string, context: MenuContext): boolean {
  if (context.hiddenMenuNames.has(menu)) return false
  const isReview = isReviewAccount(context.userId)
  switch (menu) {
    case 'Search':
      return hasSearch(context.userId)
    case 'Downloads':
      return !isTV() && !isReview && context.allowDownloads
    case 'Recordings':
      return !isReview && context.product?.services?.recordings?.recordings === true
    case 'Favorites':
      return context.allowFavorites
    case 'Watchlist':
      return context.allowWatchlist
    case 'My Playlists':
      return context.allowPlaylists
  }
  if (menu === 'Games' && (isPWA() || isTV())) return false
  if (menu === 'Verticals' && !isPhone()) return false
  const showsWebPages = isWeb() || isWebTV() || isPhone() || isTablet()
  if (!showsWebPages && checkIfMenuHasWebview(menu)) return false
  return !context.configuredMenuNames.has(menu) || context.availableMenuNames.has(menu)
}

const namesOf = (menus: readonly MenuEntry[] = []) => new Set(menus.map(({ name }) => name))

type Account = Pick<MenuContext, 'userId' | 'product'>

const hasDownloads = () => profileDownloads().length > 0

function contextOf({ userId, product }: Account, application: AppDescriptor, original: readonly MenuEntry[]) {
  const { menus } = application
  const configuredMenus = original.length > 0 ? original : menus
  return {
    userId,
    product,
    allowFavorites: isFeatureEnabled('favorites', application),
    allowWatchlist: isFeatureEnabled('watchlist', application),
    allowPlaylists: isFeatureEnabled('playlists', application),
    // Existing downloads can still be watched and removed after the operator has turned downloads off.
    allowDownloads: isFeatureEnabled('downloads', application) || hasDownloads(),
    configuredMenuNames: namesOf(configuredMenus),
    availableMenuNames: namesOf(menus),
    hiddenMenuNames: namesOf(configuredMenus?.filter(({ hidden }) => hidden)),
  } satisfies MenuContext
}

function currentContext(): MenuContext {
  const { application, originalMenus, product } = appStore.getState()
  return contextOf({ userId: authStore.getState().userId, product }, application, originalMenus)
}

/** Whether this viewer may use a menu, provided that the operator has it. */
export const isMenuAvailable = (menu: string): boolean => isMenuItemAvailable(menu, currentContext())

/** Whether the operator has a menu, and this viewer may use it. */
export const isMenuBackedSectionAllowed = (menu: string): boolean =>
  currentContext().configuredMenuNames.has(menu) && isMenuAvailable(menu)

/** Returns `isMenuItemAvailable` for the current state. */
export function useMenuItemAvailable(): (menu: string) => boolean {
  const userId = useAuthStore(state => state.userId)
  const product = useAppStore(state => state.product)
  const application = useAppStore(state => state.application)
  const originalMenus = useAppStore(state => state.originalMenus)
  const { settings, menus } = application
  // Re-renders if `hasDownloads` changes with the selected profile.
  useProfileStore(hasDownloads)
  const profileHasDownloads = registryStore(hasDownloads)
  // biome-ignore lint/correctness/useExhaustiveDependencies: only these fields of the descriptor matter
  return useMemo(() => {
    const context = contextOf({ userId, product }, application, originalMenus)
    return menu => isMenuItemAvailable(menu, context)
  }, [userId, product, settings, menus, originalMenus, profileHasDownloads])
}
