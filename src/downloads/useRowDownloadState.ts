import { useDownloadStatus } from './service/status'

export type RowDownloadState = 'downloaded' | 'downloading' | 'available'

/** The mark on the row of something that can be downloaded. */
export function useRowDownloadState(downloadKey: string | undefined, isEnabled: boolean): RowDownloadState | undefined {
  const status = useDownloadStatus(downloadKey ?? '')
  if (!isEnabled || !downloadKey) return undefined
  return status === 'done' ? 'downloaded' : status === 'loading' ? 'downloading' : 'available'
}
