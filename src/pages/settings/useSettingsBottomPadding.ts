import { isPhone, isTV } from '../../app/device/platform'
import { useNavigationClearance } from '../../app/layout/navigationClearance'
import { s } from '../../app/layout/sizes'
import { useContentBottomPadding, useMiniPlayerPadding } from '../../app/layout/useContentBottomPadding'

/** What the list and the pages of the settings leave free at their end. */
export function useSettingsBottomPadding(): number {
  const hasBottomMenu = useNavigationClearance().bottomMenuHeight > 0
  const miniPlayer = useMiniPlayerPadding()
  const all = useContentBottomPadding()
  // A television's pages end above the menu: the focus scrolls them no further than into their own view.
  if (isTV()) return miniPlayer
  return all + (isPhone() && hasBottomMenu ? s(20) : 0)
}
