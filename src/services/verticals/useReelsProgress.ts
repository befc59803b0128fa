import { useEffect, useState } from 'react'
import { computeProgressFraction } from './episodes'

const POLL_MS = 250
const MIN_CHANGE = 0.001

type Handle = { readonly currentTime: number; readonly duration: number }

/** The progress of the playing episode, from 0 to 1. */
export function useReelsProgress(handle: { readonly current: Handle | null }): number {
  const [fraction, setFraction] = useState(0)
  useEffect(() => {
    const timer = setInterval(() => {
      const { currentTime = 0, duration = 0 } = handle.current ?? {}
      if (!(duration > 0)) return
      const reached = computeProgressFraction({ position: currentTime, duration })
      setFraction(shown => (Math.abs(reached - shown) > MIN_CHANGE ? reached : shown))
    }, POLL_MS)
    return () => clearInterval(timer)
  }, [handle])
  return fraction
}
