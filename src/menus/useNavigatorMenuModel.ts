// What every navigator draws from: its entries, the active one, and what a press does.
import { type RefObject, useCallback, useEffect, useState } from 'react'
import { isAndroidTV, isTV } from '../app/device/platform'
import { useMemo } from '../app/layout/layoutMemo'
import { useIsFeatureEnabled } from '../app/operator/features'
import { Navigation } from '../app/routes/navigation'
import { isExtramenuTopNavigator } from '../app/routes/navigatorTypes'
import type { Route } from '../app/routes/routeTree'
import { useAppStore } from '../app/stores/appStore'
import { useDeviceStore } from '../app/stores/deviceStore'
import { useNavigationStore } from '../app/stores/navigationStore'
import { useProfileStore } from '../app/stores/profileStore'
import { hasOfflineUserPlaylistDownloads } from '../downloads/service/cachedItems'
import { useRegistryRevision } from '../downloads/service/registry'
import { setFocus } from '../focus/focus'
import type { ScrollHandle } from '../focus/scrolling/ScrollView'
import { launcher } from '../host/launcher'
import { activeMenuOf, activeMenuOffset, isBottomBar } from './activeMenu'
import { useExtraMenuButtons } from './extraMenus'
import { type MenuBarKind, type MenuButtonItem, offlineButtons, onlineButtons } from './menuButtons'
import { useMenuItemAvailable } from './service/availability'
import { onPress as pressMenu } from './service/menuPress'

/**
 * Filters the entries first, then finds the active one among them, and from its place derives the
 * scrolling. `list` may be left out by a menu that doesn't scroll.
 */
export function useNavigatorMenuModel(
  view: MenuBarKind,
  list: RefObject<ScrollHandle | null> | undefined,
  route: Route,
) {
  const extraButtons = useExtraMenuButtons()
  const menuButtons = useMenuFiltering(view, extraButtons)
  // The extra buttons are searched too, since in a split layout the page may belong to an entry
  // that `menuButtons` leaves to the top bar.
  const activeMenu = useActiveMenu([...menuButtons, ...extraButtons], route)

  const index = menuButtons.findIndex(({ menu }) => menu === activeMenu)
  // Changes its identity with the view, the index or the list, and that is what makes the effect
  // below scroll again. It is also returned, for callers that need to scroll at another moment.
  const scrollToActiveMenu = useCallback(() => {
    const scrolled = list?.current
    const offset = scrolled?.element ? activeMenuOffset(view, index, scrolled.element) : undefined
    if (offset !== undefined) scrolled?.scrollToOffset({ offset, animated: isBottomBar(view) })
  }, [view, index, list])
  useEffect(scrollToActiveMenu, [scrollToActiveMenu])

  const onPress = useCallback(
    (menu: string) => {
      // Compared by identity after the press, to tell whether it led anywhere. Pressing Home on
      // the home page, for one, only asks for a scroll to the top.
      const before = Navigation.getState()
      pressMenu(menu)
      // Every page takes the focus from the menu as it opens; the one that is open already does so too.
      if (isTV() && menu === activeMenu && Navigation.getState() === before) setFocus('content-screen')
    },
    [activeMenu],
  )
  return { menuButtons, activeMenu, scrollToActiveMenu, onPress }
}

function useMenuFiltering(view: MenuBarKind, extraButtons: readonly MenuButtonItem[]): MenuButtonItem[] {
  const menus = useAppStore(state => state.application.menus)
  const language = useAppStore(state => state.selectedLanguage)
  const hasWallet = useAppStore(state => state.product?.settings?.wallet_enabled === true)
  const allowsPlaylists = useIsFeatureEnabled('playlists')
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)
  const isSplit = useNavigationStore(state => isExtramenuTopNavigator(state.navigatorType))
  const isAvailable = useMenuItemAvailable()
  // The value isn't used: the call renders this again when the registry of downloads changes, so
  // that the selector below looks for playlists anew.
  useRegistryRevision()
  const hasPlaylists = useProfileStore(
    ({ selectedProfileId }) => !isOnline && allowsPlaylists && hasOfflineUserPlaylistDownloads(selectedProfileId),
  )

  // Without the application's menus there are no entries, even offline. Offline the list is a
  // fixed one and ignores `menus`. The extra buttons are subtracted only in a split layout, where
  // the top bar shows them.
  return useMemo(() => {
    if (!menus) return []
    if (!isOnline) return offlineButtons(view, hasPlaylists)
    const inTopBar = isSplit ? extraButtons.map(({ menu }) => menu) : []
    const hasSystemSettings = isAndroidTV() && launcher.hasSystemSettings()
    return onlineButtons(view, { menus, language, isAvailable, inTopBar, hasWallet, hasSystemSettings })
  }, [view, menus, language, hasWallet, hasPlaylists, isOnline, isSplit, isAvailable, extraButtons])
}

/** A turned tablet may have another menu. */
let lastActive: string | undefined

/** On a page that no entry owns, the entry that led there stays the active one. */
function useActiveMenu(buttons: readonly MenuButtonItem[], route: Route): string | undefined {
  // Undefined when none of these entries owns the page.
  const owner = activeMenuOf(
    route,
    buttons.map(({ menu }) => menu),
  )
  // The variable outside the component lets a navigator that mounts on a page without an owner
  // start with the entry that was active in the previous one.
  const [last, setLast] = useState(owner ?? lastActive)
  // Set during the render, so that no frame shows the old entry. The comparison ends the
  // repetition: on the next pass both are equal.
  if (owner !== undefined && owner !== last) setLast(owner)
  useEffect(() => {
    lastActive = last
  }, [last])
  // The owner takes precedence; `last` fills in only where there is none, and is itself undefined
  // until some page had an owner.
  return owner ?? last
}
