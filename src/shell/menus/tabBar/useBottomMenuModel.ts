// The state of the tab bar and of the bottom pill.
import { useRef } from 'react'
import { useKeyboardHeight } from '../../../base/app/layout/insets'
import type { Route } from '../../../base/app/routes/routeTree'
import type { ScrollHandle } from '../../../kit/focus/scrolling/ScrollView'
import type { MenuBarKind } from '../buttons'
import { useMenuVisibility } from '../useMenuVisibility'
import { useNavigatorMenuModel } from '../useNavigatorMenuModel'

export function useBottomMenuModel(route: Route, bar: MenuBarKind) {
  const scrollViewRef = useRef<ScrollHandle>(null)
  const { menuButtons, activeMenu, onPress, scrollToActiveMenu } = useNavigatorMenuModel(bar, scrollViewRef, route)
  const isTyping = useKeyboardHeight() > 0
  const { showMenu, isWebTVHidden } = useMenuVisibility(route, scrollToActiveMenu, isTyping)
  return { visible: showMenu && !isWebTVHidden, scrollViewRef, menuButtons, activeMenu, onPress }
}
