import { useProfileStore } from '../../base/app/stores/profileStore'
import { type DownloadStatus, downloadProgressStore, findProfileDownload, registryStore, taskKey } from './registry'

export function getDownloadStatus(id: string): DownloadStatus {
  const task = findProfileDownload(id)
  if (!task) return 'false'
  return task.status === 'queued' && downloadProgressStore.getState().key === taskKey(task) ? 'loading' : task.status
}

/** Returns a text key. */
export function downloadErrorKey(id: string): string | undefined {
  const task = findProfileDownload(id)
  if (task?.status !== 'error') return undefined
  if (task.lacksSpace) return 'download_no_space'
  return task.copy ? 'expired' : 'error'
}

/** The progress doesn't re-render the caller. */
export function useDownloadStatus(id: string): DownloadStatus {
  const read = () => getDownloadStatus(id)
  useProfileStore(read)
  registryStore(read)
  return downloadProgressStore(read)
}
