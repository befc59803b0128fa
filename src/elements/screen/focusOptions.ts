import { NAVIGATOR_TYPE } from '../../base/app/routes/navigatorTypes'
import { navigationStore } from '../../base/app/stores/navigationStore'
import type { ContainerProps } from '../../kit/focus/containers'

type MenuNeighbours = Pick<
  ContainerProps,
  'focusKey' | 'nextFocusUp' | 'nextFocusDown' | 'nextFocusLeft' | 'trapFocusUp'
>

/** The focus options of a page's content, which define where the arrow keys lead from it. */
export function getFocusOptions(focusKey: string, screenKind = ''): MenuNeighbours {
  const isSettings = screenKind === 'settings-screen'
  const toSideMenu = { focusKey, nextFocusLeft: [isSettings ? 'settings-buttons' : 'side-menu'] }
  switch (navigationStore.getState().navigatorType) {
    case NAVIGATOR_TYPE.BOTTOM:
      return { focusKey, nextFocusDown: ['menu-bottom'] }
    case NAVIGATOR_TYPE.LEFT:
    case NAVIGATOR_TYPE.DRAWER:
      return toSideMenu
    case NAVIGATOR_TYPE.SPLIT:
      return { ...toSideMenu, nextFocusUp: 'top-menu' }
    case NAVIGATOR_TYPE.TOP:
    case NAVIGATOR_TYPE.TOP_LARGE:
    case NAVIGATOR_TYPE.TOP_LEFT:
      return {
        focusKey,
        nextFocusUp: 'top-menu',
        nextFocusLeft: isSettings ? ['settings-buttons'] : undefined,
        trapFocusUp: isSettings,
      }
    default:
      return {}
  }
}
