import { isTablet } from '../device/platform'
import { resolveNavigatorType } from '../routes/navigatorTypes'
import { useNavigationStore } from '../stores/navigationStore'
import { TABLET_ADAPTIVE_ENABLED } from './sizes'
import { useOrientation } from './windowDimensions'

/** The navigator type to draw, for the way in which the device is held now. */
export function useResolvedNavigatorType(): string {
  const type = useNavigationStore(state => state.navigatorType)
  const orientation = useOrientation()
  return resolveNavigatorType(type, { isTablet: isTablet(), orientation, adaptiveEnabled: TABLET_ADAPTIVE_ENABLED })
}
