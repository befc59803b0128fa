import { useOrientation, useRealDimensions } from '../../../base/app/layout/windowDimensions'

export const useFormWidth = (): number => useRealDimensions().width * (useOrientation() === 'portrait' ? 0.8 : 0.3)
