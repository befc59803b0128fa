// Chooses the menu component for a navigator type on a device.
import { NAVIGATOR_TYPE } from '../../base/app/routes/navigatorTypes'

export type MenuLayout = 'drawer' | 'leftMenu' | 'tabBar' | 'topMenu' | 'topLeftMenu' | 'splitBars'

export function menuLayoutOf(type: string, device: { isPhone: boolean; isTablet: boolean }): MenuLayout {
  switch (type) {
    case NAVIGATOR_TYPE.DRAWER:
      return 'drawer'
    case NAVIGATOR_TYPE.LEFT:
      return 'leftMenu'
    case NAVIGATOR_TYPE.TOP:
      return device.isPhone ? 'tabBar' : 'topMenu'
    case NAVIGATOR_TYPE.TOP_LEFT:
      return 'topLeftMenu'
    case NAVIGATOR_TYPE.SPLIT_TOP_BOTTOM:
      return 'splitBars'
    case NAVIGATOR_TYPE.SPLIT:
      return device.isPhone ? 'splitBars' : device.isTablet ? 'leftMenu' : 'drawer'
    default:
      return 'tabBar'
  }
}
