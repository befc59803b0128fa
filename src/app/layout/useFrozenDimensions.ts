import { useEffect } from 'react'
import { isPWA } from '../device/platform'
import { Dimensions } from './sizes'

/** The keyboard of an installed web app shrinks the page, which must not shrink a form. */
export function useFrozenDimensions(): void {
  useEffect(() => {
    if (!isPWA()) return
    Dimensions.freezeDimensions()
    return Dimensions.unfreezeDimensions
  }, [])
}
