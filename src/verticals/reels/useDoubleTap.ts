import { useEffect, useEffectEvent, useRef } from 'react'

/** Within this time a second tap makes a double tap of the first. */
const DOUBLE_TAP_MS = 250

/** A handler that tells one tap from two. What scrolls the page is none. */
export function useDoubleTap(onSingle: () => void, onDouble: () => void): () => void {
  const waiting = useRef<ReturnType<typeof setTimeout>>(undefined)
  const endWaiting = useEffectEvent(() => {
    waiting.current = undefined
    onSingle()
  })
  useEffect(() => () => clearTimeout(waiting.current), [])
  return () => {
    if (waiting.current === undefined) {
      waiting.current = setTimeout(endWaiting, DOUBLE_TAP_MS)
      return
    }
    clearTimeout(waiting.current)
    waiting.current = undefined
    onDouble()
  }
}
