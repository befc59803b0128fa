// The items behind the downloads of the chosen profile: each film, and each series, album or podcast with a part of it.
import { useEffect, useState } from 'react'
import { useDeviceStore } from '../../app/stores/deviceStore'
import { useProfileStore } from '../../app/stores/profileStore'
import type { ContentItem } from '../../schemas/contentItem'
import { isCached } from './cachedItems'
import { readRecord } from './records'
import { ownTasks } from './registry'

export async function loadStoredItem(id: string): Promise<ContentItem | undefined> {
  const task = ownTasks().find(task => task.id === id || task.parentId === id)
  return task && readRecord<ContentItem>({ owner: task.owner, id })
}

/** Loads whenever the device goes offline; what was found stays when it is online again. */
export function useCachedContent(id: string): { item: ContentItem | undefined; isCached: boolean } {
  const isOffline = useDeviceStore(state => !state.isConnectedToNetwork)
  const profileId = useProfileStore(state => state.selectedProfileId)
  const [found, setFound] = useState<ContentItem>()
  // biome-ignore lint/correctness/useExhaustiveDependencies: another profile has other downloads
  useEffect(() => {
    if (!isOffline) return
    let isWanted = true
    void loadStoredItem(id).then(item => isWanted && item && setFound(item))
    return () => {
      isWanted = false
    }
  }, [id, isOffline, profileId])
  return { item: found?._id === id ? found : undefined, isCached: isCached(id) }
}
