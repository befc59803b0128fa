import { useEffect } from 'react'
import { onKey } from '../../host/input/keys'
import { isTV } from '../device/platform'
import { imageLoadGate } from './imageLoadGate'

/** Delays the loading of tile images while the up or down key is held on a television. */
export function useVerticalHoldGate(): void {
  useEffect(() => {
    if (!isTV()) return
    const stop = onKey(({ name, phase }) => {
      const isVertical = name === 'up' || name === 'down'
      if (isVertical) imageLoadGate.releaseWhenIdle()
      if (phase === 'down' || phase === 'up') imageLoadGate.resume()
      else if (isVertical) imageLoadGate.pause()
    })
    return () => {
      stop()
      imageLoadGate.resume()
    }
  }, [])
}
