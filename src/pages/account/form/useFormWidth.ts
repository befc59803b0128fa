import { useOrientation, useRealDimensions } from '../../../base/app/layout/windowDimensions'

/** The width of a form's fields and buttons. */
export const useFormWidth = (): number => useRealDimensions().width * (useOrientation() === 'portrait' ? 0.8 : 0.3)
