// Runs the queue of downloads for as long as a profile is chosen. Its code is fetched when there is something to do.
import { createContext, type ReactNode, useEffect } from 'react'
import { isMobile, isTV } from '../app/device/platform'
import { useProfileStore } from '../app/stores/profileStore'
import { registryStore } from './service/registry'

export const DownloadManagerContext = createContext(false)

/** The first page of the profile comes first. */
const START_DELAY_MS = 4000

export function DownloadManagerProvider({ children }: { children: ReactNode }) {
  const profileId = useProfileStore(state => state.selectedProfileId)
  useEffect(() => {
    if (!profileId || isTV()) return
    const timer = setTimeout(() => {
      const hasDownloads = registryStore.getState().tasks.length > 0
      if (hasDownloads) void import('./service/queue').then(({ processQueue }) => processQueue(), ignore)
      if (isMobile())
        void import('./service/interfacePictures').then(keep => keep.saveInterfacePictures()).catch(ignore)
    }, START_DELAY_MS)
    return () => clearTimeout(timer)
  }, [profileId])
  return <DownloadManagerContext value={true}>{children}</DownloadManagerContext>
}

const ignore = () => {}
