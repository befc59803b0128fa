import { useEffect, useState } from 'react'
import { computeProgressFraction } from './episodes'

const POLL_MS = 250
const LEAST_CHANGE = 0.001

type Handle = { readonly currentTime: number; readonly duration: number }

/** How far the playing episode is, from 0 to 1. It is read four times a second, and redraws only when it has moved. */
export function useReelsProgress(handle: { readonly current: Handle | null }): number {
  const [fraction, setFraction] = useState(0)
  useEffect(() => {
    const timer = setInterval(() => {
      const { currentTime = 0, duration = 0 } = handle.current ?? {}
      if (!(duration > 0)) return
      const reached = computeProgressFraction({ position: currentTime, duration })
      setFraction(shown => (Math.abs(reached - shown) > LEAST_CHANGE ? reached : shown))
    }, POLL_MS)
    return () => clearInterval(timer)
  }, [handle])
  return fraction
}
