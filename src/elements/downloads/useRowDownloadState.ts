import { useDownloadStatus } from '../../services/downloads/status'

export type RowDownloadState = 'downloaded' | 'downloading' | 'available'

export function useRowDownloadState(downloadKey: string | undefined, isEnabled: boolean): RowDownloadState | undefined {
  const status = useDownloadStatus(downloadKey ?? '')
  if (!isEnabled || !downloadKey) return undefined
  return status === 'done' ? 'downloaded' : status === 'loading' ? 'downloading' : 'available'
}
