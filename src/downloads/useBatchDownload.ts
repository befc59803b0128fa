// The downloads of a group of films, episodes or songs, taken together.
import { useDeviceStore } from '../app/stores/deviceStore'
import { useProfileStore } from '../app/stores/profileStore'
import { mustBeBought } from '../commerce/service/entitlements'
import { delistedDownloads, getDownloadableItems, type MediaCollection } from './service/availability'
import { type BatchState, batchStateOf } from './service/batchStatus'
import { downloadKeyForItem } from './service/cachedItems'
import { getCollectionUnits } from './service/collectionUnits'
import type { DownloadRequest } from './service/downloadManager'
import { downloadProgressStore, findTask, useRegistryRevision } from './service/registry'
import { downloadFailure } from './service/status'
import { useDownloadManager } from './useDownloadManager'

/** What is ordered together: parts of one whole. */
export type BatchGroup = { contentType: string; items: DownloadRequest[] }

export type BatchDownload = BatchState & {
  hasDownloadableContent: boolean
  /** The key of the text that says why some of it has failed. */
  failure?: string
  handleDownloadAll: () => Promise<void>
  handleRemoveDownloaded: () => Promise<void>
}

export function useBatchDownload(ids: readonly string[], groups: () => BatchGroup[]): BatchDownload {
  const { getDownloadStatus, addBatchToQueue, removeDownload } = useDownloadManager()
  useRegistryRevision()
  downloadProgressStore(({ key }) => key)
  useProfileStore(({ selectedProfileId }) => selectedProfileId)
  return {
    ...batchStateOf(ids.map(getDownloadStatus)),
    hasDownloadableContent: ids.length > 0,
    failure: ids.map(downloadFailure).find(Boolean),
    async handleDownloadAll() {
      await Promise.all(groups().map(({ items, contentType }) => addBatchToQueue(items, contentType)))
    },
    async handleRemoveDownloaded() {
      await removeDownload(...ids)
    },
  }
}

/** An album, a podcast or a course; of a series one season, if it is named. */
export function useCollectionDownload(collection: MediaCollection, contentType: string, seasonIndex?: number) {
  const connected = useDeviceStore(state => state.isConnectedToNetwork)
  // A purchase changes them.
  useProfileStore(({ allProfiles }) => allProfiles?.payperview)
  const mayCome = connected && !mustBeBought({ _contentType: contentType, ...collection })
  const units = getDownloadableItems(getCollectionUnits(collection, seasonIndex)).filter(
    unit => mayCome || findTask(downloadKeyForItem(unit)),
  )
  const listed = units.map(downloadKeyForItem)
  // The others can be removed here only.
  return useBatchDownload([...listed, ...delistedDownloads(collection)], () => [
    { contentType, items: units.map(mediaAsset => ({ mediaAsset, mediaCollection: collection })) },
  ])
}
