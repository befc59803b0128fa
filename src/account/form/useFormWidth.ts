import { useOrientation, useRealDimensions } from '../../app/layout/windowDimensions'

/** How wide fields and buttons are. */
export const useFormWidth = (): number => useRealDimensions().width * (useOrientation() === 'portrait' ? 0.8 : 0.3)
