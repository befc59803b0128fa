import { isPhone, isTV } from '../../base/app/device/platform'
import { useNavigationClearance } from '../../base/app/layout/navigationClearance'
import { s } from '../../base/app/layout/sizes'
import { useContentBottomPadding, useMiniPlayerPadding } from '../../base/app/layout/useContentBottomPadding'

/** Space below scrollable content, for the menu and the mini player. */
export function useSettingsBottomPadding(): number {
  const hasBottomMenu = useNavigationClearance().bottomMenuHeight > 0
  const miniPlayer = useMiniPlayerPadding()
  const all = useContentBottomPadding()
  // On televisions the pages already end above the menu, so only the mini player needs space.
  if (isTV()) return miniPlayer
  return all + (isPhone() && hasBottomMenu ? s(20) : 0)
}
