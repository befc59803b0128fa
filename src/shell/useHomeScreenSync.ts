import { useEffect } from 'react'
import { hasTestSwitch } from '../base/host/testSwitch'

/**
 * Keeps the application's rows on the television's home screen up to date. Browsers have no such home screen, so the
 * synchronisation only runs in tests.
 */
export function useHomeScreenSync(): void {
  useEffect(() => {
    if (!hasTestSwitch('homeScreen')) return
    const sync = import('../services/profiles/homeScreen/homeScreen').then(({ startHomeScreenSync }) =>
      startHomeScreenSync(),
    )
    return () => void sync.then(stop => stop())
  }, [])
}
