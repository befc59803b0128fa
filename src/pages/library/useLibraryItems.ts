import { useEffect, useMemo, useRef, useState } from 'react'
import { useIsCovered } from '../../base/app/routes/page'
import { useProfileStore } from '../../base/app/stores/profileStore'
import { viewerKey } from '../../base/app/stores/viewer'
import type { ContentItem } from '../../base/schemas/contentItem'
import { useNetworkContext } from '../../services/content/connection/network'
import { formatDownloadsByContentType } from '../../services/downloads/rails'
import { useDownloads } from '../../services/downloads/useDownloads'
import { getLibraryItems, type Section } from './sections'

/** The items of a library section that have the content type. */
export function useLibraryItems(section: Section, type: string): readonly ContentItem[] {
  const downloads = useDownloadedItems(section === 'downloads' ? type : '')
  const listed = useListedItems(section, type)
  return section === 'downloads' ? downloads : listed
}

/** Returns the previous list while another page covers this one. */
function useListedItems(section: Section, type: string): readonly ContentItem[] {
  const favorites = useProfileStore(state => state.currentProfile.favorites)
  const watchings = useProfileStore(state => state.currentProfile.watchings)
  const recordings = useProfileStore(state => state.currentProfile.recordings)
  const viewer = useProfileStore(viewerKey)
  // biome-ignore lint/correctness/useExhaustiveDependencies: `getLibraryItems` reads these from the stores
  const items = useMemo(() => getLibraryItems(section, type), [section, type, favorites, watchings, recordings, viewer])
  const shown = useRef(items)
  if (!useIsCovered()) shown.current = items
  return shown.current
}

const NO_ITEMS: readonly ContentItem[] = []

/** If the downloads can't be read, the previous list stays. */
function useDownloadedItems(type: string): readonly ContentItem[] {
  const tasks = useDownloads()
  const { connected } = useNetworkContext()
  const viewer = useProfileStore(viewerKey)
  const [items, setItems] = useState(NO_ITEMS)
  // biome-ignore lint/correctness/useExhaustiveDependencies: which titles are visible depends on the viewer's age level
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
