import { useEffect, useEffectEvent, useRef } from 'react'

/** The longest time between the two taps of a double tap. */
const DOUBLE_TAP_MS = 250

/** Returns a click handler that distinguishes single and double taps. */
export function useDoubleTap(onSingle: () => void, onDouble: () => void): () => void {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const onTimeout = useEffectEvent(() => {
    timer.current = undefined
    onSingle()
  })
  useEffect(() => () => clearTimeout(timer.current), [])
  return () => {
    if (timer.current === undefined) {
      timer.current = setTimeout(onTimeout, DOUBLE_TAP_MS)
      return
    }
    clearTimeout(timer.current)
    timer.current = undefined
    onDouble()
  }
}
