import { useCallback, useRef, useState } from 'react'
import { useFocusEffect } from '../../base/app/routes/page'

/** Counts how often the viewer has returned to this page, if `enabled`. */
export function useScreenRefreshNonce(enabled: boolean): number {
  const [nonce, setNonce] = useState(0)
  const wasSeen = useRef(false)
  useFocusEffect(
    useCallback(() => {
      if (!enabled) return
      if (wasSeen.current) setNonce(count => count + 1)
      wasSeen.current = true
    }, [enabled]),
  )
  return nonce
}
