import { useDownloadStatus } from './service/status'

export type RowDownloadState = 'downloaded' | 'downloading' | 'available'

/** The state in the icon on the row of a downloadable unit. */
export function useRowDownloadState(downloadKey: string | undefined, isEnabled: boolean): RowDownloadState | undefined {
  const status = useDownloadStatus(downloadKey ?? '')
  if (!isEnabled || !downloadKey) return undefined
  return status === 'done' ? 'downloaded' : status === 'loading' ? 'downloading' : 'available'
}
