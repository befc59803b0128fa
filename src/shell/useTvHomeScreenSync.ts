import { useEffect } from 'react'
import { hasTestSwitch } from '../base/host/testSwitch'

/** The synchronisation only runs in tests: browsers have no home screen with the application's rows. */
export function useTvHomeScreenSync(): void {
  useEffect(() => {
    if (!hasTestSwitch('homeScreen')) return
    const sync = import('../services/profiles/homeScreen/homeScreen').then(({ startTvHomeScreenSync }) =>
      startTvHomeScreenSync(),
    )
    return () => void sync.then(stop => stop())
  }, [])
}
