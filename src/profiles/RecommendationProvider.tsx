import { type ReactNode, useEffect } from 'react'
import { hasTestSwitch } from '../host/testSwitch'

/** The rows of the television's home screen, and the titles that are opened from there. A web page has none. */
export function RecommendationProvider({ children }: { children: ReactNode }) {
  useEffect(() => {
    if (!hasTestSwitch('homeScreen')) return
    const starting = import('./homeScreen/homeScreen').then(({ startHomeScreenSync }) => startHomeScreenSync())
    return () => void starting.then(stop => stop())
  }, [])
  return children
}
