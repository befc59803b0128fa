import { useEffect } from 'react'
import { isMobile, isTV } from '../../base/app/device/platform'
import { useProfileStore } from '../../base/app/stores/profileStore'
import { registryStore } from '../../services/downloads/registry'

/** Delay that leaves the network to the profile's first page. */
const START_DELAY_MS = 4000

/** Continues the downloads once a profile is selected. */
export function useResumeDownloads(): void {
  const profileId = useProfileStore(state => state.selectedProfileId)
  useEffect(() => {
    if (!profileId || isTV()) return
    const timer = setTimeout(() => {
      const hasDownloads = registryStore.getState().tasks.length > 0
      if (hasDownloads) void import('../../services/downloads/queue').then(({ processQueue }) => processQueue(), ignore)
      if (isMobile())
        void import('../../services/downloads/interfaceImages')
          .then(module => module.saveInterfaceImages())
          .catch(ignore)
    }, START_DELAY_MS)
    return () => clearTimeout(timer)
  }, [profileId])
}

const ignore = () => {}
