import { useEffect } from 'react'
import { hasTestSwitch } from '../base/host/testSwitch'

/** Browsers have no home screen with the application's rows, so the synchronisation runs in tests. */
export function useHomeScreenSync(): void {
  useEffect(() => {
    if (!hasTestSwitch('homeScreen')) return
    const sync = import('../services/profiles/homeScreen/homeScreen').then(({ startHomeScreenSync }) =>
      startHomeScreenSync(),
    )
    return () => void sync.then(stop => stop())
  }, [])
}
