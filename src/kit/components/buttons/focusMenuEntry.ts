import { getCurrentScreenNameByRef } from '../../../base/app/routes/currentScreen'
import { menuOfRoute } from '../../../services/menus/routes'
import { setFocus } from '../../focus/focus'
import { nodeByFocusKey } from '../../focus/focusKeys'

/** Focuses the current page's entry in the menu. If there is none, the menu itself or the page gets the focus. */
export function focusMenuEntry(): void {
  const route = getCurrentScreenNameByRef()
  if (!route) return
  const entry = `menuitem-${menuOfRoute(route)}`
  const key = [entry, 'side-menu', 'top-menu', 'menu-bottom', 'content-screen'].find(nodeByFocusKey)
  if (key) setFocus(key)
}
