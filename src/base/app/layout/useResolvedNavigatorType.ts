import { resolveNavigatorType } from '../routes/navigatorTypes'
import { navigationStore, useNavigationStore } from '../stores/navigationStore'
import { getOrientation } from './sizes'
import { useOrientation } from './windowDimensions'

/** The navigator type for the current orientation of the layout. */
export const useResolvedNavigatorType = (): string =>
  resolveNavigatorType(
    useNavigationStore(state => state.navigatorType),
    useOrientation(),
  )

export const getResolvedNavigatorType = (orientation = getOrientation()): string =>
  resolveNavigatorType(navigationStore.getState().navigatorType, orientation)
