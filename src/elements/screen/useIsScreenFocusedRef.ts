import { type RefObject, useRef } from 'react'
import { useIsCovered } from '../../base/app/routes/page'

/** Whether this page is in front. It is a ref, so that event handlers needn't be created again when it changes. */
export function useIsScreenFocusedRef(): RefObject<boolean> {
  const isFocused = useRef(true)
  isFocused.current = !useIsCovered()
  return isFocused
}
