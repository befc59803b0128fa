import { useDeviceStore } from '../../base/app/stores/deviceStore'
import { getTranslation } from '../../base/app/texts/texts'
import { isDownloadAvailable } from '../../services/downloads/availability'
import { BatchButtonView } from './DownloadButton'
import type { DownloadButtonStyling } from './DownloadButtonView'
import { useBatchDownloadButtonState } from './useBatchDownloadButtonState'
import { type PlaylistRow, usePlaylistBatchDownload } from './usePlaylistBatchDownload'

type Props = DownloadButtonStyling & {
  playlistId: string
  name: string | undefined
  /** The playlist's rows, including those that the page's filter hides. */
  unitRows: readonly PlaylistRow[]
  /** A square button has no room for the progress text. */
  isSquare?: boolean
}

export function PlaylistDownloadButton({ playlistId, name, unitRows, isSquare, ...look }: Props) {
  const connected = useDeviceStore(state => state.isConnectedToNetwork)
  const download = usePlaylistBatchDownload(unitRows)
  const title = name || getTranslation('playlist')
  const button = useBatchDownloadButtonState({ ...download, optionsHeader: { title } })
  const hasDownloads = download.downloadAllStatus !== 'none' || download.failure !== undefined
  const isOffered = isDownloadAvailable({ mediaCollection: { _id: playlistId }, batchDownload: true, connected })
  if (!download.hasDownloadableContent || !(hasDownloads || isOffered)) return null
  return <BatchButtonView {...look} button={isSquare ? { ...button, progressText: undefined } : button} />
}
