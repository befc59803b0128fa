// Holds the layout's size: the keyboard of an installed web app shrinks the page, which must not shrink its contents.
import { useEffect } from 'react'
import { isPWA } from '../device/platform'
import { useFocusEffect } from '../routes/page'
import { Dimensions } from './sizes'

/** A dialog that lets go of them leaves them frozen for the page that it lay over. */
let holders = 0

function holdDimensions(): (() => void) | undefined {
  if (!isPWA()) return
  if (++holders === 1) Dimensions.freezeDimensions()
  return () => {
    if (--holders === 0) Dimensions.unfreezeDimensions()
  }
}

/** For a form, as long as it is open. */
export const useFrozenDimensions = (): void => useEffect(holdDimensions, [])

/** For a page, while it is in front: those above it have sizes of their own. */
export const useFrozenPage = (): void => useFocusEffect(holdDimensions)
