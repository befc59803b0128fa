import { isTablet } from '../device/platform'
import { resolveNavigatorType } from '../routes/navigatorTypes'
import { navigationStore, useNavigationStore } from '../stores/navigationStore'
import { getOrientation, TABLET_ADAPTIVE_ENABLED } from './sizes'
import { useOrientation } from './windowDimensions'

const resolve = (type: string, orientation: 'landscape' | 'portrait') =>
  resolveNavigatorType(type, { isTablet: isTablet(), orientation, adaptiveEnabled: TABLET_ADAPTIVE_ENABLED })

/** The menu layout for the device's current orientation. */
export const useResolvedNavigatorType = (): string =>
  resolve(
    useNavigationStore(state => state.navigatorType),
    useOrientation(),
  )

export const getResolvedNavigatorType = (orientation = getOrientation()): string =>
  resolve(navigationStore.getState().navigatorType, orientation)
