import { useEffect, useMemo, useRef, useState } from 'react'
import { useIsCovered } from '../../app/routes/page'
import { useProfileStore } from '../../app/stores/profileStore'
import { viewerKey } from '../../app/stores/viewer'
import { useNetworkContext } from '../../content/connection/network'
import { formatDownloadsByContentType } from '../../downloads/service/downloadRails'
import { useDownloads } from '../../downloads/service/useDownloads'
import type { ContentItem } from '../../schemas/contentItem'
import { getLibraryItems, type Section } from './librarySections'

/** What a section holds of a type. */
export function useLibraryItems(section: Section, type: string): readonly ContentItem[] {
  const downloads = useDownloadedItems(section === 'downloads' ? type : '')
  const listed = useListedItems(section, type)
  return section === 'downloads' ? downloads : listed
}

/** While another page covers it, the list stays as the viewer left it: a film that plays there changes it all the time. */
function useListedItems(section: Section, type: string): readonly ContentItem[] {
  const favorites = useProfileStore(state => state.currentProfile.favorites)
  const watchings = useProfileStore(state => state.currentProfile.watchings)
  const recordings = useProfileStore(state => state.currentProfile.recordings)
  const viewer = useProfileStore(viewerKey)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the list is read from these
  const items = useMemo(() => getLibraryItems(section, type), [section, type, favorites, watchings, recordings, viewer])
  const shown = useRef(items)
  if (!useIsCovered()) shown.current = items
  return shown.current
}

const NONE: readonly ContentItem[] = []

/** A list that can't be put together leaves the one before. */
function useDownloadedItems(type: string): readonly ContentItem[] {
  const tasks = useDownloads()
  const { connected } = useNetworkContext()
  const viewer = useProfileStore(viewerKey)
  const [items, setItems] = useState(NONE)
  // biome-ignore lint/correctness/useExhaustiveDependencies: another age level lets other titles through
  useEffect(() => {
    let isWanted = type !== ''
    if (isWanted) {
      formatDownloadsByContentType(tasks, type, connected).then(
        found => isWanted && setItems(found),
        () => {},
      )
    }
    return () => {
      isWanted = false
    }
  }, [tasks, type, connected, viewer])
  return items
}
