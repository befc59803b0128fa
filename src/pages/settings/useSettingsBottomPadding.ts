import { isPhone } from '../../app/device/platform'
import { useNavigationClearance } from '../../app/layout/navigationClearance'
import { s } from '../../app/layout/sizes'
import { useContentBottomPadding } from '../../app/layout/useContentBottomPadding'

/** What the list and the pages of the settings leave free at their end. */
export function useSettingsBottomPadding(): number {
  const hasBottomMenu = useNavigationClearance().bottomMenuHeight > 0
  return useContentBottomPadding() + (isPhone() && hasBottomMenu ? s(20) : 0)
}
