import { useDeviceStore } from '../app/stores/deviceStore'
import { getTranslation } from '../app/texts/texts'
import { BatchButtonView } from './DownloadButton'
import type { DownloadLook } from './DownloadButtonView'
import { isDownloadAvailable } from './service/availability'
import { useBatchDownloadButtonState } from './useBatchDownloadButtonState'
import { type PlaylistRow, usePlaylistBatchDownload } from './usePlaylistBatchDownload'

type Props = DownloadLook & {
  playlistId: string
  /** The playlist's name. */
  name: string | undefined
  /** All of its rows, whatever the page's filter shows. */
  unitRows: readonly PlaylistRow[]
  /** There is no room for the counts. */
  isSquare?: boolean
}

/** Downloads a viewer's playlist as a whole. */
export function PlaylistDownloadButton({ playlistId, name, unitRows, isSquare, ...look }: Props) {
  const connected = useDeviceStore(state => state.isConnectedToNetwork)
  const download = usePlaylistBatchDownload(unitRows)
  const title = name || getTranslation('playlist')
  const button = useBatchDownloadButtonState({ ...download, optionsHeader: { title } })
  const isHeld = download.downloadAllStatus !== 'none' || download.failure !== undefined
  const isOffered = isDownloadAvailable({ mediaCollection: { _id: playlistId }, batchDownload: true, connected })
  if (!download.hasDownloadableContent || !(isHeld || isOffered)) return null
  return <BatchButtonView {...look} button={isSquare ? { ...button, progressText: undefined } : button} />
}
