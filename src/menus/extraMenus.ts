// The descriptor's extra menus, which a top bar shows.
import { useMemo } from '../app/layout/drawnFor'
import { type AppState, appStore, useAppStore } from '../app/stores/appStore'
import { useDeviceStore } from '../app/stores/deviceStore'
import { buttonOf, type MenuButtonItem, once } from './menuButtons'

/** The search has a button of its own. */
const renderable = (menus: AppState['application']['extramenus'] = []) =>
  menus.filter(({ name, hidden }) => name && !hidden && name !== 'Search')

export const hasRenderableExtraMenus = (): boolean => renderable(appStore.getState().application.extramenus).length > 0

export function useExtraMenuButtons(): MenuButtonItem[] {
  const menus = useAppStore(state => state.application.extramenus)
  const language = useAppStore(state => state.selectedLanguage)
  const isOnline = useDeviceStore(state => state.isConnectedToNetwork)
  return useMemo(
    () => (isOnline ? once(renderable(menus).map(menu => buttonOf(menu, language))) : []),
    [menus, language, isOnline],
  )
}
