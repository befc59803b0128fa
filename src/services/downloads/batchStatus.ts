// Combines the statuses of several downloads into one.
import type { DownloadStatus } from './registry'

export type BatchStatus = 'none' | 'partial' | 'queued' | 'loading' | 'done'
type BatchProgress = { downloaded: number; total: number; queued: number; loading: number }
export type BatchState = { downloadAllStatus: BatchStatus; downloadProgress: BatchProgress }

export function batchStateOf(statuses: readonly DownloadStatus[]): BatchState {
  const count = (...wanted: DownloadStatus[]) => statuses.filter(status => wanted.includes(status)).length
  const total = statuses.length
  const [downloaded, queued, loading] = [count('done'), count('queued'), count('loading', 'idle')]
  const downloadProgress = { downloaded, total, queued, loading }
  if (total === 0) return { downloadAllStatus: 'none', downloadProgress }
  if (downloaded === total) return { downloadAllStatus: 'done', downloadProgress }
  if (loading > 0) return { downloadAllStatus: 'loading', downloadProgress }
  if (queued > 0) return { downloadAllStatus: 'queued', downloadProgress }
  return { downloadAllStatus: downloaded > 0 ? 'partial' : 'none', downloadProgress }
}
