// The descriptor's extra menus, which the split layouts show in a bar at the top.
import { useMemo } from '../../base/app/layout/layoutMemo'
import { type AppState, appStore, useAppStore } from '../../base/app/stores/appStore'
import { useDeviceStore } from '../../base/app/stores/deviceStore'
import { dedupeMenuButtons, type MenuButtonItem, toMenuButton } from './buttons'

const visibleMenus = (menus: AppState['application']['extramenus'] = []) =>
  menus.filter(({ name, hidden }) => name && !hidden && name !== 'Search')

export const hasRenderableExtraMenus = (): boolean =>
  visibleMenus(appStore.getState().application.extramenus).length > 0

export function useExtraMenuButtons(): MenuButtonItem[] {
  const menus = useAppStore(state => state.application.extramenus)
  const language = useAppStore(state => state.selectedLanguage)
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)
  return useMemo(
    () => (isOnline ? dedupeMenuButtons(visibleMenus(menus).map(menu => toMenuButton(menu, language))) : []),
    [menus, language, isOnline],
  )
}
