// The state of a menu bar: its entries, the active one, and the handler for a press.
import { type RefObject, useCallback, useEffect, useState } from 'react'
import { isAndroidTV, isTV } from '../../base/app/device/platform'
import { useMemo } from '../../base/app/layout/layoutMemo'
import { useIsFeatureEnabled } from '../../base/app/operator/features'
import { Navigation } from '../../base/app/routes/navigation'
import { isExtramenuTopNavigator } from '../../base/app/routes/navigatorTypes'
import type { Route } from '../../base/app/routes/routeTree'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { useAppStore } from '../../base/app/stores/appStore'
import { useDeviceStore } from '../../base/app/stores/deviceStore'
import { useNavigationStore } from '../../base/app/stores/navigationStore'
import { useProfileStore } from '../../base/app/stores/profileStore'
import { launcher } from '../../base/host/launcher'
import { focusTopOf, setFocus } from '../../kit/focus/focus'
import type { ScrollHandle } from '../../kit/focus/scrolling/ScrollView'
import { hasOfflineUserPlaylistDownloads } from '../../services/downloads/cachedItems'
import { useRegistryRevision } from '../../services/downloads/registry'
import { useMenuItemAvailable } from '../../services/menus/availability'
import { onPress as pressMenu } from '../../services/menus/press'
import { activeMenuOf, activeMenuOffset, isBottomBar } from './activeEntry'
import { type MenuBarKind, type MenuButtonItem, offlineMenuButtons, onlineMenuButtons } from './buttons'
import { useExtraMenuButtons } from './extraMenus'

export function useNavigatorMenuModel(
  bar: MenuBarKind,
  list: RefObject<ScrollHandle | null> | undefined,
  route: Route,
) {
  const extraButtons = useExtraMenuButtons()
  const menuButtons = useMenuFiltering(bar, extraButtons)
  const activeMenu = useActiveMenu([...menuButtons, ...extraButtons], route)

  const index = menuButtons.findIndex(({ menu }) => menu === activeMenu)
  const scrollToActiveMenu = useCallback(() => {
    const scrolled = list?.current
    const offset = scrolled?.element ? activeMenuOffset(bar, index, scrolled.element) : undefined
    if (offset !== undefined) scrolled?.scrollToOffset({ offset, animated: isBottomBar(bar) })
  }, [bar, index, list])
  useEffect(scrollToActiveMenu, [scrollToActiveMenu])

  const onPress = useCallback(
    (menu: string) => {
      const before = Navigation.getState()
      pressMenu(menu)
      // On a television, an entry whose page is already open moves the focus to that page.
      if (!isTV() || menu !== activeMenu || Navigation.getState() !== before) return
      if (menu === ScreenNames.Home) focusTopOf('content-screen')
      else setFocus('content-screen')
    },
    [activeMenu],
  )
  return { menuButtons, activeMenu, scrollToActiveMenu, onPress }
}

function useMenuFiltering(bar: MenuBarKind, extraButtons: readonly MenuButtonItem[]): MenuButtonItem[] {
  const menus = useAppStore(state => state.application.menus)
  const language = useAppStore(state => state.selectedLanguage)
  const hasWallet = useAppStore(state => state.product?.settings?.wallet_enabled === true)
  const allowsPlaylists = useIsFeatureEnabled('playlists')
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)
  const isSplit = useNavigationStore(state => isExtramenuTopNavigator(state.navigatorType))
  const isAvailable = useMenuItemAvailable()
  useRegistryRevision()
  const hasPlaylists = useProfileStore(
    ({ selectedProfileId }) => !isOnline && allowsPlaylists && hasOfflineUserPlaylistDownloads(selectedProfileId),
  )

  return useMemo(() => {
    if (!menus) return []
    if (!isOnline) return offlineMenuButtons(bar, hasPlaylists)
    const topBarMenus = isSplit ? extraButtons.map(({ menu }) => menu) : []
    const hasSystemSettings = isAndroidTV() && launcher.hasSystemSettings()
    return onlineMenuButtons(bar, { menus, language, isAvailable, topBarMenus, hasWallet, hasSystemSettings })
  }, [bar, menus, language, hasWallet, hasPlaylists, isOnline, isSplit, isAvailable, extraButtons])
}

/** Stored outside of the component, because a rotated tablet may get another menu. */
let lastActive: string | undefined

/** On a page that belongs to no menu, the last active entry stays active. */
function useActiveMenu(buttons: readonly MenuButtonItem[], route: Route): string | undefined {
  const menuOfPage = activeMenuOf(
    route,
    buttons.map(({ menu }) => menu),
  )
  const [last, setLast] = useState(menuOfPage ?? lastActive)
  if (menuOfPage !== undefined && menuOfPage !== last) setLast(menuOfPage)
  useEffect(() => {
    lastActive = last
  }, [last])
  return menuOfPage ?? last
}
