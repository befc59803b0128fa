import { resolveNavigatorType } from '../routes/navigatorTypes'
import { navigationStore, useNavigationStore } from '../stores/navigationStore'
import { getOrientation } from './sizes'
import { useOrientation } from './windowDimensions'

/** The menu layout for the device's current orientation. */
export const useResolvedNavigatorType = (): string =>
  resolveNavigatorType(
    useNavigationStore(state => state.navigatorType),
    useOrientation(),
  )

export const getResolvedNavigatorType = (orientation = getOrientation()): string =>
  resolveNavigatorType(navigationStore.getState().navigatorType, orientation)
