// Treats the downloads of several units as a single one.
import { useDeviceStore } from '../../base/app/stores/deviceStore'
import { useProfileStore } from '../../base/app/stores/profileStore'
import { lacksAccess } from '../../services/commerce/entitlements'
import { delistedDownloads, getDownloadableItems, type MediaCollection } from '../../services/downloads/availability'
import { type BatchState, batchStateOf } from '../../services/downloads/batchStatus'
import { downloadKeyForItem } from '../../services/downloads/cachedItems'
import { getCollectionUnits } from '../../services/downloads/collectionUnits'
import { type DownloadRequest, downloadManager } from '../../services/downloads/downloadManager'
import { downloadProgressStore, findProfileDownload, useRegistryRevision } from '../../services/downloads/registry'
import { downloadErrorKey } from '../../services/downloads/status'

/** Units of one content type, which are requested together. */
export type BatchGroup = { contentType: string; items: DownloadRequest[] }

export type BatchDownload = BatchState & {
  hasDownloadableContent: boolean
  /** The text key of the error message, if a download has failed or expired. */
  failure?: string
  handleDownloadAll: () => Promise<void>
  handleRemoveDownloaded: () => Promise<void>
}

export function useBatchDownload(ids: readonly string[], groups: () => BatchGroup[]): BatchDownload {
  useRegistryRevision()
  downloadProgressStore(({ key }) => key)
  useProfileStore(({ selectedProfileId }) => selectedProfileId)
  return {
    ...batchStateOf(ids.map(downloadManager.getDownloadStatus)),
    hasDownloadableContent: ids.length > 0,
    failure: ids.map(downloadErrorKey).find(Boolean),
    async handleDownloadAll() {
      await Promise.all(groups().map(({ items, contentType }) => downloadManager.addBatchToQueue(items, contentType)))
    },
    async handleRemoveDownloaded() {
      await downloadManager.removeDownload(...ids)
    },
  }
}

/** The batch download of a title with units, such as an album, or of one season of a series. */
export function useCollectionDownload(collection: MediaCollection, contentType: string, seasonIndex?: number) {
  const connected = useDeviceStore(state => state.isConnectedToNetwork)
  // Re-renders after a purchase, which can make units available.
  useProfileStore(({ allProfiles }) => allProfiles?.payperview)
  const canDownload = connected && !lacksAccess({ _contentType: contentType, ...collection })
  const units = getDownloadableItems(getCollectionUnits(collection, seasonIndex)).filter(
    unit => canDownload || findProfileDownload(downloadKeyForItem(unit)),
  )
  const listedIds = units.map(downloadKeyForItem)
  // Includes downloads that the collection no longer lists, so that they can be removed.
  return useBatchDownload([...listedIds, ...delistedDownloads(collection)], () => [
    { contentType, items: units.map(mediaAsset => ({ mediaAsset, mediaCollection: collection })) },
  ])
}
