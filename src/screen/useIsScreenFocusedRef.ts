import { type RefObject, useRef } from 'react'
import { useIsCovered } from '../app/routes/page'

/** Whether this screen is in front, as a ref that event handlers can read without being created anew. */
export function useIsScreenFocusedRef(): RefObject<boolean> {
  const isFocused = useRef(true)
  isFocused.current = !useIsCovered()
  return isFocused
}
