import { useEffect } from 'react'
import { imageLoadGate } from '../app/imageLoadGate'
import { isTV } from '../app/platform'
import { onKey } from '../host/keys'

/** Holds new pictures back while up or down is held on a television. */
export function useVerticalHoldGate(): void {
  useEffect(() => {
    if (!isTV()) return
    const stop = onKey(({ name, phase }) => {
      if (phase === 'down' || phase === 'up') imageLoadGate.resume()
      else if (phase === 'longPress' && (name === 'up' || name === 'down')) imageLoadGate.pause()
    })
    return () => {
      stop()
      imageLoadGate.resume()
    }
  }, [])
}
