import { useProfileStore } from '../../base/app/stores/profileStore'
import { lacksAccess } from '../../services/commerce/entitlements'
import type { MediaAsset, MediaCollection } from '../../services/downloads/availability'
import { downloadableUnitRows, PLAYLIST_ENTRY_DOWNLOAD_TYPE } from '../../services/downloads/availability'
import { downloadKeyForItem } from '../../services/downloads/cachedItems'
import { findProfileDownload } from '../../services/downloads/registry'
import { type BatchDownload, type BatchGroup, useBatchDownload } from './useBatchDownload'

export type PlaylistRow = { id: string; type: string; unit: MediaAsset; parent: MediaCollection | null | undefined }

export function groupRowsForBatch(rows: readonly PlaylistRow[]): BatchGroup[] {
  const groups = new Map<string, BatchGroup>()
  for (const { type, unit, parent } of rows) {
    const contentType = PLAYLIST_ENTRY_DOWNLOAD_TYPE[type]
    if (!contentType) continue
    const key = `${contentType}:${parent?._id ?? ''}`
    const group = groups.get(key) ?? { contentType, items: [] }
    group.items.push({ mediaAsset: unit, mediaCollection: parent ?? { _id: downloadKeyForItem(unit) } })
    groups.set(key, group)
  }
  return [...groups.values()]
}

/** Leaves out units that the viewer has no access to, except for existing downloads: they can still be removed. */
export const rowsToDownload = (unitRows: readonly PlaylistRow[]): PlaylistRow[] =>
  downloadableUnitRows(unitRows).filter(({ id, parent }) => !parent || !lacksAccess(parent) || findProfileDownload(id))

export function usePlaylistBatchDownload(unitRows: readonly PlaylistRow[]): BatchDownload {
  // Re-renders after a purchase, which can make units available.
  useProfileStore(({ allProfiles }) => allProfiles?.payperview)
  const rows = rowsToDownload(unitRows)
  return useBatchDownload(
    rows.map(({ id }) => id),
    () => groupRowsForBatch(rows),
  )
}
