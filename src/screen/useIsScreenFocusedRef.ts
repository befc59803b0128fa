import { type RefObject, useRef } from 'react'
import { useIsCovered } from '../app/routes/page'

/** Whether this screen is in front, for event handlers: the caller isn't drawn again for it by its own doing. */
export function useIsScreenFocusedRef(): RefObject<boolean> {
  const isFocused = useRef(true)
  isFocused.current = !useIsCovered()
  return isFocused
}
